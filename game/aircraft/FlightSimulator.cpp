/*
 * Flies the arcade aeroplane in physics steps. Each step takes the attitude and speed, counts the
 * wheels that collisions have reported, decides whether the player steers, then rolls or flies,
 * and lastly applies the engine. The stick axes and steering type come from the shared
 * FlightManager, and FlightModel supplies the arithmetic. Torques, aimed angles and engine force
 * carry over between steps and approach their targets bit by bit, so ResetRotVal has to clear them
 * when the aeroplane is put somewhere else.
 */
#include "game/aircraft/FlightSimulator.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/level/GameManager.h"

using engine::ForceMode;
using engine::Lerp;
using engine::Quaternion;
using engine::Time;
using engine::Vector3;
using FlightModel::Signed;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

FlightManager& Flight()
{
    // Needs a FlightManager in the level, since Instance is null unless the player flies.
    return *FlightManager::Instance();
}

} // namespace

void Describe(engine::TypeBuilder<FlightSimulatorTypes>& type)
{
    type.Value("casual1", FlightSimulatorTypes::casual1)
        .Value("casual2", FlightSimulatorTypes::casual2)
        .Value("pro", FlightSimulatorTypes::pro);
}

void FlightSimulator::Describe(engine::TypeBuilder<FlightSimulator>& type)
{
    type.Base<Airplane>()
        .Field("freeRotation", &FlightSimulator::freeRotation)
        .Field("airplaneHaveASingleBackWheel", &FlightSimulator::airplaneHaveASingleBackWheel)
        .Field("maxLandingSpeed", &FlightSimulator::maxLandingSpeed)
        .Field("maxRollRotationAngle", &FlightSimulator::maxRollRotationAngle)
        .Field("maxPitchRotationAngle", &FlightSimulator::maxPitchRotationAngle)
        .Field("speedMultiplier", &FlightSimulator::speedMultiplier)
        .Field("takeOffStrength", &FlightSimulator::takeOffStrength)
        .Field("takeoffSpeed", &FlightSimulator::takeoffSpeed)
        .Field("yawRotationSpeed", &FlightSimulator::yawRotationSpeed)
        .Field("pitchAxisSpeedPRO", &FlightSimulator::pitchAxisSpeedPRO)
        .Field("rollAxisSpeedPRO", &FlightSimulator::rollAxisSpeedPRO);
}

void FlightSimulator::SetSteeringSensitivity(float value)
{
    engine::LogInfo("------------ set va; " + engine::ToText(value));
    Vehicle::SetSteeringSensitivity(value);
    // Steering divides by this, so it has to stay above zero. The power widens the setting's
    // effect: 0.9 becomes about 0.43 and answers more than twice as fast, 1.1 becomes about 2.14,
    // and 1 changes nothing.
    _steeringSensitivity = std::pow(value, 8.0f);
}

void FlightSimulator::OnFirstFrame()
{
    Airplane::OnFirstFrame();
    Flight().BreakButtonPressedEvent.Add(this, &FlightSimulator::HandleBreakButtonPressedEvent);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &FlightSimulator::HandleGameFinished);
        level->GameStarted.Add(this, &FlightSimulator::HandleGameStarted);
    }
    // Worked out once, so a later change of speedMultiplier has no effect. Speeds as shares are
    // relativeSpeed divided by this, which therefore must not be zero.
    speedMultiplierTemp = speedMultiplier * 500000.0f;
}

// --- Touching things

bool FlightSimulator::IsLandingWheel(const engine::ContactPoint& contact) const
{
    const FlightManager& flight = Flight();
    // Both sides have to fit: a wheel on other ground, or another part of the aeroplane on the
    // runway, is an ordinary collision.
    return contact.collider != nullptr && contact.otherCollider != nullptr &&
           flight.wheelsLayer.Contains(contact.collider->Object().Layer()) &&
           flight.landingAreaLayer.Contains(contact.otherCollider->Object().Layer());
}

void FlightSimulator::OnCollisionEnter(const engine::Collision& collision)
{
    if (collision.contacts.empty())
    {
        return;
    }
    // Wheels that bounce on the runway do not land anew.
    if (IsLandingWheel(collision.contacts.back()) &&
        (!hasTakenOff || speedRelativeToMax <= maxLandingSpeed))
    {
        // With maxLandingSpeed at 0.6, a wheel that comes down at 0.55 lands here, while one at
        // 0.7 goes on to Vehicle as a collision. Clearing the flag lets Fly settle the aeroplane.
        hasTakenOff = false;
        ++wheelsTouching;
        return;
    }
    Vehicle::OnCollisionEnter(collision);
    // A light touch is no crash: the level decides.
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr &&
        level->GameState() == VorurazIvoz::Gameplay::GameState::CheckingContinue)
    {
        ManageAirplaneVisual(false);
    }
}

