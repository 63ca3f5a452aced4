/*
 * Drives a boat as a rigid body, by forces and torques at each physics step. The step turns the
 * player's input into motor and steer, helps a stranded boat off land, and goes on to buoyancy,
 * thrust, rudder, roll and sound only if water is found and contact with it has been reported.
 * Contacts arrive between steps as flags: OnTriggerStay or FloatOver tells of water,
 * OnCollisionStay of land. The order of the parts matters, since they share motor, steer and
 * forwardVelo.
 */
#include "game/boats/BoatController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/boats/WaterSurface.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/common/Util.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"

using engine::Vector3;
using VorurazIvoz::Util;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::RelativeCameraPosition;
using VorurazIvoz::Gameplay::GameManager;

BoatController::BoatController()
{
    size = {3.0f, 3.0f, 6.0f};
    underwaterForce = 10.0f;
}

void BoatController::Describe(engine::TypeBuilder<BoatController>& type)
{
    type.Base<FloatingBody>()
        .Field("canControl", &BoatController::canControl)
        .Field("engineSound", &BoatController::engineSound)
        .Field("inputLimiter", &BoatController::inputLimiter)
        .Field("mass", &BoatController::mass)
        .Field("motorForce", &BoatController::motorForce)
        .Field("forceAstern", &BoatController::forceAstern)
        .Field("rudderSensivity", &BoatController::rudderSensivity)
        .Field("streamTorque", &BoatController::streamTorque)
        .Field("steerSensivity", &BoatController::steerSensivity)
        .Field("autoReverse", &BoatController::autoReverse)
        .Field("angularDrag", &BoatController::angularDrag)
        .Field("centerOfMass", &BoatController::centerOfMass)
        .Field("clampedMaxTorqueValue", &BoatController::clampedMaxTorqueValue)
        .Field("keel", &BoatController::keel)
        .Field("rollSpeed", &BoatController::rollSpeed)
        .Field("rollForce", &BoatController::rollForce)
        .Field("maxZrot", &BoatController::maxZrot)
        .Field("addXrotForce", &BoatController::addXrotForce)
        .Field("enableFictitiousForce", &BoatController::enableFictitiousForce)
        .Field("fictitiousForce", &BoatController::fictitiousForce);
}

engine::Ref<BoatController> BoatController::Instance()
{
    // OnCreate sets instance as well, so the latest boat created takes over; the search serves
    // callers that come before it.
    if (instance == nullptr)
    {
        instance = engine::Find<BoatController>();
    }
    return instance;
}

void BoatController::OnCreate()
{
    instance = this;
    body = Util::GetOrAddComponent<engine::Rigidbody>(Object());
    body->SetMass(mass);
    body->SetDrag(0.1f);
    body->SetAngularDrag(angularDrag);
    body->SetCentreOfMass(centerOfMass);

    engineAudioSource = Util::GetOrAddComponent<engine::AudioSource>(Object());
    engineAudioSource->SetClip(engineSound);
    engineAudioSource->SetLooping(true);
    engineAudioSource->Play();

    waterSurfaceLayer = engine::Layers::Number("WaterSurface");
    FindWater();
    // Kept because Balance writes this tensor back and KeepCourse scales its torque by it.
    startInertiaTensor = body->InertiaTensor();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &BoatController::HandleVehicleLoaded);
    }
}

void BoatController::HandleVehicleLoaded()
{
    CameraSettingsManager::Instance().SetCameraPosition(RelativeCameraPosition::Back);
    Balance();
}

void BoatController::Balance()
{
    body->SetCentreOfMass(centerOfMass);
    body->SetInertiaTensor(startInertiaTensor);
}

void BoatController::OnFirstFrame()
{
    for (const engine::Ref<engine::Collider>& collider :
         GetComponentsInChildren<engine::Collider>(true))
    {
        collider->SetEnabled(true);
    }
    // Comes after the colliders are switched on, so that the boat starts with the centre of mass
    // and inertia set here.
    Balance();
    motor = 0.0f;
    steer = 0.0f;
    body->SetVelocity({});
}

void BoatController::LimitInput(float min, float max)
{
    // The upper limit is settled first because the lower one may not exceed it: a min of 0.8 with
    // a max of 0.5 gives 0.5 for both.
    inputLimiter.y = engine::Clamp01(max);
    inputLimiter.x = std::clamp(min, -1.0f, inputLimiter.y);
}

void BoatController::FloatOver(float level, const Vector3& up)
{
    LieOn(level, up);
    // Takes the place of the water's trigger, so that propeller and rudder also work over land. A
    // step afloat clears the flag, so the call has to be repeated for each step, before the boat's
    // own.
    onWaterSurface = true;
}

