/*
 * Runs two separate kinds of emergency signal. EmergencyLights gives the flares below its object a
 * starting brightness by mode, and OnPhysicsStep then sends them up and down between 0 and the
 * maximum; its switch is static, so all instances share it. Siren is a lamp with a sound, whose
 * colours a routine changes until Stop. ToggleSirenCommand ties the player's button to the scene's
 * Siren, and sets that button when a vehicle is loaded or the game restarts.
 */
#include "game/vehicles/EmergencyLights.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/buttons/SwitchButton.h"

using VorurazIvoz::Gameplay::GameManager;

void Describe(engine::TypeBuilder<EmergencyLights::EmergencyLightMode>& type)
{
    using Mode = EmergencyLights::EmergencyLightMode;
    type.Value("None", Mode::None)
        .Value("LinearIncrease", Mode::LinearIncrease)
        .Value("LinearDecrease", Mode::LinearDecrease)
        .Value("SquaredIncrease", Mode::SquaredIncrease)
        .Value("SquaredDecrease", Mode::SquaredDecrease)
        .Value("Sinusoid", Mode::Sinusoid)
        .Value("Cosinusoid", Mode::Cosinusoid)
        .Value("AlwaysOn", Mode::AlwaysOn);
}

void EmergencyLights::Describe(engine::TypeBuilder<EmergencyLights>& type)
{
    type.Field("lightsMode", &EmergencyLights::lightsMode)
        .Field("flashSpeed", &EmergencyLights::flashSpeed)
        .Field("maxLightBrightness", &EmergencyLights::maxLightBrightness)
        .Field("sirenSound", &EmergencyLights::sirenSound)
        .Field("sirenVolume", &EmergencyLights::sirenVolume);
}

void EmergencyLights::OnFirstFrame()
{
    _instance = this;
    InitLights();
    InitSirens();
}

void EmergencyLights::InitLights()
{
    const std::string level = GameSettings::Instance().levelSettings.LevelName();
    // A level named 12, say, clears the shared switch, even if SwitchEmergencyLights has only just
    // set it. That is why the siren's code looks at the switch again after InitLights.
    if (engine::ParseInt(level))
    {
        emergencyLightsSwitch = false; // levels with a plain number have no emergencies
    }
    // Switching on and changing the mode both come here again; without this the flares would be
    // listed twice.
    lights.clear();
    const auto flares = GetComponentsInChildren<engine::LensFlare>();
    const int count = static_cast<int>(flares.size());
    for (int index = 0; index < count; ++index)
    {
        const engine::Ref<engine::LensFlare>& flare = flares[static_cast<std::size_t>(index)];
        const float brightness =
            emergencyLightsSwitch ? GetBrightnessValue(index, lightsMode, count, maxLightBrightness)
                                  : 0.0f;
        flare->brightness = brightness * ScaleByDistance();
        // The brightness is kept without the distance scale, so that each step can apply a fresh
        // one instead of piling them up.
        lights.push_back({flare, brightness, true});
    }
}

// Spreads the lights over the range so that they flash out of step. With 4 lights and a maximum of
// 1, LinearIncrease gives 0, 0.25, 0.5, 0.75 and LinearDecrease 1, 0.75, 0.5, 0.25.
// SquaredDecrease is a hump: 0, 0.75, 1, 0.75. Sinusoid and Cosinusoid make two groups, odd and
// even, that take turns. lightsCount must be above 0, because some modes divide by it.
float EmergencyLights::GetBrightnessValue(int index, EmergencyLightMode mode, int lightsCount,
                                          float maxBrightness)
{
    const auto i = static_cast<float>(index);
    const auto n = static_cast<float>(lightsCount);
    const bool isOdd = index % 2 != 0;
    switch (mode)
    {
    case EmergencyLightMode::None:
        return 0.0f;
    case EmergencyLightMode::LinearIncrease:
        return maxBrightness / n * i;
    case EmergencyLightMode::LinearDecrease:
        return maxBrightness - maxBrightness / n * i;
    case EmergencyLightMode::SquaredIncrease:
        return 4.0f * maxBrightness / (n * n) * i * (i - n) + n; // the first step limits it
    case EmergencyLightMode::SquaredDecrease:
        return 4.0f * maxBrightness * i * (n - i) / (n * n);
    case EmergencyLightMode::Sinusoid:
        return isOdd ? maxBrightness : 0.0f;
    case EmergencyLightMode::Cosinusoid:
        return isOdd ? 0.0f : maxBrightness;
    case EmergencyLightMode::AlwaysOn:
        return maxBrightness;
    }
    return 0.0f;
}

