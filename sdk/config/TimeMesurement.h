#pragma once

#include <string_view>

/// Tells the SDK's log how long the program took from one moment to the next.
class TimeMesurement
{
public:
    static void Log(std::string_view momentInfo);
};
