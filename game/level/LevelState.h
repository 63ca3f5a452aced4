#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// What the player has reached in a level.
enum class LevelState : std::int32_t
{
    Locked = 0,
    Unlocked = 1,
    Gold = 2 ///< won with three stars
};

void Describe(engine::TypeBuilder<LevelState>& type);
