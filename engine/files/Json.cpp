/*
 * Turns JSON text into a tree of values and back. The reader descends recursively while one
 * position moves forward through the text; beyond plain JSON it skips comments and accepts a comma
 * after the last item. Each value read keeps the file, line and column where it began, so that a
 * later complaint about a wrong kind or a missing member can point there. The writer walks the
 * tree in the same recursive way and appends to a single string, choosing line breaks by depth and
 * content.
 */
#include "engine/files/Json.h"

#include "engine/core/Encoding.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <mutex>
#include <set>
#include <utility>

namespace engine
{
namespace
{

// Each nested list or object adds calls to the stack, so this bounds how much of it a text can
// use.
constexpr int deepestNesting = 200;
// 268,435,456, which also lets line and column numbers fit into an `int`.
constexpr size_t largestText = 256 << 20; // bytes

/// One lasting copy of each file name, so that a value can point at it.
const std::string* KeepFileName(std::string_view file)
{
    static std::mutex mutex;
    // Entries of a set do not move when others are added, and nothing is removed from it or
    // destroys it, so the pointers hold for the whole run, even in values that outlive their
    // reader.
    static std::set<std::string, std::less<>>& names = *new std::set<std::string, std::less<>>;
    const std::lock_guard lock(mutex);
    return &*names.emplace(file).first;
}

JsonError ErrorAt(const JsonPlace& place, std::string_view reason)
{
    std::string text = place.file ? *place.file + ":" : "";
    if (place.line > 0)
    {
        text += std::to_string(place.line) + ":" + std::to_string(place.column) + ":";
    }
    return JsonError(text + (text.empty() ? "" : " ") + std::string(reason));
}

std::string_view NameOf(JsonValue::Kind kind)
{
    // Must stay in the order of `Kind`, whose number is the index here.
    static constexpr std::string_view names[] = {
        "null", "true or false", "a whole number", "a number", "a text", "a list", "an object"};
    return names[static_cast<size_t>(kind)];
}

// Works on the caller's characters without copying them, so they must live until `ReadDocument`
// returns; the values get strings of their own. `at` is the next character to read. A reader
// serves for one document.
class JsonReader
{
public:
    JsonReader(std::string_view text, std::string_view fileName)
        : at(text.data()),
          end(at + text.size()),
          lineStart(at),
          file(KeepFileName(fileName))
    {
        if (text.size() > largestText)
        {
            Fail("The file is too large");
        }
        // A UTF-8 byte order mark is stepped over, and the line start moves along, so the first
        // real character still has column 1.
        if (text.starts_with("\xEF\xBB\xBF"))
        {
            at += 3;
            lineStart = at;
        }
    }

    JsonValue ReadDocument()
    {
        JsonValue value;
        ReadValue(value);
        SkipBlanks();
        // One document is one value: `1 2` fails at column 3, while blanks and comments may
        // follow.
        if (at != end)
        {
            Fail("Something follows the end of the value");
        }
        return value;
    }

private:
    JsonPlace PlaceOf(const char* position) const
    {
        // Columns count bytes from 1, so a letter of two bytes in UTF-8 moves the column by two.
        return {file, line, static_cast<int>(position - lineStart) + 1};
    }

    [[noreturn]] void Fail(std::string_view reason) const { throw ErrorAt(PlaceOf(at), reason); }

    // Moves on only when the sign matches, so callers can try one sign after another, even at the
    // end of the text.
    bool Take(char wanted)
    {
        if (at == end || *at != wanted)
        {
            return false;
        }
        ++at;
        return true;
    }

    // Expects `at` to be just past the line break already.
    void StartLine()
    {
        ++line;
        lineStart = at;
    }

    /// Skips white space and comments.
    void SkipBlanks()
    {
        while (at != end)
        {
            const char c = *at;
            if (c == '\n')
            {
                ++at;
                StartLine();
            }
            else if (c == ' ' || c == '\t' || c == '\r')
            {
                ++at;
            }
            else if (c != '/' || !SkipComment())
            {
                // A slash that starts no comment is left unread, for the caller to complain about.
                return;
            }
        }
    }

    bool SkipComment()
    {
        const std::string_view rest(at, end - at);
        if (rest.starts_with("//"))
        {
            // Stops before the line break, so that `SkipBlanks` sees it and counts the line.
            at = std::find(at, end, '\n');
            return true;
        }
        if (!rest.starts_with("/*"))
        {
            return false;
        }
        const size_t close = rest.find("*/", 2);
        if (close == rest.npos)
        {
            Fail("The comment has no end");
        }
        const char* commentEnd = at + close + 2;
        // Hops from one line break to the next to keep the line count right; when none is left,
        // `find` returns the end of the comment and `at` stands there.
        while ((at = std::find(at, commentEnd, '\n')) != commentEnd)
        {
            ++at;
            StartLine();
        }
        return true;
    }

