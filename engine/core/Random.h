#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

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

    std::uint32_t Seed() const
    {
        return seed;
    }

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

/// Gives chosen places in the asked range, 0 its start and 1 its end, over and over, for tests.
class ScriptedRandom : public Random
{
public:
    explicit ScriptedRandom(std::vector<double> places);

protected:
    std::uint32_t Next() override;

private:
    std::vector<double> places;
    std::size_t next = 0;
};

} // namespace engine
