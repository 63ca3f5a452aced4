#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <cstdint>

namespace engine
{
class BoxCollider;
class SphereCollider;
} // namespace engine

enum class ClippingArea : std::int32_t
{
    bounds = 0,
    collider = 1,
    roundCollider = 2
};
void Describe(engine::TypeBuilder<ClippingArea>& type);

/// Shows of its object, and of all below it, only what lies inside an area.
class ElementClipping final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ElementClipping>& type);

    void OnCreate() override;

    ClippingArea hideArea = ClippingArea::bounds;
    engine::Bounds bounds;
    engine::Ref<engine::BoxCollider> coll; ///< its object's own unless it is set
    engine::Ref<engine::SphereCollider> sphereColl;

private:
    void Init();
};
