#pragma once

#include <functional>

/// Work that other threads hand to the main thread, the one that started the program.
namespace engine
{

bool IsMainThread();

/// Has the main thread do this at the start of its next frame, in the order of posting.
void PostToMainThread(std::function<void()> work);

/// Does this at once on the main thread, else posts it.
void RunOnMainThread(std::function<void()> work);

/// Does all that was posted before this call; what is posted meanwhile waits for the next frame.
/// Work that throws ends only itself, with an error in the log.
void DrainMainThreadQueue();

/// Forgets all that was posted: the world that it was meant for has ended.
void ClearMainThreadQueue();

} // namespace engine
