#pragma once

#include "engine/carphysics/Tyre.h"
#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

namespace engine
{
class Collider;
class Rigidbody;
struct LayerMask;
} // namespace engine

namespace carphysics
{

class CarDynamics;
class SkidMarks;

/// A wheel with its tyre, on an object of its own that stands where the wheel is at rest. Its first
/// child is the visible wheel, which turns, steers and follows the suspension. The axle sets it up.
class Wheel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Wheel>& type);

    // --- Settings

    float radius = 0.32f; ///< m
    float width = 0.2f;   ///< m
    float mass = 18.0f;   ///< kg
    Tyre tyre;

    // --- Given by the axle

    float suspensionTravel = 0.18f; ///< m
    float suspensionRate = 0.0f;    ///< N/m
    float restLoad = 0.0f;          ///< what the spring carries when the car stands level, N
    float bumpRate = 0.0f;          ///< Ns/m while the suspension is pressed in
    float reboundRate = 0.0f;       ///< Ns/m while it stretches
    float forwardGripFactor = 1.0f;
    float sidewaysGripFactor = 1.0f;
    float brakeFrictionTorque = 0.0f; ///< greatest, Nm
    float handbrakeFrictionTorque = 0.0f;
    bool isPowered = false;

    // --- State

    engine::Ref<engine::Transform> model;
    float angularVelocity = 0.0f; ///< rad/s
    float rotation = 0.0f;        ///< accumulated turn of the model, rad
    float steering = 0.0f;        ///< degrees, to the right
    float compression = 0.0f;     ///< 0 hangs free, 1 fully pressed in
    float load = 0.0f;            ///< N
    float slipVelo = 0.0f;        ///< speed of the rubber over the ground, m/s
    float slipRatio = 0.0f;       ///< forward slip by rolling speed
    float slipAngle = 0.0f;       ///< degrees
    float lateralSlip = 0.0f;     ///< sideways part of slipVelo, m/s
    float wheelTireVelo = 0.0f;   ///< speed of the tread, m/s
    bool rimScraping = false;     ///< the suspension has hit its end and the rim the ground
    bool onGround = false;
    engine::Vector3 groundPoint;
    engine::Vector3 groundNormal = engine::Vector3::Up();
    engine::Ref<engine::Collider> ground;

    float Inertia() const { return 0.5f * mass * radius * radius; }

    bool HasSkidmarks() const { return skidMarks != nullptr; }

    /// The tyre presses ruts into the ground, and doesn't squeal.
    bool IsOnSoftGround() const;

    /// The marks that the tyre leaves from now on; none for a ground that takes none.
    void SetSkidmarks(engine::Ref<SkidMarks> marks);

    /// Ends the trail under way, so that the next one starts anew.
    void ResetSkidmarks();

    void OnCreate() override;

private:
    friend class CarDynamics;
    friend class Drivetrain;

    /// Looks for the ground below and works out how far the suspension is pressed in.
    void FindGround(const engine::Vector3& up, engine::LayerMask groundLayers);

    /// The force of spring and damper, N.
    float Suspension(float seconds);

    /// Takes up the speed of the car over the ground for the coming moments.
    void BeginStep(const engine::Rigidbody& body);

    /// One of several short moments of a physics step.
    void Turn(float brakeTorque, float seconds);

    /// The mean force of the ground on the tyre over the step, in the world.
    engine::Vector3 EndStep(int moments);

    void PlaceModel();
    void LeaveMarks();

    engine::Vector2 groundVelocity; ///< of the hub over the ground: x sideways, y forward
    engine::Vector3 sideways;       ///< in the world, along the ground
    engine::Vector3 forward;
    ContactPatch patch;
    engine::Vector2 forceSum;
    float lastCompression = 0.5f; ///< a new car stands at rest
    float driveTorque = 0.0f;
    float stabilityTorque = 0.0f; ///< braking that keeps the car on its course, Nm
    engine::Quaternion modelRest;
    engine::Ref<SkidMarks> skidMarks;
    int lastMark = -1;
};

} // namespace carphysics
