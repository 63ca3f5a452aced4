#pragma once

#include "framework/config/Config.h"
#include "framework/core/CoreService.h"

#include <functional>
#include <memory>
#include <string>

namespace Stavix
{

/// One service of the framework, as the start-up knows it: its class, its dependencies and, later,
/// the service itself.
class ServiceStarter final : public engine::Referable
{
public:
    /// @param newIdentifyingType the interface that others know the service by, or its own class
    ServiceStarter(const engine::Type& newServiceType, const engine::Type& newIdentifyingType);

    /// The class that implements an interface, by the configuration or by default; null, and an
    /// error in the log when the configured one does not exist, where there is none.
    static const engine::Type* ResolveServiceType(const engine::Type& interface,
                                                  Config::Config& config);

    const engine::Type& ServiceType() const { return serviceType; }

    /// Whether someone who depends on this type means this service.
    bool Matches(const engine::Type& dependency) const;

    /// None when the service does not say.
    const RequiredServices* Required() const;
    const InitializeAfterServices* InitializeAfter() const;

    bool FailsCoreInitialization() const;

    /// Makes the service. One that does not implement its interface is an error.
    void CreateService();

    /// Null before that.
    const std::shared_ptr<ICoreService>& Service() const { return service; }

    /// Calls back when the service is ready, or has failed.
    void InitializeService(std::function<void(bool isReady)> callback);
    void DeinitializeService(std::function<void()> callback);

private:
    void OnInitializationSucceeded() { FinishInitialization(true); }
    void OnInitializationFailed() { FinishInitialization(false); }
    void FinishInitialization(bool isReady);
    void OnDeinitialized();
    bool IsAsynchronous() const;
    std::string TimerKey() const;

    const engine::Type& serviceType;
    const engine::Type& identifyingType;
    std::shared_ptr<ICoreService> service;
    std::function<void(bool isReady)> initializeCallback;
    std::function<void()> deinitializeCallback;
};

} // namespace Stavix