void FlightSimulator::OnCollisionStay(const engine::Collision& collision)
{
    if (!collision.contacts.empty() && IsLandingWheel(collision.contacts.back()))
    {
        ++wheelsTouching;
    }
}

void FlightSimulator::ResetRotVal(float speed)
{
    torque = torque2 = additionalForce = {};
    vRot = hRot = 0.0f;
    planeIsOnLand = false;
    // Both get the same value, so the engine goes on at this force instead of building up from
    // zero. A speed of 0.5 with a multiplier of 1 gives 250000 N.
    speedTo = relativeSpeed = speedMultiplierTemp * speed;
    // Follows the nose, so the aeroplane must already have its new rotation.
    Rigidbody()->SetVelocity(Transform().Forward() * SpeedFor(relativeSpeed));
}

// --- A physics step

void FlightSimulator::OnPhysicsStep()
{
    if (!BeginStep())
    {
        return;
    }
    currRot = Transform().EulerAngles();
    // Fixed for the whole step: Push changes relativeSpeed afterwards, and that counts from the
    // next step.
    speedRelativeToMax = relativeSpeed / speedMultiplierTemp;
    CountWheels();
    ChooseStick();
    // Comes after CountWheels, so that touches from before the start are cleared and do not pile
    // up.
    if (!isGameStarted)
    {
        return;
    }
    PressTailDown();
    planeIsOnLand ? Roll() : Fly();
    Push();
}

void FlightSimulator::CountWheels()
{
    constexpr float offTheGround = 1.0f; // m
    // Above 1 m reported touches are ignored. The tally is then emptied for the collisions of the
    // next step.
    numOfWheelsOnLand = altitude > offTheGround ? 0 : wheelsTouching;
    wheelsTouching = 0;
    // A single wheel on the ground still counts as flying.
    planeIsOnLand = numOfWheelsOnLand >= 2;
    if (numOfWheelsOnLand == 2 && speedRelativeToMax < takeoffSpeed)
    {
        // Written to the shared manager, so PressTailDown and Roll already see a centred pitch
        // axis in this step.
        Flight().axisVertical = 0.0f;
    }
}

bool FlightSimulator::HasStick(float least) const
{
    const FlightManager& flight = Flight();
    return std::abs(flight.axisHorizontal) >= least || std::abs(flight.axisVertical) >= least;
}

void FlightSimulator::ChooseStick()
{
    constexpr float deadZone = 0.03f;
    const FlightManager& flight = Flight();
    const bool isTilted = steeringType == SteeringType::tilt &&
                          flight.flightSimulatorType != FlightSimulatorTypes::casual2;
    const bool isHeld =
        flight.joystickIsInUse && flight.flightSimulatorType == FlightSimulatorTypes::pro;
    // In casual2, and in casual1 without tilt, a stick inside the dead zone hands over to
    // LevelOut. Tilt in the other modes and a held joystick in pro keep steering even at the
    // centre. Once the game is finished, the aeroplane levels itself.
    useJoy = !isGameFinished && (isTilted || isHeld || HasStick(deadZone));
}

void FlightSimulator::PressTailDown()
{
    constexpr float noseDown = 10.0f; // degrees, from which it rolls on its front wheels
    if (!airplaneHaveASingleBackWheel || numOfWheelsOnLand == 0 || Signed(currRot.x) >= noseDown)
    {
        return;
    }
    const float pull = Flight().axisVertical;
    // A positive torque about x lowers the nose, and it grows with speed: 2.5 rad/s² at half the
    // top speed.
    float push = 5.0f * speedRelativeToMax;
    if (pull < 0.0f && speedRelativeToMax > takeoffSpeed)
    {
        // With the stick fully back at half speed, 2.5 / 70 leaves about 0.036 rad/s², so the nose
        // can rise for take-off.
        push /= -70.0f * pull;
    }
    Rigidbody()->AddRelativeTorque({push, 0.0f, 0.0f}, ForceMode::Acceleration);
}

