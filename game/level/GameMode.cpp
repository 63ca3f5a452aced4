/*
 * Registers both game modes, so that code can list and name them.
 */
#include "game/level/GameMode.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<GameMode>& type)
{
    type.Value("Quarnel", GameMode::Quarnel).Value("Sandbox", GameMode::Sandbox);
}