void BoatController::OnTriggerStay(engine::Collider& other)
{
    if (other.Object().Layer() == waterSurfaceLayer && waterSurface != nullptr)
    {
        onWaterSurface = true;
    }
}

void BoatController::OnCollisionStay(const engine::Collision& collision)
{
    // What has no rigid body counts as land. One such contact is enough, and later contacts with
    // movable bodies don't undo it.
    touchesLand = touchesLand || collision.body == nullptr;
}

void BoatController::OnPhysicsStep()
{
    body->WakeUp(); // asleep it hears nothing of the water, and would lie on a beach for good
    ReadInput();
    // Needs the motor just read, and comes before the test for water because a boat on a beach may
    // have no contact with it.
    LeaveLand();
    isAfloat = FindWater() && onWaterSurface;
    if (!isAfloat)
    {
        return;
    }
    Submerge();
    DampDive();
    Lift();
    Push();
    HoldBack();
    Turn();
    KeepCourse();
    RollIntoTurn();
    SoundEngine();
    onWaterSurface = false; // until the water reports the next contact
}

void BoatController::ReadInput()
{
    // Cleared first, so that a boat that may not be driven drifts with its motor off and its
    // rudder straight.
    motor = 0.0f;
    steer = 0.0f;
    if (!canControl)
    {
        return;
    }
    const PlayerInput& input = PlayerInput::Instance();
    const float pedals = input.Throttle() - input.Brakes();
    // The lever takes precedence over autoReverse. With neither, the brakes can cancel the
    // throttle but not drive the boat astern.
    const float wanted = hasLever      ? FollowLever(pedals)
                         : autoReverse ? pedals
                                       : std::max(pedals, 0.0f);
    motor = wanted * inputLimiter.y;
    const bool movesForward =
        engine::Dot(body->Velocity(), body->Rotation() * Vector3::Forward()) > 0.0f;
    // The lower limit for going astern applies only once the boat no longer moves ahead, so that
    // it doesn't weaken braking. With limits of -0.3 and 1 and automatic reverse, full brakes give
    // -1 while moving ahead and -0.3 after that.
    motor = std::clamp(motor, movesForward ? -inputLimiter.y : inputLimiter.x, inputLimiter.y);
    steer = input.Steer();
}

float BoatController::FollowLever(float pedals) const
{
    constexpr float almostStanding = 0.5f; // m/s
    const float way = isInReverse ? -1.0f : 1.0f;
    // Brakes work against the way of the lever and fade out below 0.5 m/s, so that they stop the
    // boat and don't drive it the other way. In reverse at 0.25 m/s astern, full brakes give a
    // motor of 0.5 ahead.
    const float stopping = engine::Clamp01(forwardVelo * way / almostStanding);
    return way * (pedals < 0.0f ? pedals * stopping : pedals);
}

void BoatController::Push()
{
    const engine::Quaternion rotation = body->Rotation();
    Vector3 propeller =
        body->Position() + rotation * Vector3{0.0f, middle - size.y / 2.0f, -size.z / 2.0f};
    // Out of the water the propeller has nothing to push against, so a leaping boat gets no
    // thrust.
    if (HeightAboveSurface(propeller) >= 0.0f)
    {
        return;
    }
    if (liesOnWater)
    {
        propeller.y = std::clamp(propeller.y, -1.0f, 1.0f);
    }
    const float rudder = steer * RudderSensivity() / 100.0f * engine::degreesToRadians;
    // For positive steer the negative sine pushes the stern to the left when going ahead, which
    // swings the bow to the right.
    const Vector3 direction = rotation * Vector3{-std::sin(rudder), 0.0f, std::cos(rudder)};
    // As long as the boat still moves ahead, a negative motor is braking and keeps its full force;
    // forceAstern applies after that.
    const bool goesAstern = motor < 0.0f && forwardVelo <= 0.0f;
    body->AddForceAt(direction * (motorForce * motor * (goesAstern ? forceAstern : 1.0f)),
                     propeller);

    // With the motor below half, thrust gives the rudder little effect; this force grows with
    // speed, so a coasting boat still answers, and one that stands doesn't move.
    if (enableFictitiousForce && rudder != 0.0f && std::abs(motor) < 0.5f)
    {
        constexpr float highestSpeed = 30.0f; // m/s
        const float speed = std::min(body->Velocity().Length(), highestSpeed);
        body->AddForceAt(direction * (speed * forwardVelo * fictitiousForce), propeller);
    }
}

