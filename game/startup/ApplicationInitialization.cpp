/*
 * Brings up the game's services once the plug-in manager is ready, and then tells whoever waits
 * for them. Asking for the instance finds or creates the component, whose OnCreate subscribes to
 * the plug-in manager and starts it if needed. Readiness leads through InitializeComponents to
 * OnInitialize, which sets isInitialized, releases the waiting handlers and leaves the loading
 * scene. Later configuration answers re-read parameters and raise Refresh.
 */
#include "game/startup/ApplicationInitialization.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/World.h"
#include "game/analytics/GameStateAgent.h"
#include "game/analytics/StatsTrackingController.h"
#include "game/devtools/DevGUITools.h"
#include "game/economy/AdManager.h"
#include "game/economy/AdvertIconManager.h"
#include "game/economy/InstalledAppsBase.h"
#include "game/economy/StoreManager.h"
#include "game/economy/VideoAdRequest.h"
#include "game/level/statistics/StatisticsManager.h"
#include "game/online/CustomPluginAgent.h"
#include "game/online/SocialAgent.h"
#include "game/performance/AndroidQualityChangeManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/startup/BuildVersion.h"
#include "sdk/core/PluginManager.h"

engine::Ref<ApplicationInitialization> ApplicationInitialization::Instance()
{
    InitInstance();
    return instance;
}

void ApplicationInitialization::InitInstance()
{
    // Without a world nothing is created, so Instance can return null; IsInitialized allows for
    // that.
    if (instance != nullptr || !engine::World::Exists())
    {
        return;
    }
    instance = engine::Find<ApplicationInitialization>();
    if (instance == nullptr)
    {
        // The new component is not assigned here: its OnCreate stores itself in instance.
        engine::SceneObject::Create("ApplicationInitializer")
            .AddComponent<ApplicationInitialization>();
    }
}

bool ApplicationInitialization::IsInitialized()
{
    const engine::Ref<ApplicationInitialization> self = Instance();
    return self != nullptr && self->isInitialized;
}

void ApplicationInitialization::OnCreate()
{
    instance = this; // what starts below already asks for it
    // BuildVersion subscribes to InitializedEvent in its OnCreate. It has to exist before that
    // event is raised, which can happen within this very method.
    BuildVersion::Instance()->Init();
    AdManager::InitStatic();
    Object().KeepAcrossScenes();
    // Hears from now on when the player's cloud save is there: that may be before the plug-ins are.
    IAP::StoreManager::Instance();
    PluginManager::RefreshConfigSuccessEvent.Add(
        this, &ApplicationInitialization::HandleRefreshConfigSuccess);
    // When the manager is ready already, the services start directly instead of waiting for its
    // event.
    if (PluginManager::IsPluginManagerReady())
    {
        HandlePluginManagerIsReady();
        return;
    }
    // Subscribed before the start, so readiness reported during StartPluginManager is not missed.
    PluginManager::PluginManagerIsReadyEvent.Add(
        this, &ApplicationInitialization::HandlePluginManagerIsReady);
    PluginManager::StartPluginManager();
}

// Before the services are up there is nothing to update, but Refresh is raised either way.
void ApplicationInitialization::HandleRefreshConfigSuccess()
{
    if (isInitialized) // these read their parameters at their start, perhaps before a slow answer
    {
        Performance::DevicePerformance::Instance().UpdateParameters();
        AndroidQualityChangeManager::Instance().UpdateParameters();
        AdManager::ReadParameters();
        if (const engine::Ref<DevGUITools> console = DevGUITools::Instance())
        {
            console->Init();
        }
    }
    Refresh();
}

void ApplicationInitialization::HandlePluginManagerIsReady()
{
    // Keeps a repeated ready event from starting the services again.
    if (!isInitialized)
    {
        InitializeComponents();
        OnInitialize();
    }
}

// Leaves isInitialized alone, so handlers keep waiting after a direct call. LoadSceneAfterInit
// makes such a call before the first level, and the plug-in manager's readiness can then run all
// this a second time; a service added here must bear that.
void ApplicationInitialization::InitializeComponents()
{
    if (!VantorSceneManager::IsLoading()) // a new player's first level, which announces itself
    {
        VantorSceneManager::InitScenes();
    }
    Performance::DevicePerformance::Instance().InitPerformance();
    IAP::StoreManager::Instance().InitInApps();
    InstalledAppsBase::Instance().InitIDList();
    PluginAgents::StatsTrackingController::Instance().Init();
    VideoAdRequest::InitVideoAds();
    AdvertIconManager::Instance().InitIcons();
    PluginAgents::CustomPluginAgent::Init();
    AdManager::Init();
    if (const engine::Ref<DevGUITools> console = DevGUITools::Instance())
    {
        console->Init();
    }
    VorurazIvoz::Statistics::StatisticsManager::Instance().Init();
    GameStateAgent::Init();
    PluginAgents::SocialAgent::Init();
}

void ApplicationInitialization::OnInitialize()
{
    // Set before the handlers run, so that one calling WhenInitialized is served at once rather
    // than added to the list.
    isInitialized = true;
    // Emptied before the calls, so each waiting handler runs once and anything added meanwhile is
    // not lost.
    const engine::Event<> waiting = std::exchange(awaitingServices, {});
    waiting();
    InitializedEvent();
    // When the component came to life in some other scene, the player stays there.
    if (VantorSceneManager::CurrentSceneEquals(VantorSceneManager::LoadingSceneName()))
    {
        VantorSceneManager::LoadVantorScene(VantorSceneManager::MenuSceneName());
    }
}
