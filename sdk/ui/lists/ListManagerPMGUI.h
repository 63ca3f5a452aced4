#pragma once

#include "sdk/ui/lists/BaseListManager.h"
#include "sdk/ui/lists/GridPages.h"

/// Fills a list of the SDK with the objects below its own, in their order there.
class ListManagerPMGUI : public BaseListManager
{
public:
    static void Describe(engine::TypeBuilder<ListManagerPMGUI>& type);

protected:
    ListElement& MakeElement(engine::SceneObject& object) const override;

private:
    const BasePlacementManager& Placement() const override;
};

/// The same with as many of them on each page as fit, in the order of their names.
class GridListManagerPMGUI : public GridPages<ListManagerPMGUI>
{
public:
    static void Describe(engine::TypeBuilder<GridListManagerPMGUI>& type);

    void ClearList() override;
};
