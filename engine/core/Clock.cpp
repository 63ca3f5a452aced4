/*
 * Reads the standard library's steady clock as fractional seconds since its epoch.
 */
#include "engine/core/Clock.h"

#include <chrono>

namespace engine
{

double SystemClock::Seconds() const
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch())
        .count();
}

} // namespace engine
