#pragma once

#include <functional>
#include <string>
#include <thread>

namespace Stavix
{

/// Work between threads. What other threads hand to the main thread is done at the start of its
/// next frame.
class ThreadUtility
{
public:
    static bool IsMainThread();

    /// At once on the main thread, else in its next frame. An empty callback does nothing.
    static void ExecuteOnMainThread(std::function<void()> callback);

    /// Does now what waits for the main thread.
    static void InvokeAwaitingCallbacks();

    /// Does something on a thread of its own; errors end up in the log.
    /// @param name names the thread, in the log and for debuggers
    /// @param callback called on that thread at the end, however it came; may be empty
    static std::thread RunMethodInThread(std::string name, std::function<void()> targetMethod,
                                         std::function<void()> callback = {});
};

} // namespace Stavix
