/*
 * Decides whether a tap on a promoted application goes straight to the store or by way of an
 * attribution address, and builds that address. Both public methods use FindClickAddress, which
 * passes the address to a callback once the advertising identifier has been answered:
 * OpenStoreAndReport opens it, Report merely downloads it.
 */
#include "sdk/crosspromo/store/AppsFlyerReporter.h"

#include "engine/core/Device.h"
#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"
#include "framework/application/AdvertisingIdService.h"
#include "framework/core/Core.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/core/PlayerConsent.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>
#include <functional>

using namespace engine;

namespace
{

bool IsAttributed(const std::string& appId)
{
    // The device's localization is searched as plain text within the parameter, so "DE" is found
    // in "US;DE;FR". "ALL" lets every country through.
    const std::string countries = PluginManager::GetParameter("APPS_FLAYER_COUNTRIES");
    const bool isCountryAllowed =
        countries == "ALL" ||
        countries.find(PluginManager::GetDeviceLocalization()) != std::string::npos;
    // The application list narrows the choice only in an allowed country and with the switch at
    // "TRUE", in upper or lower case. Otherwise the country alone decides.
    if (!isCountryAllowed ||
        ToUpper(PluginManager::GetParameter("APPS_FLAYER_USE_APP_LIST")) != "TRUE")
    {
        return isCountryAllowed;
    }
    const std::vector<std::string> apps =
        Split(PluginManager::GetParameter("APPS_FLAYER_APPS"), ";");
    return std::ranges::find(apps, appId) != apps.end();
}

/// Hands over the address at which the attribution service counts a tap. False when nobody has to
/// tell it.
bool FindClickAddress(const std::string& appId, const std::string& source, const std::string& type,
                      std::function<void(const std::string& address)> use)
{
    const std::string endpoint = PluginManager::GetParameter("PM_CLICK_URL");
    const auto identifier = Core::GetService<Stavix::IAdvertisingIdService>();
    if (!IsAttributed(appId) || endpoint.empty() || identifier == nullptr)
    {
        return false;
    }
    // The application id follows the endpoint directly, so the parameter has to bring its own
    // closing slash. For a more-games tap the part after the id begins
    // "?pid=af_cross_promotion&c=more_games".
    const std::string address = endpoint + EscapeUrl(appId) + "?pid=" + EscapeUrl(source) +
                                "&c=" + EscapeUrl(type) +
                                "&af_siteid=" + EscapeUrl(PluginManager::GetParameter("appId"));
    // The answer may come after this function has returned, so the address and the callback are
    // held by value. An error is only logged and the address is still used, because the caller was
    // told true and does not open the store itself.
    identifier->GetAdvertisingIdInfoAsync(
        [address, use = std::move(use)](const Stavix::AdvertisingIdInfo& info) {
            if (!info.errorMessage.empty())
            {
                LogWarning("There is no advertising identifier: " + info.errorMessage);
            }
            const bool mayIdentify =
                IsConsentGranted(Stavix::Privacy::ConsentType::AdvertisingIdentifier);
            use(address + "&idfa=" + EscapeUrl(info.id) +
                "&idfv=" + (mayIdentify ? EscapeUrl(Device::Current().identifier) : "0"));
        });
    return true;
}

void OpenStore(const std::string& appId, const std::string& campaignId)
{
    if (appId.empty())
    {
        LogInfo("[Pellor More Games] Was about to show app in the store, but the app id is null!");
        return;
    }
    PluginManager::DisplayAppInStore(appId, campaignId, PluginManager::GetLocalParameter("appId"));
}

} // namespace

void AppsFlyerReporter::OpenStoreAndReport(const std::string& appId, const std::string& source,
                                           const std::string& type, const std::string& oldtype)
{
    // Shared by all applications. If taps 1 and 2 both wait for the identifier, the answer to tap
    // 1 finds lastTap at 2 and does nothing, so only the latest tap opens an address.
    static int lastTap = 0;
    const auto open = [tap = ++lastTap](const std::string& address) {
        if (tap == lastTap) // who waits for the identifier may tap again
        {
            World::Current().Outside().addresses->Open(address);
        }
    };
    // False means the callback will not be called, so the store has to be opened here.
    if (!FindClickAddress(appId, source, type, open))
    {
        OpenStore(appId, oldtype);
    }
}

void AppsFlyerReporter::Report(const std::string& appId, const std::string& source,
                               const std::string& type)
{
    FindClickAddress(appId, source, type, [](const std::string& address) {
        DownloadDocument(address); // all that counts is the question
    });
}
