/*
 * Answers what the game asks of the device and leads the player out of it: store and review pages,
 * support, mail, pages to like, native dialogs, interactive icons, reward codes and notification
 * texts. Parameters read through PluginManager decide what is offered and which address opens.
 * Icons and codes are handed on to interactiveIcons and rewardForCode, and a call that finds its
 * pointer null is dropped or answered with false or zero. Icons are registered only after
 * CanRegisterIcons agrees, while taking them away asks for nothing but the pointer.
 */
#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/config/storage/PMPopupManager.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

namespace
{

// Support, web pages, pages to like and mail all leave the game through here, so the address may
// be a "mailto:" one as well.
void OpenAddress(const std::string& address)
{
    World::Current().Outside().addresses->Open(address);
}

// The query is left off only when the parameter is exactly "FALSE": then "page" opens as "page",
// while "TRUE", "false" or an empty value open "page?ref=0". The empty address has to be caught
// first, or the query would be opened on its own.
void OpenPageToLike(const std::string& address)
{
    if (address.empty())
    {
        ZQLogger::Info("No page to like is configured");
        return;
    }
    const bool isPlain = PluginManager::GetRemoteParameter("PM_FB_LIKE_SAFARI") == "FALSE";
    OpenAddress(address + (isPlain ? "" : "?ref=0"));
}

} // namespace

// --- The device

bool PlatformPluginManager::IsInTier(Text tier)
{
    // Tier "1" reads PM_COUNTRIES_TIER_1. If that holds "US;CA", a device whose localization is
    // "CA" is in the tier and one with "ca" is not, since whole entries are compared with their
    // case.
    const std::vector<std::string> countries =
        Split(PluginManager::GetRemoteParameter("PM_COUNTRIES_TIER_" + tier), ";");
    return std::ranges::find(countries, GetDeviceLocalization()) != countries.end();
}

std::string PlatformPluginManager::GetDeviceLanguage()
{
    return PMNativeUtils::GetDeviceLang();
}

bool PlatformPluginManager::DisplayGameCenterIcon()
{
    // The icon shows unless it is switched off by name: "true" and "True" hide it as "TRUE" does,
    // and every other value leaves it visible.
    return ToUpper(PluginManager::GetRemoteParameter("HIDE_GAMECENTER_ICON")) != "TRUE";
}

// --- The store, and what else leads out of the game

void PlatformPluginManager::DisplayAppInStore(Text appId, Text /*banner*/)
{
    Note("Displaying Store with banner is not implemented for this platform"
         "PluginManager will show Dtore without banner");
    DisplayAppInStore(appId);
}

void PlatformPluginManager::DisplayAppReviewPage(Text appId)
{
    ZQLogger::Info(From(*this), "DisplayAppReviewPage");
    DisplayAppInStore(appId);
}

// Readiness is asked first, so the parameter is not read before the manager is ready. The
// comparison keeps the case here: "TRUE" switches the rating off, "true" does not.
bool PlatformPluginManager::CanShowRateThisApp()
{
    return IsPluginManagerReady() &&
           PluginManager::GetRemoteParameter("PM_RATE_ME_DISABLE") != "TRUE" && !IsInReview();
}

// Does not ask CanShowRateThisApp itself; a caller that wants those conditions kept must ask
// before.
void PlatformPluginManager::ShowRateThisApp()
{
    DisplayAppReviewPage(PluginManager::GetLocalParameter("appId"));
}

void PlatformPluginManager::OpenSupport()
{
    OpenAddress(PluginManager::GetParameter("PM_SUPPORT_URL"));
}

void PlatformPluginManager::OpenWebView(Text url)
{
    OpenAddress(url);
}

void PlatformPluginManager::ShowMailComposer(Text recipient, Text subject, Text message)
{
    ZQLogger::Info(From(*this), "ShowMailComposer - send to: ", recipient);
    // Subject and message are escaped because a "&" in them would otherwise end the field and
    // start another one. The recipient goes in as it was given.
    OpenAddress("mailto:" + recipient + "?subject=" + EscapeUrl(subject) +
                "&body=" + EscapeUrl(message));
}

void PlatformPluginManager::CopyToClipboard(Text text)
{
    PMNativeUtils::CopyToClipboard(text);
}

std::string PlatformPluginManager::PasteFromClipboard()
{
    LogInfo("PasteFromClipboard NOT SUPPORTED ON THAT PLATFORM");
    return {};
}

// --- Pages to like

void PlatformPluginManager::FacebookLike()
{
    OpenPageToLike(PluginManager::GetRemoteParameter("PM_FB_SITE_TO_LIKE"));
}

void PlatformPluginManager::FacebookLike(Text pageUrl)
{
    // The configured page wins over the caller's, which serves only as a fallback. When both are
    // empty, OpenPageToLike logs that and opens nothing.
    const std::string page = PluginManager::GetRemoteParameter("PM_FB_SITE_TO_LIKE");
    OpenPageToLike(page.empty() ? pageUrl : page);
}

void PlatformPluginManager::FacebookLike(PMFBSite site)
{
    // Other values of the enumeration do nothing, and nothing is logged for them.
    if (site == PMFBSite::zentiq)
    {
        OpenPageToLike(PluginManager::GetParameter("PM_FB_SITE_zentiq"));
    }
}

