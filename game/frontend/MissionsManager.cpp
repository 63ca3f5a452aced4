/*
 * Decides which missions are open and brings the mission buttons in line with the saved progress.
 * LoadLevels fetches the level names and their records, RefreshButtons passes them to the buttons,
 * RefreshBlocking then marks each button open or blocked, and SetCurrentHighlitedMission picks one
 * to offer. That order matters, because the later steps read stars and states from the buttons.
 * The lists of buttons, levels and records belong together by index, and a chapter is a block of
 * equal length in them. Unlocks are written through LevelPrefsManager, and most paths then save
 * through RemotePrefsAgent.
 */
#include "game/frontend/MissionsManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionButton.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelPrefsManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/saving/RemotePrefsAgent.h"
#include "sdk/config/storage/NativeDataStorage.h"

#include <algorithm>

using IAP::IAPStoreData;

namespace
{

constexpr auto missionsOfChapter = static_cast<std::size_t>(IAPStoreData::levelsPerChapter);

} // namespace

void MissionsManager::Describe(engine::TypeBuilder<MissionsManager>& type)
{
    type.Field("missionButtons", &MissionsManager::missionButtons);
}

void MissionsManager::OnFirstFrame()
{
    CurrencyMenus::SpecificGarageVehicleBought.Add(
        this, &MissionsManager::HandleVehicleBoughtFromCurrencyMenus);
    // Comes before FirstInit, which goes through the levels and records loaded here.
    LoadLevels();

    engine::PreferenceStore& preferences = engine::Preferences();
    constexpr const char* firstInitKey = "isFirstInitRequired";
    if (preferences.GetText(firstInitKey, "True") == "True")
    {
        FirstInit();
        preferences.SetText(firstInitKey, "False"); // last: a kill before repeats it
    }
    RefreshButtons(0, missionButtons.size());
    RefreshLevelsBlockingOnInit();
    SetCurrentHighlitedMission();
    RemotePrefsAgent::Save();
}

void MissionsManager::OnApplicationPause(bool isPaused)
{
    if (!isPaused)
    {
        // Progress is loaded and shown anew on return to the game; going into the pause does
        // nothing.
        RefreshChapter();
    }
}

void MissionsManager::LoadLevels()
{
    constexpr GameMode mode = IAPStoreData::LevelsGameMode;
    // Changes the shared settings too, not just this object: after each load the chosen difficulty
    // is Normal.
    GameSettings::Instance().levelSettings.SetGameDifficulty(GameDifficulty::Normal);
    levels = LevelDataManager::Instance().GetLevelList(mode, false);
    records = LevelScoreDataManager::Instance().LoadModeScores(mode, GameDifficulty::Normal,
                                                               VehicleType::ClassicAmerican);
}

// For an old player, opens the levels whose record is not locked. For a new one, opens the first
// level and each level whose predecessor has a star: with stars 3, 0, 0 the first two are opened.
// The flag in RemotePrefsAgent is apart from the one checked in OnFirstFrame, and both must allow
// the work.
void MissionsManager::FirstInit()
{
    constexpr const char* newInstallKey = "isFirstNewInstall";
    if (levels.empty() || RemotePrefsAgent::GetString(newInstallKey, "True") != "True")
    {
        return;
    }
    const bool isOldPlayer = NativeDataStorage::TypeOfUser() == NativeDataStorage::UserType::Old;
    if (!isOldPlayer)
    {
        LevelPrefsManager::UnlockLevel(levels.front());
    }
    for (std::size_t index = 0; index < std::min(levels.size(), records.size()); ++index)
    {
        // What was reached already stays open: the first level is played before the first menu.
        const bool isReached = index > 0 && records[index - 1]->StarCount > 0;
        if (isOldPlayer ? records[index]->LevelState != LevelState::Locked : isReached)
        {
            LevelPrefsManager::UnlockLevel(levels[index]);
        }
    }
    RemotePrefsAgent::SetString(newInstallKey, "False");
}

// Not a pure question, though const: if the garage has no vehicle chosen (-1), it chooses the
// ambulance there.
std::size_t MissionsManager::FirstOfChapter() const
{
    Garage::GarageConfig& garage = Garage::CurrentConfig();
    if (garage.CurrentVehicleType() == static_cast<VehicleType>(-1))
    {
        garage.SetCurrentVehicleType(VehicleType::Ambulance);
    }
    return FirstOfChapter(garage.CurrentVehicleType());
}

std::size_t MissionsManager::FirstOfChapter(VehicleType vehicle)
{
    // With five missions to a chapter, vehicle index 2 starts at 10. The index must not be
    // negative, as the cast would turn it into a huge number.
    return static_cast<std::size_t>(IAPStoreData::GetVehicleIndex(vehicle)) * missionsOfChapter;
}

void MissionsManager::RefreshChapter()
{
    LoadLevels();
    RefreshButtons(FirstOfChapter(), missionsOfChapter);
    RefreshLevelsBlockingOnInit();
    SetCurrentHighlitedMission();
    RemotePrefsAgent::Save();
}

void MissionsManager::RefreshButtons(std::size_t first, std::size_t count)
{
    // Cut to the shortest list: from 10 with a count of 5, but only 12 levels, just 10 and 11 are
    // filled.
    const std::size_t end =
        std::min({first + count, missionButtons.size(), levels.size(), records.size()});
    for (std::size_t index = first; index < end; ++index)
    {
        missionButtons[index]->ShowLevel(IAPStoreData::LevelsGameMode, levels[index],
                                         *records[index]);
    }
}

