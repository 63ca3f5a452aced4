/*
 * Runs queued tasks one at a time in a routine that spans frames. Registering a task or undoing a
 * lock starts the routine if none is at work; it then takes tasks from the front until the queue
 * is empty. Before each one is taken, the queue is thinned of pairs that cancel each other and of
 * repeats. The routine holds only a reference to the worker, and checks it after waiting.
 */
#include "framework/pools/Worker.h"

#include "framework/core/Core.h"
#include "framework/host/TesselHostService.h"
#include "framework/log/Log.h"

#include <algorithm>

namespace Stavix::Worker
{

void Worker::Unlock()
{
    semaphore.Release();
    TryRunTasks();
}

bool Worker::RegisterTask(TaskPtr newTask)
{
    // Only with an empty queue: a task waiting in between may undo the current one, so doing it
    // again can make sense.
    if (currentTask != nullptr && tasks.empty() && currentTask->IsTheSameAs(*newTask))
    {
        return false;
    }
    if (std::find(tasks.begin(), tasks.end(), newTask) != tasks.end())
    {
        Log::Error("Task already registered!");
        return false;
    }
    tasks.push_back(std::move(newTask));
    TryRunTasks();
    return true;
}

void Worker::RemoveTask(const std::function<bool(const Task&)>& predicate)
{
    std::erase_if(tasks, [&](const TaskPtr& task) { return predicate(*task); });
}

void Worker::TryRunTasks()
{
    const auto host = Core::TesselHost();
    if (!IsLocked() && routine == nullptr && !isStarting && host != nullptr)
    {
        isStarting = true; // a task may register others at once
        routine = host->StartFibrel(Run(this));
        isStarting = false;
    }
}

engine::Routine Worker::Run(engine::Ref<Worker> worker)
{
    while (worker != nullptr && !worker->tasks.empty())
    {
        if (worker->IsLocked())
        {
            co_await engine::NextFrame();
            continue;
        }
        worker->TakeNextTask();
        // A copy of the pointer, so that the task lives on if the worker goes while it is under
        // way.
        const TaskPtr task = worker->currentTask;
        if (task == nullptr)
        {
            break; // all have cancelled each other
        }
        if (task->IsValidTask())
        {
            task->Execute();
            while (!task->IsFinished())
            {
                co_await engine::NextFrame();
            }
        }
        else
        {
            task->Abort();
        }
        if (worker != nullptr)
        {
            worker->currentTask = nullptr;
        }
    }
}

void Worker::TakeNextTask()
{
    RemoveCancellingTasks();
    RemoveRepeatedTasks();
    currentTask = nullptr;
    if (!tasks.empty())
    {
        currentTask = tasks.front();
        tasks.erase(tasks.begin());
    }
}

void Worker::RemoveCancellingTasks()
{
    const auto cancels = [](const TaskPtr& a, const TaskPtr& b) { return a->WouldCancel(*b); };
    // Searches from the start again, since a removal makes new neighbours: of open A, open B,
    // close B, close A the inner pair goes first, then the outer.
    for (auto pair = std::adjacent_find(tasks.begin(), tasks.end(), cancels); pair != tasks.end();
         pair = std::adjacent_find(tasks.begin(), tasks.end(), cancels))
    {
        tasks.erase(pair, pair + 2);
    }
}

void Worker::RemoveRepeatedTasks()
{
    // Of a, b and a again only the last is left.
    for (std::size_t first = 0; first + 2 < tasks.size();)
    {
        if (tasks[first + 2]->IsTheSameAs(*tasks[first]))
        {
            const auto begin = tasks.begin() + static_cast<std::ptrdiff_t>(first);
            tasks.erase(begin, begin + 2);
            // Back to the start, for earlier tasks now have others behind them: a, b, c, b, a
            // becomes a, b, a and then a.
            first = 0;
        }
        else
        {
            ++first;
        }
    }
}

} // namespace Stavix::Worker
