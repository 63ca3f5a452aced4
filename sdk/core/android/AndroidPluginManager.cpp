/*
 * Starts the SDK on Android, tells real returns from the background apart from announced ones, and
 * passes store and device questions on to PMNativeUtils. Initialize reads the local configuration
 * first and goes no further without it. Once the SDK reports ready, OnXmlIsReady tells the Java
 * activity and then tries to sign in to the game services. BlockBackFromBackground and
 * OnApplicationPause share backgroundPMSemafor and lastAnnouncement, so an announcement must come
 * before the pause it explains.
 */
#include "sdk/core/android/AndroidPluginManager.h"

#include "device/Java.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/files/Resources.h"
#include "engine/net/Network.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/android/AndroidPauseCollector.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"
#include "sdk/core/android/PellorAndroidNative.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr const char* localConfigPath = "PluginManager/AndroidParams/androidLocalParameters";

} // namespace

void AndroidPluginManager::Describe(TypeBuilder<AndroidPluginManager>& type)
{
    type.Base<PlatformPluginManager>();
}

void AndroidPluginManager::Initialize()
{
    // The Java side addresses this object by its name, so the name must not change, and the object
    // has to outlive scene changes.
    SceneObject& pauseCollector = SceneObject::Create("AndroidPauseCollector");
    pauseCollector.AddComponent<AndroidPauseCollector>().PMMakePauseEvent.Add(
        this, &AndroidPluginManager::OnPluginManagerMakePause);
    pauseCollector.KeepAcrossScenes();

    if (!InitPlist())
    {
        LogError("ERROR parsing local config for Android! Check config: " +
                 std::string(localConfigPath));
        LogError("Application quit!");
        Application::Current().Quit();
        return;
    }
    AndroidUtilitiesManager::Instance().FalseBackFromBackgroundEvent.Add(
        this, &AndroidPluginManager::BlockBackFromBackground);
    PlatformPluginManager::Initialize();
    PluginEvents::PluginManagerIsReadyEvent.Add(this, &AndroidPluginManager::OnXmlIsReady);
}

bool AndroidPluginManager::InitPlist()
{
    ZQLogger::Info("InitPlist path: ", localConfigPath);
    const Ref<TextAsset> text = Resources::Load<TextAsset>(localConfigPath);
    // A missing resource and a text that LoadPlist turns down both end as nullopt, and so as the
    // same false.
    const auto plist = text != nullptr ? PlistLocalConfig::LoadPlist(text->Text()) : std::nullopt;
    if (!plist)
    {
        return false;
    }
    localParameters = *plist;
    ZQLogger::Info("InitPlist entries: ", localParameters.Size());
    if (!PlistLocalConfig::Instance().ParsePlist(localParameters))
    {
        return false;
    }
    if (!localParameters.Contains("Facebook_appId"))
    {
        LogError("ERROR! Missing value in plist: Facebook_appId");
        return false;
    }
    return true;
}

void AndroidPluginManager::OnXmlIsReady()
{
    // Unsubscribing first keeps a second ready event from notifying Java and signing in again.
    PluginEvents::PluginManagerIsReadyEvent.Remove(this, &AndroidPluginManager::OnXmlIsReady);
    try
    {
        device::JavaClass("com.zentiq.MainActivity").Call("OnPMReadyEvent");
    }
    catch (const device::JavaError& error)
    {
        // A JavaError is logged and goes no further, so the sign-in below is still tried.
        LogInfo(std::string("DEEPLINK ERROR no OnPMReadyEvent class with exception: ") +
                error.what());
    }
    LogInToGameServices();
}

void AndroidPluginManager::LogInToGameServices()
{
    const bool isWanted = ToUpper(PluginManager::GetParameter("PM_GPGS_AUTO_LOGIN")) != "FALSE";
    // A stored GPGS_ENABLED wins; the configuration only supplies the default. A stored 0 skips
    // the sign-in even if the parameter is "true". With nothing stored, "False" gives 0 and any
    // other text, even an empty one, gives 1.
    if (Preferences().GetInt("GPGS_ENABLED", isWanted ? 1 : 0) == 1)
    {
        GameCenterLogIn();
    }
}