void FlightSimulator::Roll()
{
    FlightManager& flight = Flight();
    if (flight.axisVertical > 0.0f)
    {
        flight.axisHorizontal = 0.0f;
    }
    hRot = 0.0f;
    // When both are equal the last state stays. speedTo still comes from the previous step, since
    // Push sets it later.
    if (speedTo != relativeSpeed)
    {
        gameState = speedTo > relativeSpeed ? AirplaneState::onLandRespawnSpeedUp
                                            : AirplaneState::onLandRespawnSpeedDown;
    }

    constexpr float fastestTurn = 0.25f; // degrees per step
    const FlightModel::TaxiTurn turn = FlightModel::TaxiTurnAt(
        speedRelativeToMax, flight.axisHorizontal, takeoffSpeed, Time::StepLength());
    // The clamp matters at low speed, where the wanted turn grows: full left stick at 0.5 asks for
    // -2 degrees per step, but turnVal stops at -0.25.
    turnVal = std::clamp(Lerp(turnVal, turn.degreesPerStep, turn.share), -fastestTurn, fastestTurn);
    if (speedRelativeToMax > 0.01f && turnVal != 0.0f)
    {
        Transform().Rotate({0.0f, turnVal, 0.0f});
    }

    if (speedRelativeToMax > takeoffSpeed && flight.axisVertical < 0.0f)
    {
        // The stick is negative here, so the torque lifts the nose; fully back with a strength of
        // 1 it aims at -10 rad/s².
        const float lift = flight.axisVertical * 10.0f * takeOffStrength;
        torque = {Lerp(torque.x, lift, 5.0f * Time::StepLength()), 0.0f, 0.0f};
        Rigidbody()->AddRelativeTorque(torque, ForceMode::Acceleration);
    }
}

void FlightSimulator::Fly()
{
    if (speedTo != relativeSpeed)
    {
        gameState =
            speedTo > relativeSpeed ? AirplaneState::inAirSpeedUp : AirplaneState::inAirSpeedDown;
    }
    // A wheel has landed and the engine is slowing, though fewer than two wheels touch now, as in
    // a bounce. Pulling the stick back leaves this state.
    const bool hasTouchedDown = !hasTakenOff && gameState == AirplaneState::inAirSpeedDown;
    if (hasTouchedDown && Flight().axisVertical >= 0.0f)
    {
        Settle();
    }
    else if (!useJoy)
    {
        LevelOut();
    }
    else if (Flight().flightSimulatorType == FlightSimulatorTypes::pro)
    {
        SteerByTorque();
    }
    else
    {
        SteerByAttitude();
    }
    if (!freeRotation)
    {
        // Belongs between steering and TurnWithBank: it trims the torque that was just set, before
        // that is applied.
        KeepLimits();
    }
    TurnWithBank();
    SinkOrFloat();
}

/// Keeps it from bouncing off the runway.
void FlightSimulator::Settle()
{
    constexpr float quickness = 5.0f; // 1/s
    vRot = hRot = 0.0f;
    Rigidbody()->SetAngularVelocity({});
    // Keeps the heading and takes out pitch and bank, a tenth of what remains in each 0.02 s step.
    TurnTowards(Quaternion::Euler(0.0f, currRot.y, 0.0f), quickness * Time::StepLength());
}

void FlightSimulator::SteerByAttitude()
{
    const FlightManager& flight = Flight();
    const bool isGentle = flight.flightSimulatorType == FlightSimulatorTypes::casual2;
    const float roll =
        flight.axisHorizontal * (isGentle ? FlightModel::RollAuthority(currRot.z) : 90.0f);
    const float pitch = isGentle ? SafeDive(FlightModel::PitchTarget(flight.axisVertical, altitude))
                                 : flight.axisVertical * 90.0f;
    // At a sensitivity of 1 and a 0.02 s step, the aimed bank covers 0.2 of its way and the aimed
    // pitch only 0.01. TurnTowards then smooths both once more.
    hRot = Lerp(hRot, SafeBank(roll), 10.0f * Time::StepLength() / _steeringSensitivity);
    vRot = Lerp(vRot, pitch, 0.5f * Time::StepLength() / _steeringSensitivity);
    torque = Lerp(torque, {}, 20.0f * Time::StepLength());
    // Keeps the present heading; turning is left to TurnWithBank.
    TurnTowards(Quaternion::Euler(vRot, currRot.y, hRot), Time::StepLength());
}

void FlightSimulator::SteerByTorque()
{
    const FlightManager& flight = Flight();
    const float pitch = flight.axisVertical * pitchAxisSpeedPRO;
    const float roll = flight.axisHorizontal * rollAxisSpeedPRO;
    const float share = Time::StepLength() / _steeringSensitivity;
    if (altitude > 5.0f)
    {
        const bool isHigh = altitude > 15.0f;
        // Sets torque, not attitude, so a centred stick stops the push but does not level the
        // aeroplane. The answer is softer lower down: in a 0.02 s step the pitch share is 0.3
        // above 15 m, 0.2 above 5 m and 0.1 below that.
        torque.x = Lerp(torque.x, pitch, (isHigh ? 15.0f : 10.0f) * share);
        torque.z = Lerp(torque.z, roll, (isHigh ? 20.0f : 10.0f) * share);
        return;
    }
    constexpr float nearGround = 0.7f;
    torque.x = Lerp(torque.x, pitch * nearGround, 5.0f * share);
    torque.z = Lerp(torque.z, roll * nearGround, 5.0f * share);
}

