/*
 * Flies an airliner in physics steps: stick and throttle become a target attitude and an engine
 * level, and the engine pushes along the nose. Each step measures speed and attitude, derives an
 * AirPlaneState from the engine level, turns the aeroplane by stick or back to level, and then
 * applies the force. Collisions feed back into this: road contact resets a step counter that
 * decides between land and air, and a harmful one is reported as a crash. ResetRotVal brings all
 * of it to a consistent start, so new state that lasts over steps belongs there too.
 */
#include "game/aircraft/FlyScript.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/aircraft/AirplaneVisuals.h"
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/FlightModel.h"
#include "game/aircraft/ThrottleController.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/scenes/SceneSingleton.h"

using engine::Lerp;
using engine::Quaternion;
using engine::Time;
using engine::Vector3;
using FlightModel::Signed;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

constexpr float fastEnough = 180.0f; ///< for all that the stick can do, as shown
constexpr float rollingSpeed = 3.0f; ///< below this it may stand, as shown
constexpr int hop = 5;               ///< steps that wheels may leave the ground for while it rolls

// Gives a null reference when the scene has no object of that name, so whoever uses the result
// checks it first.
template <class T>
engine::Ref<T> FindPart(const char* name)
{
    const engine::Ref<engine::SceneObject> object = engine::FindObject(name);
    return object != nullptr ? object->GetComponent<T>() : engine::Ref<T>();
}

void ShowMessage(const std::string& text, const MessageStyle& style)
{
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        display->DisplayMessage(text, style);
    }
}

void Write(const engine::Ref<engine::SpriteFont>& label, const char* name, float number)
{
    if (label != nullptr)
    {
        // The cast cuts off the fraction: 169.9 is shown as 169.
        label->SetText(name + engine::ToText(static_cast<int>(number)));
    }
}

} // namespace

namespace AirlinerModel
{

Thrust ThrustFor(AirPlaneState state, float throttle, bool isBraking, float seconds)
{
    constexpr float idleInAir = 0.25f;
    constexpr float idleOnLand = 0.01f;
    switch (state)
    {
    case AirPlaneState::inAirSpeedUp:
        return {throttle, 0.1f * seconds};
    case AirPlaneState::inAirSpeedDown:
        // Slowing down in the air never aims below a quarter: a throttle of 0.1 still gives 0.25.
        return {std::max(throttle, idleInAir), 0.1f * seconds};
    case AirPlaneState::onLandSpeedUp:
        return {throttle, 0.05f * seconds};
    case AirPlaneState::onLandSpeedDown:
        if (throttle < 0.1f && !isBraking)
        {
            return {idleOnLand, 0.1f * seconds};
        }
        return {throttle, (isBraking ? 5.0f : 0.1f) * seconds};
    }
    // Reached only by a value outside the enum; a share of 0 leaves the engine level as it is.
    return {};
}

// Below 180 the stick is weak while the engines speed up: at 150 pitch answers with a third and
// roll with two thirds. When slowing down it has its full effect at any speed.
engine::Vector2 StickAnswer(float speed, AirPlaneState state)
{
    const bool isSlowing =
        state == AirPlaneState::inAirSpeedDown || state == AirPlaneState::onLandSpeedDown;
    return speed >= fastEnough || isSlowing ? engine::Vector2{1.0f, 1.0f}
                                            : engine::Vector2{1.0f / 3.0f, 1.0f / 1.5f};
}

} // namespace AirlinerModel

void Describe(engine::TypeBuilder<AirPlaneDestroyCollider::ColliderTypes>& type)
{
    type.Value("wheels", AirPlaneDestroyCollider::ColliderTypes::wheels)
        .Value("airPlane", AirPlaneDestroyCollider::ColliderTypes::airPlane);
}

void AirPlaneDestroyCollider::Describe(engine::TypeBuilder<AirPlaneDestroyCollider>& type)
{
    type.Field("colliderType", &AirPlaneDestroyCollider::colliderType);
}

