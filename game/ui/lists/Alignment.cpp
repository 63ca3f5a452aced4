/*
 * Gives both alignments the names their type description uses.
 */
#include "game/ui/lists/Alignment.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<Alignment>& type)
{
    type.Value("Horizontal", Alignment::Horizontal).Value("Vertical", Alignment::Vertical);
}
