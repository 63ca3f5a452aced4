/*
 * Guards the start and stop of services with a flag, so that a repeated call ends in a warning
 * instead of reaching the derived class. The plain base finishes within the call; the asynchronous
 * one finishes in a callback and tells the outcome through events.
 */
#include "framework/core/CoreService.h"

#include "engine/core/TypeBuilder.h"
#include "framework/log/Log.h"

namespace Stavix
{
namespace
{

std::string NameOf(const ICoreService& service)
{
    // The reference is polymorphic, so typeid yields the concrete service class, not the
    // interface.
    return engine::describing::FullNameOf(typeid(service));
}

void WarnOfSecondStart(const ICoreService& service)
{
    Log::WarningFormat("Cannot initialize service of type '{0}'. It's already initialized.",
                       NameOf(service));
}

void WarnOfMissingStart(const ICoreService& service)
{
    Log::WarningFormat("Cannot deinitialize service of type '{0}'. It is not initialized.",
                       NameOf(service));
}

} // namespace

void CoreService::Describe(engine::TypeBuilder<CoreService>& type)
{
    type.Implements<ICoreService>();
}

void CoreService::Initialize()
{
    if (isInitialized)
    {
        return WarnOfSecondStart(*this);
    }
    OnInitialize();
    // Set last, so a service whose OnInitialize throws still counts as not initialized and can be
    // started again.
    isInitialized = true;
}

void CoreService::Deinitialize()
{
    if (!isInitialized)
    {
        return WarnOfMissingStart(*this);
    }
    OnDeinitialize();
    isInitialized = false;
}

void AsyncCoreService::Describe(engine::TypeBuilder<AsyncCoreService>& type)
{
    type.Implements<ICoreService>();
}

void AsyncCoreService::Initialize()
{
    if (isInitialized)
    {
        return WarnOfSecondStart(*this);
    }
    WillInitialize();
    OnInitialize([self = engine::Ref<AsyncCoreService>(this)](bool isReady) {
        // The service may be gone by the time the callback comes.
        if (self != nullptr)
        {
            self->OnInitializationFinished(isReady);
        }
    });
}

void AsyncCoreService::OnInitializationFinished(bool isReady)
{
    // Set before the events, so their listeners already see the new state.
    isInitialized = isReady;
    if (isReady)
    {
        InitializationSucceeded();
    }
    else
    {
        InitializationFailed();
    }
}

void AsyncCoreService::Deinitialize()
{
    if (!isInitialized)
    {
        WarnOfMissingStart(*this);
        // The end is announced even without a start, so that whoever waits for Deinitialized is
        // not left hanging.
        return OnDeinitialized();
    }
    WillDeinitialize();
    OnDeinitialize([self = engine::Ref<AsyncCoreService>(this)] {
        if (self != nullptr)
        {
            self->OnDeinitialized();
        }
    });
}

void AsyncCoreService::OnDeinitialized()
{
    isInitialized = false;
    Deinitialized();
}

} // namespace Stavix
