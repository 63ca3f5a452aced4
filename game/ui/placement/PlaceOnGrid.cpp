/*
 * Fills a Grid with measured elements, taken from a field, from the children by name, or from the
 * children in a remotely given order. Each way first gives the grid its size or bounds, then
 * leaves the rest to Fill. The remote order is asked for only after ApplicationInitialization
 * reports that it is done.
 */
#include "game/ui/placement/PlaceOnGrid.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/startup/ApplicationInitialization.h"
#include "sdk/ui/placement/BoundsObject.h"
#include "sdk/ui/placement/Grid.h"

#include <algorithm>

namespace
{

using Elements = std::vector<engine::Ref<BoundsObject>>;

/// All that is measured on an object and below it, in the order of the names.
Elements MeasuredBelow(const engine::Component& parent)
{
    Elements elements = parent.GetComponentsInChildren<BoundsObject>();
    std::stable_sort(elements.begin(), elements.end(), [](const auto& left, const auto& right) {
        // Names are compared as text, so "Button10" comes before "Button2". The stable sort keeps
        // equal names in the order they were found.
        return left->Name() < right->Name();
    });
    return elements;
}

/// The first element says how large the cells are.
void Fill(Grid& grid, const Elements& elements)
{
    if (!elements.empty())
    {
        // The first element sets the cell size even when it is inactive and therefore not added
        // below.
        grid.SetGridCellSize(elements.front()->Bounds());
    }
    for (const engine::Ref<BoundsObject>& element : elements)
    {
        if (element->Object().IsActiveInHierarchy())
        {
            grid.AddElement(element->Object());
        }
    }
}

/// The elements in the order that the publisher wants, where that names each of them.
Elements Reordered(const Elements& elements)
{
    const auto wanted =
        PluginManagerUtil::GetRemoteParamIntArray(RemoteParamName::GAME_MODE_BUTTONS_ORDER);
    if (!wanted.has_value())
    {
        return elements;
    }
    Elements reordered;
    for (const int number : *wanted)
    {
        // The numbers count from 1 and refer to the order by name. Those out of range are skipped
        // here, repeated ones below.
        if (number < 1 || number > static_cast<int>(elements.size()))
        {
            continue;
        }
        const engine::Ref<BoundsObject> element = elements[static_cast<std::size_t>(number - 1)];
        if (std::find(reordered.begin(), reordered.end(), element) == reordered.end())
        {
            reordered.push_back(element);
        }
    }
    // An incomplete order is dropped as a whole, so no element gets lost: for four elements 3, 1,
    // 4, 2 is used, while 3, 1, 1, 9 yields only two and the order by name stays.
    return reordered.size() == elements.size() ? reordered : elements;
}

} // namespace

void PlaceBoundsObjectsOnGrid::Describe(engine::TypeBuilder<PlaceBoundsObjectsOnGrid>& type)
{
    type.Field("bounds", &PlaceBoundsObjectsOnGrid::bounds)
        .Field("boundsObjects", &PlaceBoundsObjectsOnGrid::boundsObjects);
}

void PlaceBoundsObjectsOnGrid::OnFirstFrame()
{
    // With no elements, or an empty first entry, there is no cell size to take, and the grid is
    // left as it is.
    if (boundsObjects.empty() || boundsObjects.front() == nullptr)
    {
        return;
    }
    const engine::Ref<Grid> grid = GetComponent<Grid>();
    grid->SetSize({bounds.size.x, bounds.size.y});
    Fill(*grid, boundsObjects);
}

void PlaceChildrenOnGrid::OnFirstFrame()
{
    const engine::Ref<Grid> grid = GetComponent<Grid>();
    const Elements elements = MeasuredBelow(*this);
    const engine::Vector3 size = GetComponent<engine::BoxCollider>()->Size();
    grid->SetSize({size.x, size.y});
    Fill(*grid, elements);
}

void PlaceChildrenReorderedOnGrid::OnFirstFrame()
{
    ApplicationInitialization::WhenInitialized(this, &PlaceChildrenReorderedOnGrid::SetupGrid);
}

void PlaceChildrenReorderedOnGrid::SetupGrid()
{
    const engine::Ref<Grid> grid = GetComponent<Grid>();
    const engine::Ref<BoundsObject> area = GetComponent<BoundsObject>();
    Elements elements = MeasuredBelow(*this);
    // The area lies on this same object, so MeasuredBelow finds it too. Left in, it would be laid
    // out as one of its own elements and could shift the numbers that Reordered relies on.
    std::erase(elements, area);
    grid->SetGridBounds(area->Bounds());
    Fill(*grid, Reordered(elements));
}
