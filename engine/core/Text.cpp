/*
 * Turns numbers into text and back, and splits, joins, compares and formats strings.
 * Floating-point values on their way out become a Decimal, a string of digits with the place of
 * the point, which Write or WriteFixed then lays out; NaN and the infinities are named before
 * that. Text on its way in passes through CleanNumber, and std::from_chars must then use up all of
 * it. Failed parsing gives an empty optional, whereas FormatList throws a FormatError.
 */
#include "engine/core/Text.h"

#include "engine/core/Encoding.h"

#include <algorithm>
#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdint>
#include <cwctype>
#include <limits>

namespace engine
{
namespace
{

/// A finite number as decimal digits: 0.DIGITS times ten to the power of `point`.
struct Decimal
{
    bool negative = false;
    // Without trailing zeros when it comes from FromScientific; empty stands for zero.
    std::string digits;
    // May be negative or exceed the number of digits: 0.05 is "5" with -1, and 1200 is "12" with
    // 4.
    int point = 0;
};

// Expects the scientific form of std::to_chars, which always has an exponent: "-1.25e+02" gives
// the digits "125" and the point 3.
Decimal FromScientific(std::string_view text)
{
    Decimal decimal;
    decimal.negative = text.starts_with('-');
    const size_t exponentAt = text.find('e');
    for (const char c : text.substr(0, exponentAt))
    {
        if (IsDigit(c))
        {
            decimal.digits += c;
        }
    }
    // std::from_chars accepts a minus but no plus, so the plus is skipped.
    const bool signedPlus = text[exponentAt + 1] == '+';
    std::from_chars(text.data() + exponentAt + 1 + signedPlus, text.data() + text.size(),
                    decimal.point);
    // The scientific form has one digit before the point, a Decimal has none.
    ++decimal.point;

    // When all digits are zeros, the search gives npos, which plus 1 wraps to 0, and everything is
    // erased.
    decimal.digits.erase(decimal.digits.find_last_not_of('0') + 1);
    if (decimal.digits.empty())
    {
        decimal = {}; // zero has no sign
    }
    return decimal;
}

/// The fewest digits that read back as the same value.
template <class Float>
Decimal ShortestDecimal(Float value)
{
    char buffer[64];
    const auto end =
        std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific);
    return FromScientific({buffer, end.ptr});
}

template <class Float>
Decimal RoundedDecimal(Float value, int significantDigits)
{
    char buffer[64];
    // The precision counts the digits after the point, hence one less than the significant ones.
    const auto end = std::to_chars(buffer, buffer + sizeof buffer, value,
                                   std::chars_format::scientific, significantDigits - 1);
    return FromScientific({buffer, end.ptr});
}

/// "NaN", "Infinity" or "-Infinity"; empty for a finite value.
std::string NameOfSpecial(double value)
{
    if (std::isnan(value))
    {
        return "NaN";
    }
    if (std::isinf(value))
    {
        return value < 0 ? "-Infinity" : "Infinity";
    }
    return "";
}

/// Writes the point where it belongs, or an exponent when more than `longest` digits would stand
/// before it or more than three zeros after it.
std::string Write(const Decimal& decimal, int longest)
{
    if (decimal.digits.empty())
    {
        return "0";
    }
    std::string text = decimal.negative ? "-" : "";
    const int count = static_cast<int>(decimal.digits.size());
    // The digits "123" with the point at -4 stand for 0.0000123 and come out as "1.23E-05".
    if (decimal.point > longest || decimal.point < -3)
    {
        const int exponent = decimal.point - 1;
        text += decimal.digits[0];
        text += count > 1 ? "." + decimal.digits.substr(1) : "";
        text += exponent < 0 ? "E-" : "E+";
        text += std::abs(exponent) < 10 ? "0" : "";
        return text + std::to_string(std::abs(exponent));
    }
    // The digits "5" with the point at -1 give "0.05".
    if (decimal.point <= 0)
    {
        return text + "0." + std::string(-decimal.point, '0') + decimal.digits;
    }
    // The digits "12" with the point at 4 give "1200".
    if (decimal.point >= count)
    {
        return text + decimal.digits + std::string(decimal.point - count, '0');
    }
    return text + decimal.digits.substr(0, decimal.point) + "." +
           decimal.digits.substr(decimal.point);
}

template <class Float>
std::string WriteGeneral(Float value)
{
    // Gives 7 digits for float and 15 for double, few enough to hide binary remainders: 0.1 + 0.2
    // is written as "0.3".
    constexpr int significantDigits = std::numeric_limits<Float>::digits10 + (sizeof(Float) == 4);
    std::string special = NameOfSpecial(value);
    return special.empty() ? Write(RoundedDecimal(value, significantDigits), significantDigits)
                           : special;
}

template <class Float>
std::string WriteExact(Float value)
{
    std::string special = NameOfSpecial(value);
    if (!special.empty())
    {
        return special;
    }
    const Decimal decimal = ShortestDecimal(value);
    const int usualDigits = std::numeric_limits<Float>::digits10 + (sizeof(Float) == 4);
    // A whole number with more digits than usual is still written out: 1234567890123456 has 16 and
    // keeps them, while 1e15 has a single digit and becomes "1E+15".
    return Write(decimal, std::max<int>(usualDigits, decimal.digits.size()));
}

/// Rounds the digits that a person would read, halves away from zero: 2.675 gives 2.68.
void RoundDigits(Decimal& decimal, int decimals)
{
    // How many of the digits stay; negative when rounding happens left of a place that is itself
    // left of the first digit.
    const int kept = decimal.point + decimals;
    if (kept >= static_cast<int>(decimal.digits.size()))
    {
        return;
    }
    // With kept at 0 the first digit alone decides: 0.7 to no decimals becomes 1. Below 0 the
    // value is less than a tenth of the last place and vanishes.
    const bool up = kept >= 0 && decimal.digits[kept] >= '5';
    decimal.digits.resize(std::max(kept, 0));
    if (!up)
    {
        return;
    }
    // A nine that is rounded up becomes a trailing zero, which is dropped, and the carry moves
    // left: 1.96 to one decimal goes from "19" to "1" to "2".
    while (!decimal.digits.empty() && decimal.digits.back() == '9')
    {
        decimal.digits.pop_back();
    }
    if (decimal.digits.empty())
    {
        // All kept digits were nines, or none were kept, so the carry opens a new place: 9.96 to
        // one decimal becomes "1" with the point at 2, which is 10.0.
        decimal.digits = "1";
        ++decimal.point;
    }
    else
    {
        ++decimal.digits.back();
    }
}

template <class Float>
std::string WriteFixed(Float value, int decimals, bool grouped)
{
    std::string special = NameOfSpecial(value);
    if (!special.empty())
    {
        return special;
    }
    // Rounding starts from the shortest digits, not from the stored value: 2.675 is stored
    // slightly below that and would otherwise give 2.67.
    Decimal decimal = ShortestDecimal(value);
    RoundDigits(decimal, decimals);
    // Keeps a minus from standing before nothing but zeros: -0.001 to two decimals is "0.00".
    const bool isZero = decimal.digits.find_first_not_of('0') == std::string::npos;

    const auto digitAt = [&](int place) // 0 is the first after the point
    {
        const int index = decimal.point + place;
        // Places outside the stored digits read as zero, which fills up both the whole part and
        // the decimals.
        return index >= 0 && index < static_cast<int>(decimal.digits.size()) ? decimal.digits[index]
                                                                             : '0';
    };
    std::string text = decimal.negative && !isZero ? "-" : "";
    // Begins at -1 at the latest, so that 0.5 gets its zero before the point.
    for (int place = -std::max(decimal.point, 1); place < 0; ++place)
    {
        text += digitAt(place);
        // Place -4 is the thousands digit, after which 1234 gets its comma; place -1 is left out,
        // or a comma would stand right before the point.
        if (grouped && place < -1 && (place + 1) % 3 == 0)
        {
            text += ',';
        }
    }
    text += decimals > 0 ? "." : "";
    for (int place = 0; place < decimals; ++place)
    {
        text += digitAt(place);
    }
    return text;
}

/// The number without blanks, plus sign and, where they are allowed, commas between digits.
std::string CleanNumber(std::string_view text, NumberForm form)
{
    std::string number = Trim(text);
    // std::from_chars takes no plus sign. In "+-5" the plus stays, so that parsing fails.
    if (number.size() > 1 && number[0] == '+' && number[1] != '-')
    {
        number.erase(0, 1);
    }
    // A leading comma is left in place and makes the parsing fail.
    if (form != NumberForm::Plain && !number.empty() && number[0] != ',')
    {
        // Commas go only from the whole part: "1,234.5" becomes "1234.5", but "1.2,3" keeps its
        // comma and is rejected. The size of the groups is not checked, so "1,2" reads as 12.
        const size_t wholeEnd = std::min(number.find_first_of(".eE"), number.size());
        number.erase(std::remove(number.begin(), number.begin() + wholeEnd, ','),
                     number.begin() + wholeEnd);
    }
    return number;
}

template <class Float>
std::optional<Float> ParseFloating(std::string_view text, NumberForm form)
{
    const std::string number = CleanNumber(text, form);
    if (form == NumberForm::Any)
    {
        constexpr Float infinity = std::numeric_limits<Float>::infinity();
        if (number == "NaN")
        {
            return std::numeric_limits<Float>::quiet_NaN();
        }
        if (number == "Infinity" || number == "-Infinity")
        {
            return number[0] == '-' ? -infinity : infinity;
        }
    }
    if (!std::any_of(number.begin(), number.end(), IsDigit)) // "nan", "inf"
    {
        return std::nullopt;
    }
    Float value = 0;
    const char* end = number.data() + number.size();
    const auto result = std::from_chars(number.data(), end, value);
    // Anything left over after the number, as in "12abc", makes the whole text invalid.
    if (result.ptr != end)
    {
        return std::nullopt;
    }
    if (result.ec == std::errc::result_out_of_range)
    {
        // Too small for the type counts as zero and too large as a failure: "1e-400" gives 0,
        // "1e400" nothing. The search begins at 1 to pass over the number's own sign.
        const bool tooSmall = number.find('-', 1) != std::string::npos; // a negative exponent
        return tooSmall ? std::optional<Float>(Float(0)) : std::nullopt;
    }
    return result.ec == std::errc() ? std::optional<Float>(value) : std::nullopt;
}

/// Letter case of all scripts, whatever the machine's own settings.
locale_t CharacterLocale()
{
    // Made once and kept for the whole process. It is null where the system has no such locale,
    // and the two functions for letters then use the current one.
    static const locale_t locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return locale;
}

template <class Change>
std::string ChangeCase(std::string_view text, Change change)
{
    // Works on whole code points, since a single byte of UTF-8 may be just a part of a letter.
    // Each one is exchanged for exactly one other.
    std::u32string letters = ToUtf32(text);
    for (char32_t& letter : letters)
    {
        letter = static_cast<char32_t>(change(letter));
    }
    return ToUtf8(letters);
}

wint_t UpperLetter(wint_t letter)
{
    return CharacterLocale() ? towupper_l(letter, CharacterLocale()) : towupper(letter);
}

wint_t LowerLetter(wint_t letter)
{
    return CharacterLocale() ? towlower_l(letter, CharacterLocale()) : towlower(letter);
}

/// Signs before digits before letters, letters without their case.
std::uint32_t NameWeight(char32_t letter)
{
    const std::uint32_t small = LowerLetter(letter);
    const bool isDigit = small >= U'0' && small <= U'9';
    const bool isLetter = (small >= U'a' && small <= U'z') || small > 127;
    // The steps of 1000 exceed any sign's code, which is at most 127, and so keep the groups
    // apart: '_' weighs 95, '9' 1057, 'a' and 'A' 2097.
    return small + (isLetter ? 2000 : isDigit ? 1000 : 0);
}

} // namespace

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

