#pragma once

#include <concepts>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// Text and numbers. The whole program has one culture, on every device: a point for decimals, a
/// comma between thousands, English letters' order. What is written here can be read here.
namespace engine
{

// --- Numbers to text

/// The default form of a value, as in log lines: floats with at most 7 significant digits, doubles
/// with at most 15, flags as "True" and "False". `Format` uses it too.
std::string ToText(float value);
std::string ToText(double value);
template <std::integral Value>
std::string ToText(Value value)
{
    if constexpr (std::same_as<Value, bool>)
    {
        return value ? "True" : "False";
    }
    else if constexpr (std::same_as<Value, char>)
    {
        return std::string(1, value);
    }
    else
    {
        return std::to_string(value);
    }
}
inline std::string ToText(std::string_view text)
{
    return std::string(text);
}

/// The shortest text that reads back as the same value.
std::string ToExactText(float value);
std::string ToExactText(double value);

/// Exactly so many decimals: "0.50".
std::string ToFixedText(float value, int decimals);
std::string ToFixedText(double value, int decimals);

/// Commas between thousands: "1,234,567".
std::string ToGroupedText(long long value);
std::string ToGroupedText(double value, int decimals);

// --- Text to numbers

enum class NumberForm
{
    Plain,   ///< sign, digits, point, exponent, blanks around
    Grouped, ///< also commas between digits
    Any,     ///< also "NaN", "Infinity" and "-Infinity", as they are written
};

/// For every integer type; none when the text is no whole number or does not fit the type.
template <std::integral Integer = int>
std::optional<Integer> ParseInt(std::string_view text, NumberForm form = NumberForm::Plain);

std::optional<float> ParseFloat(std::string_view text, NumberForm form = NumberForm::Plain);
std::optional<double> ParseDouble(std::string_view text, NumberForm form = NumberForm::Plain);

/// From 0 to 9, whatever the language.
bool IsDigit(char c);

/// "true" or "false" in any letter case, blanks around.
std::optional<bool> ParseBool(std::string_view text);

// --- Pieces of text

enum class EmptyPieces
{
    Keep,
    Drop,
};

std::vector<std::string> Split(std::string_view text, std::string_view separator,
                               EmptyPieces empty = EmptyPieces::Keep);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);

/// Without white space, or these characters, at both ends.
std::string Trim(std::string_view text, std::string_view characters = " \t\n\v\f\r");

std::string Replace(std::string_view text, std::string_view from, std::string_view to);

// --- Letter case and order

std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

/// Order in which people expect names: signs, digits, letters; case only decides between equals,
/// small letters first. Below 0 when `a` comes first, 0 only for equal texts.
int CompareNames(std::string_view a, std::string_view b);

// --- Placeholders

/// A format text that does not match its arguments.
struct FormatError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// Fills "{0}", "{1}" and so on; "{{" and "}}" stand for braces.
std::string FormatList(std::string_view format, const std::vector<std::string>& arguments);

template <class... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments)
{
    return FormatList(format, {ToText(arguments)...});
}

} // namespace engine
