#include "framework/json/JsonParser.h"

#include "engine/core/Encoding.h"
#include "engine/core/Text.h"
#include "framework/json/JsonText.h"
#include "framework/log/Log.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace Stavix
{
namespace
{

bool IsBlank(char character)
{
    return character == ' ' || (character >= '\t' && character <= '\r');
}

/// Ends a value, and maybe the list or object that it stands in.
bool IsSeparator(char character)
{
    return character == ',' || character == '}' || character == ']';
}

class Parser
{
public:
    explicit Parser(std::string_view json) : text(json) {}

    PropertyTreePtr ParseDocument()
    {
        SkipBlanks();
        if (!IsAtEnd() && (text[at] == '{' || text[at] == '['))
        {
            return ParseNested();
        }
        auto tree = std::make_shared<PropertyTree>(); // members without braces are fine too
        ParseMembers(*tree, false);
        return tree;
    }

private:
    PropertyTreePtr ParseNested()
    {
        if (++level > JsonParser::deepestLevel)
        {
            throw InvalidJsonFormatException(
                engine::Format("JSON error at '{0}' '{1}': More than {2} levels are nested.", at,
                               Surroundings(), JsonParser::deepestLevel));
        }
        auto tree = std::make_shared<PropertyTree>();
        const bool isArray = text[at++] == '[';
        ParseMembers(*tree, isArray);
        --level;
        return tree;
    }

    /// Reads up to and with the bracket that closes the tree, or to the end of the text.
    void ParseMembers(PropertyTree& tree, bool isArray)
    {
        std::size_t index = 0;
        for (SkipBlanks(); !IsAtEnd(); SkipBlanks())
        {
            if (text[at] == '}' || text[at] == ']')
            {
                tree.HasSequentialLayout = text[at++] == ']';
                return;
            }
            if (text[at] == ',')
            {
                ++at;
                ++index;
                continue;
            }
            const std::optional<std::string> key = isArray ? std::to_string(index) : ParseKey();
            if (key)
            {
                ParseValue(tree, *key);
            }
        }
    }

    /// Reads a key and its colon; none when the text ends there.
    std::optional<std::string> ParseKey()
    {
        if (text[at] == ':')
        {
            throw InvalidJsonFormatException(engine::Format(
                "JSON error at '{0}' '{1}': Read a ':' character, but there is no key before it.",
                at, Surroundings()));
        }
        if (text[at] != '"')
        {
            RefuseCharacter();
        }
        std::optional<std::string> key = ParseQuoted();
        SkipBlanks();
        if (IsAtEnd())
        {
            return std::nullopt;
        }
        if (text[at] != ':')
        {
            RefuseCharacter();
        }
        ++at;
        return key;
    }

    void ParseValue(PropertyTree& tree, const std::string& key)
    {
        SkipBlanks();
        if (IsAtEnd() || IsSeparator(text[at]))
        {
            return;
        }
        if (text[at] == '{' || text[at] == '[')
        {
            Add(tree, key, ParseNested());
            return;
        }

        PropertyPtr property;
        if (text[at] == '"')
        {
            std::optional<std::string> value = ParseQuoted();
            SkipBlanks();
            if (!IsAtEnd() && !IsSeparator(text[at]))
            {
                RefuseQuote();
            }
            property = std::make_shared<JsonProperty>(std::move(value).value_or(""));
        }
        else
        {
            property = ParseUnquoted();
        }
        if (!IsAtEnd()) // else the value may be cut off
        {
            Add(tree, key, std::move(property));
        }
    }

    /// Reads a number or a word. What follows after white space has no meaning.
    PropertyPtr ParseUnquoted()
    {
        const std::size_t start = at;
        while (!IsAtEnd() && !IsBlank(text[at]) && !IsSeparator(text[at]))
        {
            RefuseStructure();
            ++at;
        }
        const std::string_view value = text.substr(start, at - start);
        while (!IsAtEnd() && !IsSeparator(text[at]))
        {
            RefuseStructure();
            ++at;
        }
        return std::make_shared<JsonProperty>(std::string(value), TypeOfUnquoted(value));
    }

    static JsonObjectType TypeOfUnquoted(std::string_view value)
    {
        if (JsonText::IsValidNumber(value))
        {
            return JsonObjectType::Number;
        }
        if (value == "true" || value == "false")
        {
            return JsonObjectType::Boolean;
        }
        if (value == "null")
        {
            return JsonObjectType::Null;
        }
        Log::ErrorFormat("The value {0} is not a proper unescaped value in JSON. This will throw "
                         "exceptions in future updates",
                         value);
        return JsonObjectType::String;
    }

    /// Reads a text and its quotes; none when the second one is missing.
    std::optional<std::string> ParseQuoted()
    {
        std::string value;
        for (++at; !IsAtEnd(); ++at)
        {
            const std::size_t end = std::min(text.find_first_of("\"\\", at), text.size());
            value += text.substr(at, end - at);
            at = end;
            if (IsAtEnd())
            {
                break;
            }
            if (text[at] == '"')
            {
                ++at;
                return value;
            }
            ++at;
            if (!IsAtEnd())
            {
                AppendUnescaped(value);
            }
        }
        return std::nullopt;
    }

    /// Stands on the character after a backslash, and on the last one of its escape afterwards.
    void AppendUnescaped(std::string& value)
    {
        constexpr std::string_view letters = "\"\\/bfnrt";
        constexpr std::string_view meanings = "\"\\/\b\f\n\r\t";
        const std::size_t known = letters.find(text[at]);
        if (known != letters.npos)
        {
            value += meanings[known];
        }
        else if (text[at] == 'u')
        {
            AppendUnicode(value);
        }
        else
        {
            throw InvalidJsonFormatException(engine::Format(
                "The incoming character '{0}' ({1}) is not a valid escaped character!", text[at],
                static_cast<int>(static_cast<unsigned char>(text[at]))));
        }
    }

    /// Characters beyond 16 bits are written as two escapes that belong together.
    void AppendUnicode(std::string& value)
    {
        std::u16string units;
        units += ParseUnicodeDigits();
        const bool isFirstOfTwo = units[0] >= 0xD800 && units[0] < 0xDC00;
        if (isFirstOfTwo && text.substr(at + 1, 2) == "\\u")
        {
            at += 2;
            units += ParseUnicodeDigits();
        }
        value += engine::ToUtf8(units);
    }

    char16_t ParseUnicodeDigits()
    {
        const std::string_view digits = text.substr(at + 1, 4);
        std::uint16_t unit = 0;
        const char* const end = digits.data() + digits.size();
        if (digits.size() < 4 || std::from_chars(digits.data(), end, unit, 16).ptr != end)
        {
            throw InvalidJsonFormatException(engine::Format(
                "The incoming unicode sequence '0x{0}' can not be parsed to an integer!", digits));
        }
        at += 4;
        return unit;
    }

    template <class Item>
    static void Add(PropertyTree& tree, const std::string& key, Item item)
    {
        if (!tree.TryAdd(key, std::move(item)))
        {
            throw InvalidJsonFormatException(
                engine::Format("The key '{0}' stands twice in the same object.", key));
        }
    }

    void RefuseStructure() const
    {
        if (text[at] == '"')
        {
            RefuseQuote();
        }
        if (text[at] == '{' || text[at] == '[' || text[at] == ':')
        {
            RefuseCharacter();
        }
    }

    [[noreturn]] void RefuseQuote() const
    {
        throw InvalidJsonFormatException(engine::Format(
            "JSON error at '{0}' '{1}': Read a '\"' character, but currently parsing "
            "unenquoted value, this is not allowed!",
            at, Surroundings()));
    }

    [[noreturn]] void RefuseCharacter() const
    {
        throw InvalidJsonFormatException(engine::Format(
            "JSON error at '{0}' '{2}': Read a '{1}' character, but because currently not parsing "
            "neither key, nor value, this is not allowed.",
            at, text[at], Surroundings()));
    }

    /// The text around the present place, for messages.
    std::string_view Surroundings() const
    {
        constexpr std::size_t before = 10;
        constexpr std::size_t length = 30;
        return text.substr(at - std::min(at, before), length);
    }

    void SkipBlanks()
    {
        while (!IsAtEnd() && IsBlank(text[at]))
        {
            ++at;
        }
    }

    bool IsAtEnd() const { return at >= text.size(); }

    std::string_view text;
    std::size_t at = 0;
    int level = 0;
};

void AppendProperty(std::string& json, const TextProperty& property)
{
    const auto* read = dynamic_cast<const JsonProperty*>(&property);
    const std::string& value = property.Value();
    // A patch may have put a text where a number was.
    const bool isLiteral =
        read != nullptr && read->ObjectType() != JsonObjectType::String &&
        (value == "true" || value == "false" || value == "null" || JsonText::IsValidNumber(value));
    if (isLiteral)
    {
        json += value;
    }
    else
    {
        JsonText::AppendQuoted(json, value);
    }
}

} // namespace

PropertyTreePtr JsonParser::ParseJsonToPropertyTree(std::string_view json)
{
    return Parser(json).ParseDocument();
}

std::string JsonParser::GetJsonFromPropertyTree(const PropertyTree& tree)
{
    std::string json;
    AppendPropertyTree(json, tree);
    return json;
}

void JsonParser::AppendPropertyTree(std::string& json, const PropertyTree& tree)
{
    const bool isArray = tree.HasSequentialLayout;
    char separator = isArray ? '[' : '{';
    const auto begin = [&](const std::string& key) {
        json += separator;
        separator = ',';
        if (!isArray)
        {
            JsonText::AppendQuoted(json, key);
            json += ':';
        }
    };
    for (const auto& [key, property] : tree.Properties())
    {
        begin(key);
        AppendProperty(json, *property);
    }
    for (const auto& [key, child] : tree.PropertyTrees())
    {
        begin(key);
        AppendPropertyTree(json, *child);
    }
    if (separator != ',')
    {
        json += separator;
    }
    json += isArray ? ']' : '}';
}

} // namespace Stavix