    void ReadValue(JsonValue& value)
    {
        SkipBlanks();
        if (at == end)
        {
            Fail("The text ends where a value should stand");
        }
        // Noted before reading, which moves `at` and perhaps `line`.
        const JsonPlace place = PlaceOf(at);
        switch (*at)
        {
        case '{':
            value = ReadObject();
            break;
        case '[':
            value = ReadArray();
            break;
        case '"':
            value = ReadText();
            break;
        default:
            ReadWordOrNumber(value);
            break;
        }
        // Comes last, because assigning the content above replaces the whole value, its place
        // included.
        value.SetPlace(place);
    }

    // Steps over the opening sign. Each successful call is matched by one `--depth`, either at the
    // empty list or object or in `EndsAfterItem`. 200 levels pass and the 201st fails.
    void Descend()
    {
        if (++depth > deepestNesting)
        {
            Fail("Too many values inside each other");
        }
        ++at;
    }

    /// After an item: whether the list or object ends here.
    bool EndsAfterItem(char close)
    {
        SkipBlanks();
        // The comma is taken before looking for the closing sign, so `[1, 2,]` is a list of two,
        // while `[1 2]` fails at the 2.
        const bool hasComma = Take(',');
        SkipBlanks();
        if (Take(close))
        {
            --depth;
            return true;
        }
        if (!hasComma)
        {
            Fail(Format("Expected ',' or '{0}'", close));
        }
        return false;
    }

    JsonValue::Items ReadArray()
    {
        Descend();
        JsonValue::Items items;
        SkipBlanks();
        if (Take(']'))
        {
            --depth;
            return items;
        }
        do
        {
            // Filled in place: nested lists have their own `items`, so this one does not grow
            // while the reference is in use.
            ReadValue(items.emplace_back());
        } while (!EndsAfterItem(']'));
        return items;
    }

    JsonValue::Members ReadObject()
    {
        Descend();
        JsonValue::Members members;
        SkipBlanks();
        if (Take('}'))
        {
            --depth;
            return members;
        }
        do
        {
            if (at == end || *at != '"')
            {
                Fail("Expected a name in quotes");
            }
            JsonMember& member = members.emplace_back();
            member.name = ReadText();
            SkipBlanks();
            if (!Take(':'))
            {
                Fail("Expected ':' after the name \"" + member.name + "\"");
            }
            ReadValue(member.value);
        } while (!EndsAfterItem('}'));
        // Checked once at the end, when the members no longer move and pointers to them hold.
        CheckNames(members);
        return members;
    }

    static void CheckNames(const JsonValue::Members& members)
    {
        std::vector<const JsonMember*> sorted;
        sorted.reserve(members.size());
        for (const JsonMember& member : members)
        {
            sorted.push_back(&member);
        }
        // Sorting pointers brings equal names together without changing the order of the members.
        // Being stable, it keeps equal names in the order of the text, so `twice[1]` is the later
        // one and the error points at its value.
        std::stable_sort(sorted.begin(), sorted.end(),
                         [](auto* a, auto* b) { return a->name < b->name; });
        const auto twice = std::adjacent_find(sorted.begin(), sorted.end(),
                                              [](auto* a, auto* b) { return a->name == b->name; });
        if (twice != sorted.end())
        {
            throw twice[1]->value.Error("\"" + twice[1]->name + "\" is given twice");
        }
    }

    std::string ReadText()
    {
        ++at;
        std::string text;
        while (true)
        {
            const char* plain = at;
            // The cast matters where `char` is signed: bytes of UTF-8 above 127 would otherwise be
            // negative and count as control characters.
            while (at != end && *at != '"' && *at != '\\' && static_cast<unsigned char>(*at) >= ' ')
            {
                ++at;
            }
            text.append(plain, at);
            if (Take('"'))
            {
                return text;
            }
            // What else can stop the loop is a control character, such as a line break, or the end
            // of the text.
            if (!Take('\\'))
            {
                Fail("The text has no closing quote on its line");
            }
            ReadEscape(text);
        }
    }

