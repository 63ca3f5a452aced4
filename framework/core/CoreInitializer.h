#pragma once

#include "framework/core/RemoteConfigHandler.h"
#include "framework/core/ServiceStarter.h"

#include <functional>
#include <memory>
#include <span>
#include <vector>

namespace Stavix
{

class ServicesFacadeConfigNode;

/// Finds the registered services, starts them one after another in the order of their dependencies,
/// and stops them in reverse.
class CoreInitializer
{
public:
    /// Calls back when all services are ready, or one that must start has failed: then those before
    /// it go on working, and begin anew with the next start. Services that need each other in a
    /// circle, and a configuration that cannot be read, are errors that are thrown as well.
    void Initialize(std::function<void(bool isReady)> callback);

    /// @param clearServiceInstances whether the services go, or can be reached until the next start
    void Deinitialize(bool clearServiceInstances, std::function<void()> callback);

    bool IsInitialized() const { return state == State::Initialized; }
    bool IsInitializing() const { return state == State::Initializing; }
    bool IsDeinitializing() const { return state == State::Deinitializing; }

    /// In the order in which they start.
    std::span<const std::unique_ptr<ServiceStarter>> Services() const { return services; }

private:
    enum class State
    {
        Idle,
        Initializing,
        Initialized,
        Deinitializing
    };
    using Starters = std::vector<std::unique_ptr<ServiceStarter>>;
    using Dependencies = std::vector<ServiceStarter*>;

    void StartRemoteConfigHandler(std::function<void()> then);
    void InitializeServices();

    /// Plain services first, then those that the configuration can choose.
    void FindServices();

    /// False, and an error in the log, when a service lacks one that it requires.
    bool HasAllRequired(const ServiceStarter& service) const;
    Dependencies DependenciesOf(const ServiceStarter& service) const;
    void SortServices();

    void InitializeFrom(std::size_t index);

    /// Runs a step of the start; an error ends the start, and is passed on.
    void TryToInitialize(const std::function<void()>& step);

    /// Ends a start that no service has taken part in yet.
    void AbortInitialization();
    void FinishInitialization(bool isReady);
    void DeinitializeBefore(std::size_t index);
    void FinishDeinitialization();

    State state = State::Idle;
    std::shared_ptr<ServicesFacadeConfigNode> settings;
    std::shared_ptr<IRemoteConfigHandler> remoteConfigHandler;
    Starters services;
    std::vector<const engine::Type*> facadeTypes; ///< interfaces that the configuration can choose

    std::size_t startedBeforeFailure = 0; ///< services that a failed start has left running

    bool clearsInstances = true;
    std::function<void(bool isReady)> initializationCallback;
    std::function<void()> deinitializationCallback;
};

} // namespace Stavix
