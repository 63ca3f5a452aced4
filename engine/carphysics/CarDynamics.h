#pragma once

#include "engine/carphysics/Axles.h"
#include "engine/core/Component.h"
#include "engine/scene/Layers.h"

namespace carphysics
{

class CarController;
class Drivetrain;

/// Moves a car, or a trailer without engine, over the ground: springs, tyres, brakes and wind act
/// on its body in every physics step.
class CarDynamics final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarDynamics>& type);

    // --- Settings

    engine::Vector3 centreOfMass{0.0f, 0.45f, 0.0f}; ///< from the object, m
    float dragArea = 0.68f;                          ///< drag coefficient times front area, m²
    float rollingResistance = 0.012f;                ///< share of the load
    float downforce = 0.25f;                         ///< N per (m/s)²
    engine::LayerMask groundLayers = engine::LayerMask::All();

    /// Hands changed axle values on to the wheels.
    void SetWheelsParams();
    void SetBrakes();

    /// Makes this a trailer that brakes with the vehicle that draws it.
    void BrakeWith(engine::Ref<CarController> newTowing) { towing = newTowing; }

    /// True as soon as any wheel touches the ground.
    bool AllWheelsOnGround() const;

    /// Speed along the car's nose, m/s.
    float ForwardSpeed() const;

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    void ShareWeight();
    void CarryOnSprings(float seconds);
    void SteerWheels();
    void KeepCourse();
    void Drive(float seconds);
    void MeetWind();
    float BrakeTorque(const Wheel& wheel) const;

    engine::Ref<engine::Rigidbody> body;
    engine::Ref<carphysics::Axles> axles;
    engine::Ref<carphysics::Drivetrain> drivetrain;
    engine::Ref<CarController> controller;
    engine::Ref<CarController> towing; ///< of the vehicle in front of a trailer
    std::vector<Wheel*> wheels;
    std::vector<Wheel*> poweredWheels;
    float wheelbase = 2.6f; ///< m
    float downhill = 0.0f;  ///< the share of its weight that draws the car on down a hill
};

} // namespace carphysics
