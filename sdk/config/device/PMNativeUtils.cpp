/*
 * Answers questions about the application, the device and its identifiers, and passes store and
 * clipboard requests on to the system. Most answers follow one pattern: a fixed value in the
 * editor, otherwise what AndroidUtilitiesManager reports. The component from GetInstance takes the
 * store's messages, and each of its three handlers raises the matching event with the
 * application's identifier.
 */
#include "sdk/config/device/PMNativeUtils.h"

#include "device/Java.h"
#include "engine/core/Application.h"
#include "engine/core/Digest.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"
#include "framework/host/NativeProxyUtility.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"
#include "sdk/core/android/PellorAndroidNative.h"

using namespace engine;

namespace
{

constexpr const char* unknownIdentifier = "ABBA";

bool IsEditor()
{
    return Application::Current().isEditor;
}

} // namespace

void PMNativeUtils::Describe(TypeBuilder<PMNativeUtils>& type)
{
    // The handlers are private and are reached through these names, so a changed string breaks the
    // link to the caller without a compile error.
    type.Method("StoreIsOpen", &PMNativeUtils::StoreIsOpen)
        .Method("StoreFailToOpen", &PMNativeUtils::StoreFailToOpen)
        .Method("StoreWasClosed", &PMNativeUtils::StoreWasClosed);
}

PMNativeUtils& PMNativeUtils::GetInstance()
{
    return Stavix::NativeProxyUtility::GetOrAddNativeProxy<PMNativeUtils>("PMNativeUtils");
}

std::string PMNativeUtils::GetBundleIdentifier()
{
    return IsEditor() ? "com.editor.game" : AndroidUtilitiesManager::GetBundleIdentifier();
}

std::string PMNativeUtils::GetAppVersionString()
{
    return IsEditor() ? "1.0" : AndroidUtilitiesManager::GetAppVersion();
}

Version PMNativeUtils::GetAppVersion()
{
    return Version::Parse(GetAppVersionString()).value_or(Version());
}

std::string PMNativeUtils::GetBuildVersion()
{
    return IsEditor() ? "1.0" : AndroidUtilitiesManager::GetBuildVersion();
}

float PMNativeUtils::GetOSVersion()
{
    return IsEditor() ? 4.0f : static_cast<float>(AndroidUtilitiesManager::GetSDKVersion());
}

std::string PMNativeUtils::GetOSVersionString()
{
    return IsEditor() ? "4.0" : AndroidUtilitiesManager::GetOSVersionString();
}

std::string PMNativeUtils::GetAppstoreLang()
{
    return IsEditor() ? "US" : AndroidUtilitiesManager::GetDeviceLanguageISO2();
}

std::string PMNativeUtils::GetDeviceLang()
{
    return IsEditor() ? "EN" : AndroidUtilitiesManager::GetDeviceLanguage();
}

bool PMNativeUtils::HasAppInstalled(const std::string& productName)
{
    return !IsEditor() && AndroidUtilitiesManager::HasApp(productName);
}

bool PMNativeUtils::HasAppInstalledById(const std::string& appId)
{
    // The application's own identifier is compared first, so it counts as installed in the editor
    // too, where HasAppInstalled is false for everything.
    return appId == PlistLocalConfig::Instance().AppID() || HasAppInstalled(appId);
}

void PMNativeUtils::DisplayAppInStore(const std::string& appId)
{
    World::Current().Outside().addresses->Open(Format(StoreUrlTemplate, appId));
}

std::string PMNativeUtils::GetAdvertisingId()
{
    // Keeps the last answer between calls: when a later request throws, the identifier found
    // earlier is still returned. In the editor it stays at its first value.
    static std::string known = unknownIdentifier;
    if (!IsEditor())
    {
        try
        {
            known = device::JavaClass("com.zentiq.MainActivity")
                        .Call("GetAdvertisingID")
                        .Or(std::string(unknownIdentifier));
        }
        catch (const device::JavaError&)
        {
            ZQLogger::Info("GetAdvertisingId ERROR!");
        }
    }
    return known;
}

const std::string& PMNativeUtils::GetZentiqId()
{
    // Runs at the first call only. The advertising identifier known at that moment therefore
    // decides the result for the whole run, even if GetAdvertisingId answers differently later.
    static const std::string identifier = [] {
        const std::string bundle = GetBundleIdentifier();
        const std::vector<std::string> pieces = Split(bundle, ".", EmptyPieces::Drop);
        // The prefix is the first two parts of the bundle identifier: "com.editor.game" gives
        // "com.editor". A bundle with fewer than two parts is used whole. The inner digest covers
        // the bundle and the advertising identifier, the outer one the prefix and the inner
        // digest, so a change to any of them gives another identifier.
        const std::string prefix = pieces.size() >= 2 ? pieces[0] + "." + pieces[1] : bundle;
        return Md5Hex(prefix + Md5Hex(bundle + GetAdvertisingId()));
    }();
    return identifier;
}

void PMNativeUtils::CopyToClipboard(const std::string& text)
{
    if (!IsEditor())
    {
        PellorAndroidNative::CopyToClippboard(text);
    }
}
