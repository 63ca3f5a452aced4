#pragma once

#include "engine/core/Ref.h"

#include <coroutine>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace engine
{

class Component;
class Routine;

/// The points of a frame at which waiting routines go on.
enum class RoutinePhase : unsigned char
{
    PhysicsStep,
    AfterFrameCalls,
    EndOfFrame
};

/// A started routine; a reference to it reads as null once it has ended or was stopped.
class RunningRoutine;
using RoutineHandle = Ref<RunningRoutine>;

/// Why a routine stands still.
struct RoutineWait
{
    RoutinePhase phase = RoutinePhase::AfterFrameCalls;

    /// Asked each time the phase comes round; null when one round is enough.
    bool (*isOver)(const void* question) = nullptr;
    const void* question = nullptr;

    /// Set when the wait is for another routine.
    RoutineHandle routine;
    bool isForRoutine = false;
};

/// What a routine can wait for: `co_await NextFrame();`, `co_await Seconds(2);`.
struct NextFrame
{
};
struct EndOfFrame
{
};
struct NextPhysicsStep
{
};

/// Game time: stands still while the time scale is 0.
struct Seconds
{
    explicit Seconds(double newDuration) : duration(newDuration) {}
    double duration;
};

/// Time on the wall clock.
struct RealSeconds
{
    explicit RealSeconds(double newDuration) : duration(newDuration) {}
    double duration;
};

/// Until a condition holds, asked once a frame, the first time in the next one. A condition names
/// the routine's own variables by reference: `Until([&] { return transfer->IsDone(); })`. What it
/// held by value, the compiler (GCC 12) would destroy twice.
template <class Condition>
struct Until
{
    explicit Until(Condition newCondition) : condition(std::move(newCondition)) {}
    Condition condition;
};

/// The body of work that goes on over several frames, written as a coroutine and started with
/// Component::StartRoutine. Take arguments by value: the caller is gone at the first wait.
class Routine
{
public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    explicit Routine(Coroutine newCoroutine) : coroutine(newCoroutine) {}
    Routine(Routine&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(coroutine, other.coroutine);
        return *this;
    }
    ~Routine();

    /// Hands the coroutine over to whoever runs it.
    Coroutine Release() { return std::exchange(coroutine, nullptr); }

private:
    Coroutine coroutine;
};

/// The clocks that timed waits read.
double RoutineGameTime();
double RoutineRealTime();

struct Routine::promise_type
{
    Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    /// Stands still for one round of a phase.
    struct PhaseWait
    {
        RoutinePhase phase;

        bool await_ready() const { return false; }
        void await_suspend(Coroutine self) const
        {
            self.promise().wait = {phase, nullptr, nullptr, {}, false};
        }
        void await_resume() const {}
    };

    /// Stands still until a clock has passed a moment.
    struct TimeWait
    {
        double end;
        double (*clock)();

        bool await_ready() const { return false; }
        void await_suspend(Coroutine self) const
        {
            self.promise().wait = {RoutinePhase::AfterFrameCalls,
                                   [](const void* question) {
                                       const auto& wait = *static_cast<const TimeWait*>(question);
                                       return wait.clock() >= wait.end;
                                   },
                                   this,
                                   {},
                                   false};
        }
        void await_resume() const {}
    };

    template <class Condition>
    struct ConditionWait
    {
        Condition condition;

        bool await_ready() const { return false; }
        void await_suspend(Coroutine self) const
        {
            self.promise().wait = {
                RoutinePhase::AfterFrameCalls,
                [](const void* question) -> bool {
                    return static_cast<const ConditionWait*>(question)->condition();
                },
                this,
                {},
                false};
        }
        void await_resume() const {}
    };

    struct RoutineEndWait
    {
        RoutineHandle routine;

        bool await_ready() const { return false; }
        void await_suspend(Coroutine self) const
        {
            self.promise().wait = {RoutinePhase::AfterFrameCalls, nullptr, nullptr, routine,
                                   routine != nullptr};
        }
        void await_resume() const {}
    };

    PhaseWait await_transform(NextFrame) { return {RoutinePhase::AfterFrameCalls}; }
    PhaseWait await_transform(EndOfFrame) { return {RoutinePhase::EndOfFrame}; }
    PhaseWait await_transform(NextPhysicsStep) { return {RoutinePhase::PhysicsStep}; }
    TimeWait await_transform(Seconds wait)
    {
        return {RoutineGameTime() + wait.duration, &RoutineGameTime};
    }
    TimeWait await_transform(RealSeconds wait)
    {
        return {RoutineRealTime() + wait.duration, &RoutineRealTime};
    }

    template <class Condition>
    ConditionWait<Condition> await_transform(Until<Condition> wait)
    {
        return {std::move(wait.condition)};
    }

    /// Another routine that was started before: goes on when it has ended, at the earliest in the
    /// next frame. It never goes on when that routine is stopped.
    RoutineEndWait await_transform(RoutineHandle routine) { return {routine}; }

    /// Starts another routine on the same component and waits for it.
    RoutineEndWait await_transform(Routine routine);

    /// Anything that says when it is done: a web request, a scene that loads.
    template <class Operation>
        requires requires(const Operation& operation) { operation.IsDone(); }
    auto await_transform(std::shared_ptr<Operation> operation)
    {
        return await_transform(
            Until([operation = std::move(operation)] { return operation->IsDone(); }));
    }

    RoutineWait wait;
    RunningRoutine* running = nullptr;
    std::exception_ptr error;
};

inline Routine::~Routine()
{
    if (coroutine)
    {
        coroutine.destroy();
    }
}

class RunningRoutine final : public Referable
{
public:
    RunningRoutine(Component& newHost, Routine routine, std::string newName);
    ~RunningRoutine() override;

private:
    friend class RoutineScheduler;
    friend struct Routine::promise_type;

    Ref<Component> host;
    Routine::Coroutine coroutine;
    std::string name;           ///< empty unless it was started by name
    std::int64_t waitFrame = 0; ///< the frame in which it began to wait
    bool isInsideStep = false;  ///< its code is running right now
    bool isOver = false;        ///< ended or stopped; freed at the next sweep
};

/// Runs the routines of all components, in the order in which they were started.
class RoutineScheduler
{
public:
    RoutineScheduler();
    ~RoutineScheduler();

    /// Runs the first step at once. Null when the routine has ended by then.
    RoutineHandle Start(Component& host, Routine routine, std::string name = {});

    void Stop(RoutineHandle routine);
    void Stop(const Component& host, std::string_view name);
    void StopAll(const Component& host);

    /// What begins to wait from now on waits for a later frame.
    void BeginFrame() { ++frame; }

    /// Lets every routine go on whose wait for this phase is over.
    void Run(RoutinePhase phase);

private:
    void Resume(RunningRoutine& routine);
    void End(RunningRoutine& routine);
    void GoOnAfter(LifeId ended);
    bool IsWaitOver(RunningRoutine& routine, RoutinePhase phase);
    void Sweep();

    std::vector<std::unique_ptr<RunningRoutine>> routines;
    std::int64_t frame = 0;
    int depth = 0; ///< how many steps are being run inside each other
    bool hasEnded = false;
};

} // namespace engine
