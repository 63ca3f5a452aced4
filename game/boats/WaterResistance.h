#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Rigidbody;
}
class WaterSurface;

/// Holds a vehicle back that drives into the water, from its sills on: the deeper, the more.
class WaterResistance final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaterResistance>& type);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    engine::Ref<engine::Rigidbody> body;
    engine::Ref<WaterSurface> water;
};
