/*
 * Works out how many cells fit an area and puts added objects into them in order. The setters for
 * the area and the cell size recount columns and rows; a change to `elementMargin` counts from the
 * next such call. An element's number is its place in `boundElements`, which decides its slot.
 */
#include "sdk/ui/placement/Grid.h"

#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/placement/BoundsObject.h"

#include <algorithm>

using engine::Vector3;

void Grid::Describe(engine::TypeBuilder<Grid>& type)
{
    type.FormerName("GridPMGUI")
        .Field("elementMargin", &Grid::elementMargin)
        .Field("depthElementOffset", &Grid::depthElementOffset);
}

void Grid::SetGridBounds(const engine::Bounds& bounds)
{
    gridMaxBounds = bounds;
    CalculateGridSlots();
}

void Grid::SetSize(const engine::Vector2& size)
{
    SetGridBounds({Transform().Position(), {size.x, size.y, 0.0f}});
}

void Grid::SetGridCellSize(const engine::Bounds& size)
{
    gridCellSize = size;
    CalculateGridSlots();
}

void Grid::CalculateGridSlots()
{
    if (gridCellSize.IsEmpty())
    {
        // Without a cell size the earlier counts stay; they start at zero, which means no
        // capacity.
        return;
    }
    const auto fit = [](float room, float cell) {
        // A part of a cell does not count: room 10 and cell 3 give 3. A cell of zero width gives
        // none instead of a division by zero.
        return cell > 0.0f ? std::max(engine::TruncateToInt(room / cell), 0) : 0;
    };
    const engine::Vector2 cell = CalculateCellSize(elementMargin);
    columns = fit(gridMaxBounds.size.x, cell.x);
    rows = fit(gridMaxBounds.size.y, cell.y);
}

Vector3 Grid::SlotPosition(int index) const
{
    // What is left over is shared out between the cells.
    const float width = gridMaxBounds.size.x / static_cast<float>(columns);
    const float height = gridMaxBounds.size.y / static_cast<float>(rows);
    const Coordinates place = GetGridCoordinates(index);
    // The half aims at the middle of a cell. With a width of 10 from x = -5 and 3 columns, column
    // 1 lies at x = 0. Rows go down from the upper edge.
    return {gridMaxBounds.Min().x + width * (static_cast<float>(place.column) + 0.5f),
            gridMaxBounds.Max().y - height * (static_cast<float>(place.row) + 0.5f),
            gridMaxBounds.centre.z + depthElementOffset};
}

bool Grid::AddElement(engine::SceneObject& object)
{
    const auto index = static_cast<int>(boundElements.size());
    // This also stops a grid without cells, for which SlotPosition would divide by zero.
    if (index >= GridCapacity())
    {
        engine::LogInfo(Name() + " ?????? OVER CAPACITY");
        return true;
    }
    boundElements.emplace_back(&object);
    object.Transform().SetParent(&Transform());
    // TransformOffset leads from the middle of the object's box to its position, so adding it
    // centres the box, not the pivot, in the slot.
    object.Transform().SetPosition(SlotPosition(index) +
                                   object.GetComponent<BoundsObject>()->TransformOffset());
    return true;
}

void Grid::OnFrame()
{
    const Vector3 position = Transform().Position();
    if (position != lastPosition)
    {
        lastPosition = position;
        // The size is unchanged, so the counts still hold.
        gridMaxBounds = {position, {gridMaxBounds.size.x, gridMaxBounds.size.y, 0.0f}};
    }
}
