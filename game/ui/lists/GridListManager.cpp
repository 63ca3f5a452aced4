#include "game/ui/lists/GridListManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/ui/lists/ListElement.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/placement/BoundsObject.h"
#include "game/ui/placement/Grid.h"

#include <algorithm>

void GridListManager::Describe(engine::TypeBuilder<GridListManager>& type)
{
    type.Base<ListManager>().Field("elementMargin", &GridListManager::elementMargin);
}

std::vector<engine::Ref<engine::SceneObject>> GridListManager::CreateElementsForList()
{
    std::vector<engine::Ref<engine::SceneObject>> objects;
    for (engine::Transform* child : Transform().Children())
    {
        objects.emplace_back(&child->Object());
    }
    std::stable_sort(objects.begin(), objects.end(), [](const auto& left, const auto& right) {
        return left->Name() < right->Name();
    });
    return objects;
}

engine::Bounds GridListManager::GetBounds()
{
    const engine::Ref<BoundsObject> measured = GetComponentInChildren<BoundsObject>();
    return measured != nullptr ? measured->Bounds() : engine::Bounds();
}

engine::Vector2 GridListManager::GetGridSize()
{
    return list->VisibleArea();
}

void GridListManager::CreateListElements()
{
    const std::vector<engine::Ref<engine::SceneObject>> objects = CreateElementsForList();
    const engine::Bounds cell = GetBounds();
    std::size_t next = 0;
    for (std::size_t page = 0; next < objects.size(); ++page)
    {
        Grid& grid = CreateGrid(GetGridSize(), cell, page);
        if (grid.GridCapacity() == 0)
        {
            engine::LogWarning("List size too small, set it bigger");
            return;
        }
        std::vector<engine::Ref<BoundsObject>> parts;
        for (int place = 0; place < grid.GridCapacity() && next < objects.size(); ++place)
        {
            engine::SceneObject& object = *objects[next];
            grid.AddElement(object);
            parts.push_back(object.GetComponentInChildren<BoundsObject>());
            ++next;
        }

        engine::Ref<ListElement> element = grid.GetComponent<ListElement>();
        if (element == nullptr)
        {
            element = &grid.Object().AddComponent<ListElement>();
            element->boundsObject = &grid.Object().AddComponent<BoundsObject>();
            element->boundsObject->boundsMode = BoundsObject::BoundsCalculation::BoundsObjects;
        }
        element->boundsObject->boundsObjects = std::move(parts);
        elements.push_back(element);
    }
}

Grid& GridListManager::CreateGrid(const engine::Vector2& size, const engine::Bounds& cellSize,
                                  std::size_t gridIndex)
{
    if (gridIndex == grids.size())
    {
        const std::string name = "grid" + std::to_string(gridIndex + 1);
        grids.emplace_back(&engine::SceneObject::Create(name).AddComponent<Grid>());
    }
    Grid& grid = *grids[gridIndex];
    grid.Object().SetActive(true);
    grid.Transform().SetParent(&Transform());
    grid.Transform().SetLocalPosition({});
    grid.elementMargin = elementMargin;
    grid.SetSize(size);
    grid.SetGridCellSize(cellSize);
    return grid;
}

int GridListManager::PageCapacity() const
{
    return grids.empty() ? 0 : grids.front()->GridCapacity();
}

void GridListManager::ClearList()
{
    for (const engine::Ref<Grid>& grid : grids)
    {
        grid->Clear();
        grid->Object().SetActive(false);
    }
    ListManager::ClearList();
}
