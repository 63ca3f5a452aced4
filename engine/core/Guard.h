#pragma once

#include "engine/core/Log.h"

#include <exception>
#include <string_view>

namespace engine
{

/// Runs work for others, such as the handlers of an event: an error in it is logged and goes no
/// further.
template <class Work>
void RunGuarded(std::string_view context, Work work)
{
    try
    {
        work();
    }
    catch (const std::exception& error)
    {
        LogException(error.what(), context);
    }
}

} // namespace engine
