/*
 * Starts named threads and passes work to the main thread. Run is the body of the threads started
 * here: it names the thread, logs start and result, and calls the callback after the work. The
 * main thread's queue itself belongs to the engine.
 */
#include "framework/utility/ThreadUtility.h"

#include "engine/core/MainThreadQueue.h"
#include "framework/log/Log.h"

#include <pthread.h>

namespace Stavix
{
namespace
{

void Run(const std::string& name, const std::function<void()>& targetMethod,
         const std::function<void()>& callback)
{
    if (!targetMethod)
    {
        Log::Error("Target method passed to the thread is null");
        return;
    }
    // Linux allows 16 bytes with the closing zero; a longer name would be refused as a whole, not
    // shortened. The log still shows it in full.
    constexpr std::size_t longestThreadName = 15;
    pthread_setname_np(pthread_self(), name.substr(0, longestThreadName).c_str());

    Log::InfoFormat("[Thread / {0}] Started", name);
    std::string_view result = "Success";
    try
    {
        targetMethod();
    }
    catch (const std::exception& error)
    {
        Log::ErrorFormat("Exception while executing thread:\n{0}", error.what());
        // The error ends here, so the callback below runs after a failure too and is not told of
        // it.
        result = "Unexpected error";
    }
    Log::InfoFormat("[Thread / {0}] Result: {1}", name, result);
    if (callback)
    {
        callback();
    }
}

} // namespace

bool ThreadUtility::IsMainThread()
{
    return engine::IsMainThread();
}

void ThreadUtility::ExecuteOnMainThread(std::function<void()> callback)
{
    if (callback)
    {
        engine::RunOnMainThread(std::move(callback));
    }
}

void ThreadUtility::InvokeAwaitingCallbacks()
{
    engine::DrainMainThreadQueue();
}

std::thread ThreadUtility::RunMethodInThread(std::string name, std::function<void()> targetMethod,
                                             std::function<void()> callback)
{
    // std::thread moves the arguments into its own storage, so the references that Run takes stay
    // valid. The caller must join or detach the result before it is destroyed.
    return std::thread(&Run, std::move(name), std::move(targetMethod), std::move(callback));
}

} // namespace Stavix