void EmergencyLights::InitSirens()
{
    // Without a clip siren stays null, which SwitchEmergencyLights checks for.
    if (sirenSound == nullptr)
    {
        return;
    }
    siren = &Object().AddComponent<engine::AudioSource>();
    siren->SetClip(sirenSound);
    siren->minDistance = 25.0f;
    siren->maxDistance = 50.0f;
    siren->SetLooping(true);
    siren->volume = sirenVolume;
    // Relies on InitLights having run first, as that may turn the switch off for this level.
    if (emergencyLightsSwitch)
    {
        siren->Play();
    }
}

void EmergencyLights::SwitchEmergencyLights(bool lightsOn)
{
    emergencyLightsSwitch = lightsOn;
    if (lightsOn)
    {
        InitLights();
    }
    for (EmergencyLight& beacon : lights)
    {
        if (!lightsOn)
        {
            // OnPhysicsStep does nothing while the switch is off, so the flares would stay lit at
            // their last brightness if they weren't darkened here.
            beacon.unscaledBrightness = beacon.light->brightness = 0.0f;
        }
    }
    if (siren != nullptr)
    {
        emergencyLightsSwitch ? siren->Play() : siren->Stop(); // not where the lights stay dark
    }
}

void EmergencyLights::ChangeLightsMode(EmergencyLightMode mode)
{
    lightsMode = mode;
    InitLights();
}

float EmergencyLights::ScaleByDistance()
{
    const auto camera = VorurazIvoz::Cameras::CameraSettingsManager::Instance().CarCamera();
    // With a distanceMin of 5 and the camera at 20 m the scale is 0.25. The check for a distance
    // above 0 keeps the division valid.
    return camera != nullptr && camera->CurrentDistance() > 0.0f
               ? camera->distanceMin / camera->CurrentDistance()
               : 1.0f;
}

void EmergencyLights::OnPhysicsStep()
{
    // These two modes don't flash; their flares keep the brightness that InitLights gave them.
    if (!emergencyLightsSwitch || lightsMode == EmergencyLightMode::None ||
        lightsMode == EmergencyLightMode::AlwaysOn)
    {
        return;
    }
    // A step of 0.02 s at a speed of 4 changes the brightness by 0.08, so going from 0 to 1 takes
    // about 0.25 s.
    const float change = engine::Time::StepLength() * flashSpeed;
    const float scale = ScaleByDistance();
    for (EmergencyLight& beacon : lights)
    {
        const float brightness =
            std::clamp(beacon.unscaledBrightness + (beacon.isFading ? change : -change), 0.0f,
                       maxLightBrightness);
        // The clamp lands exactly on a limit, and there the light turns round. One that begins at
        // the maximum is still set to rise, so its first step is held at the limit and turns it
        // downwards; one that begins at 0 simply rises.
        if (brightness <= 0.0f || brightness >= maxLightBrightness)
        {
            beacon.isFading = !beacon.isFading;
        }
        beacon.unscaledBrightness = brightness;
        beacon.light->brightness = brightness * scale;
    }
}

// --- Siren

void Siren::Describe(engine::TypeBuilder<Siren>& type)
{
    type.Field("light", &Siren::light)
        .Field("audio", &Siren::audio)
        .Field("signalLightMat", &Siren::signalLightMat)
        .Field("durationTotal", &Siren::durationTotal)
        .Field("durationColorChange", &Siren::durationColorChange)
        .Field("colors", &Siren::colors)
        .Method("PlayLightMat", &Siren::PlayLightMat);
}

