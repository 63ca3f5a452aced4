/*
 * Learns from a server which applications the device has, and registers this one there. Requests
 * wait for analytics consent: AfterConsent runs a step at once or keeps it until the status
 * changes. An answer that can be read replaces the list in memory and is stored in the
 * preferences, so the next start has a list before the server replies. AppIsInstalled looks only
 * at the list in memory and sends nothing.
 */
#include "sdk/crosspromo/store/PMIOSApplicationInfo.h"

#include "engine/core/Digest.h"
#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/core/Core.h"
#include "framework/privacy/ConsentService.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;
using namespace Stavix::Privacy;

namespace
{

constexpr const char* lastAppInfoPref = "PM_LastInstallList";
constexpr const char* wasRegisteredPref = "PM_WasInstallationRegistered";

std::string OwnAppId()
{
    return PluginManager::GetLocalParameter("appId");
}

/// The server answers each request with an object whose member "Ss" says whether it went well.
bool IsSuccess(const JsonValue& answer)
{
    const JsonValue* success = answer.Find("Ss");
    return success != nullptr && success->Flag();
}

} // namespace

std::string PMIOSApplicationInfo::CreateMD5(const std::string& text)
{
    return Md5Hex(text);
}

void PMIOSApplicationInfo::Initialize(Ref<engine::Transform> parent, const std::string& serverUrl)
{
    ZQLogger::Info("Start Application Info Initialization");
    instance = this;
    if (parent != nullptr)
    {
        Transform().SetParent(parent.Get());
    }
    serverAddress = serverUrl;
    AfterConsent(&PMIOSApplicationInfo::InitAfterConsentReady);
}

// --- Consent

void PMIOSApplicationInfo::AfterConsent(Step step)
{
    // A granted consent runs the step now, an unknown one queues it once, and a denied one drops
    // it. A missing service counts as denied, so the pointer is not null in the branch that
    // subscribes.
    const auto consents = Core::GetService<IConsentService>();
    const ConsentStatus status = consents != nullptr
                                     ? consents->GetConsentStatus(ConsentType::Analytics)
                                     : ConsentStatus::Denied;
    if (status == ConsentStatus::Granted)
    {
        (this->*step)();
    }
    else if (status == ConsentStatus::Unknown &&
             std::ranges::find(waitingForConsent, step) == waitingForConsent.end())
    {
        using Self = PMIOSApplicationInfo;
        // Removed first, so that several queued steps still leave a single subscription.
        consents->ConsentStatusChanged.Remove(this, &Self::OnConsentStatusChanged);
        consents->ConsentStatusChanged.Add(this, &Self::OnConsentStatusChanged);
        waitingForConsent.push_back(step);
    }
}

void PMIOSApplicationInfo::OnConsentStatusChanged(ConsentType type, ConsentStatus status)
{
    if (type != ConsentType::Analytics)
    {
        return;
    }
    Core::GetService<IConsentService>()->ConsentStatusChanged.Remove(
        this, &PMIOSApplicationInfo::OnConsentStatusChanged);
    // The queue is emptied before the steps run, because a step may call AfterConsent again and
    // add to it. Any status but granted discards the waiting steps.
    for (const Step step : std::exchange(waitingForConsent, {}))
    {
        if (status == ConsentStatus::Granted)
        {
            (this->*step)();
        }
    }
}

void PMIOSApplicationInfo::InitAfterConsentReady()
{
    InitializeLastInstalledApps();
    // Stays 0 until a registration has succeeded, so each start tries again until then; later
    // starts only refresh the list.
    if (Preferences().GetInt(wasRegisteredPref) != 0)
    {
        UpdateInstalledApps();
    }
    else
    {
        RegisterAppInstallation();
    }
    // From here on UpdateRegisteredApps has an effect; earlier calls do nothing.
    isInitialized = true;
}

// --- The list

void PMIOSApplicationInfo::InitializeLastInstalledApps()
{
    // A stored text that cannot be parsed counts as an empty list, to which SetInstalledApps still
    // adds this application.
    SetInstalledApps(TryParseAppList(Preferences().GetText(lastAppInfoPref))
                         .value_or(std::vector<std::string>()));
}

void PMIOSApplicationInfo::SetInstalledApps(std::vector<std::string> apps)
{
    // This application counts as installed whatever the server says. If the server names it too,
    // the duplicate does no harm, as the list is only searched.
    apps.push_back(OwnAppId());
    installedApps = std::move(apps);
}

bool PMIOSApplicationInfo::AppIsInstalled(const std::string& appId)
{
    return std::ranges::find(*installedApps, appId) != installedApps->end();
}

void PMIOSApplicationInfo::UpdateRegisteredApps()
{
    if (isInitialized && instance != nullptr)
    {
        instance->UpdateInstalledApps();
    }
}

void PMIOSApplicationInfo::UpdateInstalledApps()
{
    AfterConsent(&PMIOSApplicationInfo::UpdateInstalledAppsAfterConsent);
}

