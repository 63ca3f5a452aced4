/*
 * Registers the kinds of play with their names, so that they can be listed and turned into text.
 */
#include "game/level/GameplayType.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<GameplayType>& type)
{
    type.Value("SinglePlayer", GameplayType::SinglePlayer)
        .Value("AsyncMultiplayer", GameplayType::AsyncMultiplayer)
        .Value("AsyncMultiplayerTournament", GameplayType::AsyncMultiplayerTournament);
}
