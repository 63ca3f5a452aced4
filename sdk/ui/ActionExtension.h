#pragma once

#include <functional>

/// Calls a handler that may not be set.
struct ActionExtension
{
    template <class... Parameters, class... Arguments>
    static void fire(const std::function<void(Parameters...)>& handler, Arguments&&... arguments)
    {
        if (handler)
        {
            handler(std::forward<Arguments>(arguments)...);
        }
    }
};