// --- Dialogs

void PlatformPluginManager::ShowNativePopup(Text title, Text message, Texts buttons)
{
    PMPopup::ShowNativePopup(title, message, buttons);
}

void PlatformPluginManager::ShowNativePrompt(Text title, Text message, Texts placeholders,
                                             Texts buttons)
{
    // Only the first placeholder is passed on, so the list must hold at least one; further ones
    // are ignored.
    PMPopup::ShowNativePromt(title, message, placeholders.front(), buttons);
}

// --- Interactive icons

bool PlatformPluginManager::CanRegisterIcons() const
{
    // One reason is enough. The preference counts as 1 while it was never stored, so icons are
    // blocked by a stored 0 and not by a missing entry.
    const bool isSwitchedOff =
        ToUpper(PluginManager::GetRemoteParameter("PM_INTERACTIVE_ICON_KILL")) == "TRUE" ||
        Preferences().GetInt("HAVE_XML_FROM_SERVER", 1) == 0 ||
        !IsFunctionalityEnable(PMFunctionality::interactive_icons);
    // Holds back icons on the first launch only. With timeOfLaunch at 30, a call at 12 is refused
    // and one at 30 or later passes; on later launches the time does not matter.
    const bool isTooEarly = firstFirstLaunch && Time::Real() < timeOfLaunch;
    if (isSwitchedOff || isTooEarly)
    {
        // When both reasons hold, the log names the first launch.
        ZQLogger::Info(isTooEarly ? "CAN'T SHOW INTERACTIVE ICON, first launch"
                                  : "Can't show Interactive Icon, functionality disabled!");
    }
    // The pointer is part of the answer because both registering methods use it without another
    // look. A null one gives false with no line in the log.
    return !isSwitchedOff && !isTooEarly && interactiveIcons != nullptr;
}

void PlatformPluginManager::RegisterInteractiveIconPlace(int x, int y, int iconSize)
{
    if (CanRegisterIcons())
    {
        interactiveIcons->RegisterIconPlace(x, y, iconSize);
    }
}

void PlatformPluginManager::RegisterSceneInteractiveIcon(int iconId)
{
    if (CanRegisterIcons())
    {
        interactiveIcons->RegisterSceneInteractiveIcon(iconId);
    }
}

// An icon that shows can always be taken away, whatever the configuration says by now.

void PlatformPluginManager::UnregisterInteractiveIconPlace(int x, int y, float timeToHide)
{
    if (interactiveIcons != nullptr)
    {
        interactiveIcons->UnregisterIconPlace(x, y, timeToHide);
    }
}

void PlatformPluginManager::UnregisterSceneInteractiveIcon(int iconId, float timeToHide)
{
    if (interactiveIcons != nullptr)
    {
        interactiveIcons->UnregisterSceneInteractiveIcon(iconId, timeToHide);
    }
}

void PlatformPluginManager::UnregisterAllInteractiveIconPlaces(float timeToHide)
{
    if (interactiveIcons != nullptr)
    {
        interactiveIcons->UnregisterAllIconPlaces(timeToHide);
    }
}

void PlatformPluginManager::UnregisterAllInteractiveIcons(float timeToHide)
{
    // Does the same as the call for places; there is no separate handling for scene icons here.
    UnregisterAllInteractiveIconPlaces(timeToHide);
}

int PlatformPluginManager::GetAvailableIconsCount()
{
    // Does not ask CanRegisterIcons, so the count can be above zero while registering is still
    // refused.
    return interactiveIcons != nullptr ? interactiveIcons->GetAvailableIconsCount() : 0;
}

// --- Codes

void PlatformPluginManager::GetRewardForCode(Text userId)
{
    if (rewardForCode != nullptr)
    {
        rewardForCode->GetRewardForCode(userId);
    }
}

void PlatformPluginManager::GetRewardForCode(Text userId, Text code)
{
    if (rewardForCode != nullptr)
    {
        rewardForCode->GetRewardForCode(userId, code);
    }
}

void PlatformPluginManager::SetTextRewardForCode(Text title, Text message, Text titleError,
                                                 Text messageError, Text okButton,
                                                 Text cancelButton)
{
    // The texts are not kept here: set while rewardForCode is null, they are lost and must be set
    // again later.
    if (rewardForCode != nullptr)
    {
        rewardForCode->SetTextRewardForCode(title, message, titleError, messageError, okButton,
                                            cancelButton);
    }
}

// --- Notifications

Routine PlatformPluginManager::DownloadQueotes(std::string path)
{
    // The path is taken by value so that the coroutine owns it and does not depend on the caller's
    // string while it is suspended.
    const auto transfer = DownloadDocument(path);
    co_await transfer;
    if (transfer->Error().empty())
    {
        // Text and flag are written together, and only after a transfer without an error. After a
        // failure both keep what an earlier download left in them.
        Preferences().SetText("PM_LOCAL_NOTIFICATION_TEXTS", transfer->Answer().body);
        Preferences().SetText("PM_LOCAL_NOTIFICATION_DIFFERENT_TEXTS", "TRUE");
    }
    else
    {
        ZQLogger::Warning("WARNING problem with connections to get quotes file");
    }
}
