#pragma once

#include "device/Java.h"
#include "engine/core/Ref.h"

#include <functional>
#include <memory>

namespace Stavix
{

/// A listener that hears the Java side on the main thread.
/// @param owner nothing is heard any more once it has died
/// @param hear called with the arguments of each message
std::shared_ptr<device::JavaListener> ListenOnMainThread(
    engine::Ref<engine::Referable> owner,
    std::function<void(const device::JavaListener::Arguments& arguments)> hear);

} // namespace Stavix
