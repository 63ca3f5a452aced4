#pragma once

#include <cstdlib>

/// A number that whoever runs the tests may set, as in TRAFFIC_MINUTES=180 ./test Town.
inline int Setting(const char* name, int usual)
{
    const char* given = std::getenv(name);
    return given != nullptr ? std::atoi(given) : usual;
}
