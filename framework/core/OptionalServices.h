#pragma once

#include "engine/core/Event.h"
#include "framework/data/SmartProperty.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// Services that a build may bring: the framework uses them where they exist, and does without them
/// where they don't.
namespace Stavix
{

/// One state of the application.
class IState
{
public:
    virtual ~IState() = default;
    virtual std::string Identifier() const = 0;

    engine::Event<IState&> Exited;
};

/// The states of the application, one active at a time.
class IStateService
{
public:
    static void Describe(engine::TypeBuilder<IStateService>& type);

    virtual ~IStateService() = default;
    virtual void StartUp() = 0;
    virtual void ShutDown(std::function<void()> then) = 0;
    virtual void ProcessBackRequest() = 0;

    virtual bool IsStarted() const = 0;
    virtual bool IsShuttingDown() const = 0;
    virtual bool IsSwitchingState() const = 0;

    virtual void EnterState(std::string_view identifier) = 0;
    virtual void ExitState(IState& state) = 0;

    engine::Event<> StartSucceeded;
    engine::Event<IState*, IState*> ActiveStateChanged; ///< the previous one, then the present one
};

/// A window of the interface.
class IWindow
{
public:
    virtual ~IWindow() = default;
    virtual void Show() = 0;
    virtual void Hide() = 0;

    virtual bool IsVisible() const = 0;
    virtual bool IsShowing() const = 0;
    virtual bool IsRegisteredInShowQueue() const = 0;
    virtual bool IsHidden() const = 0;
    virtual bool IsHiding() const = 0;
    virtual bool IsRegisteredInHideQueue() const = 0;
};

/// The window that covers everything while the player has to wait. What shows or hides it calls
/// back how it went; callbacks may be empty.
class IActivityWindow
{
public:
    using Callback = std::function<void()>;

    virtual ~IActivityWindow() = default;
    virtual bool IsVisible() const = 0;
    virtual void Show(Callback onSuccess, Callback onFail) = 0;
    virtual void ShowWithoutTransition(Callback onSuccess = {}, Callback onFail = {}) = 0;
    virtual void Hide(Callback onSuccess, Callback onFail) = 0;
    virtual void HideWithoutTransition(Callback onSuccess = {}, Callback onFail = {}) = 0;
};

/// A window that answers the back key itself.
class IBackRequestHandler
{
public:
    virtual ~IBackRequestHandler() = default;
    virtual void ProcessBackRequest() = 0;
};

/// The windows of the interface.
class IUIService
{
public:
    static void Describe(engine::TypeBuilder<IUIService>& type);

    virtual ~IUIService() = default;

    /// Null when there is none.
    virtual IWindow* GetWindow(std::string_view windowKey) = 0;
    virtual IActivityWindow* GetActivityWindow() { return nullptr; }
    virtual IWindow* GetCurrentFocusedWindow() = 0;
    virtual void HideCurrentFocusedWindow() = 0;
};

/// What a plug-in service has downloaded.
class IConfig
{
public:
    virtual ~IConfig() = default;
    virtual std::string GetParameter(std::string_view key, std::string_view defaultValue) = 0;

    engine::Event<> NewConfigDownloaded;
};

/// The bridge to the application's plug-ins.
class IPluginsService
{
public:
    static void Describe(engine::TypeBuilder<IPluginsService>& type);

    virtual ~IPluginsService() = default;
    virtual bool IsReady() const = 0;

    /// Null until there is one.
    virtual IConfig* Config() = 0;
    virtual void LogEvent(std::string_view name) = 0;

    engine::Event<> Ready;
    engine::Event<> DisableAllTouches;
    engine::Event<> EnableAllTouches;
};

/// Values that the application keeps, by key.
class IDataService
{
public:
    static void Describe(engine::TypeBuilder<IDataService>& type);

    virtual ~IDataService() = default;
    virtual SmartProperty<std::string>& GetStringProperty(std::string_view key) = 0;
    virtual SmartProperty<bool>& GetBoolProperty(std::string_view key) = 0;
};

/// Advertising. The framework only starts it, as the services below.
class IAdvertsService
{
public:
    static void Describe(engine::TypeBuilder<IAdvertsService>& type);
    virtual ~IAdvertsService() = default;
};

/// Sounds and music.
class IAudioService
{
public:
    static void Describe(engine::TypeBuilder<IAudioService>& type);
    virtual ~IAudioService() = default;
};

/// What players can buy.
class IStoreService
{
public:
    static void Describe(engine::TypeBuilder<IStoreService>& type);
    virtual ~IStoreService() = default;
};

/// A clock that players cannot change.
class IDateTimeProviderService
{
public:
    static void Describe(engine::TypeBuilder<IDateTimeProviderService>& type);
    virtual ~IDateTimeProviderService() = default;
};

/// Texts in the player's language.
class ILocalizationService
{
public:
    static void Describe(engine::TypeBuilder<ILocalizationService>& type);

    virtual ~ILocalizationService() = default;
    virtual std::string GetString(std::string_view key) = 0;
    virtual std::string GetStringFormat(std::string_view key,
                                        const std::vector<std::string>& parameters) = 0;
    virtual bool TryGetString(std::string_view key, std::string& text) = 0;
    virtual void SetActiveLanguage(std::string_view language) = 0;
};

} // namespace Stavix
