/*
 * Passes achievements, scores, sign-in and cloud saves on to the gameCenter provider. The
 * leaderboard and achievement screens go through OpenGameCenter, which refuses while an ad or a
 * video covers the game and otherwise hides the banner; the other calls go straight to the
 * provider. Without a provider, commands do nothing and questions answer false or an empty string,
 * except IsSocialGamingSignedIn, which does not ask it.
 */
#include "sdk/config/ZQLogger.h"
#include "sdk/core/android/AndroidPluginManager.h"
#include "sdk/core/providers/ServiceProviders.h"

// Changes nothing and does not wait; a caller that gets false has to try again itself. When a
// video and an ad both block, only the video is logged, as it is tested first.
bool AndroidPluginManager::IsShowingLeaderboardPossible() const
{
    if (IsVideoDisplayed())
    {
        ZQLogger::Info("{PM} Now VIDEO AD or OFFER WALL is displayed must wait some time before "
                       "this will hide");
        return false;
    }
    if (adShowed.IsBlocked())
    {
        ZQLogger::Info("{PM} Now Ad is displayed must wait some time before ad will hide");
        return false;
    }
    return true;
}

IGameCenterProvider* AndroidPluginManager::OpenGameCenter()
{
    if (!IsShowingLeaderboardPossible())
    {
        return nullptr;
    }
    // Comes after the check, so a refused request leaves the banner alone. It also runs when there
    // is no provider, in which case the banner goes and null is returned.
    HideBannerIfShowed();
    return gameCenter.Get();
}

void AndroidPluginManager::ShowLeaderboard(Text leaderboardId, LeaderboardTimeScope timeScope)
{
    // Null means either that something covers the game or that there is no provider; in both cases
    // the request is dropped, not kept for later.
    if (IGameCenterProvider* provider = OpenGameCenter())
    {
        provider->ShowLeaderboard(leaderboardId, timeScope);
    }
}

void AndroidPluginManager::ShowLeaderboards(LeaderboardTimeScope timeScope)
{
    if (IGameCenterProvider* provider = OpenGameCenter())
    {
        provider->ShowLeaderboards(timeScope);
    }
}

void AndroidPluginManager::ShowAchievements()
{
    if (IGameCenterProvider* provider = OpenGameCenter())
    {
        provider->ShowAchievements();
    }
}

bool AndroidPluginManager::IsAchievementReached(Text achievementId)
{
    // False can also mean that there is no provider, so it does not prove that the achievement is
    // still open.
    return gameCenter != nullptr && gameCenter->IsAchievementReached(achievementId);
}

void AndroidPluginManager::ReportAchievement(Text achievementId, float percent)
{
    if (gameCenter != nullptr)
    {
        gameCenter->ReportAchievement(achievementId, percent);
    }
}

void AndroidPluginManager::ReportAchievementStep(Text achievementId, int step)
{
    if (gameCenter != nullptr)
    {
        // The step goes to the provider as a whole number, where ReportAchievement above hands
        // over a float percentage.
        gameCenter->ReportAchievement(achievementId, step);
    }
}

void AndroidPluginManager::ResetAchievements()
{
    if (gameCenter != nullptr)
    {
        gameCenter->ResetAchievements();
    }
}

void AndroidPluginManager::ReportScore(int score, Text leaderboardId)
{
    if (gameCenter != nullptr)
    {
        gameCenter->ReportScore(score, leaderboardId);
    }
}

void AndroidPluginManager::GetWorldRank(Text leaderboard)
{
    if (gameCenter != nullptr)
    {
        gameCenter->GetWorldRank(leaderboard);
    }
}

void AndroidPluginManager::GetLeaderboardBestScore(Text leaderboardId,
                                                   LeaderboardTimeScope timeScope)
{
    if (gameCenter != nullptr)
    {
        gameCenter->GetLeaderboardBestScore(leaderboardId, timeScope);
    }
}

std::string AndroidPluginManager::GetGameCenterPlayerName()
{
    // Without a provider the name is empty, so callers must be ready to show none.
    return gameCenter != nullptr ? gameCenter->GetGameCenterPlayerName() : std::string();
}

std::string AndroidPluginManager::GetGameCenterID()
{
    return gameCenter != nullptr ? gameCenter->GetGameCenterID() : std::string();
}

// Called by the game and also by LogInToGameServices at start, once the SDK is ready.
void AndroidPluginManager::GameCenterLogIn()
{
    if (gameCenter != nullptr)
    {
        gameCenter->LogIn();
    }
}

void AndroidPluginManager::GameCenterLogOut()
{
    if (gameCenter != nullptr)
    {
        gameCenter->LogOut();
    }
}

bool AndroidPluginManager::GameCenterIsSignedIn()
{
    return gameCenter != nullptr && gameCenter->IsSignedIn();
}

bool AndroidPluginManager::IsSocialGamingSignedIn()
{
    Note("Not implemented on Android");
    // Does not look at the provider. Ask GameCenterIsSignedIn for the actual state.
    return true;
}

void AndroidPluginManager::CheckCloudSaves()
{
    if (gameCenter != nullptr)
    {
        gameCenter->CheckCloudSaves();
    }
}

// Unlike the leaderboard screens, this neither checks for a covering ad nor hides the banner.
void AndroidPluginManager::ShowSelectUI()
{
    if (gameCenter != nullptr)
    {
        gameCenter->ShowSelectUI();
    }
}

void AndroidPluginManager::SaveGame(Text fileName, const engine::Bytes& data)
{
    if (gameCenter != nullptr)
    {
        gameCenter->SaveGame(fileName, data);
    }
}

void AndroidPluginManager::SaveGame(Text fileName, const engine::Bytes& data,
                                    const engine::Bytes& picture)
{
    if (gameCenter != nullptr)
    {
        gameCenter->SaveGame(fileName, data, picture);
    }
}

void AndroidPluginManager::DeleteGame(Text fileName)
{
    if (gameCenter != nullptr)
    {
        gameCenter->DeleteSaveGame(fileName);
    }
}

void AndroidPluginManager::LoadGameData(Text fileName)
{
    if (gameCenter != nullptr)
    {
        gameCenter->LoadGameData(fileName);
    }
}
