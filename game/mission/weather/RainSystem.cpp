/*
 * Runs storms that come and go, and derives from their power the drops on the screen and on the
 * windscreen, the falling rain and its sounds. OnFirstFrame builds the pools, particles and sound
 * sources once, and HandleVehicleLoaded brings them back to calm for each vehicle. OnFrame works
 * out stormPower first and then hands it to the drops, the rain and the sounds, so that they agree
 * within a frame. With customStormSteering the timing here is left out.
 */
#include "game/mission/weather/RainSystem.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/common/RandomChoice.h"
#include "game/level/GameManager.h"
#include "game/mission/weather/ScreenDrop.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/RoadVehicle.h"

namespace VorurazIvoz::Weather
{

using Cameras::CameraSettingsManager;
using Cameras::CameraType;
using Gameplay::GameManager;

namespace
{

// Drops are used again and not made during play. Null means that all are live, or that the pool is
// empty.
engine::Ref<ScreenDrop> FindWaiting(const std::vector<engine::Ref<ScreenDrop>>& drops)
{
    const auto waiting =
        std::find_if(drops.begin(), drops.end(), [](const auto& drop) { return !drop->IsLive(); });
    return waiting != drops.end() ? *waiting : engine::Ref<ScreenDrop>();
}

void DisableAll(const std::vector<engine::Ref<ScreenDrop>>& drops)
{
    for (const engine::Ref<ScreenDrop>& drop : drops)
    {
        drop->DisableDrop();
    }
}

} // namespace

void RainSystem::Describe(engine::TypeBuilder<RainSystem>& type)
{
    type.Field("stormTime", &RainSystem::stormTime)
        .Field("nextStormDelay", &RainSystem::nextStormDelay)
        .Field("nextStormRandomDelay", &RainSystem::nextStormRandomDelay)
        .Field("stormCurve", &RainSystem::stormCurve)
        .Field("customStormSteering", &RainSystem::customStormSteering)
        .Field("rainOnScreenPooolSize", &RainSystem::rainOnScreenPooolSize)
        .Field("screenDropDelay", &RainSystem::screenDropDelay)
        .Field("screenDropLifeTime", &RainSystem::screenDropLifeTime)
        .Field("screenDropSlip", &RainSystem::screenDropSlip)
        .Field("screenDropFrames", &RainSystem::screenDropFrames)
        .Field("screenDropColor", &RainSystem::screenDropColor)
        .Field("screenDropMinScale", &RainSystem::screenDropMinScale)
        .Field("screenDropMaxScale", &RainSystem::screenDropMaxScale)
        .Field("minSqrDistanceFromCenter", &RainSystem::minSqrDistanceFromCenter)
        .Field("singleDropSound", &RainSystem::singleDropSound)
        .Field("screenDropMoldin", &RainSystem::screenDropMoldin)
        .Field("screenDropCamera", &RainSystem::screenDropCamera)
        .Field("rainOnGlassPoolSize", &RainSystem::rainOnGlassPoolSize)
        .Field("glassDropMinScale", &RainSystem::glassDropMinScale)
        .Field("glassDropMaxScale", &RainSystem::glassDropMaxScale)
        .Field("glassDropSlip", &RainSystem::glassDropSlip)
        .Field("glassDropMoldin", &RainSystem::glassDropMoldin)
        .Field("maxRainParticlesEmit", &RainSystem::maxRainParticlesEmit)
        .Field("rainParticlesMoldin", &RainSystem::rainParticlesMoldin)
        .Field("rainHeight", &RainSystem::rainHeight)
        .Field("rainForwardOffset", &RainSystem::rainForwardOffset)
        .Field("rainInsideForwardOffset", &RainSystem::rainInsideForwardOffset)
        .Field("rainClips", &RainSystem::rainClips);
}

engine::Ref<RainSystem> RainSystem::Instance()
{
    return SceneSingleton<RainSystem>::Find();
}

float RainSystem::Range(float baseMin, float baseMax, float targetMin, float targetMax, float t)
{
    constexpr float smallestRange = 0.001f;
    // Equal ends would leave a range of no width to divide by, so the upper one moves up by 0.001.
    // Otherwise 0.5 in 0 to 2 becomes 2.5 in 0 to 10.
    const float end = baseMin == baseMax ? baseMax + smallestRange : baseMax;
    return engine::Lerp(targetMin, targetMax, engine::InverseLerp(baseMin, end, t));
}

void RainSystem::OnFirstFrame()
{
    MakeScreenDrops();
    if (glassDropMoldin != nullptr)
    {
        // The drops hang on one parent, so OnFrame keeps them on a moving windscreen by placing
        // that alone.
        glassDropParent = &engine::SceneObject::Create("GlassDropParent", &Transform()).Transform();
        glassDrops = MakeDrops(*glassDropMoldin, rainOnGlassPoolSize, *glassDropParent);
    }
    MakeRain();
    GameManager::Instance()->VehicleLoaded.Add(this, &RainSystem::HandleVehicleLoaded);
}

void RainSystem::MakeScreenDrops()
{
    // Without these the screen's pool stays empty, and the other parts of the rain still work.
    if (screenDropMoldin == nullptr || screenDropCamera == nullptr)
    {
        engine::LogError("ScreenDrop or ScreenDropCamera moldin is null");
        return;
    }
    // The drops are children of this camera and go with it, away from the things of the level.
    constexpr engine::Vector3 farFromTheLevel{-10000.0f, -10000.0f, -10000.0f};
    engine::Transform& view = engine::Instantiate(*screenDropCamera, &Transform()).Transform();
    view.SetPose(farFromTheLevel, {});
    screenDrops = MakeDrops(*screenDropMoldin, rainOnScreenPooolSize, view);
    if (singleDropSound != nullptr)
    {
        dropSound = &view.Object().AddComponent<engine::AudioSource>();
        // The source sits on that far camera, so its sound must not depend on the place.
        dropSound->isInSpace = false;
        dropSound->SetClip(singleDropSound);
    }
}

RainSystem::Drops RainSystem::MakeDrops(engine::SceneObject& original, int count,
                                        engine::Transform& parent)
{
    Drops drops;
    for (int made = 0; made < count; ++made)
    {
        drops.push_back(engine::Instantiate(original, &parent).GetComponent<ScreenDrop>());
        drops.back()->Initialize(*this);
    }
    return drops;
}

void RainSystem::MakeRain()
{
    if (rainParticlesMoldin == nullptr)
    {
        return;
    }
    engine::SceneObject& rain = engine::Instantiate(*rainParticlesMoldin, &Transform());
    rainParticles = rain.GetComponent<engine::ParticleSystem>();
    // Nothing falls until MoveRain sets the rate from the storm's power.
    rainParticles->rate = 0.0f;
    for (const engine::Ref<engine::AudioClip>& clip : rainClips)
    {
        engine::AudioSource& source = rain.AddComponent<engine::AudioSource>();
        source.isInSpace = false;
        // Every clip gets a silent source of its own, and UpdateSounds starts those that are due.
        // The order of rainClips matters: earlier clips belong to weaker rain.
        source.volume = 0.0f;
        source.SetLooping(true);
        source.SetClip(clip);
        rainSounds.emplace_back(&source);
    }
}

void RainSystem::HandleVehicleLoaded()
{
    // Looked up again for each vehicle. Where there is none, no drops are spawned on glass.
    const engine::Ref<engine::SceneObject> windscreen = engine::FindObject("DropPos");
    glassDropPos = windscreen != nullptr ? &windscreen->Transform() : nullptr;
    // Zero before UpdateSounds below, so that the sounds fit the calm at once and not the storm
    // before.
    stormPower = 0.0f;
    currentScreenDropsTime = 0.0f;
    SetNextStorm();
    if (rainParticles != nullptr)
    {
        rainParticles->Stop();
    }
    DisableAll(screenDrops);
    DisableAll(glassDrops);
    UpdateSounds();
}

void RainSystem::SetNextStorm()
{
    // The random part is added to the start of the calm, which may so lie ahead. At 100 s with 12
    // s drawn it is 112, and a nextStormDelay of 30 lets the storm begin at 142.
    calmStart = GameManager::Instance()->ElapsedTime() + Chance().Float(0.0f, nextStormRandomDelay);
}

void RainSystem::OnFrame()
{
    if (GameManager::Instance()->Vehicle() == nullptr)
    {
        return;
    }
    if (glassDropPos != nullptr && glassDropParent != nullptr)
    {
        glassDropParent->SetPose(glassDropPos->Position(), glassDropPos->Rotation());
    }
    if (!customStormSteering)
    {
        UpdateStorm();
    }
    SpawnDrops();
    MoveRain();
    UpdateSounds();
}

void RainSystem::UpdateStorm()
{
    const GameManager& level = *GameManager::Instance();
    const float calm = level.ElapsedTime() - calmStart;
    // During the calm the difference is negative and progress is held at 0. With a start of 112, a
    // delay of 30 and a stormTime of 20, an elapsed time of 152 gives 10 / 20 = 0.5. stormTime
    // must be above zero.
    const float progress = std::max(0.0f, calm - nextStormDelay) / stormTime;
    stormPower = stormCurve.Evaluate(engine::Clamp01(progress));
    // A storm that runs out while the level is not being played stays at the end of its curve, and
    // is only closed once play goes on.
    if (progress < 1.0f || level.GameState() != Gameplay::GameState::Playing)
    {
        return;
    }
    SetNextStorm();
    StormEnded();
    const bool isOutside =
        CameraSettingsManager::Instance().CurrentCamType() == CameraType::Outside;
    // Clears the drops that do not belong to the present view, and leaves the others alone.
    DisableAll(isOutside ? glassDrops : screenDrops);
}

void RainSystem::SpawnDrops()
{
    if (stormPower <= 0.0f)
    {
        return;
    }
    constexpr float shortestDelay = 0.01f; // s
    // The stronger the storm, the shorter the wait: with a screenDropDelay of 0.2, half power
    // gives 0.11 s and full power 0.01 s. As each pool gets one drop a frame at most, the frame
    // rate sets the limit in a heavy storm.
    const float delay = (1.0f - stormPower) * screenDropDelay + shortestDelay;
    currentScreenDropsTime += engine::Time::Delta();
    if (currentScreenDropsTime >= delay)
    {
        // This time starts over even if no drop finds a place. The one for the glass below starts
        // over only with a spawn, so a drop appears there as soon as one is free.
        currentScreenDropsTime = 0.0f;
        SpawnScreenDrop();
    }
    currentGlassDropsTime += engine::Time::Delta();
    const engine::Ref<ScreenDrop> onGlass = FindWaiting(glassDrops);
    if (currentGlassDropsTime >= delay && onGlass != nullptr && glassDropPos != nullptr)
    {
        currentGlassDropsTime = 0.0f;
        onGlass->Spawn({Chance().Float(-1.1f, 1.1f), Chance().Float(-0.7f, 0.7f), 0.0f});
    }
}

void RainSystem::SpawnScreenDrop()
{
    const auto* car = dynamic_cast<const RoadVehicle*>(GameManager::Instance()->Vehicle().Get());
    // The factor applies to a squared distance, so working wipers double the radius that is kept
    // free.
    const float wiped = car != nullptr && car->Wipers() ? 4.0f : 1.0f;
    const engine::Vector3 place{Chance().Float(-6.5f, 6.5f), Chance().Float(-3.0f, 3.0f), 2.0f};
    const engine::Ref<ScreenDrop> drop = FindWaiting(screenDrops);
    // The depth of 2 counts as well and adds 4. With a limit of 9, the place 2, 1, 2 just passes,
    // but not with wipers, which ask for 36. A refused place is not drawn again, so fewer drops
    // come in all.
    if (drop != nullptr && Dot(place, place) >= minSqrDistanceFromCenter * wiped)
    {
        drop->Spawn(place);
        if (dropSound != nullptr)
        {
            dropSound->Play();
        }
    }
}

void RainSystem::MoveRain()
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const engine::Ref<engine::Camera> camera = cameras.GetCurrentCamera();
    if (rainParticles == nullptr || camera == nullptr)
    {
        return;
    }
    const bool isInside = cameras.CurrentCamType() == CameraType::Cabin;
    // Only the turn about the vertical is taken, so the rain stays upright when the camera tilts.
    const engine::Quaternion heading =
        engine::Quaternion::Euler(0.0f, camera->Transform().EulerAngles().y, 0.0f);
    const engine::Vector3 offset{0.0f, rainHeight,
                                 isInside ? rainInsideForwardOffset : rainForwardOffset};
    // Drops take a while to come down: they begin where the vehicle will be then.
    constexpr float fall = 0.6f; // s
    // At 20 m/s the rain begins 12 m further on.
    const engine::Vector3 way = GameManager::Instance()->Vehicle()->Rigidbody()->Velocity() * fall;
    // Read before SetPose, since Shift needs the way between the old place and the new.
    const engine::Vector3 before = rainParticles->Transform().Position();
    const engine::Vector3 place = camera->Transform().Position() + heading * offset + way;
    rainParticles->Transform().SetPose(place, heading);
    // While time goes back or another camera begins, no new drops have come there yet.
    constexpr float furthest = 5.0f; // m that a vehicle drives in a frame
    if (engine::Time::Delta() == 0.0f || Distance(before, place) > furthest)
    {
        rainParticles->Shift(place - before);
    }
    rainParticles->rate = maxRainParticlesEmit * stormPower;
    // At zero power the rate alone ends the rain, so drops already in the air can finish their
    // fall.
    if (stormPower > 0.0f)
    {
        rainParticles->Play();
    }
}

