/*
 * Registers the three level states by name for the engine's type description.
 */
#include "game/level/LevelState.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<LevelState>& type)
{
    type.Value("Locked", LevelState::Locked)
        .Value("Unlocked", LevelState::Unlocked)
        .Value("Gold", LevelState::Gold);
}
