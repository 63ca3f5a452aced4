/*
 * Builds the campaign from the level list and the score records, and keeps track of what is
 * selected and unlocked. The levels are built on the first frame in the menu, then a selection is
 * made, and then the waiting pins are called to attach themselves. Two names carry the unlock
 * state: lastUnlockedLevel is what the map shows, lastUnlockedLevelBeforePlaying what has really
 * been reached. While they differ, opening the map window plays the unlock animation and then
 * brings them together. The selection and both names are static, so they survive this component
 * when a level is loaded.
 */
#include "game/frontend/MapManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/MapButton.h"
#include "game/frontend/MissionButton.h"
#include "game/frontend/MissionNames.h"
#include "game/frontend/MissionsManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelPrefsManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/ui/menu/CloseMenuAtStart.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <algorithm>

using IAP::IAPStoreData;

namespace
{

void ChooseVehicleOfChapter(int index)
{
    if (const std::optional<VehicleType> vehicle = IAPStoreData::VehicleOfChapter(index))
    {
        Garage::CurrentConfig().SetCurrentVehicleType(*vehicle);
    }
}

} // namespace

void MapManager::Describe(engine::TypeBuilder<MapManager>& type)
{
    type.Field("chapterListMenu", &MapManager::chapterListMenu)
        .Field("mapMenu", &MapManager::mapMenu)
        .Field("levelsOnMap", &MapManager::levelsOnMap)
        .Field("mapColors", &MapManager::mapColors);
}

void MapManager::OnCreate()
{
    instance = this;
    MenuManager::Instance().MenuOpened.Add(this, &MapManager::HandleMenuOpened);
    MenuManager::Instance().MenuClosed.Add(this, &MapManager::HandleMenuClosed);
    Garage::CurrentConfig().CurrentGarageVehicleTypeChanged.Add(
        this, &MapManager::HandleGarageVehicleChanged);
    IAP::StoreManager::Instance().InAppPurchuaseSuccess.Add(this, &MapManager::HandleItemObtained);
}

void MapManager::OnFirstFrame()
{
    // Outside the menu no levels are built, and handlers given to WhenInitialized keep waiting.
    if (IsInMenu())
    {
        StartRoutine(WaitForWindows());
        InitializeLevels();
    }
}

bool MapManager::IsInMenu() const
{
    return CloseMenuAtStart::IsInMenu();
}

GameDifficulty MapManager::CurrentGameDifficulty() const
{
    GameSettings::Instance().levelSettings.SetGameDifficulty(GameDifficulty::Normal);
    return GameDifficulty::Normal;
}

// --- The model

void MapManager::InitializeLevels()
{
    constexpr GameMode mode = IAPStoreData::LevelsGameMode;
    const LevelScoreDataManager::Records records = LevelScoreDataManager::Instance().LoadModeScores(
        mode, CurrentGameDifficulty(), VehicleType::Ambulance);
    const std::vector<std::string> names = LevelDataManager::Instance().GetLevelList(mode, false);

    // With a selection left from earlier, the loop does not touch lastUnlockedLevel. It keeps the
    // mission last shown, so one opened since then can still be animated.
    const bool hasSelection = !selectedLevel->empty();
    const std::size_t count = std::min(records.size(), IAPStoreData::LevelsOnMap(names.size()));
    for (std::size_t index = 0; index < count; ++index)
    {
        // With five levels on a map, index 5 has place 0 and starts the second chapter, and index
        // 7 has place 2 in it.
        const int place = static_cast<int>(index) % levelsOnMap;
        if (place == 0)
        {
            const std::size_t chapter = maps.size();
            maps.push_back(std::make_unique<MapGroup>(static_cast<int>(chapter)));
            if (chapter < mapColors.size())
            {
                maps.back()->MapColor = mapColors[chapter];
            }
        }
        const std::string& name = names[index];
        auto level = std::make_unique<MapLevel>();
        level->LevelName = name;
        level->Map = maps.back().get();
        level->IndexOnMap = place;
        // A name without a number gets -1 and is logged, but the level stays in the campaign.
        level->MissionIndex = MissionNames::NumberOf(name).value_or(-1);
        level->levelScoreData = records[index];
        if (level->MissionIndex < 0)
        {
            engine::LogError("Parse error");
        }
        // The first mission is open in any case.
        if (!hasSelection && (index == 0 || LevelPrefsManager::IsLevelUnlocked(name, "Normal")))
        {
            lastUnlockedLevel = name;
        }
        // The chapter only borrows the level; mapLevels owns it. As each level is allocated
        // separately, the pointers held by chapters and pins stay valid while the vector grows.
        maps.back()->MapLevels.push_back(level.get());
        mapLevels.push_back(std::move(level));
    }
    if (mapLevels.empty())
    {
        return;
    }
    // The selection must be settled before the waiting handlers run, because the pins read it when
    // they attach.
    lastSelectedMapIndex->has_value() ? SelectAfterLevel() : SelectFirst();
    isInitialized = true;
    // Emptied before the call, so every handler runs once and none is left in the static event for
    // the next menu scene.
    const engine::Event<> waiting = std::exchange(awaitingMap, {});
    waiting();
    OnInitialized();
}

