/*
 * Loads a further piece of scenery into the running scene when a vehicle enters a trigger. The
 * triggers share the static name of the piece loaded last, by which each one tells whether its own
 * piece is still to come. The connector clears that name when a change of scenes starts.
 */
#include "game/level/LoadLevelAdditiveTrigger.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/World.h"
#include "game/hud/LoadingIndicator.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelElementManager.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/scenes/VantorSceneManager.h"

using VorurazIvoz::UI::LoadingIndicator;

void LoadLevelAdditiveTrigger::Describe(engine::TypeBuilder<LoadLevelAdditiveTrigger>& type)
{
    type.Field("levelToLoad", &LoadLevelAdditiveTrigger::levelToLoad);
}

bool LoadLevelAdditiveTrigger::IsAhead() const
{
    const std::string own = VantorSceneManager::GameSceneName() + "_" +
                            GameSettings::Instance().levelSettings.SceneryName();
    // Before any piece is loaded, the level's own scene counts as the last one, so a trigger that
    // names it does not load it again.
    return levelToLoad != (lastLoadedLevel.empty() ? own : lastLoadedLevel);
}

void LoadLevelAdditiveTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (VehicleActionTrigger::IsVehicle(other) && IsAhead() && loadingOperation == nullptr)
    {
        loadingOperation = StartRoutine(LoadSegment());
    }
}

engine::Routine LoadLevelAdditiveTrigger::LoadSegment()
{
    LoadingIndicator::ShowActivityView();
    // The old lightmaps and scenery elements go before the new scene brings its own.
    engine::RenderSettings::Current().lightmaps.clear();
    LevelElementManager::Instance().ClearScenery();
    const std::shared_ptr<engine::SceneOperation> loading =
        engine::World::Current().Scenes().LoadAdditive(levelToLoad);
    while (!loading->IsDone())
    {
        co_await engine::NextFrame();
    }
    // Set only after loading is done, so IsAhead does not count an unfinished piece as loaded.
    lastLoadedLevel = levelToLoad;
    LoadingIndicator::HideActivityView();
}

void ScenerySegmentConnectorElement::OnCreate()
{
    VantorSceneManager::LoadSceneStarted.Add(
        this, &ScenerySegmentConnectorElement::HandleLoadSceneStarted);
}

void ScenerySegmentConnectorElement::HandleLoadSceneStarted(const std::string&)
{
    LoadLevelAdditiveTrigger::lastLoadedLevel.clear();
}
