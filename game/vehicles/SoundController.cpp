#include "game/vehicles/SoundController.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/carphysics/Axles.h"
#include "engine/carphysics/CarController.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/vehicles/EndGameAnimation.h"

using engine::Clamp01;
using engine::Vector3;
using Performance::DevicePerformance;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// How straight something hits a surface: 1 head-on, 0 along it.
float Straightness(const engine::Collision& collision)
{
    const Vector3 direction = collision.relativeVelocity.Normalised();
    return collision.contacts.empty() ? 0.0f
                                      : std::abs(Dot(direction, collision.contacts.front().normal));
}

void KeepPlaying(engine::AudioSource& source, float volume)
{
    source.volume = volume;
    source.SetLooping(true);
    if (!source.IsPlaying())
    {
        source.Play();
    }
}

} // namespace

void SoundController::Describe(engine::TypeBuilder<SoundController>& type)
{
    type.Field("engineThrottle", &SoundController::engineThrottle)
        .Field("engineThrottleVolume", &SoundController::engineThrottleVolume)
        .Field("engineThrottlePitchFactor", &SoundController::engineThrottlePitchFactor)
        .Field("engineNoThrottle", &SoundController::engineNoThrottle)
        .Field("engineNoThrottleVolume", &SoundController::engineNoThrottleVolume)
        .Field("engineNoThrottlePitchFactor", &SoundController::engineNoThrottlePitchFactor)
        .Field("startEngine", &SoundController::startEngine)
        .Field("startEngineVolume", &SoundController::startEngineVolume)
        .Field("startEnginePitch", &SoundController::startEnginePitch)
        .Field("pressure", &SoundController::pressure)
        .Field("enginePosition", &SoundController::enginePosition)
        .Field("brakeNoise", &SoundController::brakeNoise)
        .Field("brakeNoiseVolume", &SoundController::brakeNoiseVolume)
        .Field("skid", &SoundController::skid)
        .Field("skidVolume", &SoundController::skidVolume)
        .Field("skidPitchFactor", &SoundController::skidPitchFactor)
        .Field("crashHiSpeed", &SoundController::crashHiSpeed)
        .Field("crashHighVolume", &SoundController::crashHighVolume)
        .Field("crashLowSpeed", &SoundController::crashLowSpeed)
        .Field("crashLowVolume", &SoundController::crashLowVolume)
        .Field("scrapeNoise", &SoundController::scrapeNoise)
        .Field("scrapeNoiseVolume", &SoundController::scrapeNoiseVolume)
        .Field("shiftTrigger", &SoundController::shiftTrigger)
        .Field("shiftTriggerVolume", &SoundController::shiftTriggerVolume)
        .Field("reverseSound", &SoundController::reverseSound)
        .Field("engineStart", &SoundController::engineStart)
        .Field("engineStop", &SoundController::engineStop)
        .Field("carHorn", &SoundController::carHorn);
}

void SoundController::OnFirstFrame()
{
    carController = GetComponent<carphysics::CarController>();
    drivetrain = GetComponent<carphysics::Drivetrain>();
    axles = GetComponent<carphysics::Axles>();
    DevicePerformance& performance = DevicePerformance::Instance();
    performance.PerformanceClassChanged.Add(this, &SoundController::HandlePerformanceClassChanged);
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && level->EndGameAnimation() != nullptr)
    {
        level->EndGameAnimation()->AnimationFinished.Add(this, &SoundController::Finish);
    }
    limitedSound = performance.PerformanceClass() != Performance::DevicePerformanceClass::Fast;

    const Vector3 origin;
    const Vector3 engineRoom =
        enginePosition != nullptr ? Transform().ToLocalPoint(enginePosition->Transform().Position())
                                  : origin;
    reverseSource = CreateAudioSource(reverseSound, true, false, origin);
    engineStartEndSource = CreateAudioSource(engineStart, false, true, origin);
    carHornSource = CreateAudioSource(carHorn, false, false, origin);
    engineThrottleSource = CreateAudioSource(engineThrottle, true, true, engineRoom);
    engineNoThrottleSource = CreateAudioSource(engineNoThrottle, true, true, engineRoom);
    brakeNoiseSource = CreateAudioSource(brakeNoise, true, true, origin);
    startEngineSource = CreateAudioSource(startEngine, true, false, engineRoom);
    startEngineSource->volume = startEngineVolume;
    startEngineSource->SetPitch(startEnginePitch);
    if (pressure != nullptr)
    {
        pressureSource = CreateAudioSource(pressure, false, false, engineRoom);
        pressureSource->volume = startEngineVolume;
        pressureSource->SetPitch(startEnginePitch);
    }
    crashHiSpeedSource = CreateAudioSource(crashHiSpeed, false, false, origin);
    crashLowSpeedSource = CreateAudioSource(crashLowSpeed, false, false, origin);
    scrapeNoiseSource = CreateAudioSource(scrapeNoise, false, false, origin);
    shiftTriggerSource = CreateAudioSource(shiftTrigger, false, false, origin);
    shiftTriggerSource->volume = shiftTriggerVolume;
    if (!limitedSound)
    {
        AddSoundSourcesToWheels();
    }
}

