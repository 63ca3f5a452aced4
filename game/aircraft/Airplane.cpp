/*
 * Holds what the player's aeroplanes share: the start of a physics step, limits for steering, and
 * the wait after a crash. BeginStep notes the pose, measures the altitude and puts the stick's
 * axes into FlightManager; SafeBank and SafeDive rely on that altitude, so it has to run before
 * them. While isHeld is set, it pins the aeroplane to held instead. AnotherGo_airplane sets that
 * pose, and GoAfterRespawn lets go of it.
 */
#include "game/aircraft/Airplane.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameManager.h"

using engine::radiansToDegrees;
using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

void PropellerSound::Describe(engine::TypeBuilder<PropellerSound>& type)
{
    type.Field("sound", &PropellerSound::sound)
        .Field("pitchMin", &PropellerSound::pitchMin)
        .Field("pitchMax", &PropellerSound::pitchMax)
        .Field("pitchMultiplier", &PropellerSound::pitchMultiplier);
}

void Airplane::Describe(engine::TypeBuilder<Airplane>& type)
{
    type.Base<Vehicle>()
        .Field("altitudeCheckLayers", &Airplane::altitudeCheckLayers)
        .Field("propellerSound", &Airplane::propellerSound)
        .Field("rayPoint", &Airplane::rayPoint)
        .Field("airplaneVisualModel", &Airplane::airplaneVisualModel);
}

void Airplane::OnFirstFrame()
{
    constexpr float highEnough = 10.0f; // m
    levelStartInAir = isHeld = Altitude() > highEnough;
    held = {Transform().Rotation(), Transform().Position(), !levelStartInAir};
    FlightManager::Instance()->flightSim = this;
    if (propellerSound.sound != nullptr)
    {
        propellerSound.sound->SetLooping(true);
        propellerSound.sound->Play();
    }
}

float Airplane::Altitude() const
{
    const engine::Transform& from = rayPoint != nullptr ? *rayPoint : Transform();
    const auto below = engine::Physics::RayCast({from.Position(), -Vector3::Up()},
                                                {.layers = altitudeCheckLayers, .triggers = false});
    // Taking off the ray's local height refers the result to the parent's origin: with rayPoint at
    // 1.5 and ground 4 m below it, the altitude is 2.5. Where the ray meets nothing it is 0.
    return below ? below->distance - from.LocalPosition().y : 0.0f;
}

float Airplane::SpeedFor(float force) const
{
    const engine::Rigidbody& body = *Rigidbody();
    // Drag slows a body by mass * drag * speed, and this is the speed at which that equals the
    // force: 9000 N on 1000 kg with a drag of 0.1 give 90 m/s. Neither mass nor drag may be 0.
    return force / (body.Mass() * body.Drag());
}

float Airplane::SafeBank(float bank) const
{
    constexpr float room = 0.7f; // share of the height that the wing may take
    const float wing = GameManager::Instance()->VehicleSize().cabBounds.Extents().x;
    // At 5 m with a wing of 10 m the sine is 0.35, about 20 degrees either way. Clamp01 keeps asin
    // in its range, so higher up the limit is 90.
    const float most = std::asin(engine::Clamp01(room * altitude / wing)) * radiansToDegrees;
    return std::clamp(bank, -most, most);
}

float Airplane::SafeDive(float pitch) const
{
    constexpr float perMetre = 0.5f; // degrees
    // At 20 m a pitch of 30 becomes 10. Negative pitches, nose up, pass unchanged.
    return std::min(pitch, perMetre * altitude);
}

void Airplane::KeepCourse()
{
    engine::Rigidbody& body = *Rigidbody();
    if (!body.IsKinematic())
    {
        Vector3 course = Transform().Forward();
        if (IsOnLand())
        {
            course.y = std::max(course.y, 0.0f);
        }
        // Normalising after the course was flattened keeps the speed as it was; only the direction
        // changes.
        body.SetVelocity(course.Normalised() * body.Velocity().Length());
    }
}

