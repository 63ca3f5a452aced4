/*
 * Carries one service from the choice of its class through creation, start and shutdown, and hides
 * from the caller whether the service works synchronously or through events. CreateService must
 * come first: without a service object, InitializeService reports failure and DeinitializeService
 * reports completion at once. Each of these two stores its callback, which is then released either
 * directly or by an event of the service.
 */
#include "framework/core/ServiceStarter.h"

#include "framework/host/Performance.h"
#include "framework/log/Log.h"
#include "framework/utility/Exceptions.h"
#include "framework/utility/ReflectionUtility.h"

#include <utility>

namespace Stavix
{

ServiceStarter::ServiceStarter(const engine::Type& newServiceType,
                               const engine::Type& newIdentifyingType)
    : serviceType(newServiceType),
      identifyingType(newIdentifyingType)
{
}

const engine::Type* ServiceStarter::ResolveServiceType(const engine::Type& interface,
                                                       Config::Config& config)
{
    // The interface must carry a ServiceTypeKey, since the result of the lookup is dereferenced
    // unchecked.
    const auto& key = *interface.attributes.Find<ServiceTypeKey>();
    const PropertyPtr configured = config.GetProperty(key.typeKey);
    // An empty text counts as not configured, so clearing the value brings back the default class.
    if (configured == nullptr || configured->Value().empty())
    {
        return ReflectionUtility::GetType(key.defaultType);
    }
    const engine::Type* const type =
        ReflectionUtility::GetTypeIncludingFormerNames(configured->Value());
    if (type == nullptr)
    {
        Log::ErrorFormat("The reflected type {0} was not found in Assembly. This might have "
                         "happened because of namespace change. Please verify your 'Services "
                         "Facade Config'",
                         configured->Value());
    }
    return type;
}

bool ServiceStarter::Matches(const engine::Type& dependency) const
{
    // Types are compared by address, so a dependency on a base class of the service does not
    // match.
    return &dependency == &serviceType || &dependency == &identifyingType;
}

const RequiredServices* ServiceStarter::Required() const
{
    return serviceType.attributes.Find<RequiredServices>();
}

const InitializeAfterServices* ServiceStarter::InitializeAfter() const
{
    return serviceType.attributes.Find<InitializeAfterServices>();
}

bool ServiceStarter::FailsCoreInitialization() const
{
    // The identifying type has the last word whenever it carries the setting: with false there and
    // true on the class, the result is false.
    const auto* setting = identifyingType.attributes.Find<ServiceInitializationConfiguration>();
    if (setting == nullptr)
    {
        setting = serviceType.attributes.Find<ServiceInitializationConfiguration>();
    }
    return setting != nullptr && setting->failCoreInitializationOnServiceInitializationFail;
}

void ServiceStarter::CreateService()
{
    if (!serviceType.IsA(identifyingType))
    {
        Exceptions::Throw(std::invalid_argument(engine::Format(
            "'{0}' is not an implementation of '{1}'. Invalid 'Services Facade Config'.",
            serviceType.FullName(), identifyingType.FullName())));
    }
    service = ReflectionUtility::CreateInstance<ICoreService>(&serviceType);
    if (auto* const asynchronous = dynamic_cast<IAsyncCoreService*>(service.get()))
    {
        // Subscribed here, ahead of Initialize, so that an outcome reported from within Initialize
        // is not missed.
        asynchronous->InitializationSucceeded.Add(this, &ServiceStarter::OnInitializationSucceeded);
        asynchronous->InitializationFailed.Add(this, &ServiceStarter::OnInitializationFailed);
        asynchronous->Deinitialized.Add(this, &ServiceStarter::OnDeinitialized);
    }
}

void ServiceStarter::InitializeService(std::function<void(bool isReady)> callback)
{
    // Stored before the service starts, because an asynchronous one may finish while Initialize is
    // still running.
    initializeCallback = std::move(callback);
    if (service == nullptr)
    {
        return FinishInitialization(false);
    }
    if (service->IsInitialized())
    {
        return FinishInitialization(true);
    }
    Log::InfoFormat("Will initialize service {0}: {1}",
                    IsAsynchronous() ? "asynchronously" : "synchronously", identifyingType.Name());
    Performance::StartExecution(TimerKey());
    try
    {
        service->Initialize();
    }
    catch (const std::exception& error)
    {
        Log::ErrorFormat("'{0}' cannot start: {1}", serviceType.FullName(), error.what());
        return FinishInitialization(false);
    }
    // An asynchronous service leaves the callback stored until one of its two events arrives.
    if (!IsAsynchronous())
    {
        FinishInitialization(true);
    }
}

void ServiceStarter::FinishInitialization(bool isReady)
{
    // The member is emptied before the call. A second report, such as an exception after a failure
    // event, therefore finds nothing to call, and the callback may itself begin another
    // initialization.
    if (const auto callback = std::exchange(initializeCallback, nullptr))
    {
        Performance::EndExecution(TimerKey());
        callback(isReady);
    }
}

void ServiceStarter::DeinitializeService(std::function<void()> callback)
{
    deinitializeCallback = std::move(callback);
    if (service == nullptr)
    {
        return OnDeinitialized();
    }
    // Asked in advance, because this starter may no longer exist when Deinitialize returns; from
    // then on only locals decide whether a member is touched.
    const bool callsBack = IsAsynchronous();
    const std::shared_ptr<ICoreService> kept =
        service; // the callback may let go of it, and of this
    kept->Deinitialize();
    if (!callsBack)
    {
        OnDeinitialized();
    }
}

void ServiceStarter::OnDeinitialized()
{
    if (const auto callback = std::exchange(deinitializeCallback, nullptr))
    {
        callback();
    }
}

bool ServiceStarter::IsAsynchronous() const
{
    // The cast of a null service gives null, so a starter without a service counts as synchronous.
    return dynamic_cast<IAsyncCoreService*>(service.get()) != nullptr;
}

std::string ServiceStarter::TimerKey() const
{
    return "core_service_init_" + std::string(identifyingType.Name());
}

} // namespace Stavix
