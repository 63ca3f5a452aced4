/*
 * Flies a ship by its thrusters. OnFrame copies the controller's wishes into input, and
 * OnPhysicsStep hands each thruster the wish that fits its type, by way of Push or Turn. These use
 * forces and torques, or in Simple mode change speed and heading directly. The thrusters are
 * gathered once in OnCreate, so ones added later take no part. A ship that never had a controller
 * keeps an input of zeros and gets no thrust.
 */
#include "game/vehicles/Spaceship.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/PlayerInput.h"

namespace
{

/// In simple mode so much force changes the speed by 1 m/s, or the heading by 1 degree, a second.
constexpr float forceOfOne = 10000.0f;

} // namespace

void Describe(engine::TypeBuilder<Thruster::ThrusterType>& type)
{
    type.Value("Forward", Thruster::ThrusterType::Forward)
        .Value("Brakes", Thruster::ThrusterType::Brakes)
        .Value("Horizontal", Thruster::ThrusterType::Horizontal)
        .Value("Vertical", Thruster::ThrusterType::Vertical);
}

void Thruster::Describe(engine::TypeBuilder<Thruster>& type)
{
    type.Field("maxForce", &Thruster::maxForce)
        .Field("thrusterType", &Thruster::type); // "type" names the component
}

void SpaceshipController::Describe(engine::TypeBuilder<SpaceshipController>&) {}

void TouchSpaceshipController::Describe(engine::TypeBuilder<TouchSpaceshipController>& type)
{
    type.Base<SpaceshipController>();
}

SpaceshipInput TouchSpaceshipController::GetInput()
{
    const PlayerInput& player = PlayerInput::Instance();
    // spinAngle and verticalTurn are not filled in and stay 0, as a car's controls have nothing
    // for them.
    return {
        .throttle = player.Throttle(), .brakes = player.Brakes(), .horizontalTurn = player.Steer()};
}

void Describe(engine::TypeBuilder<Spaceship::ThrustersType>& type)
{
    type.Value("AtPosition", Spaceship::ThrustersType::AtPosition)
        .Value("Relative", Spaceship::ThrustersType::Relative)
        .Value("Simple", Spaceship::ThrustersType::Simple);
}

void Spaceship::Describe(engine::TypeBuilder<Spaceship>& type)
{
    type.Base<Vehicle>()
        .Field("thrustersType", &Spaceship::type)
        .Field("centerOfMass", &Spaceship::centerOfMass);
}

void Spaceship::OnCreate()
{
    Vehicle::OnCreate();
    thrusters = GetComponentsInChildren<Thruster>();
    controller = GetComponent<SpaceshipController>();
    if (centerOfMass != nullptr)
    {
        // LocalPosition is measured from the marker's parent, so it is sure to match the ship's
        // own space only when the marker is a direct child of the ship.
        Rigidbody()->SetCentreOfMass(centerOfMass->LocalPosition());
    }
}

void Spaceship::OnFrame()
{
    if (controller != nullptr)
    {
        // Kept until the next frame, because physics steps and frames need not come one for one;
        // several steps may use the same wish.
        input = controller->GetInput();
    }
}

void Spaceship::OnPhysicsStep()
{
    Vehicle::OnPhysicsStep();
    for (const engine::Ref<Thruster>& thruster : thrusters)
    {
        switch (thruster->type)
        {
        case Thruster::ThrusterType::Forward:
            Push(*thruster, input.throttle);
            break;
        case Thruster::ThrusterType::Brakes:
            Push(*thruster, input.brakes);
            break;
        case Thruster::ThrusterType::Horizontal:
            Turn(*thruster, input.horizontalTurn);
            break;
        case Thruster::ThrusterType::Vertical:
            break; // nobody asks for it yet
        }
    }
}

void Spaceship::Push(const Thruster& thruster, float strength)
{
    if (strength == 0.0f)
    {
        return;
    }
    engine::Rigidbody& body = *Rigidbody();
    // The axis follows the exhaust, so the minus sign pushes the ship the other way: a maxForce of
    // 20000 at strength 0.5 gives 10000 N against the axis.
    const engine::Vector3 force = thruster.Transform().Forward() * (-thruster.maxForce * strength);
    switch (type)
    {
    case ThrustersType::AtPosition:
        body.AddForceAt(force, thruster.Transform().Position());
        break;
    case ThrustersType::Relative:
        body.AddForce(force);
        break;
    case ThrustersType::Simple:
        // Mass does not enter here: a force of 20000 over a step of 0.02 s adds 20000 * 0.02 /
        // 10000 = 0.04 m/s.
        body.SetVelocity(body.Velocity() + force * (engine::Time::StepLength() / forceOfOne));
        break;
    }
}

void Spaceship::Turn(const Thruster& thruster, float strength)
{
    if (strength == 0.0f)
    {
        return;
    }
    const float torque = thruster.maxForce * strength;
    if (type == ThrustersType::Simple)
    {
        // For example, a torque of 300000 over a step of 0.02 s gives 30 * 0.02 = 0.6 degrees.
        const float degrees = torque / forceOfOne * engine::Time::StepLength();
        Transform().Rotate({0.0f, degrees, 0.0f}, false);
        return;
    }
    // The torque acts about the thruster's own up axis, so the way it is mounted decides which way
    // a positive strength turns the ship. AtPosition and Relative are alike here.
    Rigidbody()->AddTorque(thruster.Transform().Up() * torque);
}