std::string ToText(float value)
{
    return WriteGeneral(value);
}

std::string ToText(double value)
{
    return WriteGeneral(value);
}

std::string ToExactText(float value)
{
    return WriteExact(value);
}

std::string ToExactText(double value)
{
    return WriteExact(value);
}

std::string ToFixedText(float value, int decimals)
{
    return WriteFixed(value, decimals, false);
}

std::string ToFixedText(double value, int decimals)
{
    return WriteFixed(value, decimals, false);
}

std::string ToGroupedText(long long value)
{
    std::string text = std::to_string(value);
    const int first = value < 0 ? 1 : 0;
    // Goes from the end to the front, so that a comma put in does not shift the places still to
    // come. The bound keeps a comma from following the minus: -123 stays as it is, -1234567
    // becomes "-1,234,567".
    for (int at = static_cast<int>(text.size()) - 3; at > first; at -= 3)
    {
        text.insert(at, 1, ',');
    }
    return text;
}

std::string ToGroupedText(double value, int decimals)
{
    return WriteFixed(value, decimals, true);
}

template <std::integral Integer>
std::optional<Integer> ParseInt(std::string_view text, NumberForm form)
{
    const std::string number = CleanNumber(text, form);
    const char* end = number.data() + number.size();
    Integer value = 0;
    const auto result = std::from_chars(number.data(), end, value);
    // A number beyond the type's range, a fraction such as "1.5" or a minus for an unsigned type
    // gives nothing.
    return result.ec == std::errc() && result.ptr == end ? std::optional(value) : std::nullopt;
}

