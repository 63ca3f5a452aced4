#pragma once

#include "game/boats/FloatingBody.h"

/// Lets a buoy, a crate or a drifting boat float.
class WaterPropPhysics final : public FloatingBody
{
public:
    static void Describe(engine::TypeBuilder<WaterPropPhysics>& type);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;
};
