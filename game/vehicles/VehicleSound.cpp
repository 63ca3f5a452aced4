/*
 * Gives a vehicle its sounds: audio sources are made at the first frame, and their volume, pitch
 * and looping then follow what the derived class reads from the vehicle. Frames drive the brakes,
 * the starter and the reverse signal, physics steps drive gear shifts, engine loops and wheels,
 * and collisions drive crashes and scraping. Wheels and collisions share one scrape source, and a
 * flag tells whether a rim still needs it. The engine, brake and skid loops are silenced by volume
 * and keep running. After the finish, or while the listener is paused, updates and new contacts
 * change nothing.
 */
#include "game/vehicles/VehicleSound.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/EndGameAnimation.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"

using engine::Clamp01;
using engine::Vector3;
using Performance::DevicePerformance;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// How straight something hits a surface: 1 head-on, 0 along it.
float Straightness(const engine::Collision& collision)
{
    // The dot product of two unit vectors is the cosine of the angle between them, so a hit 60
    // degrees off the normal gives 0.5. The sign only tells which way the normal points, so it is
    // dropped. Without a contact there is no normal to compare with.
    const Vector3 direction = collision.relativeVelocity.Normalised();
    return collision.contacts.empty() ? 0.0f
                                      : std::abs(Dot(direction, collision.contacts.front().normal));
}

// May be called at every step. Looping is set again each time because other methods switch it off
// on the same source, and Play is called only when nothing is playing.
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

void VehicleSound::Describe(engine::TypeBuilder<VehicleSound>& type)
{
    // Only the public settings are described; the sources and flags are built at run time, from
    // OnFirstFrame on.
    type.Field("engineThrottle", &VehicleSound::engineThrottle)
        .Field("engineThrottleVolume", &VehicleSound::engineThrottleVolume)
        .Field("engineThrottlePitchFactor", &VehicleSound::engineThrottlePitchFactor)
        .Field("engineNoThrottle", &VehicleSound::engineNoThrottle)
        .Field("engineNoThrottleVolume", &VehicleSound::engineNoThrottleVolume)
        .Field("engineNoThrottlePitchFactor", &VehicleSound::engineNoThrottlePitchFactor)
        .Field("startEngine", &VehicleSound::startEngine)
        .Field("startEngineVolume", &VehicleSound::startEngineVolume)
        .Field("startEnginePitch", &VehicleSound::startEnginePitch)
        .Field("pressure", &VehicleSound::pressure)
        .Field("enginePosition", &VehicleSound::enginePosition)
        .Field("brakeNoise", &VehicleSound::brakeNoise)
        .Field("brakeNoiseVolume", &VehicleSound::brakeNoiseVolume)
        .Field("skid", &VehicleSound::skid)
        .Field("skidVolume", &VehicleSound::skidVolume)
        .Field("skidPitchFactor", &VehicleSound::skidPitchFactor)
        .Field("crashHiSpeed", &VehicleSound::crashHiSpeed)
        .Field("crashHighVolume", &VehicleSound::crashHighVolume)
        .Field("crashLowSpeed", &VehicleSound::crashLowSpeed)
        .Field("crashLowVolume", &VehicleSound::crashLowVolume)
        .Field("scrapeNoise", &VehicleSound::scrapeNoise)
        .Field("scrapeNoiseVolume", &VehicleSound::scrapeNoiseVolume)
        .Field("shiftTrigger", &VehicleSound::shiftTrigger)
        .Field("shiftTriggerVolume", &VehicleSound::shiftTriggerVolume)
        .Field("reverseSound", &VehicleSound::reverseSound)
        .Field("engineStart", &VehicleSound::engineStart)
        .Field("engineStop", &VehicleSound::engineStop)
        .Field("carHorn", &VehicleSound::carHorn);
}

