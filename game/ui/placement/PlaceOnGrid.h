#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

class BoundsObject;

/// Fills the grid on its object with the objects that it names.
class PlaceBoundsObjectsOnGrid final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PlaceBoundsObjectsOnGrid>& type);

    void OnFirstFrame() override;

    engine::Bounds bounds; ///< its size is the grid's
    std::vector<engine::Ref<BoundsObject>> boundsObjects;
};

/// Fills the grid on its object with all that is measured below it, in the order of the names. The
/// grid is as large as the object's box collider.
class PlaceChildrenOnGrid final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PlaceChildrenOnGrid>&) {}

    void OnFirstFrame() override;
};

/// The same in an order that the publisher can change. The grid is as large as the object's own
/// BoundsObject says.
class PlaceChildrenReorderedOnGrid final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PlaceChildrenReorderedOnGrid>&) {}

    void OnFirstFrame() override;

private:
    void SetupGrid();
};
