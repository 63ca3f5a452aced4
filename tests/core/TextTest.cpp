/*
 * Pins down how numbers, text, encodings and versions are written and read, mostly by running
 * tables of inputs and literal results through a loop. Where a form is meant to be exact, it is
 * written and read back. Malformed numbers, Base64 and versions come back as an empty optional,
 * whereas a bad format string throws.
 */
#include "engine/core/Text.h"

#include "engine/core/Encoding.h"
#include "engine/core/Numbers.h"
#include "engine/core/Version.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using namespace engine;

TEST(Text, NumbersAreWrittenTheSameWayEverywhere)
{
    // A float shows up to 7 significant digits and a double up to 15, so 0.1f + 0.2f prints as
    // 0.3. The exponent form starts between 1234567 and 12345678, and between 0.0001 and 0.00001.
    // Fixed text rounds by the decimal digits: 2.675 is stored slightly below that value and still
    // gives 2.68. A result of zero loses its minus sign.
    const std::pair<std::string, std::string> cases[] = {
        {ToText(12.5f), "12.5"},
        {ToText(1.0f / 3), "0.3333333"},
        {ToText(1.0 / 3), "0.333333333333333"},
        {ToText(0.1f + 0.2f), "0.3"},
        {ToText(-0.0f), "0"},
        {ToText(1234567.0f), "1234567"},
        {ToText(12345678.0f), "1.234568E+07"},
        {ToText(0.0001f), "0.0001"},
        {ToText(0.00001f), "1E-05"},
        {ToText(std::numeric_limits<double>::infinity()), "Infinity"},
        {ToText(true), "True"},
        {ToText(-7), "-7"},
        {ToExactText(16777216.0f), "16777216"},
        {ToExactText(0.1), "0.1"},
        {ToExactText(0.1f + 0.2f), "0.3"},
        {ToFixedText(0.5f, 2), "0.50"},
        {ToFixedText(2.675, 2), "2.68"},
        {ToFixedText(9.999, 2), "10.00"},
        {ToFixedText(-0.001, 2), "0.00"},
        {ToFixedText(0.05, 1), "0.1"},
        {ToFixedText(0.04, 1), "0.0"},
        {ToFixedText(0.0004, 1), "0.0"},
        {ToFixedText(0.6, 0), "1"},
        {ToFixedText(1e21, 1), "1000000000000000000000.0"},
        {ToGroupedText(0), "0"},
        {ToGroupedText(-123), "-123"},
        {ToGroupedText(-1234567), "-1,234,567"},
        {ToGroupedText(1234567.891, 2), "1,234,567.89"},
        {ToGroupedText(999.5, 0), "1,000"},
    };
    for (const auto& [text, expected] : cases)
    {
        EXPECT_EQ(text, expected);
    }
}

TEST(Text, ExactFormReadsBackAsTheSameValue)
{
    // Among these are the smallest subnormal, the smallest normal and the largest float, the ends
    // of what the text must carry.
    for (const float value : {0.1f, 1e-45f, 3.4028235e38f, 123456792.0f, -7.5f, 1.17549435e-38f})
    {
        EXPECT_EQ(ParseFloat(ToExactText(value)), value);
    }
    EXPECT_EQ(ParseDouble(ToExactText(M_PI)), M_PI);
}

TEST(Text, NumbersAreReadStrictly)
{
    EXPECT_EQ(ParseInt(" +05 "), 5);
    EXPECT_EQ(ParseInt("-2147483648"), std::numeric_limits<int>::min());
    EXPECT_EQ(ParseInt<long long>("9223372036854775807"), 9223372036854775807);
    EXPECT_EQ(ParseInt("1,250", NumberForm::Grouped), 1250);
    // One past the largest int is refused, not wrapped. A single sign may stand directly before
    // the digits, and commas need the grouped form.
    for (const char* text : {"", " ", "05b", "1.0", "2147483648", "1,250", "+-1", "- 1", "--1"})
    {
        EXPECT_EQ(ParseInt(text), std::nullopt) << text;
    }
    EXPECT_EQ(ParseInt<unsigned char>("256"), std::nullopt);

    EXPECT_EQ(ParseFloat(" -1.5e2\n"), -150.0f);
    EXPECT_EQ(ParseFloat(".5"), 0.5f);
    EXPECT_EQ(ParseFloat("5."), 5.0f);
    // A number too small for a float becomes zero, but one too large, such as 1e99 below, is
    // refused.
    EXPECT_EQ(ParseFloat("1e-99"), 0.0f);
    EXPECT_EQ(ParseFloat("1,234.5", NumberForm::Grouped), 1234.5f);
    // NaN is not equal even to itself, so isnan has to be asked.
    EXPECT_TRUE(std::isnan(*ParseFloat("NaN", NumberForm::Any)));
    for (const char* text : {"", "NaN", "inf", "Infinity", "1e99", "1,5", "1.5x", "0x10", "e5"})
    {
        EXPECT_EQ(ParseFloat(text), std::nullopt) << text;
    }

    EXPECT_EQ(ParseBool(" TRUE "), true);
    EXPECT_EQ(ParseBool("1"), std::nullopt);
}

TEST(Text, SplitsTrimsAndReplaces)
{
    using Pieces = std::vector<std::string>;
    EXPECT_EQ(Split(";a;;b", ";"), (Pieces{"", "a", "", "b"}));
    EXPECT_EQ(Split(";a;;b", ";", EmptyPieces::Drop), (Pieces{"a", "b"}));
    EXPECT_EQ(Split("", ";"), Pieces{""});
    EXPECT_EQ(Split("", ";", EmptyPieces::Drop), Pieces{});
    EXPECT_EQ(Join({"a", "b", ""}, ", "), "a, b, ");
    EXPECT_EQ(Trim("\t a b\r\n"), "a b");
    EXPECT_EQ(Trim("  "), "");
    // The replacement contains the searched text, so what was put in must not be searched again.
    EXPECT_EQ(Replace("a-b-c", "-", "--"), "a--b--c");
}

