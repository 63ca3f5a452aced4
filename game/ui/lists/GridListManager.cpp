/*
 * Describes the inherited list settings and the element margin; the paging itself is inherited.
 */
#include "game/ui/lists/GridListManager.h"

#include "engine/core/TypeBuilder.h"

void GridListManager::Describe(engine::TypeBuilder<GridListManager>& type)
{
    type.Base<ListManager>().Field("elementMargin", &GridListManager::elementMargin);
}
