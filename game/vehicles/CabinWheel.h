#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace carphysics
{
class CarController;
}

/// Turns the steering wheel in the cabin while it can be seen.
class CabinWheel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CabinWheel>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Ref<carphysics::CarController> carController;
    engine::Vector3 rotation; ///< degrees; z is the turn
    bool inverse = false;
    float maxAngle = 180.0f; ///< degrees
    float smooth = 0.5f;     ///< s to follow the player
    float backSmooth = 0.1f; ///< s on the way back to the middle
    float zVelo = 0.0f;
};
