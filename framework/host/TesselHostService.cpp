/*
 * Ties plain objects to the engine's frame through one hidden component. OnInitialize creates a
 * scene object that outlives scene loads and puts a HostTessel on it; that component passes the
 * engine's calls on as the service's events and also runs the routines. A routine with a callback
 * gets a second routine that waits for it, and the pair is remembered so that stopping the first
 * also stops the second. Timed calls are ordinary routines started the same way.
 */
#include "framework/host/TesselHostService.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "framework/log/Log.h"
#include "framework/log/LoggerConfigurator.h"

namespace Stavix
{

void ITesselHostService::Describe(engine::TypeBuilder<ITesselHostService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/tesselHostServiceType",
                             "Stavix.Vantor.TesselHostService"})
        .With(ServiceInitializationConfiguration{true});
}

} // namespace Stavix

namespace Stavix::Vantor
{
namespace
{

// Takes both arguments by value because the coroutine frame outlives the call that made it; a
// reference would dangle by the time the callback runs.
engine::Routine CallAfter(engine::RoutineHandle routine, std::function<void()> callback)
{
    co_await routine;
    callback();
}

template <class Wait>
engine::Routine CallAfterTime(Wait wait, std::function<void()> callback)
{
    co_await wait;
    callback();
}

} // namespace

void HostTessel::Describe(engine::TypeBuilder<HostTessel>&) {}

void HostTessel::OnFrame()
{
    service->Update();
}

void HostTessel::OnLateFrame()
{
    service->PostUpdate();
}

void HostTessel::OnApplicationPause(bool isPaused)
{
    service->ApplicationPause(isPaused);
}

void HostTessel::OnApplicationFocus(bool hasFocus)
{
    service->ApplicationFocus(hasFocus);
}

void HostTessel::OnApplicationQuit()
{
    service->ApplicationQuit();
}

void HostTessel::OnDisable()
{
    // The service is assigned only after AddComponent has returned, so this reference can still be
    // null.
    if (service != nullptr)
    {
        service->Disable();
    }
}

void TesselHostService::Describe(engine::TypeBuilder<TesselHostService>& type)
{
    type.Base<CoreService>()
        .Implements<ITesselHostService>()
        .FormerName("Stavix.Vantor.TesselHost")
        .With(RequiredServices{})
        .With(InitializeAfterServices{{&engine::TypeOf<ILoggerConfiguratorService>}});
}

void TesselHostService::OnInitialize()
{
    engine::SceneObject& object = engine::SceneObject::Create("TesselHost");
    object.KeepAcrossScenes();
    behaviour = &object.AddComponent<HostTessel>();
    behaviour->service = this;
}

void TesselHostService::OnDeinitialize()
{
    // These handles belong to routines of the object that is destroyed next.
    awaited.clear();
    if (behaviour != nullptr)
    {
        engine::DestroyNow(behaviour->Object());
    }
}

engine::RoutineHandle TesselHostService::StartFibrel(engine::Routine routine,
                                                     std::function<void()> callback)
{
    if (behaviour == nullptr)
    {
        return nullptr;
    }
    const engine::RoutineHandle running = behaviour->StartRoutine(std::move(routine));
    if (!callback)
    {
        return running;
    }
    const engine::RoutineHandle waiting =
        behaviour->StartRoutine(CallAfter(running, std::move(callback)));
    // Pairs whose waiting handle reads null are dropped before a new one is added, so the list
    // does not grow with every callback ever given.
    std::erase_if(awaited, [](const Awaited& entry) { return entry.waiting == nullptr; });
    awaited.push_back({running, waiting});
    // Without a handle for the routine itself, the caller gets the waiting one, which StopFibrel
    // can still stop to prevent the callback.
    return running != nullptr ? running : waiting;
}

void TesselHostService::StopFibrel(engine::RoutineHandle routine)
{
    if (behaviour == nullptr || routine == nullptr)
    {
        return;
    }
    const auto entry = std::find_if(awaited.begin(), awaited.end(), [&](const Awaited& candidate) {
        return candidate.routine == routine;
    });
    if (entry != awaited.end())
    {
        // The waiting routine is stopped first, so that stopping the other cannot lead to the
        // callback.
        behaviour->StopRoutine(entry->waiting);
        awaited.erase(entry);
    }
    behaviour->StopRoutine(routine);
}

engine::RoutineHandle TesselHostService::InvokeAfter(std::function<void()> callback, float time)
{
    // The callback is part of the timed routine, not a second one, so stopping the returned handle
    // before the time is up is enough to cancel it. An empty callback starts nothing and gives
    // null.
    return callback ? StartFibrel(CallAfterTime(engine::Seconds(time), std::move(callback)), {})
                    : nullptr;
}

engine::RoutineHandle TesselHostService::InvokeAfterRealtime(std::function<void()> callback,
                                                             float time)
{
    return callback ? StartFibrel(CallAfterTime(engine::RealSeconds(time), std::move(callback)), {})
                    : nullptr;
}

void TesselHostService::CancelInvokeAfter(engine::RoutineHandle call)
{
    if (call == nullptr)
    {
        Log::Warning("Could not find delegate. Impossible to cancel invokation.");
    }
    StopFibrel(call);
}

} // namespace Stavix::Vantor
