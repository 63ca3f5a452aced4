#pragma once

#include "engine/core/Event.h"
#include "engine/core/Quaternion.h"
#include "game/traffic/pointchain/TrafficCrossroad.h"
#include "game/traffic/pointchain/TrafficGroup.h"

#include <array>

namespace engine
{
class Renderer;
class Rigidbody;
struct RayHit;
} // namespace engine

namespace VorurazIvoz::Traffic
{

/// Base of the vehicles that follow chains of points by themselves.
class TrafficVehicle : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficVehicle>& type);

    /// Puts it on a point.
    virtual void InitVehicle(DrivingDirection direction, Traffic::TrafficPoint& point);

    /// What one sees of it.
    virtual engine::Transform& Model() const { return Transform(); }

    /// Looks ahead; called in turns.
    virtual void UpdateRay() {}

    /// It is taken off the road.
    virtual void LeaveRoad() {}

    engine::Event<engine::SceneObject&, Traffic::TrafficPoint&> PathFinished;

    TrafficVehicleType VehicleType = TrafficVehicleType::Car0;
    engine::Ref<Traffic::TrafficPoint> TrafficPoint; ///< that it was put on
};

/// All that changes in steps while a simple car drives. A rewind gives it back as a whole.
struct TrafficCarStatus
{
    bool operator==(const TrafficCarStatus&) const = default;

    bool crashed = false;  ///< it drives no more
    bool isGone = false;   ///< and was taken away, since nobody looked
    bool dontMove = false; ///< it waits for its chain's trigger

    /// The points whose ways hold the near and the far place that it looks at.
    std::array<engine::Ref<TrafficPoint>, 2> analizedTrafficPoint;

    bool crossroadStop = false; ///< it has to wait before a crossroad
    bool onCrossroad = false;   ///< it may cross, or does so
    std::vector<engine::Ref<TrafficCrossroadCollider>>
        currentCrossList; ///< behind which it has left
};

/// A simple car: slides along its chain without wheels that push. It stops for cars, for the player
/// and at crossroads. Hit by one of the first two it becomes a wreck with its hazard lights on.
class TrafficCarBehaviour final : public TrafficVehicle, public TrafficCarStatus
{
public:
    static void Describe(engine::TypeBuilder<TrafficCarBehaviour>& type);

    void InitVehicle(DrivingDirection direction, Traffic::TrafficPoint& point) override;
    engine::Transform& Model() const override;
    void UpdateRay() override;
    void LeaveRoad() override;

    /// A crossroad lets the car drive in.
    void EnterOnCrossway();

    /// Stands still for a second, so that another one gets past.
    void Wait() { BrakeUntil(1.0f); }

    /// After a rewind: finds its places on the way again.
    void CalculateWaypointsAfterRecording();

    /// Whether somebody sees the car.
    void NoticeVisibility(bool isSeen);

    /// Nobody has seen the wreck for a while.
    void DisableObject();

    /// A rewind puts the wreck back.
    void ComeBack();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnCollisionEnter(const engine::Collision& collision) override;

    // --- Settings

    float maxSpeed = 10.0f;          ///< m/s
    float cornersSpeed = 5.0f;       ///< m/s
    float carAcceleration = 0.0066f; ///< of the throttle in a physics step
    float maxBrakeForce = 3.0f;
    float steeringLerpFactor = 0.264f; ///< share of its error that it corrects in a physics step
    float maxTurnSpeedFactor =
        0.5f; ///< up to this share of its speed it turns the faster, the faster it is
    float maxWheelAngle = 60.0f;     ///< degrees, also turned in a second
    float TURN_ANGLE_TRIGGER = 1.0f; ///< degrees to the side from which it is in a bend

