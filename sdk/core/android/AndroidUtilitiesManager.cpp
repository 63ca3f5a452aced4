#include "sdk/core/android/AndroidUtilitiesManager.h"

#include "device/Java.h"
#include "device/NativeDialogs.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PMPopupManager.h"

#include <algorithm>

using namespace engine;

namespace
{

/// Stands between the texts of dialogs that have several fields; the SDK shows none of those.
constexpr const char* fieldSeparator = "PellorAndroidNative";

device::JavaObject& Plugin()
{
    return device::JavaClass("com.qorm.pellorandroidnative.Utils");
}

std::string AskForText(std::string_view method)
{
    return Plugin().Call(method).Or(std::string());
}

bool AskForFlag(std::string_view method)
{
    return Plugin().Call(method).Or(false);
}

} // namespace

Ref<AndroidUtilitiesManager> AndroidUtilitiesManager::instance;

void AndroidUtilitiesManager::Describe(TypeBuilder<AndroidUtilitiesManager>& type)
{
    type.Method("onPopupButtonPressed", &AndroidUtilitiesManager::onPopupButtonPressed)
        .Method("onPopupCanceled", &AndroidUtilitiesManager::onPopupCanceled)
        .Method("onPromptPositiveButtonPressed",
                &AndroidUtilitiesManager::onPromptPositiveButtonPressed)
        .Method("onPromptNegativeButtonPressed",
                &AndroidUtilitiesManager::onPromptNegativeButtonPressed)
        .Method("onPromptBackButtonPressed", &AndroidUtilitiesManager::onPromptBackButtonPressed)
        .Method("onPromptCanceled", &AndroidUtilitiesManager::onPromptCanceled);
}

AndroidUtilitiesManager& AndroidUtilitiesManager::Instance()
{
    if (instance == nullptr)
    {
        instance = Find<AndroidUtilitiesManager>();
    }
    if (instance == nullptr)
    {
        instance =
            &SceneObject::Create("AndroidUtilitiesManager").AddComponent<AndroidUtilitiesManager>();
    }
    return *instance;
}

void AndroidUtilitiesManager::OnCreate()
{
    Object().SetName("AndroidUtilitiesManager"); // the Java side answers to this name
    Object().KeepAcrossScenes();
    if (ZQLogger::Debug())
    {
        LogInfo("AndroidUtilitiesManager Initialize");
        Plugin().Call("DebugMode");
    }
}

std::string AndroidUtilitiesManager::GetBundleIdentifier()
{
    return AskForText("GetBundleIdentifier");
}

std::string AndroidUtilitiesManager::GetAppVersion()
{
    return AskForText("GetAppVersion");
}

std::string AndroidUtilitiesManager::GetBuildVersion()
{
    return AskForText("GetBuildVersion");
}

std::string AndroidUtilitiesManager::GetDeviceLanguage()
{
    return AskForText("GetDeviceLanguage");
}

std::string AndroidUtilitiesManager::GetDeviceLanguageISO2()
{
    const auto locale = device::JavaClass("java.util.Locale").CallForObject("getDefault");
    return locale != nullptr ? locale->Call("getLanguage").Or(std::string()) : std::string();
}

std::string AndroidUtilitiesManager::getISOLanguage()
{
    return AskForText("getISOLanguage");
}

std::string AndroidUtilitiesManager::getISOCountry()
{
    return AskForText("getISOCountry");
}

int AndroidUtilitiesManager::GetSDKVersion()
{
    return Plugin().Call("GetSDKVersion").Or(0);
}

std::string AndroidUtilitiesManager::GetOSVersionString()
{
    return AskForText("GetOSVersion");
}

float AndroidUtilitiesManager::GetOSVersion()
{
    std::vector<std::string> parts = Split(GetOSVersionString(), ".");
    parts.resize(std::min<std::size_t>(parts.size(), 2));
    return ParseFloat(Join(parts, ".")).value_or(0.0f);
}

bool AndroidUtilitiesManager::IsKindleFire()
{
    return AskForFlag("IsKindleFire");
}

bool AndroidUtilitiesManager::IsAndroidTV()
{
    return AskForFlag("IsAndroidTV");
}

bool AndroidUtilitiesManager::IsFromAmazonStore()
{
    return AskForFlag("IsFromAmazonStore");
}

std::string AndroidUtilitiesManager::GetProp(const std::string& key)
{
    return Plugin().Call("GetAndroidSystemProperty", key).Or(std::string());
}

bool AndroidUtilitiesManager::HasApp(const std::string& productName)
{
    try
    {
        return device::JavaClass("android.content.pm.PackageManager")
                   .CallForObject("getLaunchIntentForPackage", productName) != nullptr;
    }
    catch (const device::JavaError&)
    {
        ZQLogger::Info("HasApp: ", productName, " not found.");
        return false;
    }
}

void AndroidUtilitiesManager::OpenApp(const std::string& appId)
{
    Plugin().Call("OpenApp", appId);
}

void AndroidUtilitiesManager::ShowPopUp(const std::string& title, const std::string& message,
                                        const std::vector<std::string>& buttons)
{
    if (buttons.empty() || buttons.size() > 2)
    {
        return;
    }
    const Value second = buttons.size() == 2 ? Value(buttons[1]) : Value();
    OnFalseBackFromBackground();
    Plugin().Call("ShowPopup", title, message, buttons[0], second);
}

void AndroidUtilitiesManager::ShowPrompt(const std::string& title, const std::string& message,
                                         const std::string& placeholder,
                                         const std::vector<std::string>& buttons)
{
    const bool hasLabels = buttons.size() == 2;
    OnFalseBackFromBackground();
    Plugin().Call("ShowPrompt", title, message, placeholder, nullptr, hasLabels ? buttons[0] : "OK",
                  hasLabels ? buttons[1] : "NO");
}

void AndroidUtilitiesManager::OnFalseBackFromBackground()
{
    if (device::NativeDialogs::Current().TakeGameAway())
    {
        FalseBackFromBackgroundEvent();
    }
}

void AndroidUtilitiesManager::onPopupButtonPressed(const std::string& message)
{
    if (const Ref<PMPopupManager> listener = PMPopupManager::Instance())
    {
        listener->NativePopupAction(message);
    }
}

void AndroidUtilitiesManager::onPromptPositiveButtonPressed(const std::string& payload)
{
    const Ref<PMPopupManager> listener = PMPopupManager::Instance();
    if (listener != nullptr && payload.find(fieldSeparator) == std::string::npos)
    {
        listener->NativePromtAccept(payload);
    }
}

void AndroidUtilitiesManager::onPromptNegativeButtonPressed()
{
    if (const Ref<PMPopupManager> listener = PMPopupManager::Instance())
    {
        listener->NativePromtCancel();
    }
}
