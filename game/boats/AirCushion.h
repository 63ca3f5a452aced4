#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "engine/scene/Layers.h"

class BoatController;
class WaterSurface;

/// Carries a hovercraft, which otherwise drives like a boat, over land and water alike.
class AirCushion final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AirCushion>& type);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    /// Pushes the craft away from what is below, whose slope is told by its upright.
    void Push(const engine::Vector3& up) const;

    /// Height of what the air meets below a corner of the skirt; the water's where there is no
    /// land above it.
    float HeightBelow(const engine::Vector3& corner) const;

    engine::Vector2 size{3.0f, 6.0f}; ///< of the skirt, width and length, m
    engine::LayerMask groundLayers = engine::LayerMask::All();

    engine::Ref<BoatController> boat;
    engine::Ref<WaterSurface> water;
};
