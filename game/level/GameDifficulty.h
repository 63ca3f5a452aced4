#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// How hard the levels are. The names stand in resource paths and stored keys.
enum class GameDifficulty : std::int32_t
{
    Normal = 0,
    Kids = 1,
    Fun = 2,
    Baby = 3
};

void Describe(engine::TypeBuilder<GameDifficulty>& type);
