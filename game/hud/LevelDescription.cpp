#include "game/hud/LevelDescription.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameConfig.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/ui/displays/Label.h"

using VorurazIvoz::GameConfiguration::MissionConfigurationParameters;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void LevelDescription::Describe(engine::TypeBuilder<LevelDescription>& type)
{
    type.Field("panel", &LevelDescription::panel).Field("label", &LevelDescription::label);
}

void LevelDescription::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &LevelDescription::HandleLevelLoaded);
    }
    panel->SetActive(false);
}

void LevelDescription::OnFrame()
{
    constexpr float readingTime = 4.0f; // s
    const GameManager& level = *GameManager::Instance();
    isWanted = isWanted && (level.GameState() == GameState::WaitingForPlayer ||
                            (level.GameState() == GameState::Playing && shownFor < readingTime));
    const bool isShown = isWanted && !level.IsHeldByHint();
    shownFor += isShown ? engine::Time::UnscaledDelta() : 0.0f;
    panel->SetActive(isShown);
}

bool LevelDescription::IsShown() const
{
    return panel->IsActiveInHierarchy();
}

void LevelDescription::HandleLevelLoaded()
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    const auto description = GameConfigDataManager::Instance().Config().TryGetCustomParameter(
        selected.GameMode(), selected.LevelName(), MissionConfigurationParameters::Description);
    const std::string text = description ? description->Or<std::string>("") : "";
    isWanted = !text.empty();
    shownFor = 0.0f;
    label->SetText(text);
}
