#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <vector>

namespace carphysics
{
class Axles;
class CarController;
class Drivetrain;
} // namespace carphysics
namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

/// Everything that is heard of the player's car: engine, tyres, gears, horn and crashes.
class SoundController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SoundController>& type);

    /// The end of the level: all is silent but the engine that stops.
    void Finish();
    void StopAll();

    /// After a rewind: what sounded then does not go on.
    void ClearAudio();

    engine::Ref<engine::AudioSource> CarHornSource() const { return carHornSource; }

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

private:
    engine::Ref<engine::AudioSource> CreateAudioSource(const engine::Ref<engine::AudioClip>& clip,
                                                       bool loop, bool playImmediately,
                                                       const engine::Vector3& position);
    void AddSoundSourcesToWheels();
    void HandlePerformanceClassChanged();
    bool IsSilent() const;
    float AverageWheelVelo() const;

    void SoundBrakes();
    void SoundStarter();
    void SoundReverse();
    void SoundEngine();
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
    engine::Ref<carphysics::CarController> carController;
    engine::Ref<carphysics::Drivetrain> drivetrain;
    engine::Ref<carphysics::Axles> axles;
};
