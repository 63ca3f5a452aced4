#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

/// Everything that is heard of a vehicle on wheels: engine, tyres, gears, horn and crashes. Derived
/// classes say what the vehicle does just now.
class VehicleSound : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<VehicleSound>& type);

    /// The end of the level: all is silent but the engine that stops.
    void Finish();
    void StopAll();

    /// After a rewind: what sounded then does not go on.
    void ClearAudio();

    /// Lets the engine be heard after so many seconds.
    engine::Routine WaitForEngineStart(float time);

    engine::Ref<engine::AudioSource> CarHornSource() const { return carHornSource; }
    void SetCarHornSource(engine::Ref<engine::AudioSource> source) { carHornSource = source; }

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionEnter(const engine::Collision& collision) override;
    void OnCollisionStay(const engine::Collision& collision) override;
    void OnCollisionExit(const engine::Collision& collision) override;

    // --- Settings: the sounds and how loud they are, 0..1

    engine::Ref<engine::AudioClip> engineThrottle;
    float engineThrottleVolume = 0.35f;
    float engineThrottlePitchFactor = 1.0f; ///< sport mode changes it
    engine::Ref<engine::AudioClip> engineNoThrottle;
    float engineNoThrottleVolume = 0.35f;
    float engineNoThrottlePitchFactor = 1.0f;
    engine::Ref<engine::AudioClip> startEngine;
    float startEngineVolume = 1.0f; ///< of the air brakes as well, and so is the pitch
    float startEnginePitch = 1.0f;
    engine::Ref<engine::AudioClip> pressure; ///< air brakes; may be absent
    engine::Ref<engine::SceneObject> enginePosition;
    engine::Ref<engine::AudioClip> brakeNoise;
    float brakeNoiseVolume = 0.2f;
    engine::Ref<engine::AudioClip> skid;
    float skidVolume = 1.0f;
    float skidPitchFactor = 1.0f;
    engine::Ref<engine::AudioClip> crashHiSpeed;
    float crashHighVolume = 0.75f;
    engine::Ref<engine::AudioClip> crashLowSpeed;
    float crashLowVolume = 0.7f;
    engine::Ref<engine::AudioClip> scrapeNoise;
    float scrapeNoiseVolume = 1.0f;
    engine::Ref<engine::AudioClip> shiftTrigger;
    float shiftTriggerVolume = 1.0f;
    engine::Ref<engine::AudioClip> reverseSound;
    engine::Ref<engine::AudioClip> engineStart;
    engine::Ref<engine::AudioClip> engineStop; ///< may be absent
    engine::Ref<engine::AudioClip> carHorn;

protected:
    struct EngineState
    {
        float rpm = 0.0f;
        float minRPM = 0.0f;    ///< when idle
        float maxRPM = 0.0f;    ///< where the limiter cuts in
        float engageRPM = 0.0f; ///< where the clutch takes hold
        float throttle = 0.0f;  ///< 0..1
        float velo = 0.0f;      ///< of the vehicle, m/s
        bool starterTurns = false;
        bool isBacking = false;   ///< in reverse gear
        bool idlesAtRest = false; ///< only a murmur, whatever the engine's speed
    };

    struct WheelState
    {
        engine::Vector3 place;        ///< seen from the vehicle, m
        float angularVelocity = 0.0f; ///< rad/s
        float treadVelo = 0.0f;       ///< speed of the tread, m/s
        float slipVelo = 0.0f;        ///< of the rubber over the ground, m/s
        bool rimScraping = false;
        bool isOnSoftGround = false; ///< where no tyre squeals
    };

    /// Looks for the vehicle's parts; called once, before all below.
    virtual void FindParts() = 0;

    virtual bool HasEngine() const = 0;
    virtual EngineState ReadEngine() const = 0;

    /// Whether a gear has been changed since this was asked last.
    virtual bool TakeShift() = 0;

    virtual float Brake() const = 0; ///< 0..1
    virtual bool BrakeKey() const = 0;
    virtual std::size_t WheelCount() const = 0;
    virtual WheelState ReadWheel(std::size_t index) const = 0;

private:
    engine::Ref<engine::AudioSource> CreateAudioSource(const engine::Ref<engine::AudioClip>& clip,
                                                       bool loop, bool playImmediately,
                                                       const engine::Vector3& position);
    void AddSoundSourcesToWheels();
    void HandlePerformanceClassChanged();
    bool IsSilent() const;
    float AverageWheelVelo() const;

    void SoundBrakes();
    void SoundStarter(const EngineState& engine);
    void SoundReverse(const EngineState& engine);
    void SoundEngine(const EngineState& engine);
    void SoundWheels();

    /// How loud a contact scrapes: glancing ones most.
    float Scrape(const engine::Collision& collision, float fullSpeed) const;

    std::vector<engine::Ref<engine::AudioSource>> sources;
    engine::Ref<engine::AudioSource> engineStartEndSource;
    engine::Ref<engine::AudioSource> reverseSource;
    engine::Ref<engine::AudioSource> engineThrottleSource;
    engine::Ref<engine::AudioSource> engineNoThrottleSource;
    engine::Ref<engine::AudioSource> startEngineSource;
    engine::Ref<engine::AudioSource> pressureSource;
    engine::Ref<engine::AudioSource> brakeNoiseSource;
    std::vector<engine::Ref<engine::AudioSource>> skidSource; ///< one for each wheel, or none
    engine::Ref<engine::AudioSource> crashHiSpeedSource;
    engine::Ref<engine::AudioSource> crashLowSpeedSource;
    engine::Ref<engine::AudioSource> scrapeNoiseSource;
    engine::Ref<engine::AudioSource> shiftTriggerSource;
    engine::Ref<engine::AudioSource> carHornSource;

    bool limitedSound = false; ///< a slow device does without the sounds of single wheels
    bool isFinished = false;
    bool rimScraping = false;
};
