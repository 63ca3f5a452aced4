/*
 * Gives the type builder a text name for each of the four difficulty values.
 */
#include "game/level/GameDifficulty.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<GameDifficulty>& type)
{
    type.Value("Normal", GameDifficulty::Normal)
        .Value("Kids", GameDifficulty::Kids)
        .Value("Fun", GameDifficulty::Fun)
        .Value("Baby", GameDifficulty::Baby);
}