void RainSystem::UpdateSounds()
{
    const float count = static_cast<float>(rainSounds.size());
    for (std::size_t index = 0; index < rainSounds.size(); ++index)
    {
        // Each clip has its share of the storm's power, and reaches into the next one's.
        const float begin = static_cast<float>(index) / count;
        // With two clips the first covers 0 to 0.67 and the second 0.5 to 1.17, so they overlap in
        // the middle. The last one reaches beyond 1, and is therefore still loud at full power.
        const float end = (static_cast<float>(index) + 1.0f + 1.0f / 3.0f) / count;
        const float way = Range(begin, end, 0.0f, 1.0f, stormPower);
        engine::AudioSource& source = *rainSounds[index];
        // Doubled and cut off, the sine is at full volume from a sixth to five sixths of the way
        // and fades at both ends. With two clips and a power of 0.6, the first is at 0.9 of its
        // way and has a volume of 0.62, the second at 0.15 and has 0.91.
        source.volume = engine::Clamp01(2.0f * std::sin(way * engine::pi));
        const bool isHeard = source.volume > 0.0f;
        // Acts only on a change, so a loop that is running is not started again in each frame.
        if (isHeard != source.IsPlaying())
        {
            isHeard ? source.Play() : source.Stop();
        }
    }
}

} // namespace VorurazIvoz::Weather
