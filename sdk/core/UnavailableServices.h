/*
 * Gives the platform core a harmless body for services that a platform may lack: the call writes
 * one fixed line to ZQLogger, drops its arguments and returns. Methods with a result hand back a
 * constant, which callers cannot tell from a real answer. Nothing is stored, queued or called
 * back, so the methods need no order and no setting up. A platform class derives from this one,
 * directly or through a class between, and overrides what it can really do; the virtual call then
 * skips the body here.
 */
#pragma once

#include "sdk/config/ZQLogger.h"
#include "sdk/core/IPlatformPluginManager.h"

/// What the core answers where a platform offers no such service: a line in the log, and nothing.
/// Platforms override what they have.
class UnavailableServices : public IPlatformPluginManager
{
public:
    void RegisterPush() override { Note("RegisterPush NOT IMPLEMENTED ON THIS PLATFORM"); }

    // --- Game services and cloud saves
    void ReportAchievementStep(Text, int) override
    {
        Warn("ReportAchievementStep is not implemented for this platform");
    }
    // No score comes back by any route, so a caller must not hold up its screen until one arrives.
    void GetLeaderboardBestScore(Text, LeaderboardTimeScope) override
    {
        Note("GetLeaderboardBestScore is not implemented for thisplatform");
    }
    void GameCenterLogIn() override { Note("GameCenterLogIn Not implemented on current platform"); }
    void GameCenterLogOut() override
    {
        Note("GameCenterLogOut Not implemented on current platform");
    }
    bool GameCenterIsSignedIn() override
    {
        Note("GameCenterIsSignedIn Not implemented on current platform");
        // True although nobody has signed in: code that asks first goes on to the game service
        // calls, which here end in a log line as well.
        return true;
    }
    void FetchGameCenterVerificationSignature() override
    {
        Note("FetchGameCenterVerificationSignature Not implemented on current platform");
    }
    // The cloud save calls return nothing and raise no event, so the log line is the one sign that
    // nothing was listed, written, read or deleted.
    void CheckCloudSaves() override { Note("CheckCloudSaves not implemented for this platform"); }
    void ShowSelectUI() override { Note("ShowSelectUI not implemented for this platform"); }
    void SaveGame(Text, const engine::Bytes&) override
    {
        Note("SaveGame not implemented for this platform");
    }
    // Logs the same line as the overload without a picture, so the log does not show which of the
    // two was called.
    void SaveGame(Text, const engine::Bytes&, const engine::Bytes&) override
    {
        Note("SaveGame not implemented for this platform");
    }
    void DeleteGame(Text) override { Note("DaleteGame not implemented for this platform"); }
    void LoadGameData(Text) override { Note("LoadGameData not implemented for this platform"); }

