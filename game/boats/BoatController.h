#pragma once

#include "game/boats/FloatingBody.h"

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

/// Drives the player's boat: a propeller that the rudder turns, in water that bears the hull.
/// Nothing acts on a boat that is out of the water.
class BoatController final : public FloatingBody
{
public:
    BoatController();
    static void Describe(engine::TypeBuilder<BoatController>& type);

    /// The newest one; null when the scene has none.
    static engine::Ref<BoatController> Instance();

    /// The lowest and highest throttle that the boat takes, -1..1; for towing.
    void LimitInput(float min, float max);

    /// Lets the boat drive over what a cushion of air rests on in this step: the water, or land.
    /// @param up away from it
    void FloatOver(float level, const engine::Vector3& up);

    /// In the last step.
    bool IsAfloat() const { return isAfloat; }
    bool TouchesLand() const { return touchesLand; }

    float RudderSensivity() const { return steerSensivity * static_cast<float>(rudderSensivity); }

    /// How the rudder lies: -1 left, 1 right.
    float Steer() const { return steer; }

    /// By how much the heading turned between two steps: -1..1, degrees.
    static float DiffRot(float curr, float last);

    static bool isInRange(float val, float min, float max) { return min < val && val < max; }

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnCollisionStay(const engine::Collision& collision) override;

    bool canControl = true;
    bool autoReverse = true; ///< braking drives the boat backwards

    /// It has a lever, as cars have: the throttle drives it where the lever leads, and the brakes
    /// only stop it.
    bool hasLever = false;
    bool isInReverse = false; ///< the lever leads astern
    float steerSensivity = 1.0f;

private:
    void HandleVehicleLoaded();
    void Balance();

    void ReadInput();
    float FollowLever(float pedals) const;
    void Push();
    void LeaveLand();
    void Turn();
    void KeepCourse();
    void RollIntoTurn();
    void SoundEngine();

    static inline engine::Ref<BoatController> instance;

    engine::Ref<engine::AudioClip> engineSound;
    engine::Ref<engine::AudioSource> engineAudioSource;
    engine::Vector2 inputLimiter{-1.0f, 1.0f}; ///< lowest and highest throttle
    float mass = 3000.0f;                      ///< kg
    float motorForce = 10000.0f;               ///< at full throttle, N
    float forceAstern = 1.0f; ///< the share of it with which the boat drives backwards
    int rudderSensivity = 45; ///< degrees at full lock
    float angularDrag = 0.8f;
    engine::Vector3 centerOfMass;           ///< m
    float clampedMaxTorqueValue = 20000.0f; ///< of the rudder, Nm
    float streamTorque = 0.0f; ///< of a rudder in the propeller's stream, at full throttle; Nm
    float keel = 0.0f; ///< how quickly the boat stops turning while the rudder is straight, 1/s
    float rollSpeed = 1.0f;
    float rollForce = 2.0f;
    float maxZrot = 30.0f;     ///< heeled further, the boat leans no more into turns; degrees
    float addXrotForce = 0.1f; ///< lifts the bow with speed
    bool enableFictitiousForce = false; ///< the boat slides on through turns without throttle
    float fictitiousForce = 1.0f;

    bool onWaterSurface = false; ///< in this step
    bool isAfloat = false;
    bool touchesLand = false; ///< or a quay, since the last step
    float timeHeld = 0.0f;    ///< by land, while going astern; s
    int waterSurfaceLayer = -1;
    engine::Vector3 startInertiaTensor;
    float motor = 0.0f;       ///< -1..1
    float steer = 0.0f;       ///< -1..1
    float forwardVelo = 0.0f; ///< m/s
    float heading = 0.0f;     ///< degrees
    float multiT = 0.0f;      ///< torque into the turn, Nm
    float rpmPitch = 0.0f;    ///< 0..1
};
