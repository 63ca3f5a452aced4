#pragma once

#include <cstdint>

namespace engine
{

/// Source of random numbers; the same seed gives the same numbers.
class Random
{
public:
    explicit Random(std::uint32_t seed);
    virtual ~Random() = default;

    /// A source whose numbers nobody can foresee.
    static Random Unpredictable();

    std::uint32_t Seed() const { return seed; }

    /// From `first` up to but without `end`; `first` when there is nothing between.
    int Int(int first, int end);

    /// From `first` to `last`, both possible.
    int IntUpTo(int first, int last);

    /// Between two values, both possible.
    float Float(float a, float b);

    /// From 0 up to but without 1.
    float Fraction();

protected:
    virtual std::uint32_t Next();

private:
    std::uint32_t seed;
    std::uint64_t state;
};

} // namespace engine
