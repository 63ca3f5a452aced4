#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Rigidbody;
}

/// What the player asks of a cube car.
class CubeCarController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CubeCarController>& type);

    void OnFrame() override;

    float throttle = 0.0f;
    float breaks = 0.0f;
    float steer = 0.0f; ///< -1 left, 1 right
};

/// A box that is pushed about, for trying things out.
class CubeCar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CubeCar>& type);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    float maxForwardForce = 100.0f; ///< N
    float maxSteerForce = 3.0f;     ///< rad/s
    engine::Ref<CubeCarController> controller;
    engine::Ref<engine::Rigidbody> body;
};
