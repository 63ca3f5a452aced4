#pragma once

#include <cstdint>

class FlagsHelper
{
public:
    /// Whether two values of an enumeration of flags have one in common.
    template <class T>
    static bool IsSet(T flags, T flag)
    {
        return (static_cast<std::int32_t>(flags) & static_cast<std::int32_t>(flag)) != 0;
    }
};
