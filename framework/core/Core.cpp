#include "framework/core/Core.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "framework/activity/ActivityService.h"
#include "framework/assets/IAssetsService.h"
#include "framework/config/ConfigTools.h"
#include "framework/core/CoreConfig.h"
#include "framework/core/CoreInitializer.h"
#include "framework/core/OptionalServices.h"
#include "framework/host/InputService.h"
#include "framework/host/Performance.h"
#include "framework/host/TesselHostService.h"
#include "framework/log/LoggerConfigurator.h"

using namespace Stavix;
using Stavix::Config::ConfigTools;

namespace
{

constexpr const char* sceneName = "Core";
constexpr const char* startTimer = "core_init";

CoreInitializer& Initializer()
{
    return engine::OnePerWorld([] { return new CoreInitializer; });
}

} // namespace

void Core::StartWithFirstScene(engine::World& world)
{
    world.Scenes().SceneLoaded.Add(&Core::OnSceneLoaded);
}

void Core::OnSceneLoaded(const std::string& /*name*/)
{
    engine::World::Current().Scenes().SceneLoaded.Remove(&Core::OnSceneLoaded);
    try
    {
        if (Config().GetConfigNode<ServicesFacadeConfigNode>()->initializeCoreAutomatically)
        {
            Initialize();
        }
    }
    catch (const std::exception& error)
    {
        engine::LogException(error.what(), "Core"); // the scene goes on without the framework
    }
}

void Core::Initialize(std::function<void(bool isReady)> callback)
{
    if (IsInitialized() || IsInitializing())
    {
        return;
    }
    if (engine::TypeRegistry::Instance().Find("Stavix.Privacy.ConsentService") == nullptr)
    {
        engine::LogWarning("RegisterFrameworkTypes was not called before the framework's start: it "
                           "has no services, and players are not asked for their consent");
    }
    Performance::StartExecution(startTimer);
    WillInitialize();
    Initializer().Initialize([callback = std::move(callback)](bool isReady) {
        OnInitializationFinished(isReady);
        if (callback)
        {
            callback(isReady);
        }
    });
    if (const auto plugins = Plugins(); plugins != nullptr && !ConfigTools::IsConfigFileUnchanged())
    {
        plugins->LogEvent("core_config_hash_mismatch");
    }
}

void Core::OnInitializationFinished(bool isReady)
{
    Performance::EndExecution(startTimer);
    if (!isReady)
    {
        return InitializationFailed();
    }
    if (const auto states = States())
    {
        states->StartUp();
    }
    InitializationSucceeded();
}

bool Core::IsInitialized()
{
    return Initializer().IsInitialized();
}

bool Core::IsInitializing()
{
    return Initializer().IsInitializing();
}

ICoreService* Core::FindService(bool (*isWanted)(ICoreService& service))
{
    for (const std::unique_ptr<ServiceStarter>& starter : Initializer().Services())
    {
        ICoreService* const service = starter->Service().get();
        if (service != nullptr && isWanted(*service))
        {
            return service;
        }
    }
    return nullptr;
}

void Core::Deinitialize(std::function<void()> callback)
{
    WillDeinitialize();
    isDeinitializing = true;
    const auto stopServices = [callback = std::move(callback)] {
        const std::span<engine::SceneObject* const> roots = Scene().Roots();
        for (engine::SceneObject* root : std::vector(roots.begin(), roots.end()))
        {
            engine::Destroy(*root);
        }
        StopServices(true, callback);
    };
    if (const auto states = States())
    {
        states->ShutDown(stopServices);
    }
    else
    {
        stopServices();
    }
}

void Core::ShutDown(bool clearServiceInstances, std::function<void()> callback)
{
    isShuttingDown = true;
    WillDeinitialize();
    isDeinitializing = true;
    StopServices(clearServiceInstances, std::move(callback));
}

void Core::StopServices(bool clearServiceInstances, std::function<void()> callback)
{
    Initializer().Deinitialize(clearServiceInstances, [callback = std::move(callback)] {
        isDeinitializing = false;
        isShuttingDown = false;
        Deinitialized();
        if (callback)
        {
            callback();
        }
    });
}

engine::Ref<IActivityService> Core::Activity()
{
    return GetService<IActivityService>();
}

engine::Ref<IAdvertsService> Core::Adverts()
{
    return GetService<IAdvertsService>();
}

engine::Ref<IAssetsService> Core::Assets()
{
    return GetService<IAssetsService>();
}

engine::Ref<IAudioService> Core::Audio()
{
    return GetService<IAudioService>();
}

engine::Ref<IDataService> Core::Data()
{
    return GetService<IDataService>();
}

engine::Ref<IInputService> Core::Input()
{
    return GetService<IInputService>();
}

engine::Ref<ILocalizationService> Core::Localization()
{
    return GetService<ILocalizationService>();
}

engine::Ref<ILoggerConfiguratorService> Core::LoggerConfigurator()
{
    return GetService<ILoggerConfiguratorService>();
}

engine::Ref<IPluginsService> Core::Plugins()
{
    return GetService<IPluginsService>();
}

engine::Ref<IStateService> Core::States()
{
    return GetService<IStateService>();
}

engine::Ref<IStoreService> Core::Store()
{
    return GetService<IStoreService>();
}

engine::Ref<ITesselHostService> Core::TesselHost()
{
    return GetService<ITesselHostService>();
}

engine::Ref<IUIService> Core::UI()
{
    return GetService<IUIService>();
}

Config::Config& Core::Config()
{
    return *ConfigTools::LoadConfig();
}

engine::Scene& Core::Scene()
{
    engine::SceneManager& scenes = engine::World::Current().Scenes();
    const engine::Ref<engine::Scene> present = scenes.Find(sceneName);
    return present != nullptr ? *present : scenes.CreateEmpty(sceneName);
}

void Core::RequestBack()
{
    const auto ui = UI();
    const auto states = States();
    IWindow* const window = ui != nullptr ? ui->GetCurrentFocusedWindow() : nullptr;
    if (auto* const handler = dynamic_cast<IBackRequestHandler*>(window))
    {
        handler->ProcessBackRequest();
    }
    else if (states != nullptr)
    {
        states->ProcessBackRequest();
    }
    else if (ui != nullptr)
    {
        ui->HideCurrentFocusedWindow();
    }
}
