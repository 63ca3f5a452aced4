#pragma once

#include "game/controls/InputControll.h"

/// Steers by tilting the device.
class SteeringAccelerometer final : public InputControll
{
public:
    static void Describe(engine::TypeBuilder<SteeringAccelerometer>& type);

    void OnFrame() override;

    /// The steering for a tilt to the right in g, with the player's sensitivity: gentle around the
    /// middle, and full from about 0.4 g on.
    static float SteeringFor(float tilt);
};
