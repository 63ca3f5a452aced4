/*
 * Adds the level code's enumerations, stored data and components to the engine's type registry,
 * all under one module name. The function keeps nothing itself: it takes the caller's registry and
 * makes one Add call for a type. Field names are not given here but by the types, as with the
 * static Describe of RealTimeManager or the free Describe that serves the enumeration DayTime. A
 * new type of this folder therefore needs its own description, its header among the includes and a
 * line in the list.
 */
#include "game/level/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/BorderWall.h"
#include "game/level/ComfortPoints.h"
#include "game/level/CrashHandling.h"
#include "game/level/EndGameAnimation.h"
#include "game/level/FinishCrashHandlingCommand.h"
#include "game/level/GameConfig.h"
#include "game/level/GameManager.h"
#include "game/level/GameplayType.h"
#include "game/level/LevelData.h"
#include "game/level/LevelElement.h"
#include "game/level/LevelLifeComponents.h"
#include "game/level/LevelRecorders.h"
#include "game/level/LevelScoreData.h"
#include "game/level/LitInTheDark.h"
#include "game/level/LoadLevelAdditiveTrigger.h"
#include "game/level/NestedLevelElement.h"
#include "game/level/Obstacle.h"
#include "game/level/ObstacleWithChild.h"
#include "game/level/Patient.h"
#include "game/level/PauseManager.h"
#include "game/level/PersistentLevelStateManager.h"
#include "game/level/PointsManager.h"
#include "game/level/RealTimeManager.h"
#include "game/level/SceneryDataManager.h"
#include "game/level/ShowElementInLevel.h"
#include "game/level/ShowElementWithSelection.h"
#include "game/level/StaticBatching.h"
#include "game/level/ToolSettings.h"
#include "game/level/pickups/PersistentPickup.h"
#include "game/level/pickups/PickupManager.h"
#include "game/level/statistics/StatisticsData.h"
#include "game/level/statistics/VehicleStatsMeter.h"

// The using directive stays inside the function, so that nested names such as Levels::SceneryData
// can be written without VorurazIvoz, while global ones such as DayTime are still found.
void RegisterLevelTypes(engine::TypeRegistry& types)
{
    using namespace VorurazIvoz;
    // Shared by the whole list, so the types cannot end up under different module names by a slip
    // in one line.
    constexpr std::string_view module = "Game";
    // GameMode, GameDifficulty, GameplayType and VehicleType are the choices that
    // Settings::LevelSettings holds and that the ShowElementWith rules compare with their own
    // fields.
    types.Add<GameMode>(module);
    types.Add<GameDifficulty>(module);
    types.Add<GameplayType>(module);
    types.Add<VehicleType>(module);
    types.Add<LevelState>(module);
    types.Add<LevelSettingsParameters>(module);

    types.Add<GameConfiguration::ScoringMode>(module);
    types.Add<GameConfiguration::TimeFlow>(module);
    types.Add<GameConfiguration::TimeoutBehaviour>(module);
    types.Add<GameConfiguration::TimeSettings>(module);
    types.Add<GameConfiguration::ModeLevelConfig>(module);
    types.Add<GameConfiguration::GameModeConfig>(module);
    types.Add<GameConfiguration::GameConfig>(module);

    // LevelElementSerializable is one placement of an element. SceneryData keeps lists of them by
    // element path, so it depends on this type as well as on ScenerySettings.
    types.Add<Levels::LevelElementParameters>(module);
    types.Add<Levels::LevelSettings>(module);
    types.Add<Levels::LevelElementSerializable>(module);
    types.Add<Levels::LevelData>(module);
    types.Add<Scoring::LevelScoreData>(module);
    types.Add<Scoring::ScoresData>(module);
    types.Add<Levels::ScenerySettings>(module);
    types.Add<Levels::SceneryData>(module);
    types.Add<Levels::PersistentObjectState>(module);
    types.Add<Levels::PersistentLevelState>(module);
    types.Add<Statistics::VehicleStats>(module);
    types.Add<Statistics::LevelStatTotals>(module);
    types.Add<Statistics::GameStatTotals>(module);
    types.Add<Statistics::LevelHistoryData>(module);
    types.Add<Statistics::StatisticsData>(module);

    types.Add<Gameplay::GameManager>(module);
    types.Add<BorderWall>(module);
    types.Add<CrashHandling>(module);
    types.Add<FinishCrashHandlingCommand>(module);
    types.Add<LevelElement>(module);
    types.Add<Patient>(module);
    // SceneryDataManager looks for this component on a template and refuses to place one that
    // lacks it.
    types.Add<NestedLevelElement>(module);
    types.Add<Obstacle>(module);
    types.Add<AnimatedObstacle>(module);

    // The element holds a DayTime, which is added right after it: a class and the enumeration of
    // its field both need a line.
    types.Add<ChangeDayTime>(module);
    types.Add<DayTime>(module);
    types.Add<Gameplay::RuntimeBatching>(module);
    types.Add<Gameplay::StaticBatchingAfterLevelLoaded>(module);
    types.Add<Gameplay::StaticBatchingAfterLevelLoadedObstacles>(module);
    types.Add<DestroyAfterGame>(module);
    types.Add<DestroyOnGameManagerAwake>(module);
    types.Add<DisableCameraWhenFinished>(module);
    types.Add<LoadLevelAdditiveTrigger>(module);
    types.Add<ObstacleWithChild>(module);
    types.Add<Pickups::Coins::PersistentCoin>(module);
    types.Add<Pickups::PersistentPickup>(module);
    types.Add<Pickups::Pickup>(module);
    types.Add<Pickups::PickupAnimationController>(module);
    types.Add<Pickups::PickupManager>(module);
    // Refers to three TimeProperties, one for each value of DayTime; that component has its own
    // line further down.
    types.Add<RealTimeManager>(module);
    types.Add<LitInTheDark>(module);
    types.Add<ScenerySegmentConnectorElement>(module);
    types.Add<Scoring::ComfortPoints>(module);
    types.Add<PointsManager>(module);
    types.Add<Statistics::VehicleStatsMeter>(module);
    types.Add<TimeProperties>(module);
    types.Add<GameplayPausingMenu>(module);
    types.Add<PauseManager>(module);
    types.Add<GameConfigSettings>(module);
    types.Add<GameplaySettings>(module);
    types.Add<LevelManagerSettings>(module);
    types.Add<ResourcesManagerSettings>(module);
    types.Add<SceneryManagerSettings>(module);

    // From here on come mostly components that switch objects on or off by camera, scene, level or
    // selection. HideElementInCabin has no fields to describe, yet it is listed like the others.
    types.Add<EnableInCabView>(module);
    types.Add<EnableOnReverse>(module);
    types.Add<HideElementInCabin>(module);
    types.Add<ShowElementOnScene>(module);
    types.Add<ShowElementWithNextLevelAvailable>(module);
    types.Add<SkipButtonDisabler>(module);
    types.Add<ShowElementWithDifficulty>(module);
    types.Add<ShowElementWithGameplayType>(module);
    types.Add<ShowElementWithMode>(module);
    types.Add<ShowElementWithVehicle>(module);
    types.Add<DisableObjectInMode>(module);
    types.Add<EnableObjectForVehicle>(module);
    types.Add<ToggleObjectInSandboxMode>(module);
    types.Add<EndGameAnimation>(module);

    types.Add<ComfortStateRecorder>(module);
    types.Add<DriftStateRecorder>(module);
    types.Add<PickupStateRecorder>(module);
}