engine::Ref<engine::AudioSource> SoundController::CreateAudioSource(
    const engine::Ref<engine::AudioClip>& clip, bool loop, bool playImmediately,
    const Vector3& position)
{
    constexpr float fullVolumeDistance = 10.0f; // m
    engine::SceneObject& object = engine::SceneObject::Create("audio", &Transform());
    object.Transform().SetLocalPosition(position);
    engine::AudioSource& source = object.AddComponent<engine::AudioSource>();
    source.SetClip(clip);
    source.playOnCreate = false;
    source.volume = loop ? 0.0f : 1.0f;
    source.SetLooping(loop);
    source.minDistance = fullVolumeDistance;
    source.dopplerLevel = 0.0f;
    if (playImmediately)
    {
        source.Play();
    }
    return sources.emplace_back(&source);
}

void SoundController::AddSoundSourcesToWheels()
{
    skidSource.clear();
    for (const engine::Ref<carphysics::Wheel>& wheel : axles->allWheels)
    {
        skidSource.push_back(
            CreateAudioSource(skid, true, true, wheel->Transform().LocalPosition()));
    }
}

void SoundController::HandlePerformanceClassChanged()
{
    limitedSound = DevicePerformance::Instance().PerformanceClass() !=
                   Performance::DevicePerformanceClass::Fast;
    for (const engine::Ref<engine::AudioSource>& source : skidSource)
    {
        engine::Destroy(source->Object());
    }
    skidSource.clear();
    if (!limitedSound)
    {
        AddSoundSourcesToWheels();
    }
}

void SoundController::Finish()
{
    if (isFinished)
    {
        return; // the engine stopped in the finish; now the camera has come round as well
    }
    isFinished = true;
    StopAll();
    if (engineStop != nullptr && engineStartEndSource != nullptr)
    {
        engineStartEndSource->SetClip(engineStop);
        engineStartEndSource->Play();
    }
}

void SoundController::StopAll()
{
    for (const engine::Ref<engine::AudioSource>& source : sources)
    {
        if (source != nullptr)
        {
            source->Stop();
        }
    }
}

void SoundController::ClearAudio()
{
    crashHiSpeedSource->Stop();
    crashLowSpeedSource->Stop();
    engineThrottleSource->volume = 0.0f;
    engineNoThrottleSource->volume = 0.0f;
    scrapeNoiseSource->volume = 0.0f;
}

bool SoundController::IsSilent() const
{
    return isFinished || engine::AudioListener::IsPaused();
}

float SoundController::AverageWheelVelo() const
{
    float sum = 0.0f;
    for (const engine::Ref<carphysics::Wheel>& wheel : axles->allWheels)
    {
        sum += wheel->wheelTireVelo;
    }
    return axles->allWheels.empty() ? 0.0f : sum / static_cast<float>(axles->allWheels.size());
}

void SoundController::OnFrame()
{
    if (IsSilent())
    {
        return;
    }
    SoundBrakes();
    if (drivetrain != nullptr)
    {
        SoundStarter();
        SoundReverse();
    }
}

void SoundController::SoundBrakes()
{
    constexpr float loudestSpeed = 10.0f; // m/s
    brakeNoiseSource->volume =
        engine::Time::Scale() * brakeNoiseVolume *
        Clamp01(carController->brake * std::abs(AverageWheelVelo()) / loudestSpeed);
    // The air brakes hiss as the car comes to rest.
    if (pressureSource != nullptr && drivetrain != nullptr && carController->brakeKey &&
        engine::RoundToInt(drivetrain->velo) == 0 && engine::Round(drivetrain->velo, 1) != 0.0 &&
        !pressureSource->IsPlaying())
    {
        pressureSource->Play();
    }
}

void SoundController::SoundStarter()
{
    const bool turns = drivetrain->startEngine && drivetrain->rpm < drivetrain->minRPM;
    if (turns != startEngineSource->IsPlaying())
    {
        turns ? startEngineSource->Play() : startEngineSource->Stop();
    }
}

void SoundController::SoundReverse()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const bool isInPlay = level != nullptr && level->IsGameStarted() && !level->IsPaused();
    const bool isBacking = drivetrain->gear == carphysics::Drivetrain::firstReverse;
    if (!reverseSource->IsPlaying())
    {
        if (isBacking && drivetrain->rpm > drivetrain->engageRPM && isInPlay)
        {
            reverseSource->volume = 1.0f;
            reverseSource->Play();
        }
    }
    else if (!isBacking || drivetrain->rpm < drivetrain->engageRPM)
    {
        reverseSource->Stop();
    }
}

