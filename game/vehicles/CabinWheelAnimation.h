#pragma once

#include "engine/core/Component.h"

namespace carphysics
{
class CarController;
}
namespace engine
{
class Animator;
}

/// The same for steering that is a clip: it runs on while the player turns further, and back after.
class CabinWheelAnimation final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CabinWheelAnimation>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Ref<carphysics::CarController> carController;
    engine::Ref<engine::Animator> controller;
    bool inverse = false;
    float smooth = 0.1f;       ///< s
    float backSmooth = 0.1f;   ///< s
    float backSpeed = -1.8f;   ///< of the clip
    float forwardSpeed = 0.4f; ///< of the clip
    float speed = 0.0f;
    float speedVelo = 0.0f;
};
