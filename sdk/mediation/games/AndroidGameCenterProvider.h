#pragma once

#include "device/GameServices.h"
#include "engine/core/OnePerWorld.h"
#include "sdk/core/providers/IProvider.h"
#include "sdk/core/providers/ServiceProviders.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Texture;
}

/// Signs the player in to the phone's games service and brings its boards, achievements and saved
/// games. Its screens need a player who has signed in; they wait until that has happened.
class AndroidGameCenterProvider final : public IProvider, public IGameCenterProvider
{
public:
    using Text = const std::string&;
    using Bytes = engine::Bytes;

    static void Describe(engine::TypeBuilder<AndroidGameCenterProvider>& type);

    /// Whether the games service was started with saved games; later parameters don't change it.
    static inline engine::PerWorld<bool> IsCloudSaveEnabled = false;

    // --- Player, boards and achievements (AndroidGameCenterProvider.cpp)

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;
    void OnApplicationPause(bool isPaused) override;

    void LogIn() override;
    void LogOut() override;
    bool IsSignedIn() override;
    std::string GetGameCenterPlayerName() override;
    std::string GetGameCenterID() override;

    void ShowLeaderboard(Text leaderboardId, LeaderboardTimeScope timeScope) override;
    void ShowLeaderboards(LeaderboardTimeScope timeScope) override;
    void ReportScore(int score, Text leaderboardId) override;

    void ShowAchievements() override;

    /// 100 unlocks the achievement; less counts as so many whole steps.
    void ReportAchievement(Text achievementId, float percent) override;
    void ReportAchievement(Text achievementId, int step) override;

    /// The service's identifiers for the game's own names; none, with a line in the log, when the
    /// local parameters have none.
    static std::optional<std::string> TryGetLeaderboard(Text leaderboardId);
    static std::optional<std::string> TryGetAchievement(Text achievementId);

    /// What is on the screen now, as a cover for a saved game.
    static std::unique_ptr<engine::Texture> getScreenshot();

    // --- What this service cannot tell

    void GetWorldRank(Text leaderboard) override;
    void GetLeaderboardBestScore(Text leaderboardId, LeaderboardTimeScope timeScope) override;
    bool IsAchievementReached(Text achievementId) override;
    void ResetAchievements() override;

    // --- Saved games (AndroidGameCenterProviderSaves.cpp)

    void CheckCloudSaves() override;
    void ShowSelectUI() override;
    void SaveGame(Text fileName, const Bytes& data) override;
    void SaveGame(Text fileName, const Bytes& data, const Bytes& picture) override;
    void LoadGameData(Text fileName) override;
    void DeleteSaveGame(Text fileName) override;

private:
    using Status = device::GameServices::Status;
    using SavedGame = device::GameServices::SavedGame;

    void OnLogIn(Status status);
    void OnSignedOut();
    engine::Routine CheckIfUserIsLoggedIn();

    /// Opens a screen of the service, at once or after the next sign-in.
    /// @param name the screen, as the log names it
    void ShowScreen(const char* name, std::function<void()> open);
    void OpenScreen(const std::function<void()>& open);

    void OnSavedGamesListed(Status status, const std::vector<SavedGame>& games);
    void OnSavedGamePicked(Status status, const SavedGame& game);
    void OnSavedGameWritten(Status status, const SavedGame& game);
    void OnSavedGameToLoad(Status status, const SavedGame& game);
    void OnSavedGameRead(Status status, const Bytes& data);
    void OnSavedGameToDelete(Status status, const SavedGame& game);

    bool logging = false;                              ///< a sign-in is under way
    std::vector<std::function<void()>> waitingScreens; ///< for a sign-in
    bool shouldCheckIfUserIsLoggedIn =
        false; ///< the player may sign out in the screen that is open
};