    void ReadEscape(std::string& text)
    {
        // At the end of the text the zero character stands in; it is in no table and so fails
        // below.
        const char letter = at == end ? '\0' : *at++;
        // Two tables side by side: `n` is at index 5 in the first, and index 5 of the second is
        // the line break.
        constexpr std::string_view letters = "\"\\/bfnrt";
        constexpr std::string_view meanings = "\"\\/\b\f\n\r\t";
        const size_t known = letters.find(letter);
        if (known != letters.npos)
        {
            text += meanings[known];
            return;
        }
        if (letter != 'u')
        {
            Fail("Unknown sign after a backslash");
        }
        std::u16string units(1, ReadUnit());
        if ((units[0] & 0xFC00) == 0xD800 && std::string_view(at, end - at).starts_with("\\u"))
        {
            at += 2;
            units += ReadUnit();
        }
        text += ToUtf8(units);
    }

    char16_t ReadUnit()
    {
        std::uint16_t unit = 0;
        const char* unitEnd = end - at < 4 ? end : at + 4;
        if (std::from_chars(at, unitEnd, unit, 16).ptr != at + 4)
        {
            Fail("Expected four hexadecimal digits after \\u");
        }
        at += 4;
        return unit;
    }

    void ReadWordOrNumber(JsonValue& value)
    {
        const char* start = at;
        const char* wordEnd = std::find_if(at, end, [](char c) {
            // Setting this bit turns capital ASCII letters into small ones, so one range covers
            // both.
            const char small = static_cast<char>(c | 0x20);
            const bool isLetter = small >= 'a' && small <= 'z';
            return !isLetter && !IsDigit(c) && c != '-' && c != '+' && c != '.';
        });
        // Takes in everything up to a blank, comma or other sign, so that the message about `tru`
        // or `12ab` can show the whole word.
        const std::string_view word(start, wordEnd - start);
        // `null` assigns nothing, as the value handed in is fresh and still null.
        if (word == "true" || word == "false")
        {
            value = word == "true";
        }
        else if (word != "null")
        {
            ReadNumber(word, value);
        }
        // Moved only now, so a failure is reported at the start of the word.
        at = wordEnd;
    }

    void ReadNumber(std::string_view word, JsonValue& value)
    {
        // `from_chars` is laxer than JSON, so the start is checked here: `01`, `.5` and a lone `-`
        // are refused.
        const std::string_view digits = word.substr(word.starts_with('-') ? 1 : 0);
        const bool startsWell = !digits.empty() && IsDigit(digits[0]) &&
                                (digits.size() < 2 || digits[0] != '0' || !IsDigit(digits[1]));
        const char* wordEnd = word.data() + word.size();
        // Stays empty when neither branch parses, so its null pointer differs from `wordEnd` and
        // the word is refused.
        std::from_chars_result result{};
        // The spelling decides the kind: `2` becomes an integer, `2.0` and `2e0` become fractions.
        if (startsWell && digits.find_first_of(".eE") == digits.npos)
        {
            std::int64_t number = 0;
            result = std::from_chars(word.data(), wordEnd, number);
            value = number;
        }
        else if (startsWell && word.back() != '.')
        {
            double number = 0;
            result = std::from_chars(word.data(), wordEnd, number);
            value = number;
        }
        if (result.ptr != wordEnd)
        {
            Fail(word.empty() ? "Expected a value"
                              : "\"" + std::string(word) + "\" is no value; texts need quotes");
        }
        if (result.ec != std::errc()) // too large, or too small
        {
            // The word was well formed but out of range, so the nearest form is taken:
            // 9223372036854775808 becomes a fraction, and 1e999 becomes infinity, which
            // `WriteFraction` would refuse.
            value = std::strtod(std::string(word).c_str(), nullptr);
        }
    }

    // `end`, `lineStart` and the first place are set from `at`, so it must stay the first member.
    const char* at;
    const char* end;
    const char* lineStart;
    int line = 1;
    int depth = 0;
    const std::string* file;
};

class JsonWriter
{
public:
    explicit JsonWriter(JsonLayout textLayout) : layout(textLayout) {}

    // `indent` counts levels, not blanks; 0 marks the outermost value, which `WriteObject` treats
    // differently.
    void Write(const JsonValue& value, int indent)
    {
        switch (value.GetKind())
        {
        case JsonValue::Kind::Null:
            text += "null";
            break;
        case JsonValue::Kind::Flag:
            text += value.Flag() ? "true" : "false";
            break;
        case JsonValue::Kind::Integer:
            text += std::to_string(value.Integer());
            break;
        case JsonValue::Kind::Fraction:
            WriteFraction(value);
            break;
        case JsonValue::Kind::Text:
            WriteText(value.Text());
            break;
        case JsonValue::Kind::Array:
            WriteArray(value.Array(), indent);
            break;
        case JsonValue::Kind::Object:
            WriteObject(value.Object(), indent);
            break;
        }
    }

