/*
 * Makes random 16-byte identifiers and converts them to and from text. Parse takes the expected
 * length from ToText, and both must agree on hyphens at positions 8, 13, 18 and 23. New reports
 * failure by throwing, Parse by returning no value.
 */
#include "engine/core/Guid.h"

#include "engine/core/Encoding.h"

#include <sys/random.h>

#include <charconv>
#include <system_error>

namespace engine
{

Guid Guid::New()
{
    Guid guid;
    if (getrandom(guid.bytes.data(), guid.bytes.size(), 0) != ssize_t(guid.bytes.size()))
    {
        throw std::system_error(errno, std::generic_category(), "No random numbers");
    }
    guid.bytes[6] = (guid.bytes[6] & 0x0F) | 0x40; // kind 4: random
    guid.bytes[8] = (guid.bytes[8] & 0x3F) | 0x80;
    return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text)
{
    Guid guid;
    if (text.size() != ToText(guid).size())
    {
        return std::nullopt;
    }
    size_t at = 0;
    for (std::uint8_t& byte : guid.bytes)
    {
        const bool isGroupEnd = at == 8 || at == 13 || at == 18 || at == 23;
        if (isGroupEnd && text[at++] != '-')
        {
            return std::nullopt;
        }
        const char* end = text.data() + at + 2;
        // Reading stops at the first character that is no hexadecimal digit, so the comparison
        // with end rejects "4g" as well as "g4".
        if (std::from_chars(text.data() + at, end, byte, 16).ptr != end)
        {
            return std::nullopt;
        }
        at += 2;
    }
    return guid;
}

std::string ToText(const Guid& guid)
{
    std::string text = ToHex(guid.bytes);
    for (const size_t groupEnd : {8, 13, 18, 23})
    {
        // The positions must ascend, since each one already counts the hyphens inserted before it.
        text.insert(groupEnd, 1, '-');
    }
    return text;
}

} // namespace engine
