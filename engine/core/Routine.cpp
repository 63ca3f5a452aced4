/*
 * Runs coroutines step by step on behalf of components. Start appends a routine and resumes it at
 * once; each co_await leaves a RoutineWait in the promise, and Run resumes those whose wait for
 * the given phase is over. A routine that ends resumes the ones waiting for it from within its own
 * Resume. End merely marks a routine, and Sweep frees the marked ones once depth is back at 0.
 */
#include "engine/core/Routine.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{

double RoutineGameTime()
{
    return Time::Now();
}

double RoutineRealTime()
{
    return Time::Real();
}

Routine::promise_type::RoutineEndWait Routine::promise_type::await_transform(Routine routine)
{
    // A null handle turns this into a plain wait for the next frame, so a routine that is already
    // over does not block this one.
    return {running->host->StartRoutine(std::move(routine))};
}

RunningRoutine::RunningRoutine(Component& newHost, Routine routine, std::string newName)
    : host(&newHost),
      coroutine(routine.Release()),
      name(std::move(newName))
{
    // Lets await_transform find the component on which to start a nested routine.
    coroutine.promise().running = this;
}

RunningRoutine::~RunningRoutine()
{
    coroutine.destroy();
}

RoutineScheduler::RoutineScheduler() = default;
RoutineScheduler::~RoutineScheduler() = default;

RoutineHandle RoutineScheduler::Start(Component& host, Routine routine, std::string name)
{
    RunningRoutine& running = *routines.emplace_back(
        std::make_unique<RunningRoutine>(host, std::move(routine), std::move(name)));
    // Taken before the first step, so that it reads as null if the routine ends in it.
    const RoutineHandle handle(&running);
    Resume(running);
    Sweep();
    return handle;
}

void RoutineScheduler::Stop(RoutineHandle routine)
{
    if (RunningRoutine* running = routine.Get())
    {
        End(*running);
        Sweep();
    }
}

void RoutineScheduler::Stop(const Component& host, std::string_view name)
{
    for (const std::unique_ptr<RunningRoutine>& routine : routines)
    {
        if (!routine->isOver && routine->host == &host && routine->name == name)
        {
            End(*routine);
        }
    }
    Sweep();
}

void RoutineScheduler::StopAll(const Component& host)
{
    for (const std::unique_ptr<RunningRoutine>& routine : routines)
    {
        if (!routine->isOver && routine->host == &host)
        {
            End(*routine);
        }
    }
    Sweep();
}

void RoutineScheduler::Run(RoutinePhase phase)
{
    // Routines started meanwhile have had their first step already.
    const std::size_t count = routines.size();
    ++depth;
    for (std::size_t index = 0; index < count; ++index)
    {
        // The vector may grow during a step, but the routine itself stays at its address on the
        // heap.
        RunningRoutine& routine = *routines[index];
        if (!routine.isOver && !routine.isInsideStep && IsWaitOver(routine, phase) &&
            !routine.isOver) // its own condition may have stopped it
        {
            Resume(routine);
        }
    }
    --depth;
    Sweep();
}

bool RoutineScheduler::IsWaitOver(RunningRoutine& routine, RoutinePhase phase)
{
    const RoutineWait& wait = routine.coroutine.promise().wait;
    // Only this phase has to wait for a later frame: a wait for EndOfFrame can be over in the
    // frame in which it began.
    const bool isTooEarly = phase == RoutinePhase::AfterFrameCalls && routine.waitFrame == frame;
    if (wait.phase != phase || wait.isForRoutine || isTooEarly)
    {
        return false;
    }
    if (wait.isOver == nullptr)
    {
        return true;
    }
    try
    {
        return wait.isOver(wait.question);
    }
    catch (const std::exception& error)
    {
        if (routine.host != nullptr)
        {
            LogCallError(*routine.host, error.what());
        }
        End(routine);
        return false;
    }
}

void RoutineScheduler::Resume(RunningRoutine& routine)
{
    ++depth;
    routine.isInsideStep = true;
    // May start or stop routines, this one included; the raised depth keeps Sweep from freeing any
    // of them meanwhile.
    routine.coroutine.resume();
    routine.isInsideStep = false;
    routine.waitFrame = frame;

    if (routine.coroutine.done())
    {
        const std::exception_ptr error = routine.coroutine.promise().error;
        const Component* host = routine.host.Get();
        if (error != nullptr && host != nullptr)
        {
            World::Guard(*host, [&] { std::rethrow_exception(error); });
        }
        // If the routine stopped itself in its last step, those waiting for it do not go on.
        if (!routine.isOver)
        {
            const LifeId life = routine.Life();
            End(routine);
            GoOnAfter(life);
        }
    }
    --depth;
}

void RoutineScheduler::End(RunningRoutine& routine)
{
    routine.isOver = true;
    // Handles read as null from here on, although the object stays until the sweep.
    routine.EndLife();
    hasEnded = true;
}

void RoutineScheduler::GoOnAfter(LifeId ended)
{
    const std::size_t count = routines.size();
    for (std::size_t index = 0; index < count; ++index)
    {
        RunningRoutine& waiting = *routines[index];
        const RoutineWait& wait = waiting.coroutine.promise().wait;
        // Compares life identifiers, since the handle already reads as null.
        if (!waiting.isOver && !waiting.isInsideStep && wait.isForRoutine &&
            wait.routine.Life() == ended)
        {
            Resume(waiting);
        }
    }
}

void RoutineScheduler::Sweep()
{
    // A routine is never freed from inside: it may have stopped itself.
    if (depth > 0 || !hasEnded)
    {
        return;
    }
    hasEnded = false;
    // The routines are destroyed only when this goes out of scope, after the list is in order
    // again, since destroying a coroutine runs the destructors of its variables.
    std::vector<std::unique_ptr<RunningRoutine>> over;
    const auto firstOver = std::stable_partition(
        routines.begin(), routines.end(), [](const auto& routine) { return !routine->isOver; });
    std::move(firstOver, routines.end(), std::back_inserter(over));
    routines.erase(firstOver, routines.end());
}

} // namespace engine
