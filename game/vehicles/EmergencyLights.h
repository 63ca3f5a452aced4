#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/ui/commands/SwitchButtonCommand.h"

#include <cstdint>
#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
class LensFlare;
class Material;
} // namespace engine

/// The beacons of an emergency vehicle: all flares on it and below it flash in a pattern, and a
/// siren sounds. Hints switch them on and off.
class EmergencyLights final : public engine::Component
{
public:
    /// How brightly each light begins. They then go up and down one by one.
    enum class EmergencyLightMode : std::int32_t
    {
        None = 0,
        LinearIncrease = 1,
        LinearDecrease = 2,
        SquaredIncrease = 3,
        SquaredDecrease = 4,
        Sinusoid = 5,
        Cosinusoid = 6,
        AlwaysOn = 7
    };

    static void Describe(engine::TypeBuilder<EmergencyLights>& type);

    /// The one that started last; null when there is none.
    static engine::Ref<EmergencyLights> Instance() { return _instance; }

    /// For all vehicles, also those to come.
    void SwitchEmergencyLights(bool lightsOn);
    void SwitchEmergencyLights() { SwitchEmergencyLights(!emergencyLightsSwitch); }
    static inline bool emergencyLightsSwitch = false;

    void ChangeLightsMode(EmergencyLightMode mode);

    /// How brightly one of some lights begins.
    static float GetBrightnessValue(int index, EmergencyLightMode mode, int lightsCount,
                                    float maxBrightness);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    struct EmergencyLight
    {
        engine::Ref<engine::LensFlare> light;
        float unscaledBrightness = 0.0f; ///< before the camera's distance counts
        bool isFading = true;            ///< it gets brighter
    };

    void InitLights();
    void InitSirens();

    /// Lights are smaller when the camera is further off.
    static float ScaleByDistance();

    // Settings
    EmergencyLightMode lightsMode = EmergencyLightMode::None;
    float flashSpeed = 4.0f; ///< change of brightness per second
    float maxLightBrightness = 1.0f;
    engine::Ref<engine::AudioClip> sirenSound; ///< may be absent
    float sirenVolume = 0.45f;

    // State
    static inline engine::Ref<EmergencyLights> _instance;
    std::vector<EmergencyLight> lights;
    engine::Ref<engine::AudioSource> siren;
};
void Describe(engine::TypeBuilder<EmergencyLights::EmergencyLightMode>& type);

/// A signal lamp that changes between colours, with its sound. The player switches it.
class Siren final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Siren>& type);

    /// That of the scene; null when there is none.
    static engine::Ref<Siren> Instance();

    void Play();
    void Stop();

    bool IsOn() const { return isOn; }

    /// Whether one that is on comes towards a place, so that others there make way for it.
    static bool ComesTowards(const engine::Vector3& place);

    void OnCreate() override;

private:
    engine::Routine PlayLightMat();
    void PutOut();
    void ShowParts(bool isShown);

    engine::Ref<engine::SceneObject> light; ///< shown while it is on
    engine::Ref<engine::AudioSource> audio;
    engine::Ref<engine::Material> signalLightMat; ///< of the lamp's glass
    float durationTotal = 0.5f;                   ///< of each colour, s
    float durationColorChange = 0.15f;            ///< of which it comes, s
    std::vector<engine::Colour> colors{{1.0f, 0.0f, 0.0f, 1.0f}, {0.1f, 0.2f, 1.0f, 1.0f}};

    bool isOn = false;
};

/// The player's switch for the siren.
class ToggleSirenCommand final : public SwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ToggleSirenCommand>& type);

    void HandleButtonStateChange(bool state, SwitchButton& changed) override;
    void OnCreate() override;

private:
    void HandleVehicleLoaded();
    void HandleGameRestart();
};
