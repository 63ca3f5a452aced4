#include "engine/core/Encoding.h"

#include "engine/core/Text.h"

#include <array>

namespace engine
{
namespace
{

constexpr char32_t replacement = 0xFFFD;
constexpr std::string_view base64Letters =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

bool IsSurrogate(char32_t letter)
{
    return letter >= 0xD800 && letter <= 0xDFFF;
}

/// Reads one letter and moves `at` behind it; a wrong byte costs one byte.
char32_t NextLetter(std::string_view text, size_t& at)
{
    const auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80)
    {
        return first;
    }
    const int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || at + following > text.size())
    {
        return replacement;
    }
    char32_t letter = first & (0x3F >> following);
    for (int i = 0; i < following; ++i)
    {
        const auto next = static_cast<unsigned char>(text[at + i]);
        if ((next & 0xC0) != 0x80)
        {
            return replacement;
        }
        letter = letter << 6 | (next & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    if (letter < smallest[following] || letter > 0x10FFFF || IsSurrogate(letter))
    {
        return replacement;
    }
    at += following;
    return letter;
}

void Append(std::string& text, char32_t letter)
{
    if (letter > 0x10FFFF || IsSurrogate(letter))
    {
        letter = replacement;
    }
    if (letter < 0x80)
    {
        text += static_cast<char>(letter);
        return;
    }
    const int following = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    constexpr unsigned char firstByte[] = {0, 0xC0, 0xE0, 0xF0};
    text += static_cast<char>(firstByte[following] | letter >> (6 * following));
    for (int i = following - 1; i >= 0; --i)
    {
        text += static_cast<char>(0x80 | (letter >> (6 * i) & 0x3F));
    }
}

int HexValue(char c)
{
    const size_t at = std::string_view("0123456789abcdef").find(static_cast<char>(c | 0x20));
    return c < '0' || at == std::string_view::npos ? -1 : static_cast<int>(at);
}

} // namespace

std::u32string ToUtf32(std::string_view text)
{
    std::u32string letters;
    letters.reserve(text.size());
    for (size_t at = 0; at < text.size();)
    {
        letters += NextLetter(text, at);
    }
    return letters;
}

std::u16string ToUtf16(std::string_view text)
{
    std::u16string units;
    units.reserve(text.size());
    for (size_t at = 0; at < text.size();)
    {
        const char32_t letter = NextLetter(text, at);
        if (letter < 0x10000)
        {
            units += static_cast<char16_t>(letter);
            continue;
        }
        units += static_cast<char16_t>(0xD800 + ((letter - 0x10000) >> 10));
        units += static_cast<char16_t>(0xDC00 + ((letter - 0x10000) & 0x3FF));
    }
    return units;
}

std::string ToUtf8(std::u16string_view units)
{
    std::string text;
    text.reserve(units.size());
    for (size_t i = 0; i < units.size(); ++i)
    {
        const bool isPair = (units[i] & 0xFC00) == 0xD800 && i + 1 < units.size() &&
                            (units[i + 1] & 0xFC00) == 0xDC00;
        if (isPair)
        {
            Append(text, 0x10000 + ((units[i] & 0x3FF) << 10) + (units[i + 1] & 0x3FF));
            ++i;
        }
        else
        {
            Append(text, units[i]);
        }
    }
    return text;
}

std::string ToUtf8(std::u32string_view letters)
{
    std::string text;
    text.reserve(letters.size());
    for (const char32_t letter : letters)
    {
        Append(text, letter);
    }
    return text;
}

size_t Utf16Length(std::string_view text)
{
    return ToUtf16(text).size();
}

std::string ToBase64(ByteView bytes)
{
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3)
    {
        const size_t count = std::min<size_t>(3, bytes.size() - i);
        const std::uint32_t group =
            bytes[i] << 16 | (count > 1 ? bytes[i + 1] << 8 : 0) | (count > 2 ? bytes[i + 2] : 0);
        text += base64Letters[group >> 18];
        text += base64Letters[group >> 12 & 63];
        text += count > 1 ? base64Letters[group >> 6 & 63] : '=';
        text += count > 2 ? base64Letters[group & 63] : '=';
    }
    return text;
}

std::optional<Bytes> FromBase64(std::string_view text)
{
    static const std::array<std::int8_t, 256> values = [] {
        std::array<std::int8_t, 256> table;
        table.fill(-1);
        for (size_t i = 0; i < base64Letters.size(); ++i)
        {
            table[static_cast<unsigned char>(base64Letters[i])] = static_cast<std::int8_t>(i);
        }
        return table;
    }();

    if (text.size() % 4 != 0)
    {
        return std::nullopt;
    }
    const size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    Bytes bytes;
    bytes.reserve(text.size() / 4 * 3);
    std::uint32_t group = 0;
    for (size_t i = 0; i < text.size(); ++i)
    {
        const bool isPadding = i >= text.size() - padding;
        const int value = isPadding ? 0 : values[static_cast<unsigned char>(text[i])];
        if (value < 0)
        {
            return std::nullopt;
        }
        group = group << 6 | static_cast<std::uint32_t>(value);
        if (i % 4 == 3)
        {
            bytes.push_back(static_cast<std::uint8_t>(group >> 16));
            bytes.push_back(static_cast<std::uint8_t>(group >> 8));
            bytes.push_back(static_cast<std::uint8_t>(group));
            group = 0;
        }
    }
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string EscapeUrl(std::string_view text)
{
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string escaped;
    for (const char c : text)
    {
        const auto byte = static_cast<unsigned char>(c);
        const bool isLetter = (byte | 0x20) >= 'a' && (byte | 0x20) <= 'z';
        if (isLetter || IsDigit(c) || std::string_view("-_.~").find(c) != std::string_view::npos)
        {
            escaped += c;
            continue;
        }
        escaped += '%';
        escaped += digits[byte >> 4];
        escaped += digits[byte & 15];
    }
    return escaped;
}

std::string UnescapeUrl(std::string_view text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i)
    {
        const int high = text[i] == '%' && i + 2 < text.size() ? HexValue(text[i + 1]) : -1;
        const int low = high >= 0 ? HexValue(text[i + 2]) : -1;
        if (low < 0)
        {
            plain += text[i];
            continue;
        }
        plain += static_cast<char>(high << 4 | low);
        i += 2;
    }
    return plain;
}

std::string ToHex(ByteView bytes)
{
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const std::uint8_t byte : bytes)
    {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

} // namespace engine