bool MissionsManager::IsOpen(std::size_t index) const
{
    if (index == 0)
    {
        return true; // the first mission of all
    }
    // A stored unlock is enough, and so is a star on this mission or the one before. Chapter
    // borders do not count: a star on a chapter's last mission opens the first of the next. The
    // stars come from the buttons, so these must have been filled before.
    return LevelPrefsManager::IsLevelUnlocked(levels[index], "Normal") ||
           missionButtons[index - 1]->StarCount() > 0 || missionButtons[index]->StarCount() > 0;
}

void MissionsManager::RefreshBlocking(std::size_t first, std::size_t count)
{
    const std::size_t end = std::min({first + count, missionButtons.size(), levels.size()});
    for (std::size_t index = first; index < end; ++index)
    {
        MissionButton& button = *missionButtons[index];
        // Clears the earlier look first, so that just the state chosen below remains.
        button.DeactiveAllStates();
        if (IsOpen(index))
        {
            button.setProperStateDependOnStarsCount();
        }
        else
        {
            button.SetActiveState(missionButtonState::blockedWithoutVideo);
        }
    }
}

void MissionsManager::RefreshLevelsBlockingObject()
{
    RefreshBlocking(FirstOfChapter(), missionsOfChapter);
}

void MissionsManager::RefreshLevelsBlockingOnInit()
{
    RefreshBlocking(0, missionButtons.size());
}

void MissionsManager::SetCurrentHighlitedMission()
{
    if (missionButtons.empty())
    {
        return;
    }
    engine::Ref<MissionButton> candidate = missionButtons.front();
    const std::size_t first = FirstOfChapter();
    const std::size_t end =
        std::min({first + missionsOfChapter, missionButtons.size(), levels.size()});
    for (std::size_t index = first; index < end; ++index)
    {
        const engine::Ref<MissionButton>& button = missionButtons[index];
        if (button->State() != LevelState::Locked &&
            LevelPrefsManager::IsLevelUnlocked(levels[index], "Normal") &&
            candidate->StarCount() >= button->StarCount())
        {
            candidate = button;
        }
    }
    // If nothing open was found, the candidate may still be a locked button, which must not be
    // clicked.
    if (candidate->State() != LevelState::Locked)
    {
        candidate->ClickButton();
    }
}

void MissionsManager::HandleVehicleBoughtFromCurrencyMenus()
{
    // Opens the first mission of the vehicle now chosen in the garage. The unlock comes before
    // RefreshChapter, which shows and saves it.
    const std::size_t first = FirstOfChapter();
    if (first < levels.size())
    {
        LevelPrefsManager::UnlockLevel(levels[first]);
    }
    RefreshChapter();
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        map->SelectMissionOfChapter();
    }
}

void MissionsManager::handleLevelBlockerUnlocked(const std::string& levelName)
{
    LevelPrefsManager::UnlockLevel(levelName);
    RemotePrefsAgent::Save();
    RefreshLevelsBlockingObject();
    // May click another mission, so the selection on the map has to follow it.
    SetCurrentHighlitedMission();
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        map->SetSelectedLevel(levelName); // the play button offers what the player wanted
    }
}

void MissionsManager::DetermineLevelsBlocking()
{
    constexpr const char* key = "alreadyBlockersSet";
    // Runs its work once, as a second run would close missions opened since. With no levels loaded
    // yet the flag stays unset, and a later call can still do it.
    if (levels.empty() || RemotePrefsAgent::GetString(key, "false") == "true")
    {
        return;
    }
    LevelPrefsManager::UnlockLevel(levels.front(), "Normal");
    for (std::size_t index = 1; index < levels.size(); ++index)
    {
        LevelPrefsManager::BlockLevel(levels[index], "Normal");
    }
    RemotePrefsAgent::SetString(key, "true");
}

void MissionsManager::Init()
{
    DetermineLevelsBlocking();
    RefreshLevelsBlockingObject();
    SetCurrentHighlitedMission();
}

void MissionsManager::RefreshMissionsForSpecificVehicle(int chapter)
{
    LoadLevels();
    // Chapters count from 0, so chapter 0 fills the first block. Nothing is saved or highlighted
    // here.
    RefreshButtons(static_cast<std::size_t>(chapter) * missionsOfChapter, missionsOfChapter);
    RefreshLevelsBlockingOnInit();
}

void MissionsManager::SetCurrentHighlightMission(const std::string& lvlName)
{
    // Sets the ordinary states first; done afterwards, it would wipe out the selected state set
    // below. A name not in the present chapter selects nothing.
    RefreshLevelsBlockingObject();
    const std::size_t first = FirstOfChapter();
    const std::size_t end = std::min(first + missionsOfChapter, missionButtons.size());
    for (std::size_t index = first; index < end; ++index)
    {
        MissionButton& button = *missionButtons[index];
        if (button.LevelName() == lvlName)
        {
            button.SetActiveState(missionButtonState::unlockedSelected);
            button.SetActiveLevel();
        }
    }
}

void MissionsManager::unlockLevelBlocker(int index)
{
    // An index outside the list, negative ones included, throws std::out_of_range. The caller has
    // to redraw and save.
    LevelPrefsManager::UnlockLevel(levels.at(static_cast<std::size_t>(index)), "Normal");
}

void MissionsManager::unlockForSpecificVehicle(VehicleType vehicle)
{
    unlockLevelBlocker(static_cast<int>(FirstOfChapter(vehicle)));
    RefreshChapter();
}

bool MissionsManager::getUnlockingForVideoBool()
{
    return PluginManagerUtil::GetRemoteParamBool("USE_VIDEO_TO_UNLOCK_NEXT_LEVEL", false);
}

void MissionsManager::UnlockAllLevels()
{
    for (const std::string& level : levels)
    {
        LevelPrefsManager::UnlockLevel(level, "Normal");
    }
    // Saved once after the loop, not for each level. Only the present chapter is redrawn.
    RemotePrefsAgent::Save();
    RefreshLevelsBlockingObject();
}
