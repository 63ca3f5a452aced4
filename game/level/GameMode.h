#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// The game modes. The names stand in resource paths and in the keys of stored documents.
enum class GameMode : std::int32_t
{
    Quarnel = 82, ///< the mission campaign
    Sandbox = 83  ///< free roam
};

void Describe(engine::TypeBuilder<GameMode>& type);
