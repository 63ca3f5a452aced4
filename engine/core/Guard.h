#pragma once

#include "engine/core/Log.h"

#include <exception>
#include <string_view>

namespace engine
{

/// Runs work for others, such as the handlers of an event: an error in it is logged and goes no
/// further. True when there was none.
template <class Work>
bool RunGuarded(std::string_view context, Work work)
{
    try
    {
        work();
        return true;
    }
    catch (const std::exception& error)
    {
        LogException(error.what(), context);
        return false;
    }
}

} // namespace engine
