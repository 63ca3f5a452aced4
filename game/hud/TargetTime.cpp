/*
 * Fills the label on the same object with the formatted target time whenever a level has loaded.
 */
#include "game/hud/TargetTime.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/level/LevelSettings.h"
#include "game/ui/TextUtils.h"
#include "game/ui/displays/Label.h"

using VorurazIvoz::Gameplay::GameManager;

void TargetTime::Describe(engine::TypeBuilder<TargetTime>&) {}

void TargetTime::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &TargetTime::HandleLevelLoaded);
    }
}

void TargetTime::HandleLevelLoaded()
{
    // A level without settings leaves the label's text as it was.
    if (const auto& settings = GameManager::Instance()->CurrentLevelSettings())
    {
        GetComponent<Label>()->SetText(TextUtils::TimeFormater(settings->TargetTime));
    }
}
