/*
 * Signs the player in to Google Play Games and passes scores, achievement progress and screen
 * requests on to the device's games service. Initialize starts that service with its options. A
 * screen asked for while nobody is signed in joins a queue and triggers a sign-in, whose answer
 * opens the queue in order. Opening a screen also arms a flag, so that the next return to the app
 * finds out whether the player has signed out meanwhile. The game's own names are translated
 * through the local parameters first, and a name without an entry ends the request with a log
 * line.
 */
#include "sdk/mediation/games/AndroidGameCenterProvider.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/mediation/ClientAnswer.h"
#include "sdk/ui/UtilPMGUI.h"

#include <utility>

using namespace engine;
using device::GameServices;

namespace
{

/// The preference that remembers whether the player wants to be signed in.
constexpr const char* isWantedKey = "GPGS_ENABLED";

GameServices& Service()
{
    return GameServices::Current();
}

// Case doesn't matter, so "true" and "True" both count as on; anything else, such as "1" or an
// empty value, is off.
bool IsOn(const std::string& parameter)
{
    return ToUpper(PluginManager::GetParameter(parameter)) == "TRUE";
}

std::optional<std::string> IdentifierOf(const char* kind, const std::string& name)
{
    std::string identifier = PluginManager::GetLocalParameter(name);
    // An empty value counts as missing, so callers never pass an empty identifier to the service.
    if (identifier.empty())
    {
        ZQLogger::Info("Plugin Manager dont have ", kind, "=", name,
                       " in file with local parameters, please add this tag to local parameters "
                       "file");
        return std::nullopt;
    }
    return identifier;
}

/// Writes what became of a report that nobody waits for.
GameServices::Answer<> Note(const char* whatIsReported)
{
    // The log line is posted to the main thread instead of being written where the answer arrives.
    // Only the pointer is captured, so the text must outlive the answer; the string literals
    // passed in this code do.
    return [whatIsReported](GameServices::Status status) {
        PostToMainThread([whatIsReported, status] {
            const bool isReported = status == GameServices::Status::Success;
            ZQLogger::Info(isReported ? "Succesfully reported " : "Failed to report ",
                           whatIsReported);
        });
    };
}

} // namespace

void AndroidGameCenterProvider::Describe(TypeBuilder<AndroidGameCenterProvider>& type)
{
    type.Base<IProvider>();
}

void AndroidGameCenterProvider::Initialize(engine::Transform& parent,
                                           const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    // A flag that is already true stays true; the parameter can switch cloud saves on but not off.
    // This has to be settled before Start below, which takes the value.
    IsCloudSaveEnabled = IsCloudSaveEnabled || IsOn("PM_USE_CLOUD_SAVE");
    ZQLogger::Info("[PM] [PGP] Start Initialization of Google Play Games Services ",
                   IsCloudSaveEnabled ? "with" : "without", " Cloud Save");
    Service().Start({IsCloudSaveEnabled, IsOn("GPGS_OAUTH_ENABLE"), ZQLogger::Debug()});
}

// --- The player

void AndroidGameCenterProvider::LogIn()
{
    // While a sign-in is under way further calls return here, so one request brings one answer.
    // The flag is cleared only in OnLogIn.
    if (std::exchange(logging, true))
    {
        return;
    }
    ZQLogger::Info("AndroidGameCenterProvider LogIn Android");
    Service().SignIn(SingleAnswer(this, &AndroidGameCenterProvider::OnLogIn));
}

void AndroidGameCenterProvider::OnLogIn(Status status)
{
    // Cleared before the events, so that a handler of the failure can call LogIn again and get
    // through.
    logging = false;
    const bool isSignedIn = status == Status::Success;
    ZQLogger::Info("GPGS LogIN ", isSignedIn ? "SUCCESS" : "FAILED");
    Preferences().SetInt(isWantedKey, isSignedIn ? 1 : 0);
    // Waiting screens stay queued after a failure and open once a later sign-in succeeds.
    if (!isSignedIn)
    {
        LoginInGCFailEvent();
        return;
    }
    LoginInGCSuccessfullEvent();
    // The exchange empties the member before the loop starts. Each screen therefore opens once,
    // and a request made while one is opening goes into the fresh list instead of disturbing the
    // iteration.
    for (const std::function<void()>& open : std::exchange(waitingScreens, {}))
    {
        OpenScreen(open);
    }
}

void AndroidGameCenterProvider::LogOut()
{
    // Without a signed-in player neither the preference nor the event is touched.
    if (IsSignedIn())
    {
        ZQLogger::Info("AndroidGameCenterProvider LogOut Android");
        Service().SignOut();
        OnSignedOut();
    }
}

// Shared by LogOut and the check after a return to the app, so both ways of signing out store the
// same preference and raise the same event.
void AndroidGameCenterProvider::OnSignedOut()
{
    ZQLogger::Info("PLAYER SIGNED OUT");
    Preferences().SetInt(isWantedKey, 0);
    SignOutEvent();
}

void AndroidGameCenterProvider::OnApplicationPause(bool isPaused)
{
    // The order of the conditions matters: a pause must leave the flag alone, and only a resume
    // uses it up. A service screen that pauses the app and then resumes it thus leads to one
    // check, and later resumes to none until another screen opens.
    if (!isPaused && std::exchange(shouldCheckIfUserIsLoggedIn, false))
    {
        StartRoutine(CheckIfUserIsLoggedIn());
    }
}