// The template's body is known only here, so each integer type that callers use needs its line.
template std::optional<signed char> ParseInt(std::string_view, NumberForm);
template std::optional<unsigned char> ParseInt(std::string_view, NumberForm);
template std::optional<short> ParseInt(std::string_view, NumberForm);
template std::optional<unsigned short> ParseInt(std::string_view, NumberForm);
template std::optional<int> ParseInt(std::string_view, NumberForm);
template std::optional<unsigned> ParseInt(std::string_view, NumberForm);
template std::optional<long> ParseInt(std::string_view, NumberForm);
template std::optional<unsigned long> ParseInt(std::string_view, NumberForm);
template std::optional<long long> ParseInt(std::string_view, NumberForm);
template std::optional<unsigned long long> ParseInt(std::string_view, NumberForm);

std::optional<float> ParseFloat(std::string_view text, NumberForm form)
{
    return ParseFloating<float>(text, form);
}

std::optional<double> ParseDouble(std::string_view text, NumberForm form)
{
    return ParseFloating<double>(text, form);
}

std::optional<bool> ParseBool(std::string_view text)
{
    const std::string word = ToLower(Trim(text));
    if (word == "true" || word == "false")
    {
        return word == "true";
    }
    return std::nullopt;
}

std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyPieces empty)
{
    std::vector<std::string> pieces;
    size_t start = 0;
    while (true)
    {
        // An empty separator would be found at the same place forever; instead the whole text
        // becomes one piece.
        const size_t end = separator.empty() ? text.npos : text.find(separator, start);
        // For the last piece the length is far too large, and substr cuts it to what is there.
        const std::string_view piece = text.substr(start, end - start);
        if (empty == EmptyPieces::Keep || !piece.empty())
        {
            pieces.emplace_back(piece);
        }
        if (end == text.npos)
        {
            return pieces;
        }
        start = end + separator.size();
    }
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator)
{
    std::string text;
    for (const std::string& piece : pieces)
    {
        // Compares addresses, not contents, so that a later piece equal to the first still gets
        // its separator.
        text += &piece == &pieces.front() ? "" : separator;
        text += piece;
    }
    return text;
}

