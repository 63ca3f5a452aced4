#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/OnePerWorld.h"
#include "framework/privacy/ConsentTypes.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// Asks the publisher's server which of its applications are on this device, and tells it that this
/// one is. Nothing of that happens before the player agrees to analytics. The server's address is
/// the parameter "app_info_server", the salt of the requests' signatures "PM_APP_INFO_PRIVKEY".
class PMIOSApplicationInfo final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PMIOSApplicationInfo>&) {}

    /// Starts as soon as the player has agreed.
    /// @param serverUrl takes the place of the parameter; empty: it does not
    void Initialize(engine::Ref<engine::Transform> parent, const std::string& serverUrl);

    static bool IsInitialized() { return isInitialized; }
    static void UpdateRegisteredApps();

    /// Whether the server knows the application on this device.
    static bool AppIsInstalled(const std::string& appId);

    /// Reads the list anew.
    void UpdateInstalledApps();

    /// Asks a server with another address, if the parameter has changed.
    void UpdateServerAddress();

    /// A reading has ended, with or without success.
    static bool RegisteredAppsUpdated() { return registeredAppsUpdated; }
    static inline engine::Event<> RegisteredAppsUpdatedEvent;

    /// Digest of a text, as 32 lower-case hexadecimal digits.
    static std::string CreateMD5(const std::string& text);

private:
    using Step = void (PMIOSApplicationInfo::*)();
    using Answer = void (PMIOSApplicationInfo::*)(const std::string& error,
                                                  const std::string& text);

    /// Does something now, or once the player has said yes to analytics; never after a no.
    void AfterConsent(Step step);
    void OnConsentStatusChanged(Stavix::Privacy::ConsentType type,
                                Stavix::Privacy::ConsentStatus status);

    void InitAfterConsentReady();
    void UpdateInstalledAppsAfterConsent();
    void UpdateServerAddressWhenConsentReady();
    void InitializeLastInstalledApps();
    void RegisterAppInstallation();

    void GetAppsRequestCallback(const std::string& error, const std::string& text);
    void RegisterAppCallback(const std::string& error, const std::string& text);
    engine::Routine MakeRequest(std::string url, Answer answer);

    static std::string FindServerAddress();
    const std::string& ServerAddress(); ///< looked up as long as there is none
    static std::string DeviceUID();
    static std::string Sign(const std::string& text);
    static std::optional<std::vector<std::string>> TryParseAppList(const std::string& text);
    static void SetInstalledApps(std::vector<std::string> apps);

    static inline engine::Ref<PMIOSApplicationInfo> instance;
    static inline engine::PerWorld<std::vector<std::string>> installedApps;
    static inline engine::PerWorld<bool> registeredAppsUpdated = false;
    static inline engine::PerWorld<bool> isInitialized = false;

    std::string serverAddress; ///< empty until it was needed
    std::vector<Step> waitingForConsent;
};
