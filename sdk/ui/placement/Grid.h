#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

/// Divides an area into cells of one size, and puts objects into them: row by row, from the top.
class Grid final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Grid>& type);

    /// The area in the world. It moves with the object.
    const engine::Bounds& GridBounds() const { return gridMaxBounds; }
    void SetGridBounds(const engine::Bounds& bounds);

    /// Its width and height; set, it lies around the object.
    engine::Vector2 Size() const { return {gridMaxBounds.size.x, gridMaxBounds.size.y}; }
    void SetSize(const engine::Vector2& size);

    /// The room of one element; only its size counts.
    const engine::Bounds& GridCellSize() const { return gridCellSize; }
    void SetGridCellSize(const engine::Bounds& size);

    /// A cell with the room around it.
    engine::Vector2 CalculateCellSize(const engine::Vector2& margin) const
    {
        return {margin.x + gridCellSize.size.x, margin.y + gridCellSize.size.y};
    }

    int GridCapacity() const { return columns * rows; }

    struct Coordinates
    {
        int column = 0; ///< from the left
        int row = 0;    ///< from the top
    };

    /// Where the element of a number stands; there must be cells.
    Coordinates GetGridCoordinates(int elementId) const
    {
        return {elementId % columns, elementId / columns};
    }

    /// Takes an object, which must have a BoundsObject, into the next cell. When all are taken,
    /// that is logged.
    bool AddElement(engine::SceneObject& object);
    const std::vector<engine::Ref<engine::SceneObject>>& Elements() const { return boundElements; }

    /// Forgets the elements; they stay where they are.
    void Clear() { boundElements.clear(); }

    void OnFrame() override;

    engine::Vector2 elementMargin;    ///< room between cells, at least
    float depthElementOffset = -0.1f; ///< of the elements from the area's middle, along z

private:
    void CalculateGridSlots();
    engine::Vector3 SlotPosition(int index) const;

    std::vector<engine::Ref<engine::SceneObject>> boundElements;
    int columns = 0;
    int rows = 0;
    engine::Bounds gridMaxBounds;
    engine::Bounds gridCellSize;
    engine::Vector3 lastPosition;
};

/// Its name in the SDK.
using GridPMGUI = Grid;
