#include "framework/json/JsonText.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <array>
#include <iterator>

namespace Stavix::JsonText
{
namespace
{

constexpr std::string_view hexDigits = "0123456789abcdef";

/// Characters beyond ASCII that cannot be seen or change how others look, first and last of each
/// range, in order.
constexpr struct
{
    char32_t first;
    char32_t last;
} escapedRanges[] = {
    {0x0080, 0x009F}, {0x00AD, 0x00AD}, {0x0600, 0x0604}, {0x070F, 0x070F}, {0x17B4, 0x17B5},
    {0x200C, 0x200F}, {0x2028, 0x202F}, {0x2060, 0x206F}, {0xFEFF, 0xFEFF}, {0xFFF0, 0xFFFF},
};

/// ASCII characters that stand for themselves.
constexpr std::array<bool, 256> isPlain = [] {
    std::array<bool, 256> table{};
    for (int character = 0x20; character < 0x7F; ++character)
    {
        table[static_cast<std::size_t>(character)] = character != '"' && character != '\\';
    }
    return table;
}();

bool IsPlain(char character)
{
    return isPlain[static_cast<unsigned char>(character)];
}

bool IsEscaped(char32_t character)
{
    const auto range = std::lower_bound(
        std::begin(escapedRanges), std::end(escapedRanges), character,
        [](const auto& candidate, char32_t wanted) { return candidate.last < wanted; });
    return range != std::end(escapedRanges) && character >= range->first;
}

void AppendUnicodeEscape(std::string& json, char32_t character)
{
    json += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4)
    {
        json += hexDigits[character >> shift & 0xF];
    }
}

/// Appends the character beyond ASCII that a text begins with; returns its length in bytes.
std::size_t AppendWideCharacter(std::string& json, std::string_view text)
{
    const auto byte = [&](std::size_t index) {
        return static_cast<char32_t>(static_cast<unsigned char>(text[index]));
    };
    const auto isFollowedBy = [&](std::size_t count) {
        return text.size() > count &&
               std::all_of(text.begin() + 1, text.begin() + 1 + static_cast<std::ptrdiff_t>(count),
                           [](char next) { return (next & 0xC0) == 0x80; });
    };
    std::size_t length = 1; // also for what is no character: it must not swallow a quote
    char32_t character = 0;
    if (byte(0) >= 0xE0 && byte(0) < 0xF0 && isFollowedBy(2))
    {
        length = 3;
        character = (byte(0) & 0x0F) << 12 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F);
    }
    else if (byte(0) >= 0xC0 && byte(0) < 0xE0 && isFollowedBy(1))
    {
        length = 2;
        character = (byte(0) & 0x1F) << 6 | (byte(1) & 0x3F);
    }
    if (IsEscaped(character))
    {
        AppendUnicodeEscape(json, character);
    }
    else
    {
        json += text.substr(0, length);
    }
    return length;
}

void AppendAsciiEscape(std::string& json, char character)
{
    constexpr std::string_view escaped = "\b\t\n\f\r\"\\";
    constexpr std::string_view letters = "btnfr\"\\";
    const std::size_t known = escaped.find(character);
    if (known != escaped.npos)
    {
        json += '\\';
        json += letters[known];
    }
    else
    {
        AppendUnicodeEscape(json, static_cast<unsigned char>(character));
    }
}

} // namespace

bool IsValidNumber(std::string_view text)
{
    std::size_t at = 0;
    const auto skipDigits = [&] {
        const std::size_t start = at;
        while (at < text.size() && engine::IsDigit(text[at]))
        {
            ++at;
        }
        return at > start;
    };
    const auto skip = [&](std::string_view characters) {
        const bool isThere = at < text.size() && characters.find(text[at]) != characters.npos;
        at += isThere ? 1 : 0;
        return isThere;
    };

    skip("-");
    if (!skip("0") && !skipDigits())
    {
        return false;
    }
    if (skip(".") && !skipDigits())
    {
        return false;
    }
    if (skip("eE"))
    {
        skip("+-");
        if (!skipDigits())
        {
            return false;
        }
    }
    return at == text.size();
}

void AppendEscaped(std::string& json, std::string_view text)
{
    while (!text.empty())
    {
        const std::size_t plain = static_cast<std::size_t>(
            std::find_if_not(text.begin(), text.end(), &IsPlain) - text.begin());
        json += text.substr(0, plain);
        text.remove_prefix(plain);
        if (text.empty())
        {
            return;
        }
        if (static_cast<unsigned char>(text.front()) < 0x80)
        {
            AppendAsciiEscape(json, text.front());
            text.remove_prefix(1);
        }
        else
        {
            text.remove_prefix(AppendWideCharacter(json, text));
        }
    }
}

void AppendQuoted(std::string& json, std::string_view text)
{
    json += '"';
    AppendEscaped(json, text);
    json += '"';
}

std::string PrettyPrint(std::string_view json)
{
    std::string pretty;
    std::size_t indent = 0;
    const auto breakLine = [&] {
        pretty += '\n';
        pretty.append(indent, '\t');
    };

    bool isInString = false;
    bool isEscaped = false;
    for (const char character : json)
    {
        if (isInString)
        {
            pretty += character;
            isInString = character != '"' || isEscaped;
            isEscaped = character == '\\' && !isEscaped;
            continue;
        }
        if (character == '}' || character == ']')
        {
            indent -= indent > 0 ? 1 : 0;
            breakLine();
        }
        pretty += character;
        if (character == '{' || character == '[')
        {
            ++indent;
            breakLine();
        }
        else if (character == ',')
        {
            breakLine();
        }
        else if (character == ':')
        {
            pretty += ' ';
        }
        isInString = character == '"';
    }
    return pretty;
}

} // namespace Stavix::JsonText