void FlyScript::Describe(engine::TypeBuilder<FlyScript>& type)
{
    type.Base<Airplane>()
        .Field("steeringSensitivity", &FlyScript::steeringSensitivity)
        .Field("speedMultiple", &FlyScript::speedMultiple)
        .Field("maxSpeed", &FlyScript::maxSpeed)
        .Field("roadLayer", &FlyScript::roadLayer)
        .Field("centerOfMass", &FlyScript::centerOfMass)
        .Field("explosion", &FlyScript::explosion);
}

engine::Ref<FlyScript> FlyScript::Instance()
{
    return SceneSingleton<FlyScript>::Find();
}

void FlyScript::OnCreate()
{
    Vehicle::OnCreate();
    if (centerOfMass != nullptr)
    {
        Rigidbody()->SetCentreOfMass(centerOfMass->LocalPosition());
    }
    // With the tensor's rotation cleared, its axes are those of the body: x for pitch, y for yaw,
    // z for roll. In level flight the 20000 Nm that TurnWithBank reaches at most thus mean 1
    // rad/s² of yaw, before any drag.
    Rigidbody()->SetInertiaTensorRotation({});
    Rigidbody()->SetInertiaTensor({50000.0f, 20000.0f, 30000.0f});
}

void FlyScript::OnFirstFrame()
{
    Airplane::OnFirstFrame();
    arrowPP = FindPart<engine::Transform>("ArrowPP");
    speedIndicator = FindPart<engine::SpriteFont>("_PPSpeedIndicator");
    altitudeIndicator = FindPart<engine::SpriteFont>("_PPAltitudeIndicator");
    if (const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance())
    {
        waypoints->WaypointVisited.Add(this, &FlyScript::HandleWaypointVisited);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameStarted.Add(this, &FlyScript::HandleGameStarted);
    }
    // The speed is static and outlives the aeroplane, so the figure of an earlier one has to be
    // cleared.
    speedAirPlane = 0.0f;
}

void FlyScript::HandleGameStarted()
{
    ShowMessage("For landing your speed \nmust be below 170 km/h", MessageStyle::Default);
}

void FlyScript::HandleWaypointVisited(Waypoint& waypoint, bool)
{
    // The two checks are separate on purpose of order: with a single waypoint both apply, and the
    // gear ends up shown because that call comes last.
    if (waypoint.Index() == 0)
    {
        LandingGearAnimation::ShowHideLandingGear(LandingGearState::isHide);
    }
    if (waypoint.Index() + 1 == WaypointManager::Instance()->Count())
    {
        LandingGearAnimation::ShowHideLandingGear(LandingGearState::isShow);
        ShowMessage("LANDING", MessageStyle::Warning);
    }
}

// --- Brake and crash

void FlyScript::BreakAirplane()
{
    if (const engine::Ref<FlyScript> airliner = Instance())
    {
        breakButtonEvent();
        // Stays set until ResetRotVal; opening the throttle does not clear it.
        airliner->isBreaking = true;
    }
}

// Judges by the last contact alone. It is harmless only if wheels touch the road layer below 170,
// so 169 passes and 170 does not; a part without an AirPlaneDestroyCollider counts as the body.
// The speed is the one Measure stored last, not what is left of it after the impact.
bool FlyScript::IsHarmful(const engine::Collision& collision) const
{
    if (collision.contacts.empty())
    {
        return false;
    }
    const engine::ContactPoint& last = collision.contacts.back();
    const auto part = last.collider != nullptr
                          ? last.collider->GetComponent<AirPlaneDestroyCollider>()
                          : engine::Ref<AirPlaneDestroyCollider>();
    const bool isGear =
        part != nullptr && part->colliderType == AirPlaneDestroyCollider::ColliderTypes::wheels;
    const bool isOnRoad =
        last.otherCollider != nullptr && last.otherCollider->Object().Layer() == roadLayer;
    return !isGear || !isOnRoad || !AirlinerModel::CanTouchDown(speedAirPlane);
}

// Not a mere question: a harmful collision also makes the aeroplane explode and switches it off.
bool FlyScript::CanAirPlaneCrash(const engine::Collision& collision)
{
    const engine::Ref<FlyScript> airliner = Instance();
    const bool crashes = airliner != nullptr && airliner->IsHarmful(collision);
    if (crashes)
    {
        airliner->ExploseionAiplane();
    }
    return crashes;
}

