/*
 * Shows the description of a level in a panel. HandleLevelLoaded fetches the text and starts the
 * wait anew; OnFrame then decides in each frame whether the text is still wanted and whether it
 * can be seen now.
 */
#include "game/hud/LevelDescription.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/InputLayer.h"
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
    if (panel != nullptr)
    {
        panel->SetActive(false);
    }
}

void LevelDescription::OnFrame()
{
    if (panel == nullptr)
    {
        return;
    }
    constexpr float readingTime = 4.0f; // s
    const GameManager& level = *GameManager::Instance();
    // Once false, isWanted stays false until the next level is loaded. Time read before the start
    // counts too: after 2.5 s of waiting, the text stays for another 1.5 s of driving.
    isWanted = isWanted && (level.GameState() == GameState::WaitingForPlayer ||
                            (level.GameState() == GameState::Playing && readFor < readingTime));
    const bool isShown = IsToBeRead() && engine::InputLayer::Ground().IsOnTop();
    // Only frames in which the panel is shown count, so a window or hint that covers it does not
    // use up the reading time.
    readFor += isShown ? engine::Time::UnscaledDelta() : 0.0f;
    panel->SetActive(isShown);
}

bool LevelDescription::IsToBeRead() const
{
    return isWanted && !GameManager::Instance()->IsHeldByHint();
}

void LevelDescription::HandleLevelLoaded()
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    const auto description = GameConfigDataManager::Instance().Config().TryGetCustomParameter(
        selected.GameMode(), selected.LevelName(), MissionConfigurationParameters::Description);
    const std::string text = description ? description->Or<std::string>("") : "";
    // A level without a description, or with an empty one, never opens the panel.
    isWanted = !text.empty();
    readFor = 0.0f;
    label->SetText(text);
}
