#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/lists/ListManager.h"

class Grid;

/// Fills a slide list with pages: each holds as many of the objects below its own as fit.
class GridListManager : public ListManager
{
public:
    static void Describe(engine::TypeBuilder<GridListManager>& type);

    void CreateListElements() override;
    void ClearList() override;

    /// The objects to lay out, in order.
    virtual std::vector<engine::Ref<engine::SceneObject>> CreateElementsForList();

    /// The room of one object, and the size of one page.
    virtual engine::Bounds GetBounds();
    virtual engine::Vector2 GetGridSize();

    engine::Vector2 elementMargin;

protected:
    /// How many objects fit on a page; 0 while there is none.
    int PageCapacity() const;

private:
    /// The page of a number, made when there is none yet.
    Grid& CreateGrid(const engine::Vector2& size, const engine::Bounds& cellSize,
                     std::size_t gridIndex);

    std::vector<engine::Ref<Grid>> grids;
};