    std::string text;

private:
    void WriteFraction(const JsonValue& value)
    {
        if (!std::isfinite(value.Number()))
        {
            throw value.Error("JSON has no form for not-a-number and infinity");
        }
        const std::string number = ToExactText(value.Number());
        text += number;
        // A number whose text is `2` is written as `2.0`, or reading it back would make it an
        // integer.
        text += number.find_first_of(".E") == number.npos ? ".0" : "";
    }

    void WriteText(std::string_view plain)
    {
        // Again two tables side by side: the character at one index is written as a backslash and
        // the letter at the same index.
        constexpr std::string_view letters = "\b\f\n\r\t\"\\";
        constexpr std::string_view escapes = "bfnrt\"\\";
        text += '"';
        for (const char c : plain)
        {
            const size_t known = letters.find(c);
            if (known != letters.npos)
            {
                text += '\\';
                text += escapes[known];
            }
            else if (static_cast<unsigned char>(c) < ' ')
            {
                text += "\\u00" + ToHex(AsBytes({&c, 1}));
            }
            else
            {
                text += c;
            }
        }
        text += '"';
    }

    static bool IsPlain(const JsonValue& value) { return !value.IsArray() && !value.IsObject(); }

    /// Breaks the line before an item or a closing sign, unless all stands on one line.
    void Break(bool isLong, int indent)
    {
        if (layout == JsonLayout::Indented && isLong)
        {
            text += '\n';
            text.append(static_cast<size_t>(indent) * 4, ' ');
        }
    }

    void Separate(bool isFirst, bool isLong)
    {
        // Nothing before the first item; a blank after the comma only when indented text stays on
        // one line, as otherwise a line break follows or the text is compact.
        text += isFirst ? "" : layout == JsonLayout::Indented && !isLong ? ", " : ",";
    }

    void WriteArray(const JsonValue::Items& items, int indent)
    {
        // A list of plain values stays on one line however many there are; an empty one counts as
        // such and gives `[]`.
        const bool isLong = !std::all_of(items.begin(), items.end(), IsPlain);
        text += '[';
        for (const JsonValue& item : items)
        {
            // The items lie in one block, so the first is known by its address.
            Separate(&item == items.data(), isLong);
            Break(isLong, indent + 1);
            Write(item, indent + 1);
        }
        Break(isLong, indent);
        text += ']';
    }

    void WriteObject(const JsonValue::Members& members, int indent)
    {
        constexpr size_t mostOnOneLine = 3;
        // When indented, the outermost object is always broken into lines. Deeper down, `{"x": 1,
        // "y": 2}` stays on one line; a fourth member or a nested list breaks it.
        const bool isLong =
            members.size() > mostOnOneLine || indent == 0 ||
            !std::all_of(members.begin(), members.end(),
                         [](const JsonMember& member) { return IsPlain(member.value); });
        text += '{';
        for (const JsonMember& member : members)
        {
            Separate(&member == members.data(), isLong);
            Break(isLong, indent + 1);
            WriteText(member.name);
            text += layout == JsonLayout::Indented ? ": " : ":";
            Write(member.value, indent + 1);
        }
        // An empty outermost object counts as long too; without this test its closing sign would
        // land on a new line.
        Break(isLong && !members.empty(), indent);
        text += '}';
    }

