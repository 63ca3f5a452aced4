#pragma once

#include "framework/core/CoreService.h"

#include <functional>

namespace engine
{
class Scene;
class World;
} // namespace engine

namespace Stavix::Config
{
class Config;
}

namespace Stavix
{
class IActivityService;
class IAdvertsService;
class IAssetsService;
class IAudioService;
class IDataService;
class IInputService;
class ILocalizationService;
class ILoggerConfiguratorService;
class IPluginsService;
class IStateService;
class IStoreService;
class ITesselHostService;
class IUIService;
} // namespace Stavix

/// The framework: its configuration, and its services by what they do. Main thread only.
///
///     if (const auto consent = Core::GetService<Stavix::Privacy::IConsentService>())
class Core
{
public:
    /// Starts the framework once the world has its first scene, unless the configuration leaves it
    /// to whoever needs it.
    static void StartWithFirstScene(engine::World& world);

    /// Starts all services. The callback hears how it went; it is dropped when they are starting or
    /// running already.
    static void Initialize(std::function<void(bool isReady)> callback = {});

    /// Stops all services, once the application's states have ended, and clears the scene.
    static void Deinitialize(std::function<void()> callback = {});

    /// Stops all services at once. They can be reached until the next start unless they are
    /// cleared.
    static void ShutDown(bool clearServiceInstances, std::function<void()> callback = {});

    static bool IsInitialized();
    static bool IsInitializing();
    static bool IsDeinitializing() { return isDeinitializing; }
    static bool IsShuttingDown() { return isShuttingDown; }

    static inline engine::Event<> WillInitialize;
    static inline engine::Event<> InitializationSucceeded;
    static inline engine::Event<> InitializationFailed;
    static inline engine::Event<> WillDeinitialize;
    static inline engine::Event<> Deinitialized;

    /// The first service that is or implements a T; null when there is none.
    template <class T>
    static engine::Ref<T> GetService()
    {
        return dynamic_cast<T*>(FindService(
            [](Stavix::ICoreService& service) { return dynamic_cast<T*>(&service) != nullptr; }));
    }

    static engine::Ref<Stavix::IActivityService> Activity();
    static engine::Ref<Stavix::IAdvertsService> Adverts();
    static engine::Ref<Stavix::IAssetsService> Assets();
    static engine::Ref<Stavix::IAudioService> Audio();
    static engine::Ref<Stavix::IDataService> Data();
    static engine::Ref<Stavix::IInputService> Input();
    static engine::Ref<Stavix::ILocalizationService> Localization();
    static engine::Ref<Stavix::ILoggerConfiguratorService> LoggerConfigurator();
    static engine::Ref<Stavix::IPluginsService> Plugins();
    static engine::Ref<Stavix::IStateService> States();
    static engine::Ref<Stavix::IStoreService> Store();
    static engine::Ref<Stavix::ITesselHostService> TesselHost();
    static engine::Ref<Stavix::IUIService> UI();

    static Stavix::Config::Config& Config();

    /// The framework's own scene.
    static engine::Scene& Scene();

    /// Passes the back key on to whoever it is for: a window, or else the application's state.
    static void RequestBack();

private:
    /// In the order in which they start.
    static Stavix::ICoreService* FindService(bool (*isWanted)(Stavix::ICoreService& service));

    static void OnSceneLoaded(const std::string& name);
    static void OnInitializationFinished(bool isReady);
    static void StopServices(bool clearServiceInstances, std::function<void()> callback);

    static inline bool isDeinitializing = false;
    static inline bool isShuttingDown = false;
};
