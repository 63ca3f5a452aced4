#include "game/aircraft/FlightSimulator.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/cameras/CarCameras.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/WaypointVisual.h"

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
    return *FlightManager::Instance();
}

Vector3 PlaceOf(const Waypoint& waypoint)
{
    return waypoint.Visual() != nullptr ? waypoint.Visual()->Transform().Position()
                                        : waypoint.Center();
}

/// Turns a needle smoothly about its axis to an angle in degrees.
void TurnNeedle(const engine::Ref<engine::Transform>& needle, float angle)
{
    constexpr float quickness = 3.0f; // 1/s
    if (needle != nullptr)
    {
        needle->SetLocalRotation(Lerp(needle->LocalRotation(), Quaternion::Euler(0.0f, 0.0f, angle),
                                      quickness * Time::StepLength()));
    }
}

} // namespace

void Describe(engine::TypeBuilder<FlightSimulatorTypes>& type)
{
    type.Value("casual1", FlightSimulatorTypes::casual1)
        .Value("casual2", FlightSimulatorTypes::casual2)
        .Value("pro", FlightSimulatorTypes::pro);
}

void PropellerSound::Describe(engine::TypeBuilder<PropellerSound>& type)
{
    type.Field("sound", &PropellerSound::sound)
        .Field("pitchMin", &PropellerSound::pitchMin)
        .Field("pitchMax", &PropellerSound::pitchMax)
        .Field("pitchMultiplier", &PropellerSound::pitchMultiplier);
}

void FlightSimulator::Describe(engine::TypeBuilder<FlightSimulator>& type)
{
    type.Base<Vehicle>()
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
        .Field("rollAxisSpeedPRO", &FlightSimulator::rollAxisSpeedPRO)
        .Field("altitudeCheckLayers", &FlightSimulator::altitudeCheckLayers)
        .Field("propellerSound", &FlightSimulator::propellerSound)
        .Field("rayPoint", &FlightSimulator::rayPoint)
        .Field("airplaneVisualModel", &FlightSimulator::airplaneVisualModel);
}

void FlightSimulator::SetSteeringSensitivity(float value)
{
    engine::LogInfo("------------ set va; " + engine::ToText(value));
    Vehicle::SetSteeringSensitivity(value);
    _steeringSensitivity = std::pow(value, 8.0f);
}

void FlightSimulator::OnFirstFrame()
{
    constexpr float highEnough = 10.0f; // m
    FlightManager& flight = Flight();
    flight.flightSim = this;
    flight.BreakButtonPressedEvent.Add(this, &FlightSimulator::HandleBreakButtonPressedEvent);
    if (const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance())
    {
        waypoints->WaypointVisited.Add(this, &FlightSimulator::HandleWaypointVisited);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &FlightSimulator::HandleGameFinished);
        level->GameStarted.Add(this, &FlightSimulator::HandleGameStarted);
    }

    speedMultiplierTemp = speedMultiplier * 500000.0f;
    startPosition_airplane = targetWaypoint = Transform().Position();
    startRotation_airplane = Transform().Rotation();
    levelStartInAir = Altitude() > highEnough;
    gameState = levelStartInAir ? AirplaneState::inAirSpeedUp : AirplaneState::onLandRespawnSpeedUp;
    flight.SaveAirplaneData(GetAirplaneData());
    if (propellerSound.sound != nullptr)
    {
        propellerSound.sound->SetLooping(true);
        propellerSound.sound->Play();
    }
}

// --- Events

void FlightSimulator::HandleWaypointVisited(Waypoint&, bool)
{
    constexpr float above = 20.0f; // m
    const WaypointManager& waypoints = *WaypointManager::Instance();
    waypointsVisitedAll = waypoints.VisitedAll();
    targetWaypoint = waypointsVisitedAll
                         ? Flight().landingPlaceMarker->Position()
                         : PlaceOf(*waypoints.ActiveWaypoint()) + Vector3::Up() * above;
}

void FlightSimulator::HandleGameStarted()
{
    levelStartInAir = false;
    isGameStarted = true;
    const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance();
    if (waypoints != nullptr && waypoints->ActiveWaypoint() != nullptr)
    {
        targetWaypoint = PlaceOf(*waypoints->ActiveWaypoint());
    }
}