TEST(Text, LetterCaseAndOrder)
{
    EXPECT_EQ(ToUpper("żółw 1"), "ŻÓŁW 1");
    EXPECT_EQ(ToLower("ÀB"), "àb");
    EXPECT_TRUE(EqualIgnoringCase("Empty", "EMPTY"));
    // Digits are compared one by one, so b10 comes before b2. Case decides only between names that
    // are otherwise equal: b comes before B, yet B before b1.
    const char* ordered[] = {"", "_b", "1", "b", "B", "b1", "b10", "b2", "Ba", "c"};
    for (size_t i = 1; i < std::size(ordered); ++i)
    {
        EXPECT_LT(CompareNames(ordered[i - 1], ordered[i]), 0) << ordered[i];
        EXPECT_GT(CompareNames(ordered[i], ordered[i - 1]), 0) << ordered[i];
    }
    EXPECT_EQ(CompareNames("Same", "Same"), 0);
}

TEST(Text, PlaceholdersAreFilledOrTheMismatchIsReported)
{
    // Doubled braces stand for single ones, so {{{2}}} is the third argument between literal
    // braces.
    EXPECT_EQ(Format("{1}/{0} {{{2}}}", 3, "a", 0.5f), "a/3 {0.5}");
    for (const char* format : {"{1}", "{", "}", "{x}", "{-1}", "{0"})
    {
        EXPECT_THROW(Format(format, 1), FormatError) << format;
    }
}

TEST(Encoding, TextSurvivesTheWayToUtf16AndBack)
{
    const std::string text = "aż€😀";
    // The length counts 16-bit units: one each for the first three letters and a surrogate pair
    // for the emoji, 3 + 2 = 5.
    EXPECT_EQ(Utf16Length(text), 5u);
    EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
    // A sequence cut short gives one replacement character, whereas the encoded surrogate below
    // gives one for each of its three bytes.
    EXPECT_EQ(ToUtf16("a\xC3"), u"a\uFFFD");
    EXPECT_EQ(ToUtf16("\xED\xA0\x80"), u"\uFFFD\uFFFD\uFFFD"); // a lone surrogate is no letter
    EXPECT_EQ(ToUtf8(std::u16string(1, 0xD800)), "\uFFFD");
}

TEST(Encoding, Base64TakesOnlyWhatItWrites)
{
    for (const char* text : {"", "f", "fo", "foo", "\xFF\xFE\xFD\xFC"})
    {
        const Bytes bytes(AsBytes(text).begin(), AsBytes(text).end());
        EXPECT_EQ(FromBase64(ToBase64(bytes)), bytes);
    }
    EXPECT_EQ(ToBase64(AsBytes("fo")), "Zm8=");
    // Padding left out, a line break after it, padding in the middle, nothing but padding, and a
    // space.
    for (const char* text : {"Zm8", "Zm8=\n", "Z=8=", "====", "Zm 8"})
    {
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
    }
}

TEST(Encoding, UrlEscapesReadBack)
{
    EXPECT_EQ(EscapeUrl("a b&c/ż~"), "a%20b%26c%2F%C5%BC~");
    EXPECT_EQ(UnescapeUrl("a%20b%26c%2f%C5%BC~"), "a b&c/ż~");
    // A percent sign without two hexadecimal digits behind it stays as it is.
    EXPECT_EQ(UnescapeUrl("100%, %4"), "100%, %4");
}

TEST(Version, AMissingPartComesBeforeZero)
{
    // Parts compare as numbers, so 1.10 comes after 1.2.1. Two parts are the least and four the
    // most.
    const char* ordered[] = {"1.2", "1.2.0", "1.2.0.0", "1.2.1", "1.10", "2.0"};
    for (size_t i = 1; i < std::size(ordered); ++i)
    {
        EXPECT_LT(Version::Parse(ordered[i - 1]), Version::Parse(ordered[i])) << ordered[i];
        EXPECT_EQ(ToText(*Version::Parse(ordered[i])), ordered[i]);
    }
    for (const char* text : {"", "1", "1.", "1.2.3.4.5", "1.-2", "1.x"})
    {
        EXPECT_EQ(Version::Parse(text), std::nullopt) << text;
    }
}

TEST(Numbers, HalvesGoToTheEvenNeighbourAndNothingOverflows)
{
    // Numbers beyond the range of int stop at its limits, and NaN, for which a plain cast is
    // undefined, becomes 0.
    const std::pair<double, int> cases[] = {
        {2.5, 2}, {3.5, 4}, {-0.5, 0}, {1e12, 2147483647}, {-1e12, -2147483648}, {NAN, 0}};
    for (const auto& [value, expected] : cases)
    {
        EXPECT_EQ(RoundToInt(value), expected) << value;
    }
    // 0.125 and 0.375 are exact in binary and therefore true halves: 12.5 hundredths go to 12 and
    // 37.5 to 38.
    EXPECT_EQ(Round(0.125, 2), 0.12);
    EXPECT_EQ(Round(0.375, 2), 0.38);
    EXPECT_EQ(TruncateToInt(-2.9), -2);
    EXPECT_EQ(WrappingAdd(2147483647, 1), -2147483648);
}
