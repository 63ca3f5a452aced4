#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// Whom the player plays against.
enum class GameplayType : std::int32_t
{
    SinglePlayer = 0,
    AsyncMultiplayer = 1, ///< the recorded runs of others
    AsyncMultiplayerTournament = 2
};

void Describe(engine::TypeBuilder<GameplayType>& type);
