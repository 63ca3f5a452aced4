#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// A decimal number of up to 28 digits, kept exactly as it was written. It stores and shows amounts
/// that come from outside; nothing computes with it.
struct Decimal
{
    static constexpr int maximumScale = 28;

    std::uint32_t low = 0; ///< the digits as one 96-bit integer
    std::uint32_t middle = 0;
    std::uint32_t high = 0;
    std::uint8_t scale = 0; ///< how many of the digits stand behind the point
    bool isNegative = false;

    bool operator==(const Decimal&) const = default;
};

/// All digits, also zeros at the end: "-12.50".
std::string ToText(const Decimal& value);

/// None when the text is no decimal number or has too many digits.
std::optional<Decimal> ParseDecimal(std::string_view text);

} // namespace engine