std::string Trim(std::string_view text, std::string_view characters)
{
    const size_t start = text.find_first_not_of(characters);
    if (start == text.npos)
    {
        return "";
    }
    return std::string(text.substr(start, text.find_last_not_of(characters) + 1 - start));
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to)
{
    // What is put in is not searched again, so a replacement may contain the text it replaces.
    return from.empty() ? std::string(text) : Join(Split(text, from), to);
}

std::string ToUpper(std::string_view text)
{
    return ChangeCase(text, UpperLetter);
}

std::string ToLower(std::string_view text)
{
    return ChangeCase(text, LowerLetter);
}

bool EqualIgnoringCase(std::string_view a, std::string_view b)
{
    return a == b || ToUpper(a) == ToUpper(b);
}

// Compares letter by letter without regard to case, then by length, and lets case decide only
// between names that are otherwise the same. Digits count one by one, so "file10" comes before
// "file2".
int CompareNames(std::string_view a, std::string_view b)
{
    const std::u32string left = ToUtf32(a);
    const std::u32string right = ToUtf32(b);
    const size_t common = std::min(left.size(), right.size());
    for (size_t i = 0; i < common; ++i)
    {
        const std::uint32_t leftWeight = NameWeight(left[i]);
        const std::uint32_t rightWeight = NameWeight(right[i]);
        if (leftWeight != rightWeight)
        {
            return leftWeight < rightWeight ? -1 : 1;
        }
    }
    if (left.size() != right.size())
    {
        return left.size() < right.size() ? -1 : 1;
    }
    // The operands are swapped to put "file" before "File". The result is 0 only for identical
    // names, and its size has no meaning, just its sign.
    return right.compare(left); // capitals have the lower codes, but come second
}

std::string FormatList(std::string_view format, const std::vector<std::string>& arguments)
{
    const auto fail = [&](const char* reason) {
        return FormatError(std::string(reason) + " in format \"" + std::string(format) + "\"");
    };

    std::string text;
    for (size_t i = 0; i < format.size(); ++i)
    {
        const char c = format[i];
        if (c != '{' && c != '}')
        {
            text += c;
            continue;
        }
        // A doubled brace stands for a single one: "{{0}}" gives "{0}" and uses no argument.
        if (i + 1 < format.size() && format[i + 1] == c)
        {
            text += c;
            ++i;
            continue;
        }
        const size_t end = format.find('}', i);
        if (c == '}' || end == format.npos)
        {
            throw fail("Single brace");
        }
        // Only a plain index is understood; "{}", "{-1}" and "{0:N2}" do not parse and end in the
        // error below.
        const auto index = ParseInt<unsigned>(format.substr(i + 1, end - i - 1));
        if (!index || *index >= arguments.size())
        {
            throw fail("No argument for a placeholder");
        }
        // The argument is added unread, so braces within it stay as they are.
        text += arguments[*index];
        // The loop's own step then moves past the closing brace.
        i = end;
    }
    return text;
}

} // namespace engine
