#pragma once

#include "engine/core/Random.h"

#include <vector>

/// Gives chosen places in the asked range, 0 its start and 1 its end, over and over.
class ScriptedRandom : public engine::Random
{
public:
    explicit ScriptedRandom(std::vector<double> chosenPlaces)
        : Random(0),
          places(std::move(chosenPlaces))
    {
    }

protected:
    std::uint32_t Next() override
    {
        return static_cast<std::uint32_t>(places.at(next++ % places.size()) * 4294967295.0);
    }

private:
    std::vector<double> places;
    size_t next = 0;
};
