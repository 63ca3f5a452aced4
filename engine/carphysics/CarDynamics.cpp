#include "engine/carphysics/CarDynamics.h"

#include "engine/carphysics/CarController.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace carphysics
{

using engine::Vector3;

namespace
{

/// Tyres and drivetrain are stiff: each physics step has this many moments for them.
constexpr int momentsPerStep = 20;

constexpr float airDensity = 1.2f; // kg/m³

/// The share of its torque that a tyre can take while it slips: all as long as it grips, none when
/// it is about to lock or to spin.
float ShareForSlip(float slip, float speed)
{
    constexpr float gripping = 0.08f; // of the speed
    constexpr float sliding = 0.18f;
    constexpr float slowest = 4.0f; // m/s
    return 1.0f - engine::InverseLerp(gripping, sliding, slip / std::max(speed, slowest));
}

} // namespace

void CarDynamics::Describe(engine::TypeBuilder<CarDynamics>& type)
{
    type.Order(-10)
        .Needs<carphysics::Axles>()
        .Field("centreOfMass", &CarDynamics::centreOfMass)
        .Field("dragArea", &CarDynamics::dragArea)
        .Field("rollingResistance", &CarDynamics::rollingResistance)
        .Field("downforce", &CarDynamics::downforce)
        .Field("groundLayers", &CarDynamics::groundLayers);
}

void CarDynamics::OnFirstFrame()
{
    body = GetComponent<engine::Rigidbody>();
    axles = GetComponent<carphysics::Axles>();
    drivetrain = GetComponent<carphysics::Drivetrain>();
    controller = GetComponent<CarController>();
    SetWheelsParams();
    SetBrakes();
}

void CarDynamics::SetWheelsParams()
{
    body->SetCentreOfMass(centreOfMass);
    wheels.clear();
    poweredWheels.clear();
    for (const Axle* axle : axles->All())
    {
        for (Wheel* wheel : axle->Wheels())
        {
            wheel->suspensionTravel = axle->suspensionTravel;
            wheel->suspensionRate = axle->suspensionRate;
            wheel->bumpRate = axle->bumpRate;
            wheel->reboundRate = axle->reboundRate;
            wheel->forwardGripFactor = axle->forwardGripFactor;
            wheel->sidewaysGripFactor = axle->sidewaysGripFactor;
            wheel->isPowered = axle->powered;
            wheels.push_back(wheel);
            if (axle->powered)
            {
                poweredWheels.push_back(wheel);
            }
        }
    }
    ShareWeight();
}

void CarDynamics::ShareWeight()
{
    if (wheels.empty())
    {
        return;
    }
    // Springs are set so that the car stands level: the load grows evenly along the car, and its
    // middle lies at the centre of mass.
    const float weight = body->Mass() * engine::Physics::Gravity().Length();
    const float count = static_cast<float>(wheels.size());
    float mean = 0.0f;
    float frontmost = -INFINITY;
    float rearmost = INFINITY;
    const auto along = [this](const Wheel* wheel) {
        return Transform().ToLocalPoint(wheel->Transform().Position()).z;
    };
    for (const Wheel* wheel : wheels)
    {
        mean += along(wheel) / count;
        frontmost = std::max(frontmost, along(wheel));
        rearmost = std::min(rearmost, along(wheel));
    }
    float spread = 0.0f;
    for (const Wheel* wheel : wheels)
    {
        spread += (along(wheel) - mean) * (along(wheel) - mean);
    }
    // A single axle carries all there is, however its two places are rounded.
    constexpr float spreadOfOneAxle = 1e-4f; // m²
    for (Wheel* wheel : wheels)
    {
        const float lean = spread > spreadOfOneAxle
                               ? (centreOfMass.z - mean) * (along(wheel) - mean) / spread
                               : 0.0f;
        wheel->restLoad = weight * std::max(1.0f / count + lean, 0.1f / count);
        wheel->tyre.nominalLoad = wheel->restLoad;
    }
    wheelbase = std::max(frontmost - rearmost, 0.5f);
}

void CarDynamics::SetBrakes()
{
    for (const Axle* axle : axles->All())
    {
        for (Wheel* wheel : axle->Wheels())
        {
            wheel->brakeFrictionTorque = axle->brakeFrictionTorque;
            wheel->handbrakeFrictionTorque = axle->handbrakeFrictionTorque;
        }
    }
}

bool CarDynamics::AllWheelsOnGround() const
{
    return std::any_of(wheels.begin(), wheels.end(),
                       [](const Wheel* wheel) { return wheel->onGround; });
}

float CarDynamics::ForwardSpeed() const
{
    return body != nullptr ? Dot(body->Velocity(), Transform().Forward()) : 0.0f;
}

void CarDynamics::OnPhysicsStep()
{
    if (body->IsKinematic())
    {
        return;
    }
    const float seconds = engine::Time::Delta();
    SteerWheels();
    CarryOnSprings(seconds);
    KeepCourse();
    Drive(seconds);
    MeetWind();
    for (Wheel* wheel : wheels)
    {
        wheel->PlaceModel();
        wheel->LeaveMarks();
    }
}

void CarDynamics::SteerWheels()
{
    if (controller == nullptr)
    {
        return;
    }
    // At speed the wheels turn only as far as the tyres can follow, and a little more.
    constexpr float freeAngle = 4.0f; // degrees
    const float speed = std::abs(ForwardSpeed());
    const float useful =
        std::atan(wheelbase * controller->steerableAcceleration / std::max(speed * speed, 1.0f)) *
            engine::radiansToDegrees +
        freeAngle;
    // All axles give up the same share, or the rear ones would turn the car on by themselves.
    float fullLock = 0.0f;
    for (const Axle* axle : axles->All())
    {
        fullLock = std::max(fullLock, std::abs(axle->maxSteeringAngle));
    }
    const float share = useful / std::max(useful, fullLock);
    for (const Axle* axle : axles->All())
    {
        const float angle = axle->maxSteeringAngle * share * controller->steering;
        const float curvature = std::tan(angle * engine::degreesToRadians) / wheelbase;
        for (Wheel* wheel : axle->Wheels())
        {
            // The inner wheel runs on the smaller circle, and so turns further.
            const float side = Transform().ToLocalPoint(wheel->Transform().Position()).x;
            wheel->steering = std::atan(wheelbase * curvature / (1.0f - side * curvature)) *
                              engine::radiansToDegrees;
        }
    }
}

void CarDynamics::CarryOnSprings(float seconds)
{
    const Vector3 up = Transform().Up();
    for (Wheel* wheel : wheels)
    {
        wheel->FindGround(up, groundLayers);
        wheel->Suspension(seconds);
    }
    for (const Axle* axle : axles->All())
    {
        const std::vector<Wheel*> pair = axle->Wheels();
        if (pair.size() == 2)
        {
            // Beyond the end of its spring a wheel twists the bar no further.
            const float twist =
                (std::min(pair[0]->compression, 1.0f) - std::min(pair[1]->compression, 1.0f)) *
                axle->suspensionTravel;
            // What the bar gives one wheel it takes from the other, which may have none.
            const float force =
                std::clamp(twist * axle->antiRollBarRate, -pair[0]->load, pair[1]->load);
            pair[0]->load += force;
            pair[1]->load -= force;
        }
    }
}

void CarDynamics::KeepCourse()
{
    constexpr float from = 3.0f;              // m/s
    constexpr float allowedError = 0.2f;      // of the quickest turn that the tyres can hold
    constexpr float torquePerError = 4000.0f; // Nm for each rad/s
    constexpr float largestError = 0.4f;      // rad/s, where the throttle is shut
    const float speed = ForwardSpeed();
    const std::vector<Wheel*> front = axles->frontAxle.Wheels();
    if (controller == nullptr || !controller->stabilityControl || front.size() != 2)
    {
        return;
    }
    // As much as the wheels are turned, and no more than the tyres can hold.
    const float most = controller->steerableAcceleration / std::max(speed, from);
    const float steered = std::tan(front[0]->steering * engine::degreesToRadians);
    const float wanted = std::clamp(speed * steered / wheelbase, -most, most);
    const float error = Dot(body->AngularVelocity(), Transform().Up()) - wanted;
    const bool isOversteering = speed > from && error * wanted >= 0.0f;
    const float excess =
        isOversteering ? std::max(0.0f, std::abs(error) - allowedError * most) : 0.0f;

    // The wheel on the outside of the unwanted turn pulls the nose back.
    const bool turnsTooFarRight = error > 0.0f;
    front[0]->stabilityTorque = turnsTooFarRight ? excess * torquePerError : 0.0f;
    front[1]->stabilityTorque = turnsTooFarRight ? 0.0f : excess * torquePerError;
    controller->throttle *= 1.0f - engine::Clamp01(excess / largestError);
}

void CarDynamics::Drive(float seconds)
{
    if (drivetrain != nullptr)
    {
        drivetrain->velo = ForwardSpeed();
        if (controller != nullptr)
        {
            drivetrain->Control(*controller, poweredWheels, seconds);
        }
    }
    for (Wheel* wheel : wheels)
    {
        wheel->driveTorque = 0.0f;
        wheel->BeginStep(*body);
    }
    downhill = std::max(0.0f, -Transform().Forward().y * std::copysign(1.0f, ForwardSpeed()));
    const float moment = seconds / momentsPerStep;
    for (int index = 0; index < momentsPerStep; ++index)
    {
        if (drivetrain != nullptr)
        {
            drivetrain->Turn(poweredWheels, moment);
        }
        for (Wheel* wheel : wheels)
        {
            wheel->Turn(BrakeTorque(*wheel), moment);
        }
    }
    for (Wheel* wheel : wheels)
    {
        const Vector3 force = wheel->EndStep(momentsPerStep) + wheel->groundNormal * wheel->load;
        if (wheel->onGround)
        {
            body->AddForceAt(force, wheel->groundPoint);
        }
    }
}

float CarDynamics::BrakeTorque(const Wheel& wheel) const
{
    const CarController* driver = controller != nullptr ? controller.Get() : towing.Get();
    const float held = driver != nullptr ? downhill * driver->hillHolding : 0.0f;
    const float resistance = (rollingResistance + held) * wheel.load * wheel.radius;
    if (driver == nullptr)
    {
        return resistance;
    }
    const float speed = std::abs(wheel.groundVelocity.y);
    const float spin = std::abs(wheel.angularVelocity * wheel.radius) - speed;
    const float foot = std::max(driver->brake, driver->selfBraking);
    float torque = wheel.brakeFrictionTorque * foot + wheel.stabilityTorque;
    constexpr float antiLockFrom = 2.0f; // m/s: below, a locked wheel does no harm
    if (driver->antiLockBrakes && speed > antiLockFrom)
    {
        torque *= ShareForSlip(-spin, speed);
    }
    if (driver->tractionControl && wheel.isPowered)
    {
        // Braked, a spinning wheel leaves the engine's torque to the other one.
        torque += wheel.brakeFrictionTorque * (1.0f - ShareForSlip(spin, speed));
    }
    return resistance + torque + wheel.handbrakeFrictionTorque * driver->handbrake;
}

void CarDynamics::MeetWind()
{
    const Vector3 velocity = body->Velocity();
    const float speed = velocity.Length();
    body->AddForce(velocity * (-0.5f * airDensity * dragArea * speed));
    if (AllWheelsOnGround())
    {
        body->AddForce(Transform().Up() * (-downforce * speed * speed));
    }
}

} // namespace carphysics
