#pragma once

#include <cstdint>
#include <string>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// How a text is to be shown, whatever it is written like.
enum class TextDisplayMode : std::int32_t
{
    Default = 0,
    Uppercase = 1,
    Lowercase = 2
};

void Describe(engine::TypeBuilder<TextDisplayMode>& type);

/// Times, numbers and texts as the game shows them.
class TextUtils
{
public:
    /// Minutes, seconds and hundredths: "1:23.45". Whole hours are left out.
    static std::string TimeFormater(float spanSeconds);

    /// Without decimals, with marks between thousands: "1,234,567".
    static std::string IntFormater(float val);

    /// Prices come ready to be shown.
    static std::string CurrencyFormater(std::string text) { return text; }

    static std::string ApplyDisplayMode(std::string text, TextDisplayMode displayMode);
};