/// No motor drags a boat off a beach, or out of a quay that it has rammed: whoever goes astern and
/// still lies there is pushed, and need not give up.
void BoatController::LeaveLand()
{
    constexpr float patience = 0.5f;     // s
    constexpr float fastest = 1.0f;      // m/s
    constexpr float acceleration = 8.0f; // m/s²
    // The exchange must stay on the left of the &&: on the right it would be skipped whenever the
    // motor isn't astern, and an old contact would linger.
    const bool isHeld = std::exchange(touchesLand, false) && motor < 0.0f;
    timeHeld = isHeld ? timeHeld + engine::Time::StepLength() : 0.0f;
    const Vector3 forward = body->Rotation() * Vector3::Forward();
    if (timeHeld > patience && std::abs(Dot(body->Velocity(), forward)) < fastest)
    {
        // The motor is negative here, so the push goes backwards: -0.5 gives 4 m/s² astern,
        // whatever the boat's mass.
        body->AddForce(forward * (motor * acceleration), engine::ForceMode::Acceleration);
    }
}

void BoatController::Turn()
{
    const engine::Quaternion rotation = body->Rotation();
    // FollowLever and Push read this earlier in the step, so they work with the value from the
    // last step afloat; RollIntoTurn gets the new one.
    forwardVelo = engine::Dot(body->Velocity(), rotation * Vector3::Forward());
    // Going astern, the stream turns the boat as the way through the water does.
    const float stream =
        std::abs(motor) * (motor < 0.0f ? std::clamp(forwardVelo, -1.0f, 1.0f) : 1.0f);
    // The first part needs speed through the water and changes sign when the boat moves astern.
    // The second, added outside the clamp, lets the propeller turn a boat that stands while its
    // motor runs ahead.
    const float torque = std::clamp(steer * RudderSensivity() * forwardVelo * 3.0f,
                                    -clampedMaxTorqueValue, clampedMaxTorqueValue) +
                         steer * stream * streamTorque;
    body->AddTorque(rotation * Vector3::Up() * torque);
}

void BoatController::KeepCourse()
{
    const Vector3 up = body->Rotation() * Vector3::Up();
    const float turning = Dot(body->AngularVelocity(), up);
    const float straight = 1.0f - std::abs(steer);
    // Slows turning fully with the rudder straight and not at all at full steer. Inertia as a
    // factor makes keel a rate: with a keel of 2, a turn of 0.5 rad/s loses 1 rad/s² at zero
    // steer.
    body->AddTorque(up * (-turning * keel * straight * startInertiaTensor.y));
}

float BoatController::DiffRot(float curr, float last)
{
    constexpr float halfTurn = 180.0f;
    constexpr float fullTurn = 360.0f;
    constexpr float smallest = 0.03f;
    curr = engine::Repeat(curr, fullTurn);
    last = engine::Repeat(last, fullTurn);
    const float turned = last < halfTurn && curr > halfTurn ? fullTurn - curr + last : curr - last;
    // Tiny changes of heading count as none, so they don't rock the boat, and large ones are
    // capped: 90 to 90.5 degrees gives 0.5, 90 to 93 gives 1.
    return std::abs(turned) <= smallest ? 0.0f : std::clamp(turned, -1.0f, 1.0f);
}

void BoatController::RollIntoTurn()
{
    const float lastHeading = heading;
    const Vector3 angles = Transform().LocalEulerAngles();
    heading = angles.y;

    constexpr float settling = 5.0f; // per second
    float target = 0.0f;
    float rate = settling;
    if (distanceFromWaterLevel <= defaultUnderwaterPos + 0.5f)
    {
        constexpr float highestSpeed = 30.0f; // m/s
        // Angles run from 0 to 360, so too much heel to either side lies between the two limits:
        // with a maxZrot of 20, a heel of 30 degrees reads as 30 or 330, and both fall between 20
        // and 340.
        const bool heelsTooFar = isInRange(angles.z, maxZrot, 360.0f - maxZrot);
        target = heelsTooFar ? 0.0f
                             : -rollForce * DiffRot(heading, lastHeading) *
                                   std::clamp(forwardVelo, -highestSpeed, highestSpeed);
        rate = rollSpeed;
    }
    // Eased, so that the roll builds up and dies away gradually; at 5 per second, a step of 0.02 s
    // closes a tenth of the gap.
    multiT = engine::Lerp(multiT, target, rate * engine::Time::StepLength());
    body->AddTorque(body->Rotation() * Vector3{addXrotForce * forwardVelo, 0.0f, multiT});
}

// Runs only in steps afloat, so out of the water volume and pitch stay as they were. Volume
// follows the motor at once, while pitch lags behind on its way between 0.3 at idle and 1 at full
// motor.
void BoatController::SoundEngine()
{
    const float effort = std::abs(motor);
    rpmPitch = engine::Lerp(rpmPitch, effort, 0.4f * engine::Time::Delta());
    engineAudioSource->volume = effort + 0.3f;
    engineAudioSource->SetPitch(0.3f + 0.7f * rpmPitch);
}
