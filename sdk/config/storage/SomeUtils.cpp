/*
 * Turns text into the bytes of its UTF-16 units, and such bytes back into UTF-8.
 */
#include "sdk/config/storage/SomeUtils.h"

#include "engine/core/Encoding.h"

#include <stdexcept>

engine::Bytes SomeUtils::GetBytes(const std::string& text)
{
    engine::Bytes bytes;
    for (const char16_t unit : engine::ToUtf16(text))
    {
        // The letter A, 0x0041, becomes 0x41 and then 0x00.
        bytes.push_back(static_cast<std::uint8_t>(unit & 0xFF));
        bytes.push_back(static_cast<std::uint8_t>(unit >> 8));
    }
    return bytes;
}

std::string SomeUtils::GetString(engine::ByteView bytes)
{
    if (bytes.size() % 2 != 0)
    {
        throw std::invalid_argument("UTF-16 text with an odd number of bytes");
    }
    std::u16string units;
    for (std::size_t index = 0; index < bytes.size(); index += 2)
    {
        // The even length keeps index + 1 in range. The shift binds before the or, so 0x41 and
        // 0x00 give 0x0041 again.
        units.push_back(static_cast<char16_t>(bytes[index] | bytes[index + 1] << 8));
    }
    return engine::ToUtf8(units);
}