void SoundController::OnPhysicsStep()
{
    if (IsSilent())
    {
        return;
    }
    if (drivetrain != nullptr)
    {
        if (drivetrain->shiftTriggered)
        {
            shiftTriggerSource->PlayOneShot(shiftTrigger);
            drivetrain->shiftTriggered = false;
            drivetrain->soundPlayed = true;
        }
        SoundEngine();
    }
    if (!limitedSound)
    {
        SoundWheels();
    }
}

void SoundController::SoundEngine()
{
    constexpr float lowestPitch = 0.5f;
    constexpr float throttleLoopAtRest = 0.2f; // share of its volume that stays without throttle
    const float speed = drivetrain->rpm / drivetrain->maxRPM * engine::Time::Scale();
    const float throttle = drivetrain->throttle;
    engineNoThrottleSource->volume = Clamp01(speed * (1.0f - throttle) * engineNoThrottleVolume);
    engineNoThrottleSource->SetPitch(speed * engineNoThrottlePitchFactor + lowestPitch);
    engineThrottleSource->volume =
        Clamp01(speed * engineThrottleVolume * (throttle + throttleLoopAtRest));
    engineThrottleSource->SetPitch(speed * engineThrottlePitchFactor + lowestPitch);
}

void SoundController::SoundWheels()
{
    constexpr float volumePerSlip = 0.00875f;
    constexpr float softest = 0.01f;
    rimScraping = false;
    for (std::size_t index = 0; index < axles->allWheels.size(); ++index)
    {
        const carphysics::Wheel& wheel = *axles->allWheels[index];
        if (wheel.rimScraping)
        {
            rimScraping = true;
            KeepPlaying(*scrapeNoiseSource, std::min(std::abs(wheel.angularVelocity) * 0.01f +
                                                         std::abs(wheel.slipVelo) * 0.035f,
                                                     1.0f) *
                                                scrapeNoiseVolume);
            scrapeNoiseSource->SetPitch(engine::Time::Scale());
        }
        else
        {
            scrapeNoiseSource->SetLooping(false);
        }
        if (index < skidSource.size())
        {
            const float volume = std::min(skidVolume, std::abs(wheel.slipVelo) * volumePerSlip);
            skidSource[index]->SetPitch(skidPitchFactor * engine::Time::Scale());
            skidSource[index]->volume = volume > softest ? volume : 0.0f;
        }
    }
}

float SoundController::Scrape(const engine::Collision& collision, float fullSpeed) const
{
    return engine::Time::Delta() * Clamp01(collision.relativeVelocity.Length() / fullSpeed *
                                           (1.0f - Straightness(collision)) * scrapeNoiseVolume);
}

void SoundController::OnCollisionEnter(const engine::Collision& collision)
{
    if (IsSilent() || scrapeNoiseSource == nullptr || collision.contacts.empty())
    {
        return;
    }
    const engine::Ref<engine::Collider>& own = collision.contacts.front().collider;
    if (own != nullptr && own->Object().Layer() == engine::Layers::Number("Wheel"))
    {
        return;
    }
    constexpr float hardestSpeed = 10.0f; // m/s
    constexpr float hardCrash = 0.9f;
    const float force = std::min(collision.relativeVelocity.Length() / hardestSpeed, 1.0f) *
                        std::min(Straightness(collision) + 0.3f, 1.0f);
    if (force > hardCrash && !crashHiSpeedSource->IsPlaying())
    {
        crashHiSpeedSource->volume = Clamp01(force * crashHighVolume);
        crashHiSpeedSource->Play();
    }
    if (!crashLowSpeedSource->IsPlaying())
    {
        crashLowSpeedSource->volume = Clamp01(force * crashLowVolume);
        crashLowSpeedSource->Play();
    }
    if (!scrapeNoiseSource->IsPlaying())
    {
        scrapeNoiseSource->volume = Scrape(collision, 1.0f);
        scrapeNoiseSource->SetLooping(false);
        scrapeNoiseSource->Play();
    }
}

void SoundController::OnCollisionStay(const engine::Collision& collision)
{
    constexpr float fullSpeed = 10.0f; // m/s
    if (!IsSilent() && scrapeNoiseSource != nullptr)
    {
        KeepPlaying(*scrapeNoiseSource, Scrape(collision, fullSpeed));
    }
}

void SoundController::OnCollisionExit(const engine::Collision&)
{
    if (!rimScraping && scrapeNoiseSource != nullptr)
    {
        scrapeNoiseSource->volume = 0.0f;
        scrapeNoiseSource->SetLooping(false);
    }
}