void PMIOSApplicationInfo::UpdateInstalledAppsAfterConsent()
{
    // Goes back to true in the callback, after a failure as well, so it tells that the attempt is
    // over and not that it succeeded.
    registeredAppsUpdated = false;
    if (ServerAddress().empty())
    {
        ZQLogger::Info("Set 'app_info_server' in plist to be able to detect installed apps");
        registeredAppsUpdated = true;
        return;
    }
    const std::string device = DeviceUID();
    StartRoutine(
        MakeRequest(ServerAddress() + "/cpdev/read?D=" + device + "&r=" + Sign(device + "_"),
                    &PMIOSApplicationInfo::GetAppsRequestCallback));
}

void PMIOSApplicationInfo::GetAppsRequestCallback(const std::string& error, const std::string& text)
{
    if (!error.empty())
    {
        LogWarning("The installed applications cannot be read: " + error);
    }
    else if (std::optional<std::vector<std::string>> apps = TryParseAppList(text))
    {
        // Only an answer that was understood gets here; after an error the earlier list stays, in
        // memory and in the preferences. The raw text is stored, so the next start reads it with
        // the same parser.
        SetInstalledApps(std::move(*apps));
        Preferences().SetText(lastAppInfoPref, text);
    }
    else
    {
        LogWarning("The server's list of installed applications cannot be understood");
    }
    registeredAppsUpdated = true;
    RegisteredAppsUpdatedEvent();
}

std::optional<std::vector<std::string>> PMIOSApplicationInfo::TryParseAppList(
    const std::string& text)
{
    // An answer such as {"Ss": true, "Data": {"As": ["a", "b"]}} gives "a" and "b". An empty array
    // gives an empty list, which is a valid result, while a missing member or a wrong type
    // discards the whole answer as nullopt.
    try
    {
        const JsonValue answer = ParseJson(text, "the list of installed applications");
        if (!IsSuccess(answer))
        {
            return std::nullopt;
        }
        std::vector<std::string> apps;
        for (const JsonValue& app : answer.At("Data").At("As").Array())
        {
            apps.push_back(app.Text());
        }
        return apps;
    }
    catch (const JsonError&)
    {
        return std::nullopt;
    }
}

// --- This application

void PMIOSApplicationInfo::RegisterAppInstallation()
{
    // Nothing is marked as registered here, so a later start tries again.
    if (ServerAddress().empty())
    {
        return;
    }
    const std::string device = DeviceUID();
    const std::string app = OwnAppId();
    // The address carries the application id escaped, but the signature is made over the plain
    // one: device, "_", id, "_".
    StartRoutine(MakeRequest(ServerAddress() + "/cpdev/register?D=" + device +
                                 "&A=" + EscapeUrl(app) + "&r=" + Sign(device + "_" + app + "_"),
                             &PMIOSApplicationInfo::RegisterAppCallback));
}

void PMIOSApplicationInfo::RegisterAppCallback(const std::string& error, const std::string& text)
{
    bool isRegistered = false;
    try
    {
        // The transfer's error is checked first, so the text of a failed transfer is not parsed.
        isRegistered = error.empty() && IsSuccess(ParseJson(text, "the registration's answer"));
    }
    catch (const JsonError&)
    {
        // anything else is no success
    }
    if (isRegistered)
    {
        Preferences().SetInt(wasRegisteredPref, 1);
    }
    else
    {
        LogWarning("This installation could not be registered: " + error);
    }
}

// --- The server

std::string PMIOSApplicationInfo::FindServerAddress()
{
    return PluginManager::GetParameter("app_info_server");
}

const std::string& PMIOSApplicationInfo::ServerAddress()
{
    if (serverAddress.empty())
    {
        serverAddress = FindServerAddress(); // the configuration may have come since
    }
    return serverAddress;
}

void PMIOSApplicationInfo::UpdateServerAddress()
{
    AfterConsent(&PMIOSApplicationInfo::UpdateServerAddressWhenConsentReady);
}

void PMIOSApplicationInfo::UpdateServerAddressWhenConsentReady()
{
    // The new address is in place before the comparison, so both requests below already go to it.
    // A changed server gets a registration even if an earlier one succeeded elsewhere.
    const std::string before = std::exchange(serverAddress, FindServerAddress());
    if (serverAddress != before)
    {
        UpdateInstalledApps();
        RegisterAppInstallation();
    }
}

std::string PMIOSApplicationInfo::DeviceUID()
{
    // The server knows the device by this hash of the advertising identifier, so another
    // identifier makes it another device.
    return CreateMD5(PMNativeUtils::GetAdvertisingId());
}

std::string PMIOSApplicationInfo::Sign(const std::string& text)
{
    return CreateMD5(PluginManager::GetLocalParameter("PM_APP_INFO_PRIVKEY") + text);
}

// The address is taken by value because the routine outlives the temporary string its callers
// pass.
Routine PMIOSApplicationInfo::MakeRequest(std::string url, Answer answer)
{
    const auto transfer = DownloadDocument(url);
    co_await transfer;
    (this->*answer)(transfer->Error(), transfer->Text());
}
