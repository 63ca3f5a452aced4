/*
 * Runs pieces of work one after the other on a single thread, in the order they were added.
 * Callers put work into a queue under a mutex and wake the thread, which otherwise sleeps on a
 * condition variable.
 */
#include "engine/core/Background.h"

#include "engine/core/Log.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>

namespace engine
{

namespace
{

bool isAtOnce = false;

void Run(const std::function<void()>& work)
{
    try
    {
        work();
    }
    catch (const std::exception& error)
    {
        LogError(std::string("Work in the background failed: ") + error.what());
    }
}

/// It starts with the first piece of work.
class Worker
{
public:
    ~Worker()
    {
        {
            const std::lock_guard lock(mutex);
            isStopping = true;
        }
        wake.notify_one();
        thread.join();
    }

    void Add(std::function<void()> work)
    {
        {
            const std::lock_guard lock(mutex);
            waiting.push_back(std::move(work));
        }
        wake.notify_one();
    }

private:
    void RunAll()
    {
        std::unique_lock lock(mutex);
        while (true)
        {
            wake.wait(lock, [this] { return isStopping || !waiting.empty(); });
            // The wait ends with an empty queue only when the worker is stopping. Work still
            // queued then is done first, and the destructor's join waits for it.
            if (waiting.empty())
            {
                return;
            }
            const std::function<void()> next = std::move(waiting.front());
            waiting.pop_front();
            // Unlocked while the work runs, so that Add() need not wait for it and the work may
            // itself add more.
            lock.unlock();
            Run(next);
            lock.lock();
        }
    }

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::function<void()>> waiting;
    bool isStopping = false;
    std::thread thread{[this] { RunAll(); }}; ///< the last member: it uses the others
};

} // namespace

void RunInBackground(std::function<void()> work)
{
    if (isAtOnce)
    {
        Run(work);
        return;
    }
    // Made by the first call that gets here, so no thread starts while all work is done at once.
    static Worker worker;
    worker.Add(std::move(work));
}

void SetBackgroundAtOnce(bool on)
{
    isAtOnce = on;
}

} // namespace engine