engine::Ref<Siren> Siren::Instance()
{
    return SceneSingleton<Siren>::Find();
}

bool Siren::ComesTowards(const engine::Vector3& place)
{
    const engine::Ref<Siren> siren = Instance();
    if (siren == nullptr || !siren->isOn)
    {
        return false;
    }
    constexpr float earshot = 50.0f; // m
    constexpr float behind = -5.0f;  // it has passed by, m
    const engine::Vector3 seen = siren->Transform().ToLocalPoint(place);
    // In the siren's own space z points ahead. A place 30 m in front counts, one 3 m behind still
    // does, and one 10 m behind doesn't.
    return seen.z > behind && seen.Length() < earshot;
}

void Siren::OnCreate()
{
    PutOut();
}

void Siren::PutOut()
{
    if (signalLightMat != nullptr)
    {
        // colors must not be empty, here or in PlayLightMat, which takes a remainder by its size.
        // With a single colour the lamp just stays that colour.
        signalLightMat->SetColour(colors.front());
        signalLightMat->SetFloat("_Intensity", 0.0f);
    }
}

void Siren::Play()
{
    if (signalLightMat != nullptr)
    {
        // A second Play without a Stop would otherwise leave two routines writing to the same
        // material. The routine goes by its name, which must match the one in Describe.
        StopRoutine("PlayLightMat");
        StartRoutine("PlayLightMat");
    }
    ShowParts(true);
}

void Siren::Stop()
{
    // The routine has no end of its own; left running, it would write its colours over what PutOut
    // sets.
    StopRoutine("PlayLightMat");
    PutOut();
    ShowParts(false);
}

void Siren::ShowParts(bool isShown)
{
    // Set even when the light and the sound are absent, since ComesTowards goes by it.
    isOn = isShown;
    if (light != nullptr)
    {
        light->SetActive(isOn);
    }
    if (audio != nullptr)
    {
        isOn ? audio->Play() : audio->Stop();
    }
}

engine::Routine Siren::PlayLightMat()
{
    constexpr float brightness = 0.4f;
    signalLightMat->SetFloat("_Intensity", brightness);
    // Begins halfway through a change, so the first colour shown is an even mix of the first two.
    float progress = durationColorChange * 0.5f;
    for (std::size_t from = 0;;)
    {
        const std::size_t to = (from + 1) % colors.size();
        // With the default times the ratio reaches 1 after 0.15 s. For the other 0.35 s it is
        // above 1, and the colour holds because Lerp is counted on to stop at its end.
        signalLightMat->SetColour(Lerp(colors[from], colors[to], progress / durationColorChange));
        co_await engine::NextFrame();
        progress += engine::Time::Delta();
        if (progress >= durationTotal)
        {
            // The remainder is carried over, so 0.51 s goes on at 0.01 s and the rhythm doesn't
            // drift with the frame rate. The colour just reached becomes the start of the next
            // change.
            progress -= durationTotal;
            from = to;
        }
    }
}

void ToggleSirenCommand::Describe(engine::TypeBuilder<ToggleSirenCommand>& type)
{
    type.Base<SwitchButtonCommand>();
}

void ToggleSirenCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameRestart.Add(this, &ToggleSirenCommand::HandleGameRestart);
        level->VehicleLoaded.Add(this, &ToggleSirenCommand::HandleVehicleLoaded);
    }
}

void ToggleSirenCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    if (const engine::Ref<Siren> siren = Siren::Instance())
    {
        state ? siren->Play() : siren->Stop();
    }
}

/// Each step of a level brings a new vehicle, whose siren goes on; another level begins without.
void ToggleSirenCommand::HandleVehicleLoaded()
{
    // A siren that was off stays off in either case. The manager isn't checked for null, as this
    // is called from its own event.
    button->SetState(button->State() && GameManager::Instance()->CurrentLevelIsSubStep());
}

void ToggleSirenCommand::HandleGameRestart()
{
    // Goes to the button and not straight to the siren, so that the switch doesn't go on showing
    // the old state.
    button->SetState(false);
}
