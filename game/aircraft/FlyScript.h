#pragma once

#include "engine/core/Event.h"
#include "game/aircraft/Airplane.h"

#include <cstdint>

namespace engine
{
class SpriteFont;
}
class Waypoint;

/// How the airliner's engines are doing.
enum class AirPlaneState : std::int32_t
{
    inAirSpeedUp = 0,
    inAirSpeedDown = 1,
    onLandSpeedUp = 2,
    onLandSpeedDown = 3
};

/// Tells the landing gear from the rest of an aeroplane.
class AirPlaneDestroyCollider final : public engine::Component
{
public:
    enum class ColliderTypes : std::int32_t
    {
        wheels = 0,
        airPlane = 1
    };

    static void Describe(engine::TypeBuilder<AirPlaneDestroyCollider>& type);

    ColliderTypes colliderType = ColliderTypes::wheels;
};
void Describe(engine::TypeBuilder<AirPlaneDestroyCollider::ColliderTypes>& type);

/// The airliner's arithmetic. Speeds are as the instrument shows them, 2 for each m/s; sticks run
/// from -1 to 1, angles are degrees.
namespace AirlinerModel
{

/// What the engines aim at, and which share of the way there is done in a step.
struct Thrust
{
    float wanted = 0.0f; ///< 0..1
    float share = 0.0f;
};
Thrust ThrustFor(AirPlaneState state, float throttle, bool isBraking, float seconds);

/// How well the stick answers, compared to full speed: first the pitch, then the roll.
engine::Vector2 StickAnswer(float speed, AirPlaneState state);

/// Whether the landing gear can take a touchdown.
constexpr bool CanTouchDown(float speed)
{
    return speed < 170.0f;
}

} // namespace AirlinerModel

/// The airliner: heavy, and slow to answer. It always goes where its nose points, and sinks while
/// it slows down.
class FlyScript final : public Airplane
{
public:
    static void Describe(engine::TypeBuilder<FlyScript>& type);

    /// Null in a scene without an airliner.
    static engine::Ref<FlyScript> Instance();

    /// Presses the brake of the scene's airliner.
    static void BreakAirplane();
    static inline engine::Event<> breakButtonEvent;

    /// Whether the scene's airliner does not survive a collision; then it is gone.
    static bool CanAirPlaneCrash(const engine::Collision& collision);

    /// Puts an explosion in its place.
    void ExploseionAiplane();

    static inline float speedAirPlane = 0.0f; ///< as shown; 2 for each m/s

    bool IsOnLand() const override { return planeIsOnLand; }
    bool CanTakeOff() const override { return planeIsOnLand && speedAirPlane > liftOffSpeed; }
    bool HasLanded() const override;
    bool IsTooFastToLand() const override { return !AirlinerModel::CanTouchDown(speedAirPlane); }
    float SpeedRelativeToMax() const override { return relativeSpeed / speedMultiple; }
    float ShownSpeed() const override { return speedAirPlane; }

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const engine::Collision& collision) override;
    void OnCollisionStay(const engine::Collision& collision) override;

private:
    static constexpr float liftOffSpeed = 120.0f; ///< as shown

    void HandleGameStarted();
    void HandleWaypointVisited(Waypoint& waypoint, bool visited);

    // A physics step
    void ShowWay();
    void Hold();
    void Measure();
    void FindState();
    void Steer();
    void AimByStick();
    void Flare();
    void SteerOnLand();
    void SteerInAir();
    void TurnWithBank();
    void LevelOut();
    void Push();
    void ShowInstruments();

    bool IsSlowing() const;
    float Thrust() const; ///< N
    bool IsHarmful(const engine::Collision& collision) const;
    void TurnTowards(const engine::Vector3& angles, float mostDegrees);
    void ResetRotVal(float speed) override;

    // --- Settings

    float steeringSensitivity = 1.0f;
    float speedMultiple = 2000000.0f; ///< engine level at full throttle, N
    int maxSpeed = 3;                 ///< factor on the force
    int roadLayer = 9;                ///< of runways
    engine::Ref<engine::Transform> centerOfMass;
    engine::Ref<engine::Transform> explosion;

    // --- State

    engine::Ref<engine::Transform> arrowPP; ///< points to the next waypoint
    engine::Ref<engine::SpriteFont> speedIndicator;
    engine::Ref<engine::SpriteFont> altitudeIndicator;
    AirPlaneState gameState = AirPlaneState::onLandSpeedUp;
    bool planeIsOnLand = false;
    int stepsSinceTouch = 0; ///< of something to land on
    bool isBreaking = false;
    bool isStickUsed = false;
    float hAxisRotZ = 0.0f;     ///< roll that is asked for, -1 right
    float vAxisRotX = 0.0f;     ///< pitch, -1 nose up
    float relativeSpeed = 0.0f; ///< present engine level, N
    float speedTo = 0.0f;       ///< the one aimed at, N
    engine::Vector3 forceAirPlane;
    engine::Vector3 currRot;
    float vRot = 0.0f; ///< pitch and roll that are aimed at, degrees
    float hRot = 0.0f;
    float vChange = 0.0f;     ///< what is added to the pitch while it slows down near the ground
    float time2 = 0.0f;       ///< how fast it rolls, degrees per step
    float time3 = 0.0f;       ///< how fast it pitches
    float goBackXtime = 0.0f; ///< the glide of a slow aeroplane that nobody steers, degrees
    float turnVal = 0.0f;     ///< of the nose wheel
    float torque = 0.0f;      ///< in turns, Nm
};
