/*
 * Moves a box by the player's input. CubeCarController copies the input into plain fields once a
 * frame, and CubeCar turns the latest copy into force and spin on each physics step, so the two
 * rates needn't match.
 */
#include "game/vehicles/CubeCar.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/PlayerInput.h"

void CubeCarController::Describe(engine::TypeBuilder<CubeCarController>&) {}

void CubeCarController::OnFrame()
{
    const PlayerInput& player = PlayerInput::Instance();
    throttle = player.Throttle();
    breaks = player.Brakes();
    steer = player.Steer();
}

void CubeCar::Describe(engine::TypeBuilder<CubeCar>& type)
{
    type.Field("maxForwardForce", &CubeCar::maxForwardForce)
        .Field("maxSteerForce", &CubeCar::maxSteerForce);
}

void CubeCar::OnFirstFrame()
{
    controller = GetComponent<CubeCarController>();
    body = GetComponent<engine::Rigidbody>();
}

void CubeCar::OnPhysicsStep()
{
    if (controller != nullptr)
    {
        // Throttle and brake cancel each other out. The brake alone gives -100 N, which also
        // pushes a standing box backwards.
        const float push = maxForwardForce * (controller->throttle - controller->breaks);
        body->AddForce(Transform().Forward() * push);
        // Sets the spin outright, so steering stops at once when let go, and any tumbling from a
        // collision is wiped out.
        body->SetAngularVelocity({0.0f, maxSteerForce * controller->steer, 0.0f});
    }
}
