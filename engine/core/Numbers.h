#pragma once

namespace engine
{

/// Nearest whole number, halves to the even neighbour; values beyond int give its nearest end,
/// not-a-number gives 0.
int RoundToInt(double value);

/// Rounds to so many decimals, halves to the even neighbour.
double Round(double value, int decimals = 0);

/// Drops the fraction; values beyond int give its nearest end, not-a-number gives 0.
int TruncateToInt(double value);

/// Sum modulo 2^32.
int WrappingAdd(int a, int b);

} // namespace engine