void FlightSimulator::LevelOut()
{
    hRot = Lerp(hRot, 0.0f, 10.0f * Time::StepLength() / _steeringSensitivity);
    // Follows the real pitch, so that SteerByAttitude takes over without a jump. Signed turns 350
    // into -10; otherwise the aim would travel the long way round to zero.
    vRot = Signed(currRot.x);
    // Each turn levels one axis and holds the others as they were at the start of the step. Bank
    // gets the larger share, so the wings level sooner than the nose.
    TurnTowards(Quaternion::Euler(currRot.x, currRot.y, 0.0f), 0.8f * Time::StepLength());
    TurnTowards(Quaternion::Euler(0.0f, currRot.y, currRot.z), 0.3f * Time::StepLength());
    torque = Lerp(torque, {}, 20.0f * Time::StepLength());
}

void FlightSimulator::TurnTowards(const Quaternion& target, float share)
{
    Transform().SetRotation(Lerp(Transform().Rotation(), target, share));
}

void FlightSimulator::KeepLimits()
{
    const auto pushesOn = [](float stick, float angle) {
        // Only a stick that leads further out is held back. At a pitch of 70 with a limit of 90,
        // stick 1 loses its torque, while -1 may still bring the nose back.
        return angle < 180.0f ? stick > 0.0f : stick < 0.0f;
    };
    const FlightManager& flight = Flight();
    if (FlightModel::IsNearLimit(currRot.x, static_cast<float>(maxPitchRotationAngle)) &&
        pushesOn(flight.axisVertical, currRot.x))
    {
        torque.x = Lerp(torque.x, 0.0f, 30.0f * Time::StepLength());
    }
    if (FlightModel::IsNearLimit(currRot.z, static_cast<float>(maxRollRotationAngle)) &&
        pushesOn(flight.axisHorizontal, currRot.z))
    {
        torque.z = 0.0f;
    }
}

void FlightSimulator::TurnWithBank()
{
    const bool isPro = Flight().flightSimulatorType == FlightSimulatorTypes::pro;
    // A bank of 30 gives -0.9 in the casual modes and -0.3 in pro, before yawRotationSpeed. Both
    // turn towards the lower wing.
    const float turn = FlightModel::YawFromBank(currRot.z, isPro ? 0.01f : 0.03f);
    torque2.y = Lerp(torque2.y, turn * yawRotationSpeed,
                     (turn == 0.0f ? 10.0f : 5.0f) * Time::StepLength());
    if (isPro)
    {
        // In the air, torque is applied only here and only for pro; the other modes set the
        // rotation directly.
        Rigidbody()->AddRelativeTorque(torque, ForceMode::Acceleration);
    }
    Rigidbody()->AddTorque(torque2, ForceMode::Acceleration);
}

void FlightSimulator::SinkOrFloat()
{
    const FlightModel::Lift lift =
        FlightModel::LiftAt(speedRelativeToMax, altitude, Time::StepLength());
    // Blending keeps the force from jumping at the height and speed bounds. Outside them the
    // target is zero, and a fifth of the rest fades in each 0.02 s step.
    additionalForce = Lerp(additionalForce, lift.acceleration, lift.share);
    Rigidbody()->AddForce(additionalForce, ForceMode::Acceleration);
}

void FlightSimulator::Push()
{
    constexpr float idle = 0.1f;
    speedTo = throttleVal * speedMultiplierTemp;
    if (!planeIsOnLand)
    {
        speedTo = std::max(speedTo, speedMultiplierTemp / 3.0f); // it never stalls
    }
    // In the air a 0.02 s step closes only 0.002 of the gap when speeding up and 0.003 when
    // slowing. The brake counts only while slowing on the ground.
    relativeSpeed = Lerp(relativeSpeed, speedTo,
                         FlightModel::SpeedShare(gameState, isBreaking, Time::StepLength()));

    // Below a tenth in both speed and throttle the engine gives no force, so a small remainder
    // does not keep pushing the aeroplane.
    if (speedRelativeToMax >= idle || throttleVal >= idle)
    {
        Rigidbody()->AddForce(Transform().Forward() * relativeSpeed);
    }
    KeepCourse();
}
