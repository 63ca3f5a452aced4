#pragma once

#include "engine/animation/Curve.h"
#include "engine/physics/Physics.h"
#include "game/traffic/TrafficVehicleType.h"
#include "game/traffic/lanegraph/TrafficClientBase.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace engine
{
class AudioSource;
class WheelCollider;
} // namespace engine

namespace VorurazIvoz::Traffic_v2
{

class RouteWrapperBase;
class TrafficCarBody;

/// A traffic car that drives itself: keeps to the points that its route wrapper gives it, and stops
/// for whatever is ahead, at lights and at signs. It never overtakes.
class TrafficCarBehaviour final : public TrafficClientBase
{
public:
    static void Describe(engine::TypeBuilder<TrafficCarBehaviour>& type);

    /// Starts the car where its route wrapper stands. A triggered one waits until its route is.
    void Init(bool triggered);

    /// Takes the car off the road.
    void DisableCar();

    /// Goes on after a rewind has put the car somewhere.
    void InitAfterTimeRewind();

    /// A crossing lets the waiting car go.
    void NotifyIsGreenLight() { Braking = false; }

    /// Chooses the lane to follow and the turn that leads there, or repeats the choice that the car
    /// made before a rewind.
    void GetCrossRoadDirection(const std::vector<GroupConnection>& lanes);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const engine::Collision& collision) override;

    static constexpr float signStopTime = 0.5f; ///< that a car stands at a stop sign, s

    // --- Settings

    TrafficCommon::TrafficVehicleType vehicleType = TrafficCommon::TrafficVehicleType::Car0;
    engine::Vector2 maxVelocityRange{10.0f, 15.0f}; ///< each car takes a speed between these, m/s
    float motorTorque = 600.0f;                     ///< of each driven wheel, Nm
    float brakeTorque = 4000.0f;                    ///< of each wheel, Nm

    /// The speed from which on the car brakes, m/s, by the free way ahead, m.
    engine::Curve brakingCurve;
    float pathCorrection = 1.0f;                          ///< how strongly it returns to its way
    float maxLookPathDistance = 15.0f;                    ///< at full speed, m
    float maxSteeringPathDistance = 6.0f;                 ///< to the point that it steers at, m
    engine::Vector3 centerOfMassOffset{0.0f, 0.0f, 1.0f}; ///< m

    /// What it stops for, and what crashes it by a touch.
    engine::LayerMask crashLayer;
    bool backOnRoad = false;      ///< drives on after a crash
    float timeAfterBack = 5.0f;   ///< s
    float stopDistance = 2.5f;    ///< hoots at a player who is closer, m
    float timeBetweenHorn = 5.0f; ///< s

    /// The two front wheels, which steer and drive, and the two rear ones.
    std::vector<engine::Ref<engine::WheelCollider>> wheelColliders;

    // --- Running state, which rewinds restore together with TrafficCarStatus

    bool Initialized = false; ///< it is on the road

    /// The points ahead; the first one is behind it already.
    std::vector<std::shared_ptr<TrafficPointData>> Route;

    // --- Running state

    engine::Ref<RouteWrapperBase> RouteWrapper;
    engine::Ref<TrafficCarBody> CarBody; ///< may be absent
    engine::Ref<engine::Rigidbody> CarRigidbody;

private:
    void ShowOnMinimap(bool isOnRoad);
    bool IsActive() const;

    // Where the way leads (TrafficCarBehaviourPath.cpp)
    void CalculateAheadPoint();
    void CalculatePositionOnPath();
    void PassPoints();
    void NoticeRoadEnd();
    bool ExtendRoute();
    void StopAtRoadEnd();
    void GetSteeringPoint();

    /// Goes on along the way between two points of the route, until it has gone so far in all.
    void WalkAlong(std::size_t segment, float limit, float& walked, engine::Vector3& place) const;
    engine::Vector3 PointOnWay(std::size_t segment, float progress) const;
    const engine::Vector3& RoutePosition(std::size_t index) const
    {
        return Route[index]->cachedGlobalPosition;
    }
    bool IsCurve(std::size_t index) const
    {
        return index < Route.size() && Route[index]->transitionType != TransitionType::Line;
    }

    // How it drives there (TrafficCarBehaviourDriving.cpp)

    /// Whether the player comes with a siren: then it goes to the right, and waits there.
    bool MakesWay() const;
    engine::Vector3 RightOfWay() const;
    void DetectObstacles();
    void LookAhead();

    /// Somebody who walks over the street ahead, in the direction that the car steers to.
    std::optional<engine::Vector3> FindWalker(const engine::Vector3& direction) const;

    /// Cars that stop for each other, by way of others or not, would stand for ever: one of them
    /// drives on.
    bool GoesFirst(const engine::Ref<engine::Rigidbody>& other) const;
    void MeasureVelocity();
    void CalculateVelocity();
    float FreeDistance() const;
    float ChooseVelocity(float& freeDistance) const;
    bool IsPlayer(const engine::Ref<engine::Rigidbody>& body) const;
    void Hoot(float freeDistance);
    bool HasToBrake(float freeDistance) const;
    void Drive(bool brakes);
    float TargetSteeringAngle() const;
    void Steer();
    void SetBrakeTorque(float torque);

    /// How much higher the next point lies, m.
    float Climb() const;

    float maxVelocity = 0.0f; ///< m/s

    float lookAheadDistance = 0.0f; ///< along the way, m
    engine::Vector3 lookAheadPosition;
    engine::Vector3 steeringPathPosition;
    engine::Vector3 pathPosition;   ///< the nearest place on the way
    float pathPositionDelta = 0.0f; ///< how far it lies between the first two points, 0 to 1

    float targetVelocity = 0.0f;  ///< m/s
    float currentVelocity = 0.0f; ///< m/s
    float forwardVelocity = 0.0f; ///< m/s
    float steeringAngle = 0.0f;   ///< degrees
    float steeringAngleRate = 0.0f;

    static constexpr float framesPerLook = 10.0f; ///< at 60 a second
    float framesUntilLook = 0.0f;
    bool castsFromMiddle = false; ///< and not from further ahead
    std::array<engine::RayHit, 10> hits;
    bool obstacleDetected = false;
    engine::Vector3 obstaclePosition;
    engine::Ref<engine::Rigidbody> obstacleRigidbody; ///< null for one that cannot move

    engine::Ref<engine::AudioSource> horn;          ///< may be absent
    engine::Ref<engine::SceneObject> minimapMarker; ///< in levels with a minimap
};

} // namespace VorurazIvoz::Traffic_v2