void FlyScript::ExploseionAiplane()
{
    if (explosion != nullptr)
    {
        explosion->SetPosition(Transform().Position());
    }
    Object().SetActive(false);
}

// Takes speed as a share of full throttle, the inverse of SpeedRelativeToMax: 0.5 gives an engine
// level of 1,000,000 with the default speedMultiple.
void FlyScript::ResetRotVal(float speed)
{
    forceAirPlane = {};
    vRot = hRot = vChange = time2 = time3 = goBackXtime = turnVal = torque = 0.0f;
    isBreaking = planeIsOnLand = false;
    // Above zero it starts as airborne, with the counter already at its limit; at zero it starts
    // on the ground.
    stepsSinceTouch = speed > 0.0f ? hop : 0;
    speedTo = relativeSpeed = speed * speedMultiple;
    // Thrust reads relativeSpeed, so the engine level must be set before this line, and Measure
    // needs the new velocity after it.
    Rigidbody()->SetVelocity(Transform().Forward() * SpeedFor(Thrust()));
    Measure(); // who stood before is held no longer
}

bool FlyScript::HasLanded() const
{
    return planeIsOnLand && speedAirPlane < rollingSpeed;
}

void FlyScript::OnCollisionEnter(const engine::Collision& collision)
{
    // The first touch must reset the step counter as well, not just the contacts that last.
    OnCollisionStay(collision);
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && IsHarmful(collision))
    {
        level->CallCrashHandling(CrashHandling::CrashContext::RegularCrash);
    }
}

void FlyScript::OnCollisionStay(const engine::Collision& collision)
{
    if (collision.object != nullptr && collision.object->Layer() == roadLayer)
    {
        stepsSinceTouch = 0;
    }
}

// --- A physics step

void FlyScript::OnPhysicsStep()
{
    // When BeginStep refuses, nothing moves on, not even the count of steps since the last touch.
    if (!BeginStep())
    {
        return;
    }
    // Compares before it counts: after a touch the next five steps see 0 to 4 and are on land, the
    // sixth sees 5 and is in the air.
    planeIsOnLand = stepsSinceTouch++ < hop;
    ShowWay();
    const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance();
    const bool mustBrake = !isBreaking || throttleVal > 0.0f; // the lever may be opened again
    if (planeIsOnLand && mustBrake && waypoints != nullptr && waypoints->Count() > 0 &&
        waypoints->VisitedAll())
    {
        BreakButton::Show();
    }
    // The order matters. Hold still works with the speed and force of the step before, Measure
    // then refreshes what FindState and the steering read, and Push comes after the turning so
    // that the force follows the new nose.
    Hold();
    Measure();
    FindState();
    isStickUsed ? Steer() : LevelOut();
    Push();
    ShowInstruments();
    KeepCourse();
}

void FlyScript::ShowWay()
{
    const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance();
    if (arrowPP != nullptr && waypoints != nullptr && waypoints->ActiveWaypoint() != nullptr)
    {
        arrowPP->SetForward(waypoints->ActiveWaypoint()->Center() - Transform().Position());
    }
}

// Pins the aeroplane while it stands, such as at speed 2 with the throttle closed; a throttle
// above 0.01 lifts that condition. On land pitch and roll are kept from the physics but yaw stays
// free, and TurnTowards still sets the attitude directly.
void FlyScript::Hold()
{
    constexpr float noThrottle = 0.01f;
    const bool stands = (speedAirPlane < rollingSpeed && throttleVal <= noThrottle) ||
                        (isBreaking && forceAirPlane == Vector3());
    const engine::Axes position{stands, stands, stands};
    const engine::Axes rotation{stands || planeIsOnLand, false, stands || planeIsOnLand};
    if (Rigidbody()->FrozenPosition() != position)
    {
        Rigidbody()->SetFrozenPosition(position);
    }
    if (Rigidbody()->FrozenRotation() != rotation)
    {
        Rigidbody()->SetFrozenRotation(rotation);
    }
}