    JsonLayout layout;
};

} // namespace

JsonValue::JsonValue(bool flag) : content(flag) {}

JsonValue::JsonValue(int number) : content(std::int64_t(number)) {}

JsonValue::JsonValue(std::int64_t number) : content(number) {}

// Goes by way of the float's text: where that is `0.1`, the stored number is the double 0.1, while
// plain widening would give 0.10000000149011612.
JsonValue::JsonValue(float number)
    : content(ParseDouble(ToExactText(number), NumberForm::Any).value())
{
}

JsonValue::JsonValue(double number) : content(number) {}

// Without this overload a text literal would become a `bool`, since that built-in conversion of
// pointers beats the one to `std::string`.
JsonValue::JsonValue(const char* text) : content(std::string(text)) {}

JsonValue::JsonValue(std::string text) : content(std::move(text)) {}

JsonValue::JsonValue(Items items) : content(std::move(items)) {}

JsonValue::JsonValue(Members members) : content(std::move(members)) {}

JsonValue::Kind JsonValue::GetKind() const
{
    // Relies on the variant's alternatives standing in the order of `Kind`; a new kind needs its
    // place in both and in `NameOf`.
    return static_cast<Kind>(content.index());
}

bool JsonValue::IsNull() const
{
    return GetKind() == Kind::Null;
}

bool JsonValue::IsNumber() const
{
    return GetKind() == Kind::Integer || GetKind() == Kind::Fraction;
}

bool JsonValue::IsText() const
{
    return GetKind() == Kind::Text;
}

bool JsonValue::IsArray() const
{
    return GetKind() == Kind::Array;
}

bool JsonValue::IsObject() const
{
    return GetKind() == Kind::Object;
}

// The typed getters pass through here, so a wrong kind is reported in the same words, with the
// place of the value.
template <class Type>
const Type& JsonValue::Get(std::string_view wanted) const
{
    const Type* found = std::get_if<Type>(&content);
    if (!found)
    {
        throw Error(Format("Expected {0}, found {1}", wanted, NameOf(GetKind())));
    }
    return *found;
}

bool JsonValue::Flag() const
{
    return Get<bool>(NameOf(Kind::Flag));
}

int JsonValue::Int() const
{
    const std::int64_t number = Integer();
    // The cast loses what does not fit: 3,000,000,000 would turn into -1,294,967,296, which
    // differs from the original.
    if (number != static_cast<int>(number))
    {
        throw Error("The number is too large");
    }
    return static_cast<int>(number);
}

// Strict about the kind: a value read from `2.0` is refused.
std::int64_t JsonValue::Integer() const
{
    return Get<std::int64_t>(NameOf(Kind::Integer));
}

// Takes both kinds of number; integers beyond 2^53 may be rounded.
double JsonValue::Number() const
{
    return GetKind() == Kind::Integer ? static_cast<double>(Integer())
                                      : Get<double>(NameOf(Kind::Fraction));
}

const std::string& JsonValue::Text() const
{
    return Get<std::string>(NameOf(Kind::Text));
}

const JsonValue::Items& JsonValue::Array() const&
{
    return Get<Items>(NameOf(Kind::Array));
}

JsonValue::Items& JsonValue::Array() &
{
    // The cast only takes back the const that `as_const` added, so the check stays in one place.
    return const_cast<Items&>(std::as_const(*this).Array());
}

const JsonValue::Members& JsonValue::Object() const&
{
    return Get<Members>(NameOf(Kind::Object));
}

JsonValue::Members& JsonValue::Object() &
{
    return const_cast<Members&>(std::as_const(*this).Object());
}

// Goes through the members in order. Throws when this is no object, and returns null only for an
// absent name. The pointer leads into the member list, so adding a member may invalidate it.
const JsonValue* JsonValue::Find(std::string_view name) const&
{
    for (const JsonMember& member : Object())
    {
        if (member.name == name)
        {
            return &member.value;
        }
    }
    return nullptr;
}

JsonValue* JsonValue::Find(std::string_view name) &
{
    return const_cast<JsonValue*>(std::as_const(*this).Find(name));
}

const JsonValue& JsonValue::At(std::string_view name) const&
{
    const JsonValue* found = Find(name);
    if (!found)
    {
        throw Error(Format("\"{0}\" is missing", name));
    }
    return *found;
}

// A known name keeps its position and only gets a new value, so names stay unique; a new one goes
// to the end.
void JsonValue::Set(std::string_view name, JsonValue value)
{
    if (JsonValue* found = Find(name))
    {
        *found = std::move(value);
    }
    else
    {
        Object().push_back({std::string(name), std::move(value)});
    }
}

JsonPlace JsonValue::Place() const
{
    return place;
}

void JsonValue::SetPlace(JsonPlace newPlace)
{
    place = newPlace;
}

JsonError JsonValue::Error(std::string_view reason) const
{
    return ErrorAt(place, reason);
}

JsonValue ParseJson(std::string_view text, std::string_view file)
{
    return JsonReader(text, file).ReadDocument();
}

JsonValue ReadJsonFile(const std::string& path)
{
    // The text is a temporary that lives until parsing is done, and the values keep no view into
    // it.
    return ParseJson(ReadTextFile(path), path);
}

std::string WriteJson(const JsonValue& value, JsonLayout layout)
{
    JsonWriter writer(layout);
    writer.Write(value, 0);
    // A member of a local object is not moved on return by itself; without `std::move` the text
    // would be copied.
    return std::move(writer.text);
}

} // namespace engine
