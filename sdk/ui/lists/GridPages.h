#pragma once

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/lists/BaseSlideList.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/placement/BoundsObject.h"
#include "sdk/ui/placement/Grid.h"

#include <algorithm>
#include <cstdlib>

/// Fills a slide list with pages: each holds as many of the objects below its own as fit.
/// @tparam Manager the list manager that it is besides
template <class Manager>
class GridPages : public Manager
{
public:
    void CreateListElements() override
    {
        std::erase(grids, nullptr); // the list may have destroyed them
        isFilled = true;
        this->list->ListVisibleAreaChanged.Remove(this, &GridPages::HandleVisibleAreaChanged);
        this->list->ListVisibleAreaChanged.Add(this, &GridPages::HandleVisibleAreaChanged);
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
            this->elements.push_back(PageElement(grid, std::move(parts)));
        }
    }

    void ClearList() override
    {
        isFilled = false;
        std::erase(grids, nullptr);
        for (const engine::Ref<Grid>& grid : grids)
        {
            grid->Clear();
            grid->Object().SetActive(false);
        }
        Manager::ClearList();
    }

    /// The objects to lay out, in order.
    virtual std::vector<engine::Ref<engine::SceneObject>> CreateElementsForList()
    {
        std::vector<engine::Ref<engine::SceneObject>> objects;
        for (engine::Transform* child : this->Transform().Children())
        {
            if (child->template GetComponent<Grid>() == nullptr) // a page that had no room
            {
                objects.emplace_back(&child->Object());
            }
        }
        std::stable_sort(objects.begin(), objects.end(), [](const auto& left, const auto& right) {
            return engine::CompareNames(left->Name(), right->Name()) < 0;
        });
        return objects;
    }

    /// The room of one object, and the size of one page.
    virtual engine::Bounds GetBounds()
    {
        const auto measured = this->template GetComponentInChildren<BoundsObject>();
        return measured != nullptr ? measured->Bounds() : engine::Bounds();
    }
    virtual engine::Vector2 GetGridSize() { return this->list->VisibleArea(); }

    engine::Vector2 elementMargin;

protected:
    /// How many objects fit on a page; 0 while there is none.
    int PageCapacity() const { return grids.empty() ? 0 : grids.front()->GridCapacity(); }

    std::vector<engine::Ref<Grid>> grids; ///< the pages, which are used again

private:
    bool isFilled = false; ///< with whatever there is and fits

    /// Lays the objects out anew: another number of them fits on a page now.
    void HandleVisibleAreaChanged(const engine::Vector2&)
    {
        if (!isFilled)
        {
            return;
        }
        std::erase(grids, nullptr);
        const int shown = std::abs(this->list->CalculateCurrentElement()) * PageCapacity();
        for (const engine::Ref<Grid>& grid : grids)
        {
            for (const engine::Ref<engine::SceneObject>& object : grid->Elements())
            {
                if (object != nullptr)
                {
                    object->Transform().SetParent(&this->Transform());
                }
            }
        }
        this->ClearList();
        this->Init();
        if (PageCapacity() > 0)
        {
            this->list->SetCurrentElement(shown / PageCapacity(), false);
        }
    }

    /// The page of a number, made when there is none yet.
    Grid& CreateGrid(const engine::Vector2& size, const engine::Bounds& cellSize,
                     std::size_t gridIndex)
    {
        if (gridIndex == grids.size())
        {
            const std::string name = "grid" + std::to_string(gridIndex + 1);
            grids.emplace_back(&engine::SceneObject::Create(name).AddComponent<Grid>());
        }
        Grid& grid = *grids[gridIndex];
        grid.Object().SetActive(true);
        grid.Transform().SetParent(&this->Transform());
        grid.Transform().SetLocalPosition({});
        grid.elementMargin = elementMargin;
        grid.SetSize(size);
        grid.SetGridCellSize(cellSize);
        return grid;
    }

    engine::Ref<ListElement> PageElement(Grid& grid, std::vector<engine::Ref<BoundsObject>> parts)
    {
        engine::Ref<ListElement> element = grid.GetComponent<ListElement>();
        if (element == nullptr)
        {
            element = &this->MakeElement(grid.Object());
            element->boundsObject = &grid.Object().template AddComponent<BoundsObject>();
            element->boundsObject->boundsMode = BoundsObject::BoundsCalculation::BoundsObjects;
        }
        element->boundsObject->boundsObjects = std::move(parts);
        return element;
    }
};
