#pragma once

#include "engine/core/Component.h"
#include "game/level/LevelScoreDataManager.h"

#include <string>
#include <vector>

class MissionButton;

/// Fills the mission buttons of the map, and decides which missions the player may drive.
class MissionsManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MissionsManager>& type);

    /// Null outside the menu scene.
    static engine::Ref<MissionsManager> Instance() { return instance; }

    /// Look again which missions are open: those of the present chapter, or all.
    void RefreshLevelsBlockingObject();
    void RefreshLevelsBlockingOnInit();

    /// Opens a mission for which the player has watched a video.
    void handleLevelBlockerUnlocked(const std::string& levelName);
    void UnlockAllLevels();
    void unlockLevelBlocker(int index);

    /// Opens the first mission of a vehicle's chapter.
    void unlockForSpecificVehicle(VehicleType vehicle);

    /// Once after the installation: closes all missions but the first.
    void DetermineLevelsBlocking();

    /// The same, and shows it.
    void Init();

    /// Shows what was reached in a chapter.
    void RefreshMissionsForSpecificVehicle(int chapter);

    /// Marks a mission of the present chapter as the chosen one, and chooses it.
    void SetCurrentHighlightMission(const std::string& lvlName);

    /// Whether the publisher lets players open the next mission for a video.
    static bool getUnlockingForVideoBool();

    void OnCreate() override { instance = this; }
    void OnFirstFrame() override;
    void OnApplicationPause(bool isPaused) override;

    std::vector<engine::Ref<MissionButton>> missionButtons; ///< in the order of the levels

private:
    /// Once after the installation: opens what the player may drive.
    void FirstInit();
    void LoadLevels();
    void RefreshButtons(std::size_t first, std::size_t count);
    void RefreshChapter();
    void RefreshBlocking(std::size_t first, std::size_t count);
    bool IsOpen(std::size_t index) const;

    /// Shows the mission to drive next: the last open one with the fewest stars.
    void SetCurrentHighlitedMission();
    void HandleVehicleBoughtFromCurrencyMenus();
    std::size_t FirstOfChapter() const;
    static std::size_t FirstOfChapter(VehicleType vehicle);

    static inline engine::Ref<MissionsManager> instance;

    std::vector<std::string> levels;
    LevelScoreDataManager::Records records;
};
