/*
 * Wraps a function in a Java listener that passes each message on to the main thread.
 */
#include "framework/host/JavaListening.h"

#include "framework/utility/ThreadUtility.h"

#include <string>
#include <utility>

namespace Stavix
{

std::shared_ptr<device::JavaListener> ListenOnMainThread(
    engine::Ref<engine::Referable> owner,
    std::function<void(const device::JavaListener::Arguments& arguments)> hear)
{
    const auto listener = std::make_shared<device::JavaListener>();
    listener->call = [owner, hear = std::move(hear)](
                         const std::string&, const device::JavaListener::Arguments& arguments) {
        // Everything is captured by value, as the task may run after the Java call and its
        // arguments are gone.
        ThreadUtility::ExecuteOnMainThread([owner, hear, arguments] {
            // Checked only here, since the owner may die while the task waits.
            if (owner != nullptr)
            {
                hear(arguments);
            }
        });
    };
    return listener;
}

} // namespace Stavix