// Needs a FlightManager in the scene. Just the motion along the nose counts, in either direction:
// 60 m/s forward is shown as 120. With both axes within 0.05 the stick counts as released, and
// LevelOut takes over.
void FlyScript::Measure()
{
    constexpr float deadZone = 0.05f;
    const FlightManager& flight = *FlightManager::Instance();
    hAxisRotZ = flight.axisHorizontal;
    vAxisRotX = flight.axisVertical;
    isStickUsed = std::abs(hAxisRotZ) > deadZone || std::abs(vAxisRotX) > deadZone;
    speedAirPlane = std::abs(Dot(Rigidbody()->Velocity(), Transform().Forward())) * 2.0f;
    currRot = Transform().EulerAngles();
}

// Compares the figures that the last Push left behind, so a moved throttle changes the state one
// step later. Equal figures keep the former state.
void FlyScript::FindState()
{
    if (speedTo == relativeSpeed)
    {
        return;
    }
    if (planeIsOnLand)
    {
        gameState =
            speedTo > relativeSpeed ? AirPlaneState::onLandSpeedUp : AirPlaneState::onLandSpeedDown;
    }
    else
    {
        gameState =
            speedTo > relativeSpeed ? AirPlaneState::inAirSpeedUp : AirPlaneState::inAirSpeedDown;
    }
}

bool FlyScript::IsSlowing() const
{
    return speedAirPlane < fastEnough && gameState == AirPlaneState::inAirSpeedDown;
}

void FlyScript::Steer()
{
    constexpr float standing = 1.0f;
    // Without this a stick held sideways would turn an aeroplane that is hardly moving.
    if (speedAirPlane < rollingSpeed)
    {
        hAxisRotZ = 0.0f;
    }
    AimByStick();
    Flare();
    if (speedAirPlane > standing)
    {
        planeIsOnLand ? SteerOnLand() : SteerInAir();
    }
    // The next LevelOut has to build up its glide from zero again.
    goBackXtime = 0.0f;
}

void FlyScript::AimByStick()
{
    constexpr float mostPitch = 25.0f;
    constexpr float mostRoll = 39.0f;
    if (planeIsOnLand && speedAirPlane <= liftOffSpeed)
    {
        vRot = 0.0f;
        return;
    }
    const engine::Vector2 answer = AirlinerModel::StickAnswer(speedAirPlane, gameState);
    const float share = Time::StepLength() * steeringSensitivity;
    vRot = SafeDive(Lerp(vRot, vAxisRotX * mostPitch + vChange, share * answer.x));
    hRot = Lerp(hRot, SafeBank(hAxisRotZ * mostRoll), share * answer.y);
    if (planeIsOnLand)
    {
        vRot = std::min(vRot, 0.0f); // there is ground below the nose
    }
}

// While slowing down in the air it lowers the nose to at least 3 degrees, positive being down, and
// builds up vChange, which AimByStick adds in the next step. Below 15 the change is ten times as
// quick: at altitude 10 and steps of 0.02 s, vChange goes from 0 to 0.3 at first. Otherwise
// vChange fades out.
void FlyScript::Flare()
{
    constexpr float glide = 3.0f; // degrees
    if (!IsSlowing())
    {
        vChange = Lerp(vChange, 0.0f, 0.1f * Time::StepLength());
        return;
    }
    if (vRot < glide)
    {
        vRot = Lerp(vRot, glide, Time::StepLength() * steeringSensitivity);
    }
    const float wanted = altitude < 3.0f    ? 1.0f
                         : altitude < 15.0f ? glide
                                            : std::abs(vAxisRotX * 25.0f);
    vChange = Lerp(vChange, wanted, (altitude < 15.0f ? 5.0f : 0.5f) * Time::StepLength());
}

void FlyScript::TurnTowards(const Vector3& angles, float mostDegrees)
{
    Transform().SetRotation(
        RotateTowards(Transform().Rotation(), Quaternion::Euler(angles), mostDegrees));
}

void FlyScript::SteerOnLand()
{
    TurnTowards({vRot * 0.8f, currRot.y, currRot.z}, 10.0f * Time::StepLength());
    // Closes 0.5 % of the gap per step, so the wheel follows slowly; held at full right (-1), the
    // turn approaches 0.02 degrees per step.
    turnVal += (hAxisRotZ - turnVal) * 0.005f;
    Transform().Rotate({0.0f, -turnVal * 0.02f, 0.0f});
}

