#pragma once

#include "engine/core/Routine.h"
#include "framework/pools/Semaphore.h"

#include <functional>
#include <memory>
#include <vector>

namespace Stavix::Worker
{

/// Something to do that may take several frames, and that others may make needless.
class Task
{
public:
    enum class State
    {
        Idle,
        Running,
        Succeded,
        Failed,
        Aborted
    };

    virtual ~Task() = default;

    State CurrentState() const { return state; }
    bool IsFinished() const { return state > State::Running; }

    /// Starts the work, which ends with Success or Fail.
    virtual void Execute() { state = State::Running; }
    virtual void Abort() { state = State::Aborted; }
    void Success() { state = State::Succeded; }
    void Fail() { state = State::Failed; }

    /// Whether it still makes sense.
    virtual bool IsValidTask() const { return true; }

    /// Whether the one and then the other leave everything as it was.
    virtual bool WouldCancel(const Task& task) const = 0;
    virtual bool IsTheSameAs(const Task& task) const = 0;

private:
    State state = State::Idle;
};

using TaskPtr = std::shared_ptr<Task>;

/// Does tasks one after the other, and leaves out those that cancel or repeat each other. Needs the
/// framework's engine host.
class Worker final : public engine::Referable
{
public:
    /// While it is locked no task is begun.
    void Lock() { semaphore.Raise(); }
    void Unlock();
    int LockDepth() const { return semaphore.Value(); }
    bool IsLocked() const { return semaphore.IsLocked(); }

    /// False when the task waits already, or is the same as the one that is being done.
    bool RegisterTask(TaskPtr newTask);

    void RemoveTask(const std::function<bool(const Task&)>& predicate);

    /// The task that is being done goes on.
    void ClearTasks() { tasks.clear(); }

    const std::vector<TaskPtr>& Tasks() const { return tasks; }
    const TaskPtr& CurrentTask() const { return currentTask; }

private:
    static engine::Routine Run(engine::Ref<Worker> worker);

    void TryRunTasks();
    void TakeNextTask();
    void RemoveCancellingTasks();
    void RemoveRepeatedTasks();

    Semaphore semaphore;
    std::vector<TaskPtr> tasks; ///< the next one first
    TaskPtr currentTask;
    engine::RoutineHandle routine;
    bool isStarting = false;
};

} // namespace Stavix::Worker
