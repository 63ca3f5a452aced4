/*
 * Supplies the SDK's element type and placement manager to the shared list managers, and a paged
 * variant that makes new pages after each clearing.
 */
#include "sdk/ui/lists/ListManagerPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/ui/lists/ListElementPMGUI.h"
#include "sdk/ui/placement/PlacementManagerPMGUI.h"

void ListManagerPMGUI::Describe(engine::TypeBuilder<ListManagerPMGUI>& type)
{
    type.Base<BaseListManager>();
}

void GridListManagerPMGUI::Describe(engine::TypeBuilder<GridListManagerPMGUI>& type)
{
    type.Base<ListManagerPMGUI>().Field("elementMargin", &GridListManagerPMGUI::elementMargin);
}

void GridListManagerPMGUI::ClearList()
{
    // Bypasses the GridPages version, which would empty the pages and keep them for reuse; with
    // grids empty, the next filling creates its pages from grid1 on.
    ListManagerPMGUI::ClearList();
    grids.clear(); // the list destroys them, with all that lies on them
}

ListElement& ListManagerPMGUI::MakeElement(engine::SceneObject& object) const
{
    return object.AddComponent<ListElementPMGUI>();
}

const BasePlacementManager& ListManagerPMGUI::Placement() const
{
    return PlacementManagerPMGUI::Instance();
}
