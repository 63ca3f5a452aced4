/*
 * Enters the front end's types in the engine's type registry, all under one module name. The
 * function gets the registry from its caller, keeps nothing itself and creates none of the listed
 * objects: each call passes just a type and the module. Classes such as MissionInfoPanel pair
 * their entry here with a static Describe, which tells a TypeBuilder the names of their fields. A
 * new type of the front end needs its header above and a line in the function.
 */
#include "game/frontend/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/frontend/AnimatedStarDisplay.h"
#include "game/frontend/ChapterArrows.h"
#include "game/frontend/ChapterListCommands.h"
#include "game/frontend/ChapterOpenButtonCommand.h"
#include "game/frontend/ChapterPages.h"
#include "game/frontend/ChapterProgress.h"
#include "game/frontend/ChaptersManager.h"
#include "game/frontend/CreditsInLevel.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/EndScreen.h"
#include "game/frontend/EndScreenComments.h"
#include "game/frontend/FailureReason.h"
#include "game/frontend/FreeRoamButton.h"
#include "game/frontend/GarageVehicleTypeID.h"
#include "game/frontend/LevelButton.h"
#include "game/frontend/LevelCommands.h"
#include "game/frontend/LevelListManager.h"
#include "game/frontend/LevelMapManager.h"
#include "game/frontend/LevelReward.h"
#include "game/frontend/LevelTypeSettings.h"
#include "game/frontend/LockedMissionButton.h"
#include "game/frontend/MapAuthoring.h"
#include "game/frontend/MapButton.h"
#include "game/frontend/MapElement.h"
#include "game/frontend/MapElementsClipping.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MapTouchSurface.h"
#include "game/frontend/MissionButton.h"
#include "game/frontend/MissionCounts.h"
#include "game/frontend/MissionInfoPanel.h"
#include "game/frontend/MissionListManager.h"
#include "game/frontend/MissionsManager.h"
#include "game/frontend/ShowCurrencyPopupAtEndScreen.h"
#include "game/frontend/UnlockLevelBlocker.h"

// Each type is named once. Keep it so when adding lines, and look through the whole list first,
// since it is not sorted by name.
void RegisterFrontEndTypes(engine::TypeRegistry& types)
{
    // The view points to a string literal, which lives as long as the program, so it stays valid
    // even after this function has returned.
    constexpr std::string_view module = "Game";
    types.Add<ManageNextMapAnimation>(module);
    types.Add<MapNextPrevious>(module);
    types.Add<LoadSpecificLevel>(module);
    types.Add<ChapterOpenButtonCommand>(module);
    types.Add<ChapterOpenAfterCongratsPopup>(module);
    types.Add<ChaptersManager>(module);
    types.Add<ChapterPages>(module);
    types.Add<OpenMap>(module);
    types.Add<SetCurrentChapter>(module);
    types.Add<DotsMainMenuManager>(module);
    types.Add<CurrencyMenus>(module);
    types.Add<OpenCurrencyCommonMenu>(module);
    types.Add<OpenCurrencyEndScreenMenu>(module);
    types.Add<StarsVisualization>(module);
    // A nested type has its own entry beside that of its owner. Naming it takes the full
    // definition of EndScreen, so a forward declaration in place of the header would not compile.
    types.Add<EndScreen::Stars>(module);
    types.Add<CreditsInLevel>(module);
    types.Add<EndScreen>(module);
    types.Add<ConditionalText>(module);
    types.Add<TimeComments>(module);
    types.Add<TotalComments>(module);
    types.Add<SetTimeComment>(module);
    types.Add<SetTotalComment>(module);
    types.Add<FailureReason>(module);
    types.Add<FreeRoamButton>(module);
    types.Add<GarageVehicleTypeID>(module);
    types.Add<PlayMission>(module);
    types.Add<FreeRoamCommand>(module);
    types.Add<LoadLevelCommand>(module);
    types.Add<LoadNextLevelCommand>(module);
    types.Add<RetryLevelCommand>(module);
    types.Add<RetryLevelWithModeMenuCommand>(module);
    types.Add<FinishGameCommand>(module);
    types.Add<SetGameDifficultyCommand>(module);
    types.Add<SetGameModeCommand>(module);
    types.Add<SetGameModeAndTryStartGameCommand>(module);
    types.Add<SetVehicleTypeCommand>(module);
    types.Add<OpenGameModeMenuOrSkipToLevelsMenu>(module);
    types.Add<ClaimRewardButton>(module);
    types.Add<AddCurrencyRewardAtEndOfGame>(module);
    types.Add<ShowCurrencyRewardAtEndScreen>(module);
    types.Add<OpenMenuOnStarUnlock>(module);
    types.Add<DeluxeLightAnim>(module);
    types.Add<LockedMissionButton>(module);
    types.Add<MapButton>(module);
    // Here the nested type follows its owner, while EndScreen::Stars and LevelButton::CarIcon come
    // before theirs: the list keeps no fixed order between the two.
    types.Add<MapButton::MissionType>(module);
    types.Add<MapManager>(module);
    types.Add<MissionButton>(module);
    // The play button has an entry of its own, apart from the panel, because it is a separate
    // component that the panel only refers to.
    types.Add<MissionInfoPlayButton>(module);
    types.Add<MissionInfoPanel>(module);
    types.Add<MissionLockedInfoPanel>(module);
    // Its base is a template over MissionButton; the entry is for the finished class, which also
    // describes the list's pictures.
    types.Add<MissionListManager>(module);
    types.Add<MissionsManager>(module);
    types.Add<ShowCurrencyPopupAtEndScreen>(module);
    types.Add<SetCarRealName>(module);
    types.Add<AssignListButton>(module);
    types.Add<CurrentGarageVehicleTypeOnSlideListElementChangeCommand>(module);
    types.Add<RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside>(module);
    types.Add<StarProgressBar>(module);
    types.Add<ProgressBarGlobalOrPerVeh>(module);
    types.Add<ProgressBarLocalPerVehicle>(module);
    types.Add<ResetProgressButtonCommand>(module);
    types.Add<SetActiveBasedOnRemoteParam>(module);
    types.Add<StarsCounterForChapter>(module);
    types.Add<OpenFirstAvailableMission>(module);
    types.Add<LevelButton::CarIcon>(module);
    types.Add<LevelButton>(module);
    types.Add<LevelListManager>(module);
    types.Add<LevelType>(module);
    types.Add<LevelTypeSettings::LevelNameType>(module);
    types.Add<LevelTypeSettings>(module);
    types.Add<LevelMapManager>(module);
    types.Add<MapGizmo>(module);
    types.Add<CameraNumeric>(module);
    types.Add<MapLineCreator::Line>(module);
    types.Add<MapLineCreator>(module);
    types.Add<MapElement>(module);
    types.Add<MapTile>(module);
    types.Add<MapTouchSurface>(module);
    types.Add<MapElementsClipping>(module);
    types.Add<MapElementHider>(module);
    types.Add<UnlockLevelBlocker>(module);
    types.Add<SelectedMissionLabel>(module);

    types.Add<AnimatedStarDisplay>(module);
    // An abstract class, since Refresh is pure virtual: no object can be made of it alone. The two
    // entries that follow are its final classes, which supply Refresh.
    types.Add<MissionCount>(module);
    types.Add<MissionCountForAllGameModes>(module);
    types.Add<MissionCountForCurrentGameMode>(module);
    // Despite the like name this one derives straight from engine::Component, so changes to
    // MissionCount do not reach it.
    types.Add<MissionCountForSpecifiedVehicle>(module);
}