void MapManager::SelectFirst()
{
    if (selectedLevel->empty())
    {
        selectedLevel = *lastUnlockedLevel;
        // Both names start out equal, so progress from earlier sessions is shown without an
        // animation.
        lastUnlockedLevelBeforePlaying = *lastUnlockedLevel;
    }
    const MapLevel* level = Find(lastUnlockedLevel);
    lastSelectedMapIndex = level != nullptr ? level->Map->MapIndex() : 0;
    ChooseVehicleOfChapter(**lastSelectedMapIndex);
}

/// The player comes back to the chapter that was driven last, or bought after that, and there to
/// the mission that has been opened, or else was driven. Free roam leaves all as it was.
void MapManager::SelectAfterLevel()
{
    const std::string& name = GameSettings::Instance().loadedLevelSettings.LevelName();
    const auto driven = std::ranges::find_if(mapLevels, [&name](const auto& level) {
        return name.starts_with(level->LevelName); // a step is named after its mission
    });
    const std::optional<int> chapter =
        IAPStoreData::ChapterOf(Garage::CurrentConfig().CurrentVehicleType());
    // A vehicle without a chapter gives -1, for which GetMap returns null, and the selection stays
    // as it was.
    const MapGroup* map = GetMap(chapter.value_or(-1));
    if (driven == mapLevels.end() || map == nullptr)
    {
        return;
    }
    lastSelectedMapIndex = chapter;
    // Non-null only if a mission has been opened that the map has not shown yet.
    const MapLevel* opened =
        FireUnlockChapterEvent() ? Find(lastUnlockedLevelBeforePlaying) : nullptr;
    if (opened != nullptr && opened->Map == map)
    {
        selectedLevel = opened->LevelName;
    }
    else
    {
        // If a mission of chapter 0 was driven and the current vehicle belongs to chapter 1,
        // neither the opened nor the driven mission of chapter 0 fits, and the first mission of
        // chapter 1 is selected.
        selectedLevel = ((*driven)->Map == map ? driven->get() : map->MapLevels.front())->LevelName;
    }
}

MapGroup* MapManager::GetMap(int index) const
{
    return index >= 0 && index < static_cast<int>(maps.size())
               ? maps[static_cast<std::size_t>(index)].get()
               : nullptr;
}

int MapManager::LastUnlockedMapIndex() const
{
    // The first chapter counts as unlocked without being asked, and the search stops at the first
    // locked one: with 0, 1 and 3 open the result is 1.
    int index = 0;
    while (GetMap(index + 1) != nullptr && GetMap(index + 1)->IsUnlocked())
    {
        ++index;
    }
    return index;
}

