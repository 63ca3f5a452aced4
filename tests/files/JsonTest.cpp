/*
 * Checks the JSON reader and writer: values with their places, the wording of errors, damaged
 * input, and a round trip. ErrorOf turns a failed parse into its message, so that tables of wrong
 * texts can be compared by file, line and column. The reader also takes comments and a comma after
 * the last item, which standard JSON does not allow.
 */
#include "engine/files/Json.h"

#include <gtest/gtest.h>

#include <cfloat>

using namespace engine;

namespace
{

// Answers "no error" when the text parses. Exceptions other than JsonError are not caught and fail
// the test.
std::string ErrorOf(std::string_view text)
{
    try
    {
        ParseJson(text, "town.json");
    }
    catch (const JsonError& error)
    {
        return error.what();
    }
    return "no error";
}

} // namespace

TEST(Json, ReadsEveryKindOfValueWithItsPlace)
{
    const JsonValue value = ParseJson(R"(// The town
{
    /* two
       lines */ "name": "a\"\u017c\ud83d\ude00",
    "count": -3, "size": 2.50e1,
    "flags": [true, false, null,],
})",
                                      "town.json");

    EXPECT_EQ(value.At("name").Text(), "a\"ż😀");
    EXPECT_EQ(value.At("count").Int(), -3);
    EXPECT_EQ(value.At("count").Number(), -3.0);
    EXPECT_EQ(value.At("size").GetKind(), JsonValue::Kind::Fraction);
    EXPECT_EQ(value.At("size").Number(), 25.0);
    EXPECT_TRUE(value.At("flags").Array()[2].IsNull());
    EXPECT_EQ(value.Object()[1].name, "count");
    EXPECT_EQ(value.Find("absent"), nullptr);

    EXPECT_EQ(value.At("count").Place().line, 5);
    EXPECT_STREQ(value.At("size").Error("too big").what(), "town.json:5:26: too big");
    try
    {
        value.At("flags").Array()[1].Text();
        FAIL();
    }
    catch (const JsonError& error)
    {
        EXPECT_STREQ(error.what(), "town.json:6:21: Expected a text, found true or false");
    }
}

// The place is where the reader notices the mistake: a missing comma is reported at the next name,
// an open comment at its beginning. Of the 100,000 brackets the 201st is refused, so 200 levels
// are the limit.
TEST(Json, MistakesAreShownWhereTheyStand)
{
    const std::pair<std::string, const char*> cases[] = {
        {"", "town.json:1:1: The text ends where a value should stand"},
        {"{\n  \"a\": 1\n  \"b\": 2}", "town.json:3:3: Expected ',' or '}'"},
        {"{\"a\" 1}", "town.json:1:6: Expected ':' after the name \"a\""},
        {"{a: 1}", "town.json:1:2: Expected a name in quotes"},
        {"{\"a\": 1, \"a\": 2}", "town.json:1:15: \"a\" is given twice"},
        {"[hello]", "town.json:1:2: \"hello\" is no value; texts need quotes"},
        {"[1,,2]", "town.json:1:4: Expected a value"},
        {"\"a\nb\"", "town.json:1:3: The text has no closing quote on its line"},
        {"\"\\x\"", "town.json:1:4: Unknown sign after a backslash"},
        {"\"\\u12\"", "town.json:1:4: Expected four hexadecimal digits after \\u"},
        {"1 2", "town.json:1:3: Something follows the end of the value"},
        {"/* ", "town.json:1:1: The comment has no end"},
        {std::string(100'000, '['), "town.json:1:201: Too many values inside each other"},
    };
    for (const auto& [text, error] : cases)
    {
        EXPECT_EQ(ErrorOf(text), error);
    }
    // Only the failure counts here, not its message. C's strtod would accept some of these, such
    // as .5, 0x1 and inf.
    for (const char* number :
         {"01", "+1", ".5", "1.", "-", "1e", "0x1", "1.5.2", "inf", "--1", "1-2"})
    {
        EXPECT_NE(ErrorOf(number), "no error") << number;
    }
}

// Cuts the text at each position, then puts eight different bytes there in turn. The results are
// ignored, since some damaged texts still parse, for example with 9 in place of 1. A crash, a hang
// or another exception than JsonError is what would fail.
TEST(Json, DamagedTextNeverDoesMoreThanFail)
{
    const std::string text =
        R"({"a": [1, -2.5e3, "x\u00e9\n", {"b": null}], /* c */ "d": true} // e)";
    for (size_t i = 0; i < text.size(); ++i)
    {
        ErrorOf(text.substr(0, i));
        for (const char damage : {'"', '\\', '{', ']', '/', '\0', '\xFF', '9'})
        {
            std::string damaged = text;
            damaged[i] = damage;
            ErrorOf(damaged);
        }
    }
}

TEST(Json, WrittenTextReadsBack)
{
    JsonValue value(JsonValue::Members{});
    value.Set("text", "tab\t\"quote\" \x01 ż");
    value.Set("largest", FLT_MAX);
    value.Set("whole", 2.0);
    // A whole fraction is written with .0, which keeps it apart from an integer when it is read
    // back.
    value.Set("point", JsonValue::Items{0.1f, 1, -0.25});
    value.Set("parts", JsonValue::Items{JsonValue::Members{{"a", 1}}});
    // Setting a name again replaces the value in its old position, so 3.0 appears between largest
    // and point.
    value.Set("whole", 3.0);

    EXPECT_EQ(WriteJson(value), R"({"text":"tab\t\"quote\" \u0001 ż","largest":3.4028235E+38,)"
                                R"("whole":3.0,"point":[0.1,1,-0.25],"parts":[{"a":1}]})");
    const std::string indented = WriteJson(value, JsonLayout::Indented);
    // A list of plain numbers stays on one line even in the indented layout.
    EXPECT_NE(indented.find("\n    \"point\": [0.1, 1, -0.25],\n"), std::string::npos) << indented;
    const JsonValue readBack = ParseJson(indented);
    EXPECT_EQ(WriteJson(readBack), WriteJson(value));
    EXPECT_EQ(static_cast<float>(readBack.At("largest").Number()), FLT_MAX);
}
