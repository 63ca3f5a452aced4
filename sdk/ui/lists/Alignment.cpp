#include "sdk/ui/lists/Alignment.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<Alignment>& type)
{
    type.Value("Horizontal", Alignment::Horizontal).Value("Vertical", Alignment::Vertical);
}

void Describe(engine::TypeBuilder<Direction>& type)
{
    type.Value("Decreasing", Direction::Decreasing).Value("Increasing", Direction::Increasing);
}
