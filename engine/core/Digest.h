#pragma once

#include "engine/core/Bytes.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine
{

/// MD5 digest of data that comes in pieces. It names and compares files; it protects nothing.
class Md5
{
public:
    void Add(ByteView bytes);

    /// The digest of all that was added, as 32 lower-case hexadecimal digits.
    std::string Hex() const;

private:
    static constexpr size_t blockSize = 64;

    void AddBlock(const std::uint8_t* block);

    std::array<std::uint32_t, 4> state{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    std::array<std::uint8_t, blockSize> waiting{}; ///< the start of an unfinished block
    std::uint64_t length = 0;                      ///< bytes added so far
};

std::string Md5Hex(ByteView bytes);
std::string Md5Hex(std::string_view text);

} // namespace engine
