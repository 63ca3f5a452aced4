#include "tests/support/Chance.h"

#include "engine/core/Random.h"

#include <cstdlib>
#include <iostream>

std::uint32_t SequenceOfChance(std::uint32_t known)
{
    const char* const setting = std::getenv("RANDOM_SEQUENCE");
    const std::string wanted = setting != nullptr ? setting : "";
    const std::uint32_t sequence = wanted.empty() ? known
                                   : wanted == "new"
                                       ? engine::Random::Unpredictable().Seed()
                                       : static_cast<std::uint32_t>(std::stoul(wanted));
    std::cout << "RANDOM_SEQUENCE=" << sequence << " repeats this run\n";
    return sequence;
}

std::uint32_t SequenceOfChance(const std::string& mission)
{
    const std::size_t number = mission.find_first_of("0123456789");
    return number == std::string::npos
               ? SequenceOfChance()
               : SequenceOfChance(static_cast<std::uint32_t>(std::stoul(mission.substr(number))));
}
