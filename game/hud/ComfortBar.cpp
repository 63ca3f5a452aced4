/*
 * Writes the current comfort points to a text each frame while a level is loaded. Whether the
 * object is active at all is decided when a vehicle has loaded.
 */
#include "game/hud/ComfortBar.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/level/IScore.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Scoring::ComfortPoints;

void ComfortBar::Describe(engine::TypeBuilder<ComfortBar>& type)
{
    type.Field("scores", &ComfortBar::scores);
}

void ComfortBar::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &ComfortBar::HandleVehicleLoaded);
    }
}

void ComfortBar::HandleVehicleLoaded()
{
    // Asked again at each vehicle load, so the bar can come back after a level in which comfort
    // did not count.
    Object().SetActive(VorurazIvoz::Scoring::ComfortScore::CountsNow());
}

void ComfortBar::OnFrame()
{
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    // Until there are comfort points and a loaded level, the text stays as it was.
    if (comfort != nullptr && GameManager::Instance()->IsLevelLoaded())
    {
        scores->SetText(engine::ToExactText(comfort->currentPoints));
    }
}