// --- After a crash

void Airplane::ManageAirplaneVisual(bool enable)
{
    if (airplaneVisualModel != nullptr)
    {
        airplaneVisualModel->Object().SetActive(enable);
    }
    isHeld = !enable;
    if (propellerSound.sound != nullptr)
    {
        enable ? propellerSound.sound->Play() : propellerSound.sound->Stop();
    }
}

void Airplane::AnotherGo_airplane(const AirplaneData& savedData)
{
    ManageAirplaneVisual(true);
    // Has to follow ManageAirplaneVisual(true), which clears isHeld; the other way round the
    // aeroplane would be let go at once.
    isHeld = true;
    held = savedData;
    Stay();
}

void Airplane::GoAfterRespawn()
{
    constexpr float cruise = 1.0f / 1.3f;
    isHeld = false;
    hasTakenOff = !held.wasOnLand;
    // In flight it goes on with about 0.77 of its highest speed.
    ResetRotVal(held.wasOnLand ? 0.0f : cruise);
}

// Clearing both velocities keeps what the body picks up while held from carrying it off on
// release.
void Airplane::Stay()
{
    Transform().SetPose(held.airplanePos, held.airplaneRot);
    Rigidbody()->SetVelocity({});
    Rigidbody()->SetAngularVelocity({});
}

// --- A physics step

bool Airplane::BeginStep()
{
    constexpr float offTheGround = 2.0f; // m
    Vehicle::OnPhysicsStep();
    if (isHeld)
    {
        Stay();
        return false;
    }
    // Renewed in each free step, so an aeroplane that is hidden stays at the last pose noted here.
    held = {Transform().Rotation(), Transform().Position(), IsOnLand()};
    altitude = Altitude();
    hasTakenOff = hasTakenOff || altitude > offTheGround;
    throttleVal = CanDrive() ? PlayerInput::Instance().Throttle() : 0.0f;
    HearPropeller();
    ReadStick();
    return true;
}

void Airplane::HearPropeller()
{
    if (propellerSound.sound != nullptr)
    {
        // With the default settings full throttle gives 0.8, while half throttle gives 0.4 and is
        // raised to 0.5.
        propellerSound.sound->SetPitch(std::clamp(throttleVal * propellerSound.pitchMultiplier,
                                                  propellerSound.pitchMin,
                                                  propellerSound.pitchMax));
    }
}

void Airplane::ReadStick()
{
    constexpr int tilt = 1; // for all vehicles
    FlightManager& flight = *FlightManager::Instance();
    const PlayerInput& player = PlayerInput::Instance();
    const engine::Ref<SteeringOptionsManager> options = SteeringOptionsManager::Instance();
    steeringType = options != nullptr && options->CurrentType() == tilt ? SteeringType::tilt
                                                                        : SteeringType::buttons;
    flight.axisHorizontal = -player.CyclicLeftRight();
    flight.axisVertical = player.CyclicUpDown();
    if (steeringType == SteeringType::tilt)
    {
        // Measured against the default position and doubled, so a difference of 0.5 is already a
        // full deflection. It adds to the stick.
        const Vector3 turned =
            (engine::Input::Acceleration() - flight.AccelerometerDefault()) * 2.0f;
        flight.axisHorizontal = std::clamp(flight.axisHorizontal - turned.x, -1.0f, 1.0f);
        flight.axisVertical = std::clamp(flight.axisVertical + turned.y, -1.0f, 1.0f);
    }
    if (flight.isInputModeInvert)
    {
        flight.axisVertical = -flight.axisVertical;
    }
    constexpr float ceiling = 2000.0f; // m
    // Comes after the inversion, so that it limits the final value: above the ceiling -0.6 becomes
    // 0, and 0.6 stays.
    if (altitude > ceiling)
    {
        flight.axisVertical = std::max(flight.axisVertical, 0.0f);
    }
}