Routine AndroidGameCenterProvider::CheckIfUserIsLoggedIn()
{
    co_await RealSeconds(1); // until the service knows
    if (!IsSignedIn())
    {
        OnSignedOut();
    }
}

bool AndroidGameCenterProvider::IsSignedIn()
{
    return Service().IsSignedIn();
}

std::string AndroidGameCenterProvider::GetGameCenterPlayerName()
{
    return Service().PlayerName();
}

std::string AndroidGameCenterProvider::GetGameCenterID()
{
    return Service().PlayerId();
}

std::optional<std::string> AndroidGameCenterProvider::TryGetLeaderboard(Text leaderboardId)
{
    return IdentifierOf("leaderboard", leaderboardId);
}

std::optional<std::string> AndroidGameCenterProvider::TryGetAchievement(Text achievementId)
{
    return IdentifierOf("achievement", achievementId);
}

std::unique_ptr<Texture> AndroidGameCenterProvider::getScreenshot()
{
    constexpr int width = 1024;
    constexpr int height = 700;
    return UtilPMGUI::ResizeTexture(*Screen::Capture(), width, height);
}

// --- Screens

void AndroidGameCenterProvider::ShowScreen(const char* name, std::function<void()> open)
{
    ZQLogger::Info("SHOWING ", name, ". PLAYER ", IsSignedIn() ? "" : "NOT ", "LOGGED IN");
    if (IsSignedIn())
    {
        OpenScreen(open);
    }
    else
    {
        // Queued before LogIn, so that the answer finds the screen however soon it comes. If a
        // sign-in is already under way, LogIn returns at once and the pending answer opens this
        // screen too.
        waitingScreens.push_back(std::move(open));
        LogIn();
    }
}

void AndroidGameCenterProvider::OpenScreen(const std::function<void()>& open)
{
    // The event and the flag come before the call, so that both are in place when the screen sends
    // the app to the background and back.
    FalseBackFromBackgroundEvent();
    shouldCheckIfUserIsLoggedIn = true;
    open();
}

void AndroidGameCenterProvider::ShowLeaderboards(LeaderboardTimeScope /*timeScope*/)
{
    ShowScreen("LEADERBOARDS", [] { Service().ShowBoards(); });
}

void AndroidGameCenterProvider::ShowLeaderboard(Text leaderboardId,
                                                LeaderboardTimeScope /*timeScope*/)
{
    const std::optional<std::string> board = TryGetLeaderboard(leaderboardId);
    if (board)
    {
        // The identifier is captured by value because the call may wait in the queue long after
        // this method has returned.
        ShowScreen("LEADERBOARDS", [board] { Service().ShowBoard(*board); });
    }
}

void AndroidGameCenterProvider::ShowAchievements()
{
    ShowScreen("ACHIEVEMENTS", [] { Service().ShowAchievements(); });
}

// --- Reports

void AndroidGameCenterProvider::ReportScore(int score, Text leaderboardId)
{
    const std::optional<std::string> board = TryGetLeaderboard(leaderboardId);
    if (board)
    {
        Service().ReportScore(*board, score, Note("score"));
    }
}

void AndroidGameCenterProvider::ReportAchievement(Text achievementId, float percent)
{
    constexpr float complete = 100;

    const std::optional<std::string> achievement = TryGetAchievement(achievementId);
    if (!achievement)
    {
        return;
    }
    ZQLogger::Info("Try report achievement ", *achievement, " with percent=", percent);
    // Exactly 100 unlocks. Any other value loses its fraction in the cast: 99.9 is sent as 99
    // steps and 0.5 as 0.
    if (percent == complete)
    {
        Service().UnlockAchievement(*achievement, Note("achievement"));
    }
    else
    {
        Service().IncrementAchievement(*achievement, static_cast<int>(percent),
                                       Note("progress in achievement"));
    }
}

// The type of the argument picks the overload: here 100 is sent as 100 steps, whereas 100.0f goes
// to the overload above and unlocks the achievement.
void AndroidGameCenterProvider::ReportAchievement(Text achievementId, int step)
{
    const std::optional<std::string> achievement = TryGetAchievement(achievementId);
    if (achievement)
    {
        ZQLogger::Info("Try report achievement ", *achievement, " with step=", step);
        Service().IncrementAchievement(*achievement, step, Note("progress in achievement"));
    }
}

// --- What this service cannot tell

void AndroidGameCenterProvider::GetWorldRank(Text /*leaderboard*/)
{
    ZQLogger::Info("AndroidGameCenterProvider GetWorldRank");
}

void AndroidGameCenterProvider::GetLeaderboardBestScore(Text /*leaderboardId*/,
                                                        LeaderboardTimeScope /*timeScope*/)
{
    ZQLogger::Info("NOT IMPLEMENTED ON ANDROID: GetLeaderboardBestScore");
}

// The answer is a constant, so callers must not read false as proof that the achievement is still
// open.
bool AndroidGameCenterProvider::IsAchievementReached(Text /*achievementId*/)
{
    ZQLogger::Info("AndroidGameCenterProvider IsAchievementReached");
    return false;
}

void AndroidGameCenterProvider::ResetAchievements()
{
    ZQLogger::Info("NOT IMPLEMENTED ON ANDROID: ResetAchievements");
}