MapLevel* MapManager::Find(const std::string& name, int offset) const
{
    const auto found = std::find_if(mapLevels.begin(), mapLevels.end(),
                                    [&](const auto& level) { return level->LevelName == name; });
    // For the first mission and offset -1 this wraps to a huge number, which the size check turns
    // into null. A missing name needs its own check, since end plus -1 would point at the last
    // mission.
    const auto index = static_cast<std::size_t>(found - mapLevels.begin() + offset);
    return found != mapLevels.end() && index < mapLevels.size() ? mapLevels[index].get() : nullptr;
}

MapLevel* MapManager::GetMapLevel(const std::string& name) const
{
    MapLevel* level = Find(name);
    if (level == nullptr)
    {
        engine::LogError("Error: Level with " + name + " not found Returned null");
    }
    return level;
}

MapLevel* MapManager::GetNextLevel(const std::string& name) const
{
    return Find(name, 1);
}

MapLevel* MapManager::GetPreviousLevel(const std::string& name) const
{
    return Find(name, -1);
}

int MapManager::LevelsCompleted() const
{
    return static_cast<int>(
        std::count_if(mapLevels.begin(), mapLevels.end(),
                      [](const auto& level) { return level->LevelFinished(); }));
}

bool MapManager::AllLevelsCompleted() const
{
    // True for an empty campaign as well, where both counts are 0.
    return LevelsCompleted() == static_cast<int>(mapLevels.size());
}

void MapManager::AddButton(const std::string& name, MapButton& button)
{
    // Find is used here rather than GetMapLevel, so a pin with an unknown name is ignored without
    // an error.
    if (MapLevel* level = Find(name))
    {
        level->MapButton = &button;
    }
}

void MapManager::RemoveButton(const std::string& name)
{
    if (MapLevel* level = Find(name))
    {
        level->MapButton = nullptr;
    }
}

// --- The window

engine::Routine MapManager::WaitForWindows()
{
    MenuManager& menus = MenuManager::Instance();
    // Ends as soon as one of the two windows exists. The other has two more frames to appear, and
    // without both the routine gives up.
    co_await engine::Until([&] {
        return menus.GetMenu(mapMenu) != nullptr || menus.GetMenu(chapterListMenu) != nullptr;
    });
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    if (menus.GetMenu(mapMenu) == nullptr || menus.GetMenu(chapterListMenu) == nullptr)
    {
        co_return;
    }
    if (std::exchange(*firstRun, false))
    {
        // The handler is static and added on the first run only, so it hears of unlocked levels
        // while no map exists and is not added again on each return to the menu.
        LevelPrefsManager::LevelUnlocked.Add(&MapManager::HandleLevelUnlocked);
    }
    else
    {
        menus.OpenMenu(mapMenu); // the player comes back from a level
    }
}

void MapManager::HandleLevelUnlocked(const std::string& name)
{
    // Only the reached mission is noted here. The shown one lags behind until the map opens, and
    // that difference triggers the animation.
    lastUnlockedLevelBeforePlaying = name;
}

void MapManager::HandleMenuOpened(MenuWindow& menu)
{
    if (menu.Name() == mapMenu)
    {
        mapOpened = true;
        // The unlock event has to come last: a refresh after it would redraw in full the route
        // whose animation has just begun.
        PerformVisualsRefresh(LastSelectedMapIndex());
        MapOpened();
        OnFireUnlockEvent();
    }
}

void MapManager::HandleMenuClosed(MenuWindow& menu)
{
    if (menu.Name() == mapMenu)
    {
        mapOpened = false;
        MapClosed();
    }
}

bool MapManager::FireUnlockChapterEvent() const
{
    return *lastUnlockedLevel != *lastUnlockedLevelBeforePlaying;
}

void MapManager::PerformVisualsRefresh(int index)
{
    if (FireUnlockChapterEvent())
    {
        // Keeps the highlight on the mission shown so far; the animation moves it on when the
        // route is finished.
        OnLevelUnlocked(lastUnlockedLevel);
    }
    RefreshVisuals(index);
}