void VehicleSound::OnFirstFrame()
{
    // Must come first: the wheel sources made below ask the derived class for the number and
    // places of the wheels.
    FindParts();
    DevicePerformance& performance = DevicePerformance::Instance();
    performance.PerformanceClassChanged.Add(this, &VehicleSound::HandlePerformanceClassChanged);
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Without a level or its closing animation, Finish runs only when other code calls it.
    if (level != nullptr && level->EndGameAnimation() != nullptr)
    {
        level->EndGameAnimation()->AnimationFinished.Add(this, &VehicleSound::Finish);
    }
    limitedSound = performance.PerformanceClass() != Performance::DevicePerformanceClass::Fast;

    const Vector3 origin;
    // The sources are children of the vehicle, so the engine's place is turned into local
    // coordinates. Without a marker the engine is heard from the vehicle's origin.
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
    // Looping sources are created silent, so the starter gets its volume here; SoundStarter only
    // plays and stops it.
    startEngineSource->volume = startEngineVolume;
    startEngineSource->SetPitch(startEnginePitch);
    // Without a clip pressureSource stays null, and SoundBrakes tests for that before it makes the
    // air brakes hiss.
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

engine::Ref<engine::AudioSource> VehicleSound::CreateAudioSource(
    const engine::Ref<engine::AudioClip>& clip, bool loop, bool playImmediately,
    const Vector3& position)
{
    constexpr float fullVolumeDistance = 10.0f; // m
    // Each source has a child object of its own, so that it can have its own place and a wheel's
    // source can be destroyed alone.
    engine::SceneObject& object = engine::SceneObject::Create("audio", &Transform());
    object.Transform().SetLocalPosition(position);
    engine::AudioSource& source = object.AddComponent<engine::AudioSource>();
    source.SetClip(clip);
    source.playOnCreate = false;
    // Loops wait at no volume until the method that drives them raises it; single sounds are ready
    // at full volume.
    source.volume = loop ? 0.0f : 1.0f;
    source.SetLooping(loop);
    source.minDistance = fullVolumeDistance;
    source.dopplerLevel = 0.0f;
    if (playImmediately)
    {
        source.Play();
    }
    // StopAll works through this list, so a source made in any other way would not be stopped by
    // it.
    return sources.emplace_back(&source);
}

void VehicleSound::AddSoundSourcesToWheels()
{
    skidSource.clear();
    for (std::size_t index = 0; index < WheelCount(); ++index)
    {
        // Added in wheel order, because SoundWheels uses the wheel's index to find its source. The
        // loops run from the start and are heard once a wheel slips.
        skidSource.push_back(CreateAudioSource(skid, true, true, ReadWheel(index).place));
    }
}

void VehicleSound::HandlePerformanceClassChanged()
{
    limitedSound = DevicePerformance::Instance().PerformanceClass() !=
                   Performance::DevicePerformanceClass::Fast;
    // The old sources go whatever the new class is, so a change that ends at Fast again builds one
    // set and not two.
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

void VehicleSound::Finish()
{
    if (isFinished)
    {
        return; // the engine stopped in the finish; now the camera has come round as well
    }
    // From here on IsSilent is true, so the next frame or physics step cannot start a sound again.
    isFinished = true;
    // This also stops engineStartEndSource, so it has to run before the stopping engine is played
    // on that source.
    StopAll();
    if (engineStop != nullptr && engineStartEndSource != nullptr)
    {
        engineStartEndSource->SetClip(engineStop);
        engineStartEndSource->Play();
    }
}

void VehicleSound::StopAll()
{
    for (const engine::Ref<engine::AudioSource>& source : sources)
    {
        // The list keeps its entries for wheel sources that were destroyed when the performance
        // class changed.
        if (source != nullptr)
        {
            source->Stop();
        }
    }
}

void VehicleSound::ClearAudio()
{
    // Needs the sources made in OnFirstFrame. The crashes are stopped outright, while the engine
    // loops run on at no volume until the next active physics step sets it anew.
    crashHiSpeedSource->Stop();
    crashLowSpeedSource->Stop();
    engineThrottleSource->volume = 0.0f;
    engineNoThrottleSource->volume = 0.0f;
    scrapeNoiseSource->volume = 0.0f;
}

engine::Routine VehicleSound::WaitForEngineStart(float time)
{
    co_await engine::Seconds(time);
    // SoundEngine only sets volume and pitch, so both loops must be started here, and together, as
    // it blends one into the other.
    engineThrottleSource->Play();
    engineNoThrottleSource->Play();
}

bool VehicleSound::IsSilent() const
{
    return isFinished || engine::AudioListener::IsPaused();
}

float VehicleSound::AverageWheelVelo() const
{
    float sum = 0.0f;
    for (std::size_t index = 0; index < WheelCount(); ++index)
    {
        sum += ReadWheel(index).treadVelo;
    }
    // Tread speeds keep their sign, so wheels turning in opposite ways cancel out: 10 and -4 give
    // 3. No wheels give 0 and no division by zero.
    return WheelCount() == 0 ? 0.0f : sum / static_cast<float>(WheelCount());
}

void VehicleSound::OnFrame()
{
    if (IsSilent())
    {
        return;
    }
    SoundBrakes();
    // Brakes are heard without an engine too; the starter and the reverse signal need its state.
    if (HasEngine())
    {
        const EngineState engine = ReadEngine();
        SoundStarter(engine);
        SoundReverse(engine);
    }
}

void VehicleSound::SoundBrakes()
{
    constexpr float loudestSpeed = 10.0f; // m/s
    // Half braking at a mean tread speed of 10 m/s gives 0.5, and with a brakeNoiseVolume of 0.2 a
    // volume of 0.1 at normal time. Rolling backwards sounds the same, and slowed time makes the
    // noise softer.
    brakeNoiseSource->volume = engine::Time::Scale() * brakeNoiseVolume *
                               Clamp01(Brake() * std::abs(AverageWheelVelo()) / loudestSpeed);
    // The air brakes hiss as the car comes to rest.
    if (pressureSource == nullptr || !HasEngine() || !BrakeKey() || pressureSource->IsPlaying())
    {
        return;
    }
    const float speed = ReadEngine().velo;
    // Picks the last moment before standstill: 0.3 m/s rounds to 0 but keeps a decimal, so it
    // hisses. 0.7 rounds to 1 and 0.02 to 0.0, so neither does.
    if (engine::RoundToInt(speed) == 0 && engine::Round(speed, 1) != 0.0)
    {
        pressureSource->Play();
    }
}

void VehicleSound::SoundStarter(const EngineState& engine)
{
    // Above idle speed the engine runs by itself, so the starter falls silent even if it is still
    // turning.
    const bool turns = engine.starterTurns && engine.rpm < engine.minRPM;
    if (turns != startEngineSource->IsPlaying())
    {
        turns ? startEngineSource->Play() : startEngineSource->Stop();
    }
}

void VehicleSound::SoundReverse(const EngineState& engine)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const bool isInPlay = level != nullptr && level->IsBeingDriven();
    if (!reverseSource->IsPlaying())
    {
        // Starting needs more than engageRPM and stopping needs less, so at exactly that speed
        // nothing changes. Being in play counts only for the start; a signal that already sounds
        // goes on until the gear or the engine speed ends it.
        if (engine.isBacking && engine.rpm > engine.engageRPM && isInPlay)
        {
            reverseSource->volume = 1.0f;
            reverseSource->Play();
        }
    }
    else if (!engine.isBacking || engine.rpm < engine.engageRPM)
    {
        reverseSource->Stop();
    }
}

void VehicleSound::OnPhysicsStep()
{
    if (IsSilent())
    {
        return;
    }
    if (HasEngine())
    {
        // Asking uses up the answer, so a second call in the same step would miss the shift.
        if (TakeShift())
        {
            shiftTriggerSource->PlayOneShot(shiftTrigger);
        }
        SoundEngine(ReadEngine());
    }
    if (!limitedSound)
    {
        SoundWheels();
    }
}

void VehicleSound::SoundEngine(const EngineState& engine)
{
    constexpr float lowestPitch = 0.5f;
    constexpr float throttleLoopAtRest = 0.2f; // share of its volume that stays without throttle
    constexpr float murmur = 0.1f;
    // Share of the limiter's speed: 3000 of 6000 rpm gives 0.5 at normal time. When the engine
    // idles at rest this is 0, which leaves the murmur and the lowest pitch.
    const float speed =
        engine.idlesAtRest ? 0.0f : engine.rpm / engine.maxRPM * engine::Time::Scale();
    const float throttle = engine.throttle;
    engineNoThrottleSource->volume = Clamp01((engine.idlesAtRest ? murmur : 0.0f) +
                                             speed * (1.0f - throttle) * engineNoThrottleVolume);
    engineNoThrottleSource->SetPitch(speed * engineNoThrottlePitchFactor + lowestPitch);
    // With a speed of 0.5 and the default volumes, full throttle gives this loop 0.5 * 0.35 * 1.2
    // = 0.21 and the other 0. Without throttle this one falls to 0.035 and the other rises to
    // 0.175.
    engineThrottleSource->volume =
        Clamp01(speed * engineThrottleVolume * (throttle + throttleLoopAtRest));
    engineThrottleSource->SetPitch(speed * engineThrottlePitchFactor + lowestPitch);
}

void VehicleSound::SoundWheels()
{
    constexpr float volumePerSlip = 0.00875f;
    constexpr float softest = 0.01f;
    // Found anew at each step; OnCollisionExit reads it to learn whether a rim is still using the
    // scrape source.
    rimScraping = false;
    for (std::size_t index = 0; index < WheelCount(); ++index)
    {
        const WheelState wheel = ReadWheel(index);
        if (wheel.rimScraping)
        {
            rimScraping = true;
            // A rim turning at 50 rad/s and slipping at 10 m/s gives 0.5 + 0.35 = 0.85 of
            // scrapeNoiseVolume.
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
            // A slip of 40 m/s gives 0.35. At 1 m/s it is 0.00875, below the softest volume, so
            // slight slipping stays silent.
            const float volume = std::min(skidVolume, std::abs(wheel.slipVelo) * volumePerSlip);
            skidSource[index]->SetPitch(skidPitchFactor * engine::Time::Scale());
            skidSource[index]->volume = volume > softest && !wheel.isOnSoftGround ? volume : 0.0f;
        }
    }
}

float VehicleSound::Scrape(const engine::Collision& collision, float fullSpeed) const
{
    // A head-on hit gives 0. At half of fullSpeed and a straightness of 0.2, the clamped part is
    // 0.5 * 0.8 = 0.4 with the default volume.
    return engine::Time::Delta() * Clamp01(collision.relativeVelocity.Length() / fullSpeed *
                                           (1.0f - Straightness(collision)) * scrapeNoiseVolume);
}

void VehicleSound::OnCollisionEnter(const engine::Collision& collision)
{
    // Before OnFirstFrame there are no sources. The scrape source is made after both crash
    // sources, so testing it covers them too.
    if (IsSilent() || scrapeNoiseSource == nullptr || collision.contacts.empty())
    {
        return;
    }
    const engine::Ref<engine::Collider>& own = collision.contacts.front().collider;
    // Wheels have their own sounds in SoundWheels. Only the first contact decides whether this
    // counts as a wheel.
    if (own != nullptr && own->Object().Layer() == engine::Layers::Number("Wheel"))
    {
        return;
    }
    constexpr float hardestSpeed = 10.0f; // m/s
    constexpr float hardCrash = 0.9f;
    // At 10 m/s and a straightness of 0.5 this is 1 * 0.8 = 0.8. Neither factor exceeds 1, so a
    // hard crash needs more than 9 m/s and a straightness above 0.6.
    const float force = std::min(collision.relativeVelocity.Length() / hardestSpeed, 1.0f) *
                        std::min(Straightness(collision) + 0.3f, 1.0f);
    if (force > hardCrash && !crashHiSpeedSource->IsPlaying())
    {
        crashHiSpeedSource->volume = Clamp01(force * crashHighVolume);
        crashHiSpeedSource->Play();
    }
    // Not an alternative to the hard crash: a strong hit plays both.
    if (!crashLowSpeedSource->IsPlaying())
    {
        crashLowSpeedSource->volume = Clamp01(force * crashLowVolume);
        crashLowSpeedSource->Play();
    }
    if (!scrapeNoiseSource->IsPlaying())
    {
        // The speed counts in full from 1 m/s here, but from 10 m/s in OnCollisionStay, so a slow
        // first touch is louder than the contact that follows.
        scrapeNoiseSource->volume = Scrape(collision, 1.0f);
        scrapeNoiseSource->SetLooping(false);
        scrapeNoiseSource->Play();
    }
}

void VehicleSound::OnCollisionStay(const engine::Collision& collision)
{
    constexpr float fullSpeed = 10.0f; // m/s
    if (!IsSilent() && scrapeNoiseSource != nullptr)
    {
        KeepPlaying(*scrapeNoiseSource, Scrape(collision, fullSpeed));
    }
}

void VehicleSound::OnCollisionExit(const engine::Collision&)
{
    // While a rim scrapes, the source belongs to SoundWheels, and the end of some other contact
    // must not silence it.
    if (!rimScraping && scrapeNoiseSource != nullptr)
    {
        scrapeNoiseSource->volume = 0.0f;
        scrapeNoiseSource->SetLooping(false);
    }
}
