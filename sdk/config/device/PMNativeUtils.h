#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Version.h"
#include "sdk/config/device/PMDeviceType.h"

#include <string>

/// What the SDK asks of the system below it. Inside an authoring tool fixed answers take the place
/// of the phone's.
class PMNativeUtils final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PMNativeUtils>& type);

    /// The object that the phone tells what becomes of store pages; made at first use.
    static PMNativeUtils& GetInstance();

    engine::Event<const std::string& /*appId*/> StoreIsOpenEvent;
    engine::Event<const std::string& /*appId*/> StoreFailToOpenEvent;
    engine::Event<const std::string& /*appId*/> StoreWasClosedEvent;

    static std::string GetBundleIdentifier();
    static std::string GetAppVersionString();

    /// 0.0 when the application has no version that can be compared.
    static engine::Version GetAppVersion();
    static std::string GetBuildVersion();

    static float GetOSVersion(); ///< level of the system's interface
    static std::string GetOSVersionString();
    static std::string GetAppstoreLang();
    static std::string GetDeviceLang();

    static PMDeviceType GetDeviceType() { return PMDeviceType::Unknown; }
    static std::string GetDeviceTypeString() { return "Unknown"; }
    static bool IsTablet() { return true; }
    static bool IsOpenGL2Enabled() { return true; }

    /// Whether an application is on the device, by its package name.
    static bool HasAppInstalled(const std::string& productName);

    /// The same; this application itself is always there.
    static bool HasAppInstalledById(const std::string& appId);

    /// Opens an application's page in the store.
    static void DisplayAppInStore(const std::string& appId);
    static constexpr const char* StoreUrlTemplate = "market://details?id={0}";

    /// Identifies the device to advertisers; "ABBA" as long as nobody knows.
    static std::string GetAdvertisingId();
    static bool IsLimitedAdTracking() { return false; }

    /// Identifies the player to the publisher; stays the same for the whole run.
    static const std::string& GetZentiqId();

    /// Identifies the device to the publisher, where the system has such a thing.
    static std::string GetIdForVendor() { return "ABBA"; }

    static void CopyToClipboard(const std::string& text);

private:
    void StoreIsOpen(const std::string& appId) { StoreIsOpenEvent(appId); }
    void StoreFailToOpen(const std::string& appId) { StoreFailToOpenEvent(appId); }
    void StoreWasClosed(const std::string& appId) { StoreWasClosedEvent(appId); }
};
