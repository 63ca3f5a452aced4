#pragma once

#include "engine/core/Component.h"
#include "framework/core/CoreService.h"

#include <functional>
#include <vector>

namespace Stavix
{

/// Lets plain objects take part in the frame: they hear of it, run routines and call back later.
class ITesselHostService
{
public:
    static void Describe(engine::TypeBuilder<ITesselHostService>& type);
    virtual ~ITesselHostService() = default;

    engine::Event<> Update;     ///< every frame
    engine::Event<> PostUpdate; ///< every frame, after all frame calls
    engine::Event<bool> ApplicationPause;
    engine::Event<bool> ApplicationFocus;
    engine::Event<> ApplicationQuit;
    engine::Event<> Disable; ///< from now on nothing runs

    /// Runs a routine, which survives scene loads. Null when the service is not running.
    /// @param callback called once the routine has ended, not when it is stopped; may be empty
    virtual engine::RoutineHandle StartFibrel(engine::Routine routine,
                                              std::function<void()> callback = {}) = 0;
    virtual void StopFibrel(engine::RoutineHandle routine) = 0;

    /// Calls back once after a time in game seconds, or in real ones; never in this frame.
    virtual engine::RoutineHandle InvokeAfter(std::function<void()> callback, float time) = 0;
    virtual engine::RoutineHandle InvokeAfterRealtime(std::function<void()> callback,
                                                      float time) = 0;
    virtual void CancelInvokeAfter(engine::RoutineHandle call) = 0;
};

} // namespace Stavix

namespace Stavix::Vantor
{

class TesselHostService;

/// The component through which the engine reaches the service.
class HostTessel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<HostTessel>& type);

    void OnFrame() override;
    void OnLateFrame() override;
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationQuit() override;
    void OnDisable() override;

    engine::Ref<TesselHostService> service;
};

class TesselHostService final : public CoreService, public ITesselHostService
{
public:
    static void Describe(engine::TypeBuilder<TesselHostService>& type);

    engine::RoutineHandle StartFibrel(engine::Routine routine,
                                      std::function<void()> callback) override;
    void StopFibrel(engine::RoutineHandle routine) override;
    engine::RoutineHandle InvokeAfter(std::function<void()> callback, float time) override;
    engine::RoutineHandle InvokeAfterRealtime(std::function<void()> callback, float time) override;
    void CancelInvokeAfter(engine::RoutineHandle call) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    /// A routine that someone waits for, and the routine that waits.
    struct Awaited
    {
        engine::RoutineHandle routine;
        engine::RoutineHandle waiting;
    };

    engine::Ref<HostTessel> behaviour; ///< null while the service is not running
    std::vector<Awaited> awaited;
};

} // namespace Stavix::Vantor
