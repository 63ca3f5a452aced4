#pragma once

#include "engine/core/Quaternion.h"
#include "engine/core/Vector.h"
#include "engine/scene/Layers.h"
#include "game/vehicles/Vehicle.h"

#include <cstdint>

namespace engine
{
class AudioSource;
}

/// What the player steers with.
enum class SteeringType : std::int32_t
{
    buttons = 0, ///< the stick on the screen, or keys
    tilt = 1     ///< the device
};

/// Where an aeroplane flies on after a crash.
struct AirplaneData
{
    engine::Quaternion airplaneRot;
    engine::Vector3 airplanePos;
    bool wasOnLand = true;
};

/// What is heard of a propeller: its pitch follows the throttle.
struct PropellerSound
{
    engine::Ref<engine::AudioSource> sound;
    float pitchMin = 0.5f;
    float pitchMax = 2.0f;
    float pitchMultiplier = 0.8f;

    static void Describe(engine::TypeBuilder<PropellerSound>& type);
};

/// Base of the player's aeroplanes, which differ in how they fly. All have the same stick and
/// throttle, and after a crash they vanish, and fly on from where the level's FlightManager puts
/// them.
class Airplane : public Vehicle
{
public:
    static void Describe(engine::TypeBuilder<Airplane>& type);

    /// Above what is below, m.
    float Altitude() const;

    virtual bool IsOnLand() const = 0;

    /// Whether it rolls fast enough to fly.
    virtual bool CanTakeOff() const = 0;

    /// Whether nothing is left to be done on the runway.
    virtual bool HasLanded() const = 0;

    /// Whether the wheels would break on the runway.
    virtual bool IsTooFastToLand() const = 0;

    /// 0..1
    virtual float SpeedRelativeToMax() const = 0;

    /// Whether something else keeps it in its place.
    bool IsHeld() const { return isHeld; }

    float Throttle() const { return throttleVal; } ///< 0..1

    /// It waits high up for the level to begin.
    bool LevelStartInAir() const { return levelStartInAir; }

    /// Shows the aeroplane, or hides and stops it.
    void ManageAirplaneVisual(bool enable);

    /// Puts it there, and holds it until GoAfterRespawn.
    void AnotherGo_airplane(const AirplaneData& savedData);

    /// Lets it go on: in flight straight ahead and with speed, and on land from rest.
    void GoAfterRespawn();

    void OnFirstFrame() override;

protected:
    /// Reads stick and throttle. False while it is held, and has nothing to do in this step.
    bool BeginStep();

    /// Forgets how it was steered, and begins anew with a share of its highest speed.
    virtual void ResetRotVal(float speed) = 0;

    /// Lets it move where its nose points, without any drift; on land along the ground.
    void KeepCourse();

    /// As much of a bank as keeps the lower wing off the ground, degrees.
    float SafeBank(float bank) const;

    /// As much nose down as lets it touch down gently, degrees.
    float SafeDive(float pitch) const;

    /// The speed that the engines keep up with so much force, m/s.
    float SpeedFor(float force) const;

    SteeringType steeringType = SteeringType::buttons;
    float altitude = 0.0f;    ///< measured in this step, m
    bool hasTakenOff = false; ///< and has not landed since
    float throttleVal = 0.0f;

private:
    void ReadStick();
    void HearPropeller();
    void Stay();

    // Settings
    engine::LayerMask altitudeCheckLayers = engine::LayerMask::All();
    PropellerSound propellerSound;
    engine::Ref<engine::Transform> rayPoint;            ///< where the altitude is measured from
    engine::Ref<engine::Transform> airplaneVisualModel; ///< what one sees of it

    // State
    bool levelStartInAir = false;
    bool isHeld = false;
    AirplaneData held; ///< where it is held
};
