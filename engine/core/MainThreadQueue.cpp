/*
 * Keeps a queue of functions that any thread may fill and DrainMainThreadQueue empties. The mutex
 * guards only the list itself; the functions run after it has been released, so they may post more
 * work without a deadlock.
 */
#include "engine/core/MainThreadQueue.h"

#include "engine/core/Guard.h"

#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace engine
{
namespace
{

/// Set while the program loads, which only the main thread does.
const std::thread::id mainThread = std::this_thread::get_id();

struct Queue
{
    std::mutex mutex;
    std::vector<std::function<void()>> posted;
};

/// Never destroyed: workers may post while the program ends.
Queue& TheQueue()
{
    static Queue& queue = *new Queue;
    return queue;
}

std::vector<std::function<void()>> TakePosted()
{
    Queue& queue = TheQueue();
    const std::lock_guard lock(queue.mutex);
    // Swapping in an empty list separates the work posted so far from whatever is posted while it
    // runs.
    return std::exchange(queue.posted, {});
}

} // namespace

bool IsMainThread()
{
    return std::this_thread::get_id() == mainThread;
}

void PostToMainThread(std::function<void()> work)
{
    Queue& queue = TheQueue();
    const std::lock_guard lock(queue.mutex);
    queue.posted.push_back(std::move(work));
}

void RunOnMainThread(std::function<void()> work)
{
    if (IsMainThread())
    {
        work();
    }
    else
    {
        PostToMainThread(std::move(work));
    }
}

void DrainMainThreadQueue()
{
    for (const std::function<void()>& work : TakePosted())
    {
        RunGuarded("work posted to the main thread", work);
    }
}

void ClearMainThreadQueue()
{
    // The returned list is destroyed here, after the mutex is released, so destructors of captured
    // objects may post too.
    TakePosted();
}

} // namespace engine
