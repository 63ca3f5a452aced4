#pragma once

#include "engine/core/Event.h"
#include "engine/core/Type.h"

#include <functional>
#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// What makes a class a service of the framework. A registered class of one of the two kinds below
/// is found and started by itself; its description says after which others:
///
///     type.Base<CoreService>()
///         .Implements<IAssetsService>()
///         .With(RequiredServices{{&engine::TypeOf<ITesselHostService>}});
namespace Stavix
{

/// Something that the framework starts and stops.
class ICoreService : public engine::Referable
{
public:
    virtual bool IsInitialized() const = 0;
    virtual void Initialize() = 0;
    virtual void Deinitialize() = 0;
};

/// A service that takes its time: the framework waits for one of its events.
class IAsyncCoreService : public ICoreService
{
public:
    engine::Event<> WillInitialize;
    engine::Event<> InitializationSucceeded;
    engine::Event<> InitializationFailed;
    engine::Event<> WillDeinitialize;
    engine::Event<> Deinitialized;
};

/// Base of services that are ready at once. One that throws has failed.
class CoreService : public ICoreService
{
public:
    static void Describe(engine::TypeBuilder<CoreService>& type);

    bool IsInitialized() const final { return isInitialized; }
    void Initialize() final;
    void Deinitialize() final;

protected:
    virtual void OnInitialize() = 0;
    virtual void OnDeinitialize() = 0;

private:
    bool isInitialized = false;
};

/// Base of services that call back, on the main thread, when they are ready or have ended.
class AsyncCoreService : public IAsyncCoreService
{
public:
    static void Describe(engine::TypeBuilder<AsyncCoreService>& type);

    bool IsInitialized() const final { return isInitialized; }
    void Initialize() final;
    void Deinitialize() final;

protected:
    virtual void OnInitialize(std::function<void(bool isReady)> callback) = 0;
    virtual void OnDeinitialize(std::function<void()> callback) = 0;

private:
    void OnInitializationFinished(bool isReady);
    void OnDeinitialized();

    bool isInitialized = false;
};

// --- What descriptions say, as data

/// On an interface: the configuration may name the class that implements it.
struct ServiceTypeKey
{
    std::string typeKey;     ///< where in the configuration
    std::string defaultType; ///< when it names none; may be empty
};

/// On an interface: services that implement it go by it.
struct ServiceIdentifyingType
{
};

/// On an interface or a service.
struct ServiceInitializationConfiguration
{
    bool failCoreInitializationOnServiceInitializationFail = false;
};

/// On a service: those that must exist, and be started before it. A service that says neither this
/// nor the next starts after all that the configuration can choose.
struct RequiredServices
{
    std::vector<engine::TypeGetter> types;
};

/// On a service: those that are started before it where they exist.
struct InitializeAfterServices
{
    std::vector<engine::TypeGetter> types;
};

} // namespace Stavix
