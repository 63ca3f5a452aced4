#pragma once

#include "engine/animation/Curve.h"
#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
class ParticleSystem;
} // namespace engine

namespace VorurazIvoz::Weather
{

class ScreenDrop;

/// Storms that come and go over a level: rain round the camera, its sound, and drops on the screen
/// and the windscreen. Their times are those of the level's clock, so that they go back with it.
class RainSystem final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RainSystem>& type);

    /// Null when the scene has none.
    static engine::Ref<RainSystem> Instance();

    /// Takes a value from one range to another, kept within both.
    static float Range(float baseMin, float baseMax, float targetMin, float targetMax, float t);

    engine::Event<> StormEnded;

    void OnFirstFrame() override;
    void OnFrame() override;

    float stormPower = 0.0f; ///< 0 to 1
    float calmStart = 0.0f; ///< when the calm before the next storm begins, on the level's clock, s

    // The storm.
    float stormTime = 20.0f;            ///< how long one lasts, s
    float nextStormDelay = 20.0f;       ///< the calm between them, s
    float nextStormRandomDelay = 60.0f; ///< and up to so much longer
    engine::Curve stormCurve;           ///< its power, by the share of it that has passed
    bool customStormSteering = false;   ///< somebody else sets the power

    // Drops on the screen.
    int rainOnScreenPooolSize = 20;
    float screenDropDelay = 0.3f; ///< between two in the lightest rain, s
    float screenDropLifeTime = 1.0f;
    float screenDropSlip = 0.1f;
    int screenDropFrames = 10; ///< pictures in their sheet
    engine::Colour screenDropColor;
    float screenDropMinScale = 0.3f;
    float screenDropMaxScale = 1.0f;
    float minSqrDistanceFromCenter = 2.0f; ///< the middle stays free
    engine::Ref<engine::AudioClip> singleDropSound;
    engine::Ref<engine::SceneObject> screenDropMoldin; ///< templates, like all called so
    engine::Ref<engine::SceneObject> screenDropCamera;

    // Drops on the windscreen.
    int rainOnGlassPoolSize = 20;
    float glassDropMinScale = 0.03f;
    float glassDropMaxScale = 0.1f;
    float glassDropSlip = 0.01f;
    engine::Ref<engine::SceneObject> glassDropMoldin;

    // The rain itself.
    float maxRainParticlesEmit = 1000.0f; ///< per second
    engine::Ref<engine::SceneObject> rainParticlesMoldin;
    float rainHeight = 20.0f; ///< above the camera, m
    float rainForwardOffset = -7.0f;
    float rainInsideForwardOffset = 2.5f;
    std::vector<engine::Ref<engine::AudioClip>> rainClips; ///< loops, from light to heavy

private:
    using Drops = std::vector<engine::Ref<ScreenDrop>>;

    void MakeScreenDrops();
    void MakeRain();
    Drops MakeDrops(engine::SceneObject& original, int count, engine::Transform& parent);
    void HandleVehicleLoaded();
    void SetNextStorm();
    void UpdateStorm();
    void SpawnDrops();
    void SpawnScreenDrop();
    void MoveRain();
    void UpdateSounds();

    Drops screenDrops;
    Drops glassDrops;
    engine::Ref<engine::Transform> glassDropParent;
    engine::Ref<engine::Transform> glassDropPos; ///< the windscreen of the vehicle; may be null
    engine::Ref<engine::AudioSource> dropSound;
    engine::Ref<engine::ParticleSystem> rainParticles;
    std::vector<engine::Ref<engine::AudioSource>> rainSounds; ///< by clip
    float currentScreenDropsTime = 0.0f;                      ///< since the last one, s
    float currentGlassDropsTime = 0.0f;
};

} // namespace VorurazIvoz::Weather
