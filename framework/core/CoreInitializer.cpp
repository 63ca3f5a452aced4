/*
 * Turns registered types into a sorted list of services and takes it through start and stop as a
 * chain of callbacks, where each step begins the next. A start loads the settings, runs the remote
 * config handler, then finds, checks, sorts and creates the services and initializes them by
 * index. A stop walks the same list backwards and ends with the handler. The state decides which
 * calls are accepted, and two stored callbacks carry the outcome on.
 */
#include "framework/core/CoreInitializer.h"

#include "framework/config/ConfigTools.h"
#include "framework/core/CoreConfig.h"
#include "framework/log/Log.h"
#include "framework/utility/Exceptions.h"
#include "framework/utility/ReflectionUtility.h"

#include <algorithm>
#include <utility>

namespace Stavix
{
namespace
{

/// Puts services behind those that they depend on; otherwise they keep their order.
class DependencySort
{
public:
    using Starter = std::unique_ptr<ServiceStarter>;
    using DependenciesOf = std::function<std::vector<ServiceStarter*>(const ServiceStarter&)>;

    DependencySort(std::vector<Starter> newSource, DependenciesOf newDependenciesOf)
        : source(std::move(newSource)),
          dependenciesOf(std::move(newDependenciesOf))
    {
    }

    // Visits in source order, so the result departs from it just where a dependency must come
    // first. For A, B, C where A needs C, visiting A puts C and then A into the order, and B
    // follows: C, A, B. Source is emptied, so a sorter serves one call.
    std::vector<Starter> Run()
    {
        for (const Starter& starter : source)
        {
            Visit(*starter);
        }
        std::vector<Starter> sorted;
        for (const ServiceStarter* starter : order)
        {
            sorted.push_back(std::move(
                *std::find_if(source.begin(), source.end(), [&](const Starter& candidate) {
                    return candidate.get() == starter;
                })));
        }
        return sorted;
    }

private:
    // Goes depth first: a starter enters the order once all that it needs is there. One that is
    // met again while still on the way closes a circle.
    void Visit(const ServiceStarter& starter)
    {
        if (std::find(order.begin(), order.end(), &starter) != order.end())
        {
            return;
        }
        const auto start = std::find(way.begin(), way.end(), &starter);
        if (start != way.end())
        {
            // Leaves out what merely led to the circle: with X, A, B on the way and B needing A,
            // the message reads "A needs B needs A".
            RefuseCircle({start, way.end()});
        }
        way.push_back(&starter);
        for (const ServiceStarter* dependency : dependenciesOf(starter))
        {
            Visit(*dependency);
        }
        way.pop_back();
        order.push_back(&starter);
    }

    [[noreturn]] static void RefuseCircle(const std::vector<const ServiceStarter*>& circle)
    {
        std::string names;
        for (const ServiceStarter* starter : circle)
        {
            names += starter->ServiceType().FullName() + " needs ";
        }
        const std::string& first = circle.front()->ServiceType().FullName();
        throw std::logic_error(engine::Format(
            "Core initialization failed. Cyclic dependency between services found. Details can be "
            "found in inner exception:\n'Cyclic dependency found on item '{0}': {1}{0}'",
            first, names));
    }

