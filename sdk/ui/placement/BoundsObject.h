#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "sdk/ui/placement/Margin.h"

#include <cstdint>
#include <vector>

namespace engine
{
class Renderer;
}

/// Says how much room its object takes, measured in one of several ways.
class BoundsObject final : public engine::Component
{
public:
    enum class BoundsCalculation : std::int32_t
    {
        AllRenderers = 0,      ///< all that is drawn of it and below it
        MainRenderer = 1,      ///< only its own picture
        SelectedRenderers = 2, ///< those in `renderers`
        MainCollider = 3,
        BoundsObjects = 4, ///< those in `boundsObjects` together
        BoundsRelative = 5 ///< the box in `bounds`, around its position
    };

    static void Describe(engine::TypeBuilder<BoundsObject>& type);

    /// The room in the world, measured now.
    const engine::Bounds& Bounds();

    /// From the middle of the room to the object's position, along x and y; zero without any room.
    engine::Vector3 TransformOffset();
    engine::Vector3 TransformOffsetLast() const; ///< the same with the room as it was measured last

    void OnFirstFrame() override { CalculateBounds(); }

    BoundsCalculation boundsMode = BoundsCalculation::AllRenderers;
    std::vector<engine::Ref<engine::Renderer>> renderers;
    std::vector<engine::Ref<BoundsObject>> boundsObjects;
    engine::Bounds bounds;
    Margin margin;
    Margin iPhoneXMargin; ///< besides, on that device

    /// Set by whoever knows the device.
    static inline bool isOnIPhoneX = false;

private:
    void CalculateBounds();
    engine::Bounds CalculateTotalBoundsObjects() const;
    void ModifyByMargin(const Margin& room);

    engine::Bounds boundsCalculated; ///< stays as it was when there is nothing to measure
};
void Describe(engine::TypeBuilder<BoundsObject::BoundsCalculation>& type);

/// Its name in the SDK.
using BoundsObjectPMGUI = BoundsObject;