// --- Touching things

bool FlightSimulator::IsLandingWheel(const engine::ContactPoint& contact) const
{
    const FlightManager& flight = Flight();
    return contact.collider != nullptr && contact.otherCollider != nullptr &&
           flight.wheelsLayer.Contains(contact.collider->Object().Layer()) &&
           flight.landingAreaLayer.Contains(contact.otherCollider->Object().Layer());
}

void FlightSimulator::OnCollisionEnter(const engine::Collision& collision)
{
    if (collision.contacts.empty() || freezeAirplane || isRespawing)
    {
        return;
    }
    // Wheels that bounce on the runway do not land anew.
    if (IsLandingWheel(collision.contacts.back()) &&
        (!hasTakenOff || speedRelativeToMax <= maxLandingSpeed))
    {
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

// --- After a crash

AirplaneData FlightSimulator::GetAirplaneData() const
{
    return {Transform().Rotation(), targetWaypoint, planeIsOnLand};
}

void FlightSimulator::ManageAirplaneVisual(bool enable)
{
    if (airplaneVisualModel != nullptr)
    {
        airplaneVisualModel->Object().SetActive(enable);
    }
    freezeAirplane = !enable;
    if (!enable)
    {
        freezePosition = Transform().Position();
        freezeRotation = Transform().Rotation();
    }
    if (propellerSound.sound != nullptr)
    {
        enable ? propellerSound.sound->Play() : propellerSound.sound->Stop();
    }
}

void FlightSimulator::AnotherGo_airplane(AirplaneData& savedData)
{
    constexpr float tooLow = 10.0f;     // m
    constexpr float safeHeight = 35.0f; // m
    constexpr float cruise = 1.0f / 1.3f;
    ResetRotVal();
    if (Flight().numberOfVisitedWaypoints > 0)
    {
        if (savedData.airplanePos.y < tooLow || savedData.wasOnLand)
        {
            savedData.airplanePos.y = safeHeight;
        }
        Transform().SetPosition(savedData.airplanePos);
        Transform().LookAt(targetWaypoint);
    }
    else
    {
        Transform().SetPose(startPosition_airplane, savedData.airplaneRot);
    }
    respPos = savedData.airplanePos;
    speedTo = relativeSpeed = speedMultiplierTemp * cruise;
    onLandRespawn = planeIsOnLand = savedData.wasOnLand;
    isRespawing = true;
}

void FlightSimulator::Hold()
{
    respPos = Transform().Position();
    isRespawing = true;
}

void FlightSimulator::GoAfterRespawn()
{
    ResetRotVal();
    isRespawing = false;
    planeIsOnLand = onLandRespawn;
    hasTakenOff = false;
}

void FlightSimulator::ResetRotVal()
{
    torque = torque2 = additionalForce = {};
    vRot = hRot = 0.0f;
    Flight().axisHorizontal = Flight().axisVertical = 0.0f;
}

// --- A physics step

void FlightSimulator::OnPhysicsStep()
{
    Vehicle::OnPhysicsStep();
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (freezeAirplane || (level != nullptr && level->IsPaused()))
    {
        Transform().SetPose(freezePosition, freezeRotation);
        Rigidbody()->SetVelocity({});
        Rigidbody()->SetAngularVelocity({});
        return;
    }
    freezePosition = Transform().Position();
    freezeRotation = Transform().Rotation();

    Measure();
    ReadControls();
    ShowInstruments();
    if (levelStartInAir && !isGameStarted)
    {
        HoldInAir();
    }
    if (isRespawing)
    {
        HoldForRespawn();
        return;
    }
    CountWheels();
    ChooseStick();
    if (!WaitForStart())
    {
        return;
    }
    PressTailDown();
    planeIsOnLand ? Roll() : Fly();
    Push();
}

void FlightSimulator::Measure()
{
    if (propellerSound.sound != nullptr && propellerSound.sound->IsPlaying())
    {
        propellerSound.sound->SetPitch(std::clamp(throttleVal * propellerSound.pitchMultiplier,
                                                  propellerSound.pitchMin,
                                                  propellerSound.pitchMax));
    }
    altitude = Altitude();
    currRot = Transform().EulerAngles();
    speedRelativeToMax = relativeSpeed / speedMultiplierTemp;
    throttleVal = PlayerInput::Instance().Throttle();
}

float FlightSimulator::Altitude() const
{
    const engine::Transform& from = rayPoint != nullptr ? *rayPoint : Transform();
    const auto below = engine::Physics::RayCast({from.Position(), -Vector3::Up()},
                                                {.layers = altitudeCheckLayers, .triggers = false});
    return below ? below->distance - from.LocalPosition().y : 0.0f;
}

void FlightSimulator::ReadControls()
{
    constexpr float ceiling = 2000.0f; // m
    constexpr int tilt = 1;
    FlightManager& flight = Flight();
    const engine::Ref<SteeringOptionsManager> options = SteeringOptionsManager::Instance();
    steeringType = options != nullptr && options->CurrentType() == tilt ? SteeringType::tilt
                                                                        : SteeringType::buttons;
    if (steeringType == SteeringType::tilt)
    {
        ReadTilt();
    }
    else
    {
        flight.axisHorizontal = -PlayerInput::Instance().CyclicLeftRight();
        flight.axisVertical = PlayerInput::Instance().CyclicUpDown();
    }
    if (flight.isInputModeInvert)
    {
        flight.axisVertical = -flight.axisVertical;
    }
    if (flight.axisVertical < 0.0f && altitude > ceiling)
    {
        flight.axisVertical = 0.0f;
    }
}

void FlightSimulator::ReadTilt()
{
    FlightManager& flight = Flight();
    const Vector3 tilt = (engine::Input::Acceleration() - flight.AccelerometerDefault()) * 2.0f;
    flight.axisHorizontal = -std::clamp(tilt.x, -1.0f, 1.0f);
    flight.axisVertical = std::clamp(tilt.y, -1.0f, 1.0f);
}

void FlightSimulator::ShowInstruments()
{
    constexpr float dial = 280.0f; // degrees from no speed to the highest
    const FlightManager& flight = Flight();
    const Vector3 forward = Transform().Forward();
    TurnNeedle(flight.arrow_north, Quaternion::FromTo(Vector3::Forward(), forward).EulerAngles().y);
    if (flight.CarCamera != nullptr)
    {
        const Vector3 way = targetWaypoint - flight.CarCamera->Transform().Position();
        TurnNeedle(flight.arrow_compass_rot_bone, Quaternion::FromTo(way, forward).EulerAngles().y);
    }
    TurnNeedle(flight.arrow_speedMeter,
               std::clamp(360.0f - dial * speedRelativeToMax, 0.0f, 360.0f));
}

void FlightSimulator::HoldInAir()
{
    engine::Rigidbody& body = *Rigidbody();
    const Vector3 forward = Transform().Forward();
    body.SetVelocity(forward * body.Velocity().Length());
    tempForce = Lerp(tempForce, 0.6f * speedMultiplierTemp, Time::StepLength());
    body.AddForce(forward * tempForce);
    Transform().SetRotation(startRotation_airplane);
    throttleVal = 0.7f;
    speedTo = throttleVal * speedMultiplierTemp;
    relativeSpeed = Lerp(relativeSpeed, speedTo, 0.2f);
}

void FlightSimulator::HoldForRespawn()
{
    const bool hasWaypoint = Flight().numberOfVisitedWaypoints > 0;
    const bool isShown = airplaneVisualModel == nullptr || airplaneVisualModel->Object().IsActive();
    Transform().SetPosition(hasWaypoint ? respPos : startPosition_airplane);
    if (hasWaypoint && isShown)
    {
        Transform().LookAt(targetWaypoint);
    }
    else
    {
        Transform().SetRotation(startRotation_airplane);
    }
    Rigidbody()->SetVelocity({});
    Rigidbody()->SetAngularVelocity({});
    useJoy = false;
    throttleVal = 1.0f;
    speedRelativeToMax = 0.8f;
    speedTo = speedRelativeToMax * speedMultiplierTemp;
}

void FlightSimulator::CountWheels()
{
    constexpr float offTheGround = 1.0f; // m
    hasTakenOff = hasTakenOff || altitude > 2.0f * offTheGround;
    numOfWheelsOnLand = altitude > offTheGround ? 0 : wheelsTouching;
    wheelsTouching = 0;
    planeIsOnLand = numOfWheelsOnLand >= 2;
    if (numOfWheelsOnLand == 2 && speedRelativeToMax < takeoffSpeed)
    {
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
    useJoy = !isGameFinished && (isTilted || isHeld || HasStick(deadZone));
}

bool FlightSimulator::WaitForStart()
{
    constexpr float noticeable = 0.1f;
    if (!isGameStarted && !levelStartInAir && throttleVal > noticeable)
    {
        isGameStarted = true;
        if (const engine::Ref<GameManager> level = GameManager::Instance())
        {
            level->StartGame();
        }
        return false;
    }
    return isGameStarted;
}

void FlightSimulator::PressTailDown()
{
    constexpr float noseDown = 10.0f; // degrees, from which it rolls on its front wheels
    if (!airplaneHaveASingleBackWheel || numOfWheelsOnLand == 0 || Signed(currRot.x) >= noseDown)
    {
        return;
    }
    const float pull = Flight().axisVertical;
    float push = 5.0f * speedRelativeToMax;
    if (pull < 0.0f && speedRelativeToMax > takeoffSpeed)
    {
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
    if (speedTo != relativeSpeed)
    {
        gameState = speedTo > relativeSpeed ? AirplaneState::onLandRespawnSpeedUp
                                            : AirplaneState::onLandRespawnSpeedDown;
    }

    constexpr float fastestTurn = 0.25f; // degrees per step
    const FlightModel::TaxiTurn turn = FlightModel::TaxiTurnAt(
        speedRelativeToMax, flight.axisHorizontal, takeoffSpeed, Time::StepLength());
    turnVal = std::clamp(Lerp(turnVal, turn.degreesPerStep, turn.share), -fastestTurn, fastestTurn);
    if (speedRelativeToMax > 0.01f && turnVal != 0.0f)
    {
        Transform().Rotate({0.0f, turnVal, 0.0f});
    }

    if (speedRelativeToMax > takeoffSpeed && flight.axisVertical < 0.0f)
    {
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
    if (!useJoy)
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
        KeepLimits();
    }
    TurnWithBank();
    SinkOrFloat();
}

void FlightSimulator::SteerByAttitude()
{
    const FlightManager& flight = Flight();
    const bool isGentle = flight.flightSimulatorType == FlightSimulatorTypes::casual2;
    const float roll =
        flight.axisHorizontal * (isGentle ? FlightModel::RollAuthority(currRot.z) : 90.0f);
    const float pitch = isGentle ? FlightModel::PitchTarget(flight.axisVertical, altitude)
                                 : flight.axisVertical * 90.0f;
    hRot = Lerp(hRot, roll, 10.0f * Time::StepLength() / _steeringSensitivity);
    vRot = Lerp(vRot, pitch, 0.5f * Time::StepLength() / _steeringSensitivity);
    torque = Lerp(torque, {}, 20.0f * Time::StepLength());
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
    vRot = Signed(currRot.x);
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
    const float turn = FlightModel::YawFromBank(currRot.z, isPro ? 0.01f : 0.03f);
    torque2.y = Lerp(torque2.y, turn * yawRotationSpeed,
                     (turn == 0.0f ? 10.0f : 5.0f) * Time::StepLength());
    if (isPro)
    {
        Rigidbody()->AddRelativeTorque(torque, ForceMode::Acceleration);
    }
    Rigidbody()->AddTorque(torque2, ForceMode::Acceleration);
}

void FlightSimulator::SinkOrFloat()
{
    const FlightModel::Lift lift =
        FlightModel::LiftAt(speedRelativeToMax, altitude, Time::StepLength());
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
    relativeSpeed = Lerp(relativeSpeed, speedTo,
                         FlightModel::SpeedShare(gameState, isBreaking, Time::StepLength()));

    engine::Rigidbody& body = *Rigidbody();
    const Vector3 forward = Transform().Forward();
    if (speedRelativeToMax >= idle || throttleVal >= idle)
    {
        body.AddForce(forward * relativeSpeed);
    }
    if (!body.IsKinematic())
    {
        body.SetVelocity(forward * body.Velocity().Length());
    }
    if (planeIsOnLand && waypointsVisitedAll)
    {
        Flight().FinishLevelWithSuccess();
    }
}
