#pragma once

#include "engine/carphysics/GroundSurface.h"
#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"
#include "engine/scene/Layers.h"
#include "game/motorbike/BikeTyre.h"

#include <cstdint>

namespace carphysics
{
class SkidMarks;
}
namespace engine
{
class Collider;
class Rigidbody;
} // namespace engine
class BikeController;
class BikeDrivetrain;
class BikeDynamics;

/// Where a wheel sits; from REAR_LEFT on it is a rear wheel.
enum class WheelPosition : std::int32_t
{
    FRONT_LEFT = 0,
    FRONT_RIGHT = 1,
    REAR_LEFT = 2,
    REAR_RIGHT = 3
};
void Describe(engine::TypeBuilder<WheelPosition>& type);

/// A wheel of the player's motorbike, on an object of its own that stands where the wheel is when
/// its spring is fully pressed in. It feels for the ground, carries the motorbike, drives and
/// brakes it, and moves what one sees of it. Its size is that of the model.
class BikeWheel final : public engine::Component, public BikeTyre
{
public:
    static void Describe(engine::TypeBuilder<BikeWheel>& type);

    // --- Settings

    WheelPosition wheelPos = WheelPosition::FRONT_LEFT;
    bool useSphereCast = true; ///< feels for the ground with the whole wheel, or only below its hub
    engine::Ref<engine::Transform> model;       ///< the visible wheel
    engine::Ref<engine::Transform> fenderModel; ///< mudguard, or swing arm, that moves with it
    bool staticFenderModel = false;             ///< the fender only steers
    bool rearFenderRotation = false;            ///< a swing arm, which turns about the point below
    engine::Vector3 rearFenderRotationPosition;
    engine::Ref<engine::Transform> steeringBar; ///< handlebar, turned with the wheel
    float rotationalInertia = 0.0f;             ///< kg m²; at least that of a disc
    float wheelFrictionTorque = 0.5f;           ///< of the bearing, Nm
    float rollingFrictionCoefficient = 0.018f;  ///< the ground says it, where it is known
    float staticFrictionCoefficient = 1.0f;     ///< likewise
    bool isSkidMark = true;                     ///< likewise
    bool isSkidSmoke = true;                    ///< likewise
    float bumpStopForceFactor = 1.0f;           ///< 0: no rubber at the end of the suspension
    float slipVeloThreshold = 4.0f;             ///< slip that begins to leave marks, m/s
    bool tirePuncture = false;

    // --- Given by the chassis

    float suspensionTravel = 0.2f;
    float suspensionRate = 20000.0f;
    float bumpRate = 4000.0f;
    float reboundRate = 4000.0f;
    float fastBumpFactor = 0.3f;
    float fastReboundFactor = 0.3f;
    float brakeFrictionTorque = 1500.0f;
    float handbrakeFrictionTorque = 0.0f;
    bool isFrontWheel = false;
    int axlesNumber = 0; ///< 0 until the chassis has set the wheel up

    // --- Given by the controller and the drivetrain

    float brake = 0.0f;         ///< 0..1
    float handbrake = 0.0f;     ///< 0..1
    float steering = 0.0f;      ///< -1..1
    float deltaSteering = 0.0f; ///< since the step before
    bool isPowered = false;
    float lockingTorqueImpulse = 0.0f; ///< Nms
    float drivetrainInertia = 0.0f;    ///< kg m²

    // --- State

    bool onGroundDown = false;
    float compression = 0.0f;  ///< of the spring, m
    float normalForce = 0.0f;  ///< that presses the tyre down, N
    float wheelImpulse = 0.0f; ///< that the road gives the drivetrain, Nms
    float rotation = 0.0f;     ///< turns since the start, rad
    float slipVelo = 0.0f;     ///< of the rubber over the ground, m/s
    bool rimScraping = false;  ///< a motorbike's rims never do
    carphysics::SurfaceType surfaceType = carphysics::SurfaceType::track;
    engine::Ref<carphysics::SkidMarks> skidmarks; ///< that the tyre leaves

    /// Takes up changed settings.
    void InitWheel();

    /// Ends the trail under way, so that the next one starts anew.
    void ResetSkidmarks();
    bool IsOnSoftGround() const; ///< as of a car's wheel
    void SetSkidmarks(engine::Ref<carphysics::SkidMarks> marks);
    void SetSkidmarks(const engine::SceneObject& object); ///< the first marks on it or below

    /// The part of the motorbike's mass that the wheel carries, kg.
    float CalculateFractionalMass() const;

    // --- The parts of a physics step and a frame

    /// What the tyre gives the motorbike along the ground, N.
    engine::Vector3 RoadForce(float load, const engine::Vector3& normal);
    float SuspensionForce(float pressedIn);
    float BumpStopForce(float overtravel) const;
    void CalcSkidmarks();
    void CalcWheelMovement();

    /// How hard the tyre itself presses back where it gives way, N.
    float TireForce();

    /// What the road gives the drivetrain: its own impulse, and what friction takes.
    static float CalcWheelImpulse(float totalFrictionTorqueImpulse, float roadTorqueImpulse,
                                  float totalRotationalInertia, float angularVelocity);

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnDisable() override;

private:
    void FindParts();
    void MeasureModel();

    void MeasureFriction();
    bool FindGround();
    void LoseGround();
    void Compress(float seconds);
    void ReadSurface();
    bool RearWheelIsDown() const;
    void Spin(float seconds);
    void HoldOnSlope();
    void MoveFender(const engine::Vector3& place);

    engine::Ref<engine::Transform> trs; ///< the motorbike
    engine::Ref<BikeDynamics> cardynamics;
    engine::Ref<BikeDrivetrain> drivetrain;
    engine::Ref<BikeController> controller;
    engine::Ref<engine::Rigidbody> body;
    engine::Quaternion steeringBarRotation; ///< straight ahead
    float localScale = 1.0f;
    engine::LayerMask layerMask;
    int noSkidMarksLayer = -1;

    // The ground below.
    engine::Vector3 pos; ///< where the search for it begins
    engine::Vector3 hub; ///< where the wheel turns, and the road's force acts
    engine::Vector3 groundPoint;
    engine::Vector3 groundNormal = engine::Vector3::Up();
    engine::Ref<engine::Collider> ground;
    float cosine = 1.0f; ///< of its slope
    float roadDistance = 0.0f;
    bool isDirty = false; ///< what the tyre has rolled through sticks to it

    // Spring and damper.
    float overTravel = 0.0f;
    float springLength = 0.0f;
    float normalVelocity = 0.0f; ///< into the ground, m/s
    float deltaVelocity = 0.0f;
    float suspensionForce = 0.0f;

    // The road below the turning wheel.
    engine::Vector3 wheelVelo;
    engine::Vector3 right;
    engine::Vector3 rightNormal;
    float roadTorqueImpulse = 0.0f;
    float totalRotationalInertia = 1.0f;
    float totalFrictionTorque = 0.0f;
    float additional_brake = 0.5f; ///< a wheel that rolls out without throttle brakes itself
    int lastSkid = -1;
};
