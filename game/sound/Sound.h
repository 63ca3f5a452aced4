#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// The sounds of the interface and of events.
enum class Sound : std::int32_t
{
    Default = 0,
    Button = 1,
    Proximity = 2,
    Star1 = 3,
    Star2 = 4,
    Star3 = 5,
    Star4 = 6,
    Fail = 7,
    Highscore = 8,
    Unlock = 9,
    EngineStart = 10,
    EngineStop = 11,
    Bong = 12,
    Lowscore = 13,
    MineExplode = 14,
    Vroom = 15,
    Chapter_unlock = 16
};
void Describe(engine::TypeBuilder<Sound>& type);

/// The resource of a sound; empty when it has none.
const char* PathOf(Sound sound);