void FlyScript::SteerInAir()
{
    // The permitted turn follows the remaining angle with a delay, which starts and ends the
    // motion softly. From rest, a gap of 10 degrees and a step of 0.02 s give 0.2, so at most 0.16
    // degrees of pitch.
    time3 = Lerp(time3, std::abs(vRot - Signed(currRot.x)), Time::StepLength());
    TurnTowards({vRot, currRot.y, currRot.z}, time3 * 0.8f);
    time2 = Lerp(time2, std::abs(hRot - Signed(currRot.z)), Time::StepLength());
    // Reads the pitch afresh, as the line above has just changed it; currRot.x would undo that.
    TurnTowards({Transform().EulerAngles().x, currRot.y, hRot}, time2);
    TurnWithBank();
}

void FlyScript::TurnWithBank()
{
    constexpr float strength = -20000.0f; // Nm
    const float bank = Signed(currRot.z);
    if (hAxisRotZ * bank <= 0.0f)
    {
        return; // it is still banked the other way
    }
    torque = Lerp(torque, hAxisRotZ * strength, 5.0f * Time::StepLength());
    // Torque left from a turn the other way is not applied until it has changed its sign. From
    // -2000 with the stick at -0.5 and a step of 0.02 s it becomes -800, which still turns the
    // wrong way and is held back.
    if (torque * hAxisRotZ <= 0.0f)
    {
        Rigidbody()->AddTorque({0.0f, torque, 0.0f});
    }
}

// With the stick released, wings and nose return to level at a fixed rate. A slow aeroplane in the
// air aims for a shallow glide instead, which grows towards 3 degrees nose down.
void FlyScript::LevelOut()
{
    constexpr float glide = 3.0f;     // degrees
    constexpr float quickness = 9.0f; // degrees per second
    constexpr float settling = 30.0f; // the same, once the first wheel has touched the ground
    turnVal = torque = 0.0f;
    if (planeIsOnLand)
    {
        TurnTowards({0.0f, currRot.y, 0.0f}, settling * Time::StepLength());
    }
    else
    {
        const bool isSlow = speedAirPlane < fastEnough;
        goBackXtime = isSlow ? Lerp(goBackXtime, glide, 0.1f * Time::StepLength()) : goBackXtime;
        TurnTowards({isSlow ? goBackXtime : 0.0f, currRot.y, 0.0f}, quickness * Time::StepLength());
    }
    // The aims take over the real attitude, so the next Steer starts from there and not from an
    // old target.
    const Vector3 angles = Transform().EulerAngles();
    vRot = Signed(angles.x);
    hRot = Signed(angles.z);
}

// Full throttle with the default settings gives 3 * 2,000,000 * 0.3 = 1,800,000 N.
float FlyScript::Thrust() const
{
    constexpr float ofLevel = 0.3f;
    return static_cast<float>(maxSpeed) * relativeSpeed * ofLevel;
}

void FlyScript::Push()
{
    constexpr float sink = 0.1f; // m per step
    const AirlinerModel::Thrust thrust =
        AirlinerModel::ThrustFor(gameState, throttleVal, isBreaking, Time::StepLength());
    speedTo = speedMultiple * thrust.wanted;
    relativeSpeed = Lerp(relativeSpeed, speedTo, thrust.share);
    // Sinking moves the transform and leaves the velocity alone; at 50 steps per second it comes
    // to 5 m/s.
    if (gameState == AirPlaneState::inAirSpeedDown)
    {
        Transform().Translate({0.0f, -sink, 0.0f}, false);
    }
    forceAirPlane = Transform().Forward() * Thrust();
    Rigidbody()->AddForce(forceAirPlane);
}

void FlyScript::ShowInstruments()
{
    Write(speedIndicator, "SPEED: ", speedAirPlane);
    // The label gets the world height, while Flare decides by altitude.
    Write(altitudeIndicator, "ALTITUDE: ", Transform().Position().y);
}