    /// How near the near and the far place ahead have to come for them to move on, m.
    std::vector<float> waypointDistanceTrigger{2.0f, 12.0f};
    float nextPointFactorStep = 1.33f; ///< m
    float minBrakingDuration = 0.5f;   ///< s
    float suspensionSoftnes = 1.0f;
    float wheelRotationFactor = 50.0f;   ///< degrees for a metre
    float rayAngleFactor = 0.5f;         ///< how far it looks to where it will turn
    float raycastHeight = 1.5f;          ///< m
    float rayPositionsCorrection = 0.0f; ///< m
    float defaultRayLength = 12.0f;      ///< m
    engine::Ref<engine::Transform> modelTransform;
    std::vector<engine::Ref<engine::Transform>> allWheelsTransform; ///< left, right, rear
    engine::Ref<engine::Renderer> blinkerR;
    engine::Ref<engine::Renderer> blinkerL;
    engine::Ref<engine::Renderer> stopLight;
    bool DEBUG = false; ///< tells the log what it looks at

    // --- Running state, which rewinds restore together with TrafficCarStatus

    TrafficCarStatus& Status() { return *this; }

    float throttle = 0.0f; ///< 0 to 1
    float steering = 0.0f; ///< -1 left, 1 right

private:
    using Direction = TrafficCrossroad::DirectionOnCrossroad;

    /// A place on the way ahead.
    struct Lookout
    {
        float factor = 0.0f; ///< on the way of its point, 0 to 1
        float step = 0.1f;
        float lastDistance = 0.0f; ///< m
        engine::Vector3 place;
    };
    static constexpr std::size_t near = 0;
    static constexpr std::size_t far = 1;

    bool IsActive() const;
    void HandleGroupTriggered(int groupID);

    // Following the way
    engine::Vector3 ReferencePoint() const;
    float StepOn(const Traffic::TrafficPoint& point) const;
    bool Advance(std::size_t lookout); ///< false at the end of the way
    void CheckDistanceFromWaypoints();
    float HeadingError(std::size_t lookout) const;

    // Driving
    void CalculateInput();
    void Move(float seconds);
    void Pitch(float seconds);
    void ShowMotion(float seconds);
    void SetBrakeLamps(bool on);
    void BrakeUntil(float seconds);
    engine::Routine StartBlink(Direction direction);
    engine::Routine StartWarningBlink();

    // Looking ahead (TrafficCarBehaviourSensing.cpp)
    void MeasureFront();
    void CheckRay();
    void MeetCar(const engine::Collider& collider, float distance, float length);
    void MeetCrossroad(const engine::RayHit& hit, float closeness);
    Direction CheckDirectionOnCrossroad() const;
    void CheckBackRay();
    void LeaveCrossroads();

    std::array<Lookout, 2> lookouts;
    DrivingDirection carDirection = DrivingDirection::Ordered;
    engine::Ref<engine::Rigidbody> body;

    float speed = 0.0f; ///< m/s
    float lastSpeed = 0.0f;
    float climbRate = 0.0f;
    float pitchRate = 0.0f;
    float wheelRotation = 0.0f; ///< degrees
    float wheelAngle = 0.0f;    ///< degrees

    bool braking = false;
    float brakeFactor = 0.0f;
    double brakingEnd = 0.0; ///< game time, s
    bool slowCarAhead = false;
    float slowerCarSpeed = 0.0f; ///< m/s
    double lampsStayUntil = 0.0; ///< game time, s

    bool isVisible = true;
    bool leans = true; ///< the body, in bends; slow devices save that

    float crossroadBrakeForce = 0.0f;
    engine::Ref<TrafficCarBehaviour> carInFrontOfMe;
    double forceGoEnd = 0.0;                   ///< game time until which it ignores that car, s
    std::array<engine::Vector3, 3> rayOrigins; ///< right, middle and left of its front
    std::size_t rayIndex = 0;
};

/// Beside the renderer of a simple traffic car: tells the car whether it is seen.
class RendererVisibleCheck final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RendererVisibleCheck>& type);

    engine::Event<bool> VehicleVisibilityChanged;

    engine::Ref<TrafficCarBehaviour> car; ///< none: that which the renderer is part of

    void OnCreate() override;
    void OnBecameVisible() override { Tell(true); }
    void OnBecameInvisible() override { Tell(false); }

private:
    void Tell(bool isVisible);
};

} // namespace VorurazIvoz::Traffic