void AndroidPluginManager::BlockBackFromBackground()
{
    backgroundPMSemafor.Block();
    lastAnnouncement = Time::Real();
}

void AndroidPluginManager::OnApplicationPause(bool isPaused)
{
    constexpr double longestWait = 10; // s for what was announced to take the screen
    ZQLogger::Info("{PM} OVERRIDED ON APPLICATION PAUSE");
    // Announced at 100 s, a pause at 104 s keeps the block, so the return is not reported. A pause
    // at 115 s comes 15 s later, the block is dropped, and the return counts as one from the
    // background.
    if (isPaused && Time::Real() - lastAnnouncement > longestWait)
    {
        backgroundPMSemafor = PMSemafor(); // it never did, or showed inside the game
    }
    else if (!isPaused)
    {
        if (!backgroundPMSemafor.IsBlocked())
        {
            OnBackFromBackground();
        }
        // Must follow the check: unblocking first would lift the block before this return had been
        // tested against it.
        backgroundPMSemafor.Unblock();
    }
    PlatformPluginManager::OnApplicationPause(isPaused);
}

void AndroidPluginManager::DisplayAppInStore(Text appId)
{
    PMNativeUtils::DisplayAppInStore(appId);
}

void AndroidPluginManager::DisplayAppInStore(Text appId, Text /*campaignId*/, Text /*affiliateId*/)
{
    PMNativeUtils::DisplayAppInStore(appId);
}

void AndroidPluginManager::DisplayAppInStore(Text appId, Text /*banner*/)
{
    PMNativeUtils::DisplayAppInStore(appId);
    // The player leaves for the store through the game's own doing, so coming back is not to count
    // as a return from the background.
    BlockBackFromBackground();
}

std::string AndroidPluginManager::GetAppLink()
{
    return Format(PMNativeUtils::StoreUrlTemplate, PlistLocalConfig::Instance().AppID());
}

void AndroidPluginManager::OpenWebView(Text url)
{
    ZQLogger::Info("WebVewPlugin OPEN WebVew");
    PellorAndroidNative::LoadURL(url);
}

bool AndroidPluginManager::AppIsInstalled(Text appId)
{
    return PMNativeUtils::HasAppInstalledById(appId);
}

void AndroidPluginManager::CheckThatAppsAreInstalled(Texts appIds)
{
    ZQLogger::Info("{PM}  CheckThatAppsAreInstalled for ANDROID");
    if (!World::Current().Outside().network->IsReachable())
    {
        // Offline the answer is empty and comes before this method returns, so an empty list does
        // not prove that no application is installed.
        OnCheckAppsInstalled({});
        return;
    }
    std::vector<std::string> installed;
    std::ranges::copy_if(appIds, std::back_inserter(installed),
                         [this](Text appId) { return AppIsInstalled(appId); });
    StartRoutine(SendInstalledApps(std::move(installed)));
}

// Waits for two frame ends, so the answer comes after the asking call has returned. The list is
// taken by value because the routine outlives the caller's vector.
Routine AndroidPluginManager::SendInstalledApps(std::vector<std::string> appIds)
{
    co_await EndOfFrame();
    co_await EndOfFrame();
    OnCheckAppsInstalled(appIds);
}

bool AndroidPluginManager::IsOpenGL2Enabled()
{
    return PMNativeUtils::IsOpenGL2Enabled();
}

PMDeviceType AndroidPluginManager::GetDeviceType()
{
    return PMNativeUtils::GetDeviceType();
}

std::string AndroidPluginManager::GetDeviceTypeString()
{
    return PMNativeUtils::GetDeviceTypeString();
}