    std::vector<Starter> source;
    DependenciesOf dependenciesOf;
    std::vector<const ServiceStarter*> way;   ///< those whose dependencies are being visited
    std::vector<const ServiceStarter*> order; ///< the result
};

bool Contains(const std::vector<std::string>& names, const std::string& name)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

} // namespace

void CoreInitializer::Initialize(std::function<void(bool isReady)> callback)
{
    if (state != State::Idle)
    {
        Log::Warning(IsInitialized()
                         ? "Core is already initialized. Cannot initialize it again until it's "
                           "deinitialized."
                         : "Core is in process of initialization. Cannot Initialize it again until "
                           "current initialization process fails or until it's deinitialized.");
        return;
    }
    // Stops what a failed start left running, then repeats the same request from the
    // deinitialization callback. The count is reset here, so the repeated call finds 0 and goes on
    // to the real start.
    if (const std::size_t running = std::exchange(startedBeforeFailure, 0))
    {
        state = State::Deinitializing;
        deinitializationCallback = [this, callback] { Initialize(callback); };
        DeinitializeBefore(running);
        return;
    }
    state = State::Initializing;
    initializationCallback = std::move(callback);
    TryToInitialize([this] {
        settings = Config::ConfigTools::LoadConfig()->GetConfigNode<ServicesFacadeConfigNode>();
        StartRemoteConfigHandler([this] { InitializeServices(); });
    });
}

void CoreInitializer::TryToInitialize(const std::function<void()>& step)
{
    try
    {
        step();
    }
    catch (const std::exception&)
    {
        // Steps nest when the remote config handler calls back at once, as InitializeServices then
        // runs inside the first step. The check keeps the outer step from aborting again after the
        // inner one has brought the state back to Idle.
        if (IsInitializing())
        {
            AbortInitialization();
        }
        throw;
    }
}

void CoreInitializer::StartRemoteConfigHandler(std::function<void()> then)
{
    remoteConfigHandler = ReflectionUtility::CreateInstance<IRemoteConfigHandler>(
        ReflectionUtility::GetTypeIncludingFormerNames(settings->remoteConfigHandlerTypeName));
    // When waiting, the start stands still until the handler calls back. Otherwise the handler
    // gets an empty function, which it must test before calling, and the services start without
    // it. Having no handler is accepted.
    if (remoteConfigHandler != nullptr && remoteConfigHandler->IsAwaitable() &&
        settings->waitForRemoteConfig)
    {
        return remoteConfigHandler->Initialize(std::move(then));
    }
    if (remoteConfigHandler != nullptr)
    {
        remoteConfigHandler->Initialize({});
    }
    then();
}

void CoreInitializer::InitializeServices()
{
    TryToInitialize([this] {
        const PropertyTree& config = *Config::ConfigTools::LoadConfig();
        Exceptions::Initialize(config.GetPropertyTree(DiagnosticsConfig::ConfigKey).get());
        FindServices();
        const auto hasAll = [this](const auto& service) { return HasAllRequired(*service); };
        // Checked before anything is created. The search stops at the first service that fails, so
        // the log names that one even if others lack something too.
        if (!std::all_of(services.begin(), services.end(), hasAll))
        {
            return AbortInitialization();
        }
        SortServices();
        // All are created before the first is initialized, so an error while creating one leaves
        // none started.
        for (const std::unique_ptr<ServiceStarter>& service : services)
        {
            service->CreateService();
        }
        InitializeFrom(0);
    });
}

void CoreInitializer::FindServices()
{
    Starters chosen;
    services.clear();
    facadeTypes.clear();
    for (const engine::Type* type : engine::TypeRegistry::Instance().All())
    {
        if (!type->attributes.Has<ServiceTypeKey>())
        {
            continue;
        }
        facadeTypes.push_back(type);
        if (const engine::Type* implementation =
                ServiceStarter::ResolveServiceType(*type, *Config::ConfigTools::LoadConfig()))
        {
            chosen.push_back(std::make_unique<ServiceStarter>(*implementation, *type));
        }
    }

    for (const engine::Type* type :
         ReflectionUtility::GetInheritingTypes(engine::TypeOf<ICoreService>()))
    {
        // A service with a configurable interface starts through the configuration or not at all,
        // even if nothing was resolved for that interface. Adding it here would start unchosen
        // implementations and give the chosen one a second starter.
        const bool isChosenByInterface =
            std::any_of(facadeTypes.begin(), facadeTypes.end(),
                        [&](const engine::Type* facadeType) { return type->IsA(*facadeType); });
        if (isChosenByInterface)
        {
            continue;
        }
        const auto identifying =
            std::find_if(type->bases.begin(), type->bases.end(), [](const auto& base) {
                return base.type().attributes.template Has<ServiceIdentifyingType>();
            });
        services.push_back(std::make_unique<ServiceStarter>(
            *type, identifying != type->bases.end() ? identifying->type() : *type));
    }
    std::move(chosen.begin(), chosen.end(), std::back_inserter(services));
}

bool CoreInitializer::HasAllRequired(const ServiceStarter& service) const
{
    if (service.Required() == nullptr)
    {
        return true;
    }
    std::string missing;
    std::string redundant;
    // Each required type needs exactly one match among the services. The whole list is gone
    // through first, so one message holds all problems of this service.
    for (const engine::TypeGetter required : service.Required()->types)
    {
        std::string implementations;
        int count = 0;
        for (const std::unique_ptr<ServiceStarter>& candidate : services)
        {
            if (candidate->Matches(required()))
            {
                implementations += "'" + candidate->ServiceType().FullName() + "', ";
                ++count;
            }
        }
        if (count == 0)
        {
            missing += (missing.empty() ? "'" : ", '") + required().FullName() + "'";
        }
        else if (count > 1)
        {
            redundant += "\n'" + required().FullName() + "': " + implementations;
        }
    }
    if (missing.empty() && redundant.empty())
    {
        return true;
    }
    Log::Error([&] {
        std::string text = "Cannot Initialize Core. Services required by '" +
                           service.ServiceType().FullName() + "' are not set up correctly.";
        if (!missing.empty())
        {
            text += "\nMissing required services: " + missing + ".";
        }
        if (!redundant.empty())
        {
            text += "\nRedundant implementations found of required service types:" + redundant;
        }
        return text + "\nCheck Service Facade Config Node, install missing services or remove "
                      "redundant implementations of services.";
    });
    return false;
}

CoreInitializer::Dependencies CoreInitializer::DependenciesOf(const ServiceStarter& service) const
{
    std::vector<const engine::Type*> wanted;
    if (service.Required() != nullptr)
    {
        for (const engine::TypeGetter type : service.Required()->types)
        {
            wanted.push_back(&type());
        }
    }
    if (service.InitializeAfter() != nullptr)
    {
        for (const engine::TypeGetter type : service.InitializeAfter()->types)
        {
            wanted.push_back(&type());
        }
    }
    // Having either description counts, even with an empty list: the service then waits for
    // nothing beyond what it names.
    if (service.Required() == nullptr && service.InitializeAfter() == nullptr)
    {
        wanted = facadeTypes;
    }

    Dependencies found;
    for (const std::unique_ptr<ServiceStarter>& candidate : services)
    {
        const bool isWanted =
            std::any_of(wanted.begin(), wanted.end(),
                        [&](const engine::Type* type) { return candidate->Matches(*type); });
        // A service that matches a type it waits for would otherwise form a circle of one. Two
        // services that match configurable interfaces and have neither description still wait for
        // each other, which the sort refuses.
        if (isWanted && candidate.get() != &service)
        {
            found.push_back(candidate.get());
        }
    }
    return found;
}

void CoreInitializer::SortServices()
{
    // Worked out beforehand because DependenciesOf reads services, which is emptied by the move
    // into the sorter. The starters keep their addresses through the move, so pointers to them
    // serve as keys.
    std::vector<std::pair<const ServiceStarter*, Dependencies>> dependencies;
    for (const std::unique_ptr<ServiceStarter>& service : services)
    {
        dependencies.emplace_back(service.get(), DependenciesOf(*service));
    }
    const auto dependenciesOf = [&](const ServiceStarter& service) {
        return std::find_if(dependencies.begin(), dependencies.end(),
                            [&](const auto& entry) { return entry.first == &service; })
            ->second;
    };
    services = DependencySort(std::move(services), dependenciesOf).Run();
}

// Starts one service and leaves the rest to its callback. Services that answer at once make the
// calls nest, one level for each. An empty list succeeds straight away.
void CoreInitializer::InitializeFrom(std::size_t index)
{
    if (index == services.size())
    {
        return FinishInitialization(true);
    }
    ServiceStarter& service = *services[index];
    service.InitializeService([this, index, &service](bool isReady) {
        const std::string& name = service.ServiceType().FullName();
        Log::InfoFormat("Initialize service of type '{0}'", name);
        if (isReady || !service.FailsCoreInitialization() ||
            Contains(settings->ignoredInitializationFailureTypes, name))
        {
            return InitializeFrom(index + 1);
        }
        Log::ErrorFormat("Core initialization failed. Service that failed to initialize is '{0}'",
                         name);
        // The failed service is not counted: if the one at index 2 fails, 2 is kept, and the next
        // Initialize stops services 1 and 0.
        startedBeforeFailure = index;
        FinishInitialization(false);
    });
}

void CoreInitializer::AbortInitialization()
{
    clearsInstances = false;
    deinitializationCallback = [this] { FinishInitialization(false); };
    // With 0 no service is stopped; just the remote config handler, if there is one, ends before
    // the failure is reported.
    DeinitializeBefore(0);
}

void CoreInitializer::FinishInitialization(bool isReady)
{
    Log::InfoFormat("'Core' initialization finished with {0}.", isReady ? "success" : "failure");
    // The state is set and the stored callback taken out before the call, so the callback may
    // itself start or stop Core.
    state = isReady ? State::Initialized : State::Idle;
    if (const auto callback = std::exchange(initializationCallback, nullptr))
    {
        callback(isReady);
    }
}

void CoreInitializer::Deinitialize(bool clearServiceInstances, std::function<void()> callback)
{
    if (state != State::Initialized)
    {
        Log::Warning(IsDeinitializing() ? "Core is being deinitialized. Cannot start another "
                                          "deinitialization process until current one is finished."
                                        : "Cannot start deinitialization process until Core is "
                                          "initialized.");
        // Called even though the request is refused, so that whoever waits for it can go on.
        callback();
        return;
    }
    state = State::Deinitializing;
    clearsInstances = clearServiceInstances;
    deinitializationCallback = std::move(callback);
    Log::Info("Deinitializing Core class of type 'Core'");
    DeinitializeBefore(services.size());
}

// The index is the number of services still to stop: 3 stops services 2, 1 and 0, each after the
// previous one has answered. The handler comes last, as it was started before them.
void CoreInitializer::DeinitializeBefore(std::size_t index)
{
    if (index > 0)
    {
        ServiceStarter& service = *services[index - 1];
        Log::InfoFormat("Deinitialize service of type '{0}'", service.ServiceType().FullName());
        service.DeinitializeService([this, index] { DeinitializeBefore(index - 1); });
    }
    else if (remoteConfigHandler != nullptr)
    {
        remoteConfigHandler->Deinitialize([this] { FinishDeinitialization(); });
    }
    else
    {
        FinishDeinitialization();
    }
}

void CoreInitializer::FinishDeinitialization()
{
    // With a handler, this runs inside its own callback and may drop the last reference to it, so
    // a handler must not touch its members after calling back.
    remoteConfigHandler = nullptr;
    settings = nullptr;
    Exceptions::Deinitialize();
    if (clearsInstances)
    {
        services.clear();
    }
    state = State::Idle;
    if (const auto callback = std::exchange(deinitializationCallback, nullptr))
    {
        callback();
    }
}

} // namespace Stavix
