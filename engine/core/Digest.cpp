#include "engine/core/Digest.h"

#include "engine/core/Encoding.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace engine
{
namespace
{

/// The algorithm's 64 constants: the fractions of the sines of 1 to 64.
std::array<std::uint32_t, 64> MakeSines()
{
    std::array<std::uint32_t, 64> sines;
    for (size_t i = 0; i < sines.size(); ++i)
    {
        sines[i] = static_cast<std::uint32_t>(std::fabs(std::sin(i + 1.0)) * 4294967296.0);
    }
    return sines;
}

std::uint32_t ReadWord(const std::uint8_t* bytes)
{
    return static_cast<std::uint32_t>(bytes[0]) | static_cast<std::uint32_t>(bytes[1]) << 8 |
           static_cast<std::uint32_t>(bytes[2]) << 16 | static_cast<std::uint32_t>(bytes[3]) << 24;
}

} // namespace

void Md5::Add(ByteView bytes)
{
    while (!bytes.empty())
    {
        const size_t filled = length % blockSize;
        const size_t count = std::min(bytes.size(), blockSize - filled);
        std::copy_n(bytes.begin(), count, waiting.begin() + filled);
        length += count;
        bytes = bytes.subspan(count);
        if (length % blockSize == 0)
        {
            AddBlock(waiting.data());
        }
    }
}

std::string Md5::Hex() const
{
    // The end: one set bit, zeros up to the last eight bytes of a block, the length in bits.
    Md5 whole = *this;
    const std::uint8_t end = 0x80;
    const std::uint8_t zero = 0;
    whole.Add({&end, 1});
    while (whole.length % blockSize != blockSize - 8)
    {
        whole.Add({&zero, 1});
    }
    Bytes bits;
    for (int i = 0; i < 8; ++i)
    {
        bits.push_back(static_cast<std::uint8_t>(length * 8 >> (8 * i)));
    }
    whole.Add(bits);

    Bytes digest;
    for (const std::uint32_t word : whole.state)
    {
        for (int i = 0; i < 4; ++i)
        {
            digest.push_back(static_cast<std::uint8_t>(word >> (8 * i)));
        }
    }
    return ToHex(digest);
}

void Md5::AddBlock(const std::uint8_t* block)
{
    static const std::array<std::uint32_t, 64> sines = MakeSines();
    static constexpr int turns[4][4] = {
        {7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

    auto [a, b, c, d] = state;
    for (int i = 0; i < 64; ++i)
    {
        std::uint32_t mixed = 0;
        size_t word = 0;
        switch (i / 16)
        {
        case 0:
            mixed = (b & c) | (~b & d);
            word = i;
            break;
        case 1:
            mixed = (d & b) | (~d & c);
            word = (5 * i + 1) % 16;
            break;
        case 2:
            mixed = b ^ c ^ d;
            word = (3 * i + 5) % 16;
            break;
        default:
            mixed = c ^ (b | ~d);
            word = 7 * i % 16;
            break;
        }
        mixed += a + sines[i] + ReadWord(block + 4 * word);
        a = d;
        d = c;
        c = b;
        b += std::rotl(mixed, turns[i / 16][i % 4]);
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

std::string Md5Hex(ByteView bytes)
{
    Md5 digest;
    digest.Add(bytes);
    return digest.Hex();
}

std::string Md5Hex(std::string_view text)
{
    return Md5Hex(AsBytes(text));
}

} // namespace engine
