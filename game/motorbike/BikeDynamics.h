#pragma once

#include "engine/carphysics/GroundSurface.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>
#include <vector>

namespace carphysics
{
class SkidMarks;
}
namespace engine
{
class Collider;
class Rigidbody;
} // namespace engine
class BikeAxles;
class BikeController;
class BikeDrivetrain;
class BikeWheel;

/// The chassis of the player's motorbike: sets up its wheels, measures speed and loads, and leans.
/// The body itself never rolls; what leans is the visible chassis with its rider.
class BikeDynamics final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BikeDynamics>& type);

    // --- Settings

    float inertiaFactor = 1.0f;             ///< on the body's resistance to turning
    float frontRearBrakeBalance = 0.65f;    ///< the front wheel's share, 0..1
    float frontRearHandBrakeBalance = 0.0f; ///< likewise
    float transitionDamperVelo = 0.3f;      ///< where the dampers become softer, m/s
    float dampAbsRoadVelo = 8.0f;           ///< the lowest road speed for the tyres' slip, m/s
    bool enableForceFeedback = false;       ///< the front tyre works out its aligning moment
    std::vector<carphysics::GroundSurface> physicMaterials; ///< the first stands for unknown ground
    engine::Ref<carphysics::SkidMarks> skidmarks;
    engine::Ref<engine::Transform> centerOfMass;    ///< a child object that stands there
    engine::Ref<engine::Transform> chassis;         ///< what leans
    engine::Ref<engine::Transform> pedalsChainRing; ///< may be absent

    bool useWheelie = false;          ///< the throttle lifts the front wheel
    bool disableOnSteer = true;       ///< only while driving straight on
    bool useOnAllGears = false;       ///< not only in first gear
    float wheelieStopForce = 8000.0f; ///< Nm that hold the nose down at the angle below
    float maxWheelieAngle = 40.0f;    ///< degrees
    engine::Vector3 wheelieCenterOfMass{0.0f, 1.0f, -0.5f}; ///< how far it moves at full throttle

    float chassisForwardHorizontalLean = 12.0f;      ///< most lean, degrees
    float chassisReverseHorizontalLean = 1.0f;       ///< likewise, while driving back
    float chassisHorizontalLeanSpeed = 3.0f;         ///< lean by steering, as a factor
    float chassisHorizontalAlignTime = 5.0f;         ///< how quickly it leans, 1/s
    engine::Vector2 axleLateralSlipTime{1.0f, 1.0f}; ///< how quickly it answers to slides, 1/s
    float chassisVerticalLean = 2.0f;                ///< set-up texts carry it along

    // --- State

    float velo = 0.0f;                       ///< speed along the nose, m/s, never below 0
    float velo2 = 0.0f;                      ///< the same, below 0 backwards
    float frontRearWeightRepartition = 0.5f; ///< the front wheel's share of the load
    float factor = 1.0f;                     ///< how sharply the rear tyre answers, 0.25..1
    float horizontalLean = 0.0f;             ///< at full speed, degrees
    bool InWheelie = false;
    engine::Ref<engine::Rigidbody> body;

    /// True as soon as any wheel touches the ground.
    bool AllWheelsOnGround() const;

    /// Hand changed axle values on to the wheels.
    void SetWheelsParams();
    void SetBrakes();
    void SetTiresType();

    /// Gives a wheel the tyre of a type, by its name.
    void LoadTiresData(BikeWheel& wheel, const std::string& tires);
    bool tiresFound = true; ///< the last name was one of a tyre

    /// How fast the tyres slide over the ground on average, m/s.
    float SlipVelo() const;

    /// Sideways, from the tyres' forces, m/s².
    float GetCentrifugalAccel() const;

    /// Moves the centre of mass; without a position, to where the body has it.
    void SetCenterOfMass(const engine::Vector3* COGPosition = nullptr);

    /// Lets the physics take the body up anew, its centre of mass moved on by as much as
    /// SetCenterOfMass has moved it.
    void FixPhysX();

    engine::Ref<BikeAxles> Axles() const { return axles; }
    engine::Ref<BikeDrivetrain> Drivetrain() const { return drivetrain; }
    engine::Ref<BikeController> CarController() const { return carController; }

    /// The length of a physics step compared to 0.02 s.
    float InvFixedTimeStepScalar() const;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnDisable() override;

    /// Leans the chassis into the bend for this step.
    void Lean();

    /// Rounds to so many decimals, halves to the even neighbour.
    static float RoundTo(float value, int precision);

    /// Degrees from 180 on as negative ones.
    static float FixAngle(float a) { return a >= 180.0f ? a - 360.0f : a; }

    /// Goes on beyond the second point by a part of the way from the first one.
    static engine::Vector3 FromTo(const engine::Vector3& from, const engine::Vector3& to,
                                  float amount);

    /// Square to the second direction, away from the first, and as long as the second.
    static engine::Vector3 OrthoNormalize(const engine::Vector3& vector1,
                                          const engine::Vector3& vector2);

    /// The sizes of all colliders together, but for wheels and tanks.
    static engine::Vector3 BoundingSize(
        const std::vector<engine::Ref<engine::Collider>>& colliders);

    /// Turns a body about a point, by two forces against each other.
    static void AddTorqueAtPosition(engine::Rigidbody& body, const engine::Vector3& torque,
                                    const engine::Vector3& position);

private:
    void MeasureLoads();
    void StandUpright();
    void DoWheelie();

    engine::Ref<BikeAxles> axles;
    engine::Ref<BikeDrivetrain> drivetrain;
    engine::Ref<BikeController> carController;
    engine::Vector3 centerOfMassPosition; ///< where it is while no wheel is lifted
    engine::Vector3 originalCenterOfMass; ///< where the body had it at first
    engine::Vector3 deltaCenterOfMass;    ///< from where it was set to there
    float frontAxleLateralSlip = 0.0f;
    float realAxleLateralSlip = 0.0f;
};
