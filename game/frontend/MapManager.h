#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/OnePerWorld.h"
#include "game/frontend/MapModel.h"
#include "game/level/GameDifficulty.h"

#include <optional>

class MenuWindow;

/// The campaign as the menu shows it: chapters of five missions, one for each vehicle. Choosing a
/// chapter and choosing its vehicle in the garage is one and the same. What is selected outlives
/// the menu scene.
class MapManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MapManager>& type);

    /// Null outside the menu scene.
    static engine::Ref<MapManager> Instance() { return instance; }

    // --- What there is

    /// Null for a chapter or mission that there is not.
    MapGroup* GetMap(int index) const;
    MapLevel* GetMapLevel(const std::string& name) const;
    MapLevel* GetNextLevel(const std::string& name) const;
    MapLevel* GetPreviousLevel(const std::string& name) const;

    bool LevelExist(const std::string& name) const { return Find(name) != nullptr; }
    bool IsMission(const std::string& name) const { return LevelExist(name); }
    bool NextMapAvailable(int index) const { return GetMap(index + 1) != nullptr; }
    bool PreviousMapAvailable(int index) const { return index > 0; }
    MapGroup* GetLastUnlockedMap() const { return GetMap(LastUnlockedMapIndex()); }
    int LastUnlockedMapIndex() const;

    /// Chapters are sold one after the other.
    bool IsForSale(int index) const
    {
        return GetMap(index) != nullptr && index == LastUnlockedMapIndex() + 1;
    }
    int LevelsCompleted() const;
    bool AllLevelsCompleted() const;
    bool Initialized() const { return isInitialized; }

    /// Calls a handler once: now when there is a map with its missions, else as soon as there is.
    template <class Receiver, class Owner>
    static void WhenInitialized(Receiver* receiver, void (Owner::*handler)())
    {
        if (instance != nullptr && instance->Initialized())
        {
            (receiver->*handler)();
        }
        else
        {
            awaitingMap.Add(receiver, handler);
        }
    }

    void AddButton(const std::string& name, MapButton& button);
    void RemoveButton(const std::string& name);

    // --- What is selected

    static const std::string& SelectedLevel() { return selectedLevel; }
    void SetSelectedLevel(const std::string& name);

    /// Tells that the player has pressed a mission that is locked.
    void SetLockedLevel(const std::string& name) { LockedLevel(name); }

    static int LastSelectedMapIndex() { return lastSelectedMapIndex->value_or(0); }
    void SetSelectedChapterIndex(int index);

    /// Selects the last mission of the chapter that is open.
    void SelectMissionOfChapter();

    /// The campaign is always played at Normal; asking selects that.
    GameDifficulty CurrentGameDifficulty() const;

    bool IsMapOpen() const { return mapOpened; }
    bool IsInMenu() const;

    // --- What has been unlocked since the map was last seen

    bool FireUnlockChapterEvent() const;
    void OnLevelUnlocked(const std::string& name);
    void HighlightLastUnlockedLevel();
    void OnFireUnlockEvent();
    void OnHighlighrNextMapButton(int index);
    void PerformVisualsRefresh(int index);
    void ForceVisualsRefresh(int index);

    static inline engine::Event<> OnInitialized;
    static inline engine::Event<> OnMapManagerDestroyed;
    static inline engine::Event<const std::string&> ButtonSelected;
    engine::Event<const std::string&> LockedLevel;
    engine::Event<int> MapChanged; ///< another chapter is selected
    engine::Event<int> MapUnlocked;
    engine::Event<> MapOpened;
    engine::Event<> MapClosed;
    engine::Event<int> RefreshVisuals;
    engine::Event<const std::string&> FireLevelUnlockedAnimation;
    engine::Event<> MapEventsInitialized;
    engine::Event<int> HighlightNextMapButton;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override { OnMapManagerDestroyed(); }

    std::string chapterListMenu = "Play";
    std::string mapMenu = "LevelsWithoutGrid";
    int levelsOnMap = 5;
    std::vector<engine::Colour> mapColors; ///< white for chapters beyond them

private:
    /// The mission so many places after the named one; null when there is none.
    MapLevel* Find(const std::string& name, int offset = 0) const;
    void InitializeLevels();
    void SelectFirst();
    void SelectAfterLevel();
    engine::Routine WaitForWindows();
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClosed(MenuWindow& menu);
    void HandleGarageVehicleChanged(VehicleType vehicleType);
    void HandleItemObtained(const std::string& name);
    static void HandleLevelUnlocked(const std::string& name);

    static inline engine::Ref<MapManager> instance;
    static inline engine::Event<> awaitingMap;
    static inline engine::PerWorld<std::string> selectedLevel;
    static inline engine::PerWorld<std::string> lastUnlockedLevel; ///< as shown
    static inline engine::PerWorld<std::string> lastUnlockedLevelBeforePlaying{
        "level01"}; ///< as it is
    static inline engine::PerWorld<std::optional<int>> lastSelectedMapIndex;
    static inline engine::PerWorld<bool> firstRun = true; ///< the map has not been shown yet

    std::vector<std::unique_ptr<MapGroup>> maps;
    std::vector<std::unique_ptr<MapLevel>> mapLevels; ///< in the order of the campaign
    bool mapOpened = false;
    bool isInitialized = false;
    engine::Ref<MapButton> lastHighlightButton;
};
