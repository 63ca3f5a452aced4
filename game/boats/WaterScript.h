#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Material;
}

/// Lets the water's texture drift to and fro.
class WaterScript final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaterScript>& type);

    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    engine::Vector2 deltaOffset{0.0005f, -0.0005f}; ///< per physics step
    engine::Vector2 targetDeltaOffset;
    engine::Vector2 offsetTmp;
    engine::Ref<engine::Material> m1;
};
