/*
 * Picks the seed for a test's random numbers: the environment overrides the test's own, and the
 * choice is printed so that a run can be repeated.
 */
#include "tests/support/Chance.h"

#include "engine/core/Random.h"

#include <cstdlib>
#include <iostream>

namespace
{

std::uint32_t SequenceOr(std::uint32_t known)
{
    const char* const wanted = std::getenv("RANDOM_SEQUENCE");
    if (wanted == nullptr)
    {
        return known;
    }
    // Text that does not begin with a number makes stoul throw.
    return wanted == std::string_view("new") ? engine::Random::Unpredictable().Seed()
                                             : static_cast<std::uint32_t>(std::stoul(wanted));
}

} // namespace

std::uint32_t SequenceOfChance(std::uint32_t known)
{
    const std::uint32_t sequence = SequenceOr(known);
    std::cout << "RANDOM_SEQUENCE=" << sequence << " repeats this run\n";
    return sequence;
}

std::uint32_t SequenceOfChance(const std::string& mission)
{
    // "Mission12b" gives 12, as stoul stops at the first other character; without digits the
    // default of 1 holds.
    const std::size_t number = mission.find_first_of("0123456789");
    return number == std::string::npos
               ? SequenceOfChance()
               : SequenceOfChance(static_cast<std::uint32_t>(std::stoul(mission.substr(number))));
}
