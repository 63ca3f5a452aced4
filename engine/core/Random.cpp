/*
 * Draws numbers from a 64-bit state that Next advances and mixes; the other methods map its 32
 * bits onto a range.
 */
#include "engine/core/Random.h"

#include <sys/random.h>

#include <chrono>

namespace engine
{

Random::Random(std::uint32_t seedNumber) : seed(seedNumber), state(seedNumber) {}

Random Random::Unpredictable()
{
    std::uint32_t seed = 0;
    if (getrandom(&seed, sizeof seed, 0) != sizeof seed)
    {
        seed =
            static_cast<std::uint32_t>(std::chrono::steady_clock::now().time_since_epoch().count());
    }
    return Random(seed);
}

int Random::Int(int first, int end)
{
    return end <= first ? first : IntUpTo(first, end - 1);
}

int Random::IntUpTo(int first, int last)
{
    if (last <= first)
    {
        return first;
    }
    // The full range of int has 2^32 values, which 32 bits cannot hold.
    const std::uint64_t count = std::int64_t(last) - first + 1;
    // Multiply and shift: with a count of 6, a draw of 0x80000000 gives 3.
    return static_cast<int>(first + static_cast<std::int64_t>(Next() * count >> 32));
}

float Random::Float(float a, float b)
{
    // Dividing by 2^32 - 1 lets the largest draw reach b.
    const double place = Next() / 4294967295.0;
    return static_cast<float>(a + (double(b) - a) * place);
}

float Random::Fraction()
{
    constexpr int bitsOfFloat = 24;
    // A float holds 24 bits exactly; with more, the largest draws would round up to 1.
    return static_cast<float>(Next() >> (32 - bitsOfFloat)) / (1 << bitsOfFloat);
}

std::uint32_t Random::Next()
{
    // SplitMix64
    state += 0x9E3779B97F4A7C15;
    std::uint64_t mixed = state;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return static_cast<std::uint32_t>((mixed ^ mixed >> 31) >> 32);
}

} // namespace engine