    // --- Analytics
    void LogEvent(Text, const TextDictionary&) override
    {
        // The event is lost, not kept for later. It is logged as a warning, unlike most missing
        // services here, which leave an info line.
        Warn("METHOD LogEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    void LogGAEvent(Texts) override
    {
        Warn("Method LogGAEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    void LogGAEventWithValue(Texts, float) override
    {
        Warn("Method LogGAEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    // Neither the status nor the score reaches the log; both progression overloads leave the same
    // line.
    void LogGAProgressionEvent(GAProgressionStatus, Text, Text, Text, int) override
    {
        Warn("Method LogGAProgressionEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    void LogGAProgressionEvent(GAProgressionStatus, Text, Text, Text) override
    {
        Warn("Method LogGAProgressionEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    void LogGAResourcessEvent(GAResourceFlowType, Text, int, Text, Text) override
    {
        Warn("Method LogGAResourcessEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    // The dimension is not remembered, so setting it has no effect on events logged afterwards.
    // The same goes for the two setters below.
    void SetGADimension1(GADimensionDef1) override
    {
        Warn("Method SetGADimension1 IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    void SetGADimension2(GADimensionDef2) override
    {
        Warn("Method SetGADimension2 IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    void SetGADimension3(GADimensionDef3) override
    {
        Warn("Method SetGADimension3 IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    void LogFiksuEvent(Text) override
    {
        Warn("Method LogFiksuEvent IS NOT IMPLEMENTED ON THIS PLATFORM");
    }
    // From here to the end of the analytics calls the lines are info, not warnings, so a log
    // filtered to warnings does not show them.
    void SendView(Text) override { Note("SendView not implemented for this platform"); }
    void SendEvent(Text, Text, Text) override
    {
        Note("SendEvent not implemented for this platform");
    }
    void SendEvent(Text, Text, Text, std::int64_t, Text, Text) override
    {
        Note("SendEvent not implemented for this platform");
    }
    void SendTiming(Text, std::int64_t) override
    {
        Note("SendTiming not implemented for this platform");
    }
    void SetKey(Text, Text) override { Note("SetKey not implemented for this platform"); }
    void ClearKey(Text) override { Note("ClearKey not implemented for this platform"); }
    // The flag is dropped, which changes nothing, as the Send methods here send nothing in either
    // mode.
    void SetDryRun(bool) override { Note("SetDryRun not implemented for this platform"); }
    void EnableAdvertisingIdCollection() override
    {
        Note("EnableAdvertisingIdCollection not implemented for this platform");
    }

    // --- The store and other applications
    void RequestReview() override { Note("RequestReview not implemented on that platform"); }
    // Raises no answer. AndroidPluginManager's override does answer, with an empty list when
    // offline, so code shared between platforms must cope with hearing nothing at all.
    void CheckThatAppsAreInstalled(Texts) override { Note("CheckThatAppsAreInstalled"); }

    // --- Sharing and messages
    void OpenSharePanel(Texts) override { Warn("METHOD ShowSharePanel IS NOT IMPLEMENTED"); }
    void OpenSharePanel(Texts, Text) override { Warn("METHOD ShowSharePanel IS NOT IMPLEMENTED"); }
    void OpenSharePanel(Texts, engine::Vector2) override
    {
        Warn("METHOD ShowSharePanel IS NOT IMPLEMENTED");
    }
    void OpenSharePanel(Texts, Text, engine::Vector2) override
    {
        Warn("METHOD ShowSharePanel IS NOT IMPLEMENTED");
    }
    void OpenSharePanel(Text, Picture, Text) override
    {
        Warn("METHOD ShowSharePanel IN NOT IMPLEMENTED");
    }
    // AndroidPluginManager declares other OpenSharePanel overloads but not this one. Its using
    // declaration keeps this one visible there, since overloads declared in a derived class would
    // otherwise hide it.
    void OpenSharePanel(Texts, Picture, Text) override
    {
        Warn("METHOD ShowSharePanel IN NOT IMPLEMENTED");
    }
    void OpenShareWithGif(Texts, Text) override
    {
        Warn("METHOD OpenShareWithGif IS NOT IMPLEMENTED");
    }
    void OpenShareWithGif(Texts, Text, engine::Vector2) override
    {
        Warn("METHOD OpenShareWithGif IS NOT IMPLEMENTED");
    }
    bool IsWhatsAppAvailable() override
    {
        Note("IsWhatsAppAvailable not implemented for this platform");
        // False, so a caller that asks first does not go on to SendWhatsAppMessage, which would
        // only log.
        return false;
    }
    void SendWhatsAppMessage(Text) override
    {
        Note("SendWhatsAppMessage not implemented for this platform");
    }

    // --- Facebook
    void FacebookLogin() override { Note("FacebookLogin not implemented for this platform"); }
    // The wanted permissions are not logged; the wording of the line is what sets this call apart
    // from the plain login.
    void FacebookLogin(Texts) override
    {
        Note("FacebookLogin with permissions not implemented for this platform");
    }
    void FacebookLogout() override { Note("FacebookLogout not implemented for this platform"); }
    void FacebookInvite(Text, Text, Text) override
    {
        Note("FacebookInvite not implemented for this platform");
    }
    void FacebookInvite(Text, Text, Text, Texts) override
    {
        Note("FacebookInvite not implemented for this platform");
    }
    void FacebookShare(Text, Text, Text, Text) override
    {
        Note("FacebookShare not implemented for this platform");
    }
    void FacebookShareWithTexture(Text, Text, Picture, Text) override
    {
        Note("FacebookShareWithTexture not implemented for this platform");
    }
    void FacebookShareForMacOS(Text, Text) override
    {
        Note("FacebookShare not implemented for this platform");
    }
    void FacebookShareForMacOS(Text, Text, Text, Text, Text) override
    {
        Note("FacebookShare not implemented for this platform");
    }
    // The answer is never called, neither with an error nor with content, so a caller must not
    // make its progress depend on it. This holds for the two shorter overloads and for
    // FacebookAppRequest too.
    void FacebookGraphRequest(Text, HTTPMethod,
                              const engine::Dictionary<std::string, engine::Value>&,
                              const FacebookAnswer&) override
    {
        Note("FacebookGraphRequest not implemented for this platform");
    }
    void FacebookGraphRequest(Text, HTTPMethod, const FacebookAnswer&) override
    {
        Note("FacebookGraphRequest not implemented for this platform");
    }
    void FacebookGraphRequest(Text, const FacebookAnswer&) override
    {
        Note("FacebookGraphRequest not implemented for this platform");
    }
    void FacebookAppRequest(Text, Texts, Text, Text, Texts, int, const FacebookAnswer&) override
    {
        Note("FacebookAppRequest not implemented for this platform");
    }
    std::string FacebookUserId() override
    {
        Note("FacebookUserId not implemented for this platform");
        // An empty id stands for no user and agrees with IsFacebookLoggedIn, which answers false
        // here.
        return {};
    }
    // Returns nothing and raises nothing, so the name has to be treated as one that may never
    // arrive.
    void GetFacebookUserName() override
    {
        Note("GetFacebookUserName not implemented for this platform");
    }
    std::string FacebookAccessToken() override
    {
        Note("FacebookAccessToken not implemented for this platform");
        // Empty, so test the token before building a request with it.
        return {};
    }
    bool IsFacebookLoggedIn() override
    {
        Note("IsFacebookLoggedIn not implemented for this platform");
        return false;
    }
    bool IsFacebookInitialized() override
    {
        Note("IsFacebookInitialized not implemented for this platform");
        // Stays false however often it is asked, so a loop that waits for Facebook to become ready
        // would not end here.
        return false;
    }

    // --- Device and notifications
    bool IsOpenGL2Enabled() override
    {
        Warn("METHOD IsOpenGL2Enabled IS NOT IMPLEMENTED");
        // An assumption, not a measurement: callers carry on as if OpenGL 2 were there, and the
        // warning records that nobody checked.
        return true;
    }
    PMDeviceType GetDeviceType() override
    {
        Warn("METHOD GetDeviceType IS NOT IMPLEMENTED");
        return PMDeviceType::Unknown;
    }
    std::string GetDeviceTypeString() override
    {
        Warn("METHOD GetDeviceTypeString IS NOT IMPLEMENTED");
        // The same word as PMDeviceType::Unknown, so the text and the enum value from
        // GetDeviceType agree.
        return "Unknown";
    }
    void SetPushNotificationAlert(bool) override
    {
        Note("SetPushNotificationAlert not implemented for this platform");
    }

protected:
    // Protected, so that derived classes can log the same way; AndroidPluginManager does so in
    // IsSocialGamingSignedIn. Note is for services whose absence is ordinary information, Warn for
    // a line that should stand out.
    static void Note(const char* line) { ZQLogger::Info(line); }
    static void Warn(const char* line) { ZQLogger::Warning(line); }
};
