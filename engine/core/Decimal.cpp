#include "engine/core/Decimal.h"

#include "engine/core/Text.h"

#include <algorithm>

namespace engine
{

namespace
{

/// The 96-bit integer becomes itself times ten plus a digit; false when it would not fit.
bool AppendDigit(Decimal& value, std::uint32_t digit)
{
    std::uint64_t carry = digit;
    for (std::uint32_t* word : {&value.low, &value.middle, &value.high})
    {
        carry += std::uint64_t{*word} * 10;
        *word = static_cast<std::uint32_t>(carry);
        carry >>= 32;
    }
    return carry == 0;
}

/// Divides the 96-bit integer by ten and gives the remainder.
std::uint32_t TakeDigit(Decimal& value)
{
    std::uint64_t rest = 0;
    for (std::uint32_t* word : {&value.high, &value.middle, &value.low})
    {
        rest = rest << 32 | *word;
        *word = static_cast<std::uint32_t>(rest / 10);
        rest %= 10;
    }
    return static_cast<std::uint32_t>(rest);
}

} // namespace

std::string ToText(const Decimal& value)
{
    std::string text; // from the last digit to the first
    Decimal rest = value;
    while (text.size() <= value.scale || (rest.low | rest.middle | rest.high) != 0)
    {
        text += static_cast<char>('0' + TakeDigit(rest));
    }
    if (value.scale > 0)
    {
        text.insert(value.scale, 1, '.');
    }
    if (value.isNegative)
    {
        text += '-';
    }
    std::reverse(text.begin(), text.end());
    return text;
}

std::optional<Decimal> ParseDecimal(std::string_view text)
{
    const std::string trimmed = Trim(text);
    std::string_view digits = trimmed;
    Decimal value;
    value.isNegative = digits.starts_with('-');
    if (value.isNegative || digits.starts_with('+'))
    {
        digits.remove_prefix(1);
    }

    const std::size_t point = std::min(digits.find('.'), digits.size());
    const std::size_t decimals = point == digits.size() ? 0 : digits.size() - point - 1;
    if (digits.size() == 0 || decimals > Decimal::maximumScale || digits == ".")
    {
        return std::nullopt;
    }
    value.scale = static_cast<std::uint8_t>(decimals);
    for (std::size_t index = 0; index < digits.size(); ++index)
    {
        const char digit = digits[index];
        if (index != point && (digit < '0' || digit > '9' ||
                               !AppendDigit(value, static_cast<std::uint32_t>(digit - '0'))))
        {
            return std::nullopt;
        }
    }
    return value;
}

} // namespace engine
