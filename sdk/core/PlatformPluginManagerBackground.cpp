/*
 * Renews what has aged and may show an advert when the player comes back to the game. The pause
 * handler adds up the time played and stamps the moment of leaving. The return handler reloads the
 * remote config and the cross-promotion if they are older than their delays, tells the listeners
 * and then weighs up an advert. That advert has to pass checks at three moments: on the return,
 * once the cross-promotion has started, and a second later, just before it is shown.
 */
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

namespace
{

/// True as well for a time to come: somebody has set the clock back, and nobody knows the age.
bool IsOlderThan(double minutes, const DateTime& time)
{
    const double age = (DateTime::Now() - time).TotalMinutes();
    return age > minutes || age < 0;
}

} // namespace

void PlatformPluginManager::OnApplicationPause(bool isPaused)
{
    constexpr float firstSessionLength = 15; // s

    const RemoteConfig& config = RemoteConfig::Instance();
    const bool sessionsCount = config.NoAdsInFirstSession || config.DelayBeforeFirstAd > 0;
    const double now = Time::Real();
    // The clock restarts on pause and on return alike, so time in the background does not count.
    // Leaving after 10 s, returning and playing 7 s more makes 17 s, which ends the first session
    // at its limit of 15 s. Once false, firstSession stays false here.
    if (isPaused && isPMReady && sessionsCount)
    {
        sessionTime += static_cast<float>(now - sessionStartTime);
        Preferences().SetFloat("PM_SESSION_TIME", sessionTime);
        firstSession = firstSession && sessionTime < firstSessionLength;
    }
    sessionStartTime = now;
    if (isPaused)
    {
        backgroundBeginTime = DateTime::Now();
    }
}

void PlatformPluginManager::OnBackFromBackground()
{
    ZQLogger::Info("PPM OnBackFromBackground");
    if (IsOlderThan(configRefreshDelay, RemoteConfig::Instance().LastConfigRefresh()))
    {
        RefreshConfig();
    }
    RefreshCrossPromoAndIconsIfPossible();
    PluginEvents::BackFromBackgroundEvent();
    if (IsBackgroundAdDue())
    {
        AfterCrossPromoStart(&PlatformPluginManager::HandleBackFromBackground);
    }
}

void PlatformPluginManager::RefreshCrossPromoAndIconsIfPossible()
{
    if (crossPromo == nullptr || !IsOlderThan(CPRefreshTime, crossPromo->LastRefreshTime()))
    {
        return;
    }
    const std::string address = PluginManager::GetRemoteParameter("PM_CROSS_PROMO_CONFIG");
    // Without a remote address the one kept in the preferences is used.
    crossPromo->RefreshConfig(address.empty() ? Preferences().GetText("PM_CP_CONF") : address);
    LoadIcons();
}

void PlatformPluginManager::LoadIcons()
{
    iconsAddress = PluginManager::GetRemoteParameter(iconsAddressKey);
    if (interactiveIcons != nullptr && !iconsAddress.empty())
    {
        interactiveIcons->LoadRemoteIconsList(iconsAddress);
    }
}

bool PlatformPluginManager::IsBackgroundAdDue() const
{
    const bool isSwitchedOff =
        AreAdsOff() ||
        ToUpper(PluginManager::GetRemoteParameter("DISABLE_PM_BACKGROUND")) == "TRUE";
    const bool suitsGame = gameState != PMGameState::gameplay ||
                           PluginManager::GetRemoteParameter("PM_BCKG_ON_GAMEPLAY") == "TRUE";
    const TimeSpan away = DateTime::Now() - backgroundBeginTime;
    return !isSwitchedOff && suitsGame && away.TotalSeconds() > pmBackgroundDelayAd;
}

void PlatformPluginManager::HandleBackFromBackground()
{
    if (IsConfigDownloaded() && PluginManager::IsBackgroundAdActive())
    {
        const std::string variant = PluginManager::GetLocalParameter("background_sequence");
        StartRoutine(ShowBackgroundAd(variant.empty() ? "FROM_BACKGROUND" : variant));
    }
}

Routine PlatformPluginManager::ShowBackgroundAd(std::string variant)
{
    // The variant is taken by value because the routine outlives its caller. A second is long
    // enough for things to change, so readiness is asked afterwards.
    co_await Seconds(1);
    if (IsPluginManagerReady())
    {
        PluginManager::ShowAdWithVariant(variant);
    }
}