void MapManager::ForceVisualsRefresh(int index)
{
    // Takes over the reached mission at once. The two names are then equal if the level exists, so
    // no animation follows.
    OnLevelUnlocked(lastUnlockedLevelBeforePlaying);
    RefreshVisuals(index);
}

void MapManager::OnLevelUnlocked(const std::string& name)
{
    if (LevelExist(name))
    {
        lastUnlockedLevel = name;
        HighlightLastUnlockedLevel();
    }
}

void MapManager::HighlightLastUnlockedLevel()
{
    // If the mission has no pin at the moment, the old highlight stays, but MapEventsInitialized
    // is raised all the same.
    const MapLevel* level = Find(lastUnlockedLevel);
    if (level != nullptr && level->MapButton != nullptr)
    {
        if (lastHighlightButton != nullptr)
        {
            lastHighlightButton->SetHighlight(false);
        }
        lastHighlightButton = level->MapButton;
        lastHighlightButton->SetHighlight(true);
    }
    MapEventsInitialized();
}

void MapManager::OnFireUnlockEvent()
{
    if (FireUnlockChapterEvent())
    {
        // Set before the event, because the pins highlight this mission when their route is done.
        // It also keeps the animation from playing again the next time the map opens.
        lastUnlockedLevel = *lastUnlockedLevelBeforePlaying;
        FireLevelUnlockedAnimation(lastUnlockedLevel);
    }
}

void MapManager::OnHighlighrNextMapButton(int index)
{
    const MapGroup* map = GetMap(index);
    if (map != nullptr && !map->IsUnlocked())
    {
        HighlightNextMapButton(index);
    }
}

// --- The selection

void MapManager::SetSelectedLevel(const std::string& name)
{
    // Stored before the event, so a handler that asks for SelectedLevel() gets the new name.
    selectedLevel = name;
    ButtonSelected(name);
}

void MapManager::SetSelectedChapterIndex(int index)
{
    // The chapter index is not stored here; that is left to HandleGarageVehicleChanged, which
    // follows the change of vehicle.
    ChooseVehicleOfChapter(index);
    if (mapOpened)
    {
        PerformVisualsRefresh(index);
        if (const engine::Ref<MissionsManager> missions = MissionsManager::Instance())
        {
            missions->RefreshLevelsBlockingObject();
        }
    }
}

void MapManager::HandleGarageVehicleChanged(VehicleType vehicleType)
{
    const std::optional<int> chapter = IAPStoreData::ChapterOf(vehicleType);
    if (!lastSelectedMapIndex->has_value() || !chapter.has_value() ||
        chapter == *lastSelectedMapIndex)
    {
        return; // the first map chooses by itself
    }
    // Must be set first, since SelectMissionOfChapter reads the chapter from it.
    lastSelectedMapIndex = chapter;
    SelectMissionOfChapter();
    MapChanged(*chapter);
}

void MapManager::SelectMissionOfChapter()
{
    const MapGroup* map = GetMap(LastSelectedMapIndex());
    if (map == nullptr || map->MapLevels.empty())
    {
        return;
    }
    // The first mission is the fallback. Each unlocked one replaces it, so the last unlocked in
    // order wins.
    MapLevel* chosen = map->MapLevels.front();
    for (MapLevel* level : map->MapLevels)
    {
        if (level->Unlocked())
        {
            chosen = level;
        }
    }
    // The choice is made by pressing the pin's button, so without a pin nothing is selected.
    if (chosen->MapButton != nullptr)
    {
        chosen->MapButton->Mission()->ClickButtonForce();
    }
}

void MapManager::HandleItemObtained(const std::string& name)
{
    // Purchases that are not vehicles open no chapter and are passed over.
    if (const std::optional<VehicleType> vehicle = IAPStoreData::VehicleOfItem(name))
    {
        const int chapter = IAPStoreData::GetVehicleIndex(*vehicle);
        MapUnlocked(chapter);
        ForceVisualsRefresh(chapter);
    }
}
