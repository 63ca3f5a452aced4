/*
 * Rounds, truncates and adds numbers so that a result beyond int is clamped or wraps. Both ways to
 * int end in TruncateToInt.
 */
#include "engine/core/Numbers.h"

#include <cmath>
#include <limits>

namespace engine
{

int RoundToInt(double value)
{
    return TruncateToInt(std::nearbyint(value));
}

double Round(double value, int decimals)
{
    const double scale = std::pow(10.0, decimals);
    const double scaled = value * scale;
    // When scaling overflows, as for 1e300 with 20 decimals, the value is returned unrounded.
    return std::isfinite(scaled) ? std::nearbyint(scaled) / scale : value;
}

int TruncateToInt(double value)
{
    using Limits = std::numeric_limits<int>;
    // Not-a-number fails both comparisons below and would reach the cast.
    if (std::isnan(value))
    {
        return 0;
    }
    if (value <= Limits::min())
    {
        return Limits::min();
    }
    return value >= Limits::max() ? Limits::max() : static_cast<int>(value);
}

int WrappingAdd(int a, int b)
{
    return static_cast<int>(static_cast<unsigned>(a) + static_cast<unsigned>(b));
}

} // namespace engine
