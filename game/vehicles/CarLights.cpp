/*
 * Drives a vehicle's lamp materials and lens flares from its switches and controls, frame by
 * frame. CarLights runs one brightness wave, _time, that both blinkers share; OnCreate keeps the
 * authored flare brightness as the peak, which the wave and the camera's distance then scale. The
 * headlights follow their switch level through a smoothed value instead. BrakeLights works on its
 * own: it reads the brake key of a car or bike and the gear, and sets material intensity by real
 * time.
 */
#include "game/vehicles/CarLights.h"

#include "engine/carphysics/CarController.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/motorbike/BikeController.h"
#include "game/vehicles/RoadVehicle.h"

namespace
{

const engine::PropertyId intensityId = "_Intensity";

// The first flare speaks for its group, since SetBrightness later gives the whole group one value.
// An empty group counts as 0.
float BrightnessOf(const std::vector<engine::Ref<engine::LensFlare>>& flares)
{
    return flares.empty() ? 0.0f : flares.front()->brightness;
}

void SetBrightness(const std::vector<engine::Ref<engine::LensFlare>>& flares, float brightness)
{
    for (const engine::Ref<engine::LensFlare>& flare : flares)
    {
        flare->brightness = brightness;
    }
}

void PutOut(const engine::Ref<engine::Material>& lamp)
{
    if (lamp != nullptr)
    {
        lamp->SetColour(engine::Colour::White());
        lamp->SetFloat(intensityId, 0.0f);
    }
}

/// 1 with the camera near by, 0 with one that is far away.
float FadeByDistance()
{
    constexpr float nearEnough = 5.0f; // m
    constexpr float tooFar = 60.0f;    // m
    const auto camera = VorurazIvoz::Cameras::CameraSettingsManager::Instance().CarCamera();
    // Without a car camera nothing fades. At 32.5 m, halfway between the limits, the result is
    // 0.5.
    return camera != nullptr
               ? 1.0f - engine::InverseLerp(nearEnough, tooFar, camera->CurrentDistance())
               : 1.0f;
}

} // namespace

void CarLights::Describe(engine::TypeBuilder<CarLights>& type)
{
    type.Field("materialLeft", &CarLights::materialLeft)
        .Field("materialRight", &CarLights::materialRight)
        .Field("leftFlares", &CarLights::leftFlares)
        .Field("rightFlares", &CarLights::rightFlares)
        .Field("frontFlares", &CarLights::frontFlares);
}

void CarLights::OnCreate()
{
    _car = GetComponent<RoadVehicle>();
    PutOut(materialLeft);
    PutOut(materialRight);
    // The peaks must be read before OnFrame first writes to the flares; afterwards they would hold
    // whatever was last shown.
    _maxLeftFlareIntensity = BrightnessOf(leftFlares);
    _maxRightFlareIntensity = BrightnessOf(rightFlares);
    _maxFrontFlareIntensity = BrightnessOf(frontFlares);
}

void CarLights::OnFrame()
{
    // The rest at either end of a blink holds the whole update, so the headlights and the distance
    // fade wait with it.
    if (_timeOffset > 0.0f)
    {
        _timeOffset -= engine::Time::Delta();
        return;
    }
    Blink();
    const float fade = FadeByDistance();
    ShowBlinker(_leftOn, materialLeft, leftFlares, _maxLeftFlareIntensity, fade);
    ShowBlinker(_rightOn, materialRight, rightFlares, _maxRightFlareIntensity, fade);

    // Level 1 aims at half of the authored brightness, level 2 at all of it.
    constexpr float brightnessOfLevel = 0.5f;
    constexpr float smoothTime = 0.1f; // s
    // _targetFrontVelo carries the speed of the change from frame to frame, so it must stay a
    // member and be left to SmoothDamp.
    _targetFrontMod = engine::SmoothDamp(_targetFrontMod,
                                         static_cast<float>(_car->FrontLights) * brightnessOfLevel,
                                         _targetFrontVelo, smoothTime, engine::Time::Delta());
    SetBrightness(frontFlares, _targetFrontMod * fade * _maxFrontFlareIntensity);
}

// One way takes 1 / 2 = 0.5 s, and with 0.1 s of rest at each end a full blink lasts about 1.2 s.
// Overshoot is cut off at 0 and 1, so the wave stays within the range that the colours and flares
// are scaled by.
void CarLights::Blink()
{
    constexpr float changePerSecond = 2.0f;
    constexpr float rest = 0.1f; // s
    _time += changePerSecond * engine::Time::Delta() * _timeDir;
    if (_timeDir > 0.0f && _time >= 1.0f)
    {
        _time = 1.0f;
        _timeDir = -1.0f;
        _timeOffset = rest;
    }
    else if (_timeDir < 0.0f && _time <= 0.0f)
    {
        _time = 0.0f;
        _timeDir = 1.0f;
        _timeOffset = rest;
        // The switches are read just here, at the dark end, so that a blink under way is finished
        // and both sides keep the same beat. A switch thrown in between waits for the next dark
        // moment.
        _leftOn = _car->LeftBlinkers;
        _rightOn = _car->RightBlinkers;
    }
}

void CarLights::ShowBlinker(bool isOn, const engine::Ref<engine::Material>& lamp,
                            const Flares& flares, float maxBrightness, float fade) const
{
    SetBrightness(flares, isOn ? fade * maxBrightness * _time : 0.0f);
    if (isOn && lamp != nullptr)
    {
        // At a _time of 0.5 the glass is halfway from white to yellow, at half intensity.
        lamp->SetColour(Lerp(engine::Colour::White(), engine::Colour::Yellow(), _time));
        lamp->SetFloat(intensityId, _time);
    }
}

void BrakeLights::Describe(engine::TypeBuilder<BrakeLights>& type)
{
    type.Field("brakeLights", &BrakeLights::brakeLights)
        .Field("reverseLights", &BrakeLights::reverseLights)
        .Field("startValue", &BrakeLights::startValue);
}

void BrakeLights::OnFirstFrame()
{
    intensityValue = startValue;
    if (brakeLights != nullptr)
    {
        brakeLights->SetFloat(intensityId, startValue);
    }
    // Taken here so that the first OnFrame measures from now and not from 0, which would let the
    // lights jump.
    lastRealTime = engine::Time::Real();
}

bool BrakeLights::IsBraking() const
{
    // A car's controller decides if there is one; the bike's is asked for otherwise. With neither,
    // the vehicle doesn't brake.
    if (const auto car = GetComponent<carphysics::CarController>())
    {
        return car->brakeKey;
    }
    const engine::Ref<BikeController> bike = GetComponent<BikeController>();
    return bike != nullptr && bike->brakeKey;
}

bool BrakeLights::IsBacking() const
{
    const auto drivetrain = GetComponent<carphysics::Drivetrain>();
    return drivetrain != nullptr && drivetrain->gear == drivetrain->firstReverse;
}

void BrakeLights::OnFrame()
{
    constexpr float riseTime = 0.1f; // s
    const double now = engine::Time::Real();
    // The full step of 1 takes 0.1 s of real time: a frame of 0.05 s allows a change of 0.5,
    // however slowly the game runs.
    const float change = static_cast<float>(now - lastRealTime) / riseTime;
    lastRealTime = now;
    const float target = IsBraking() ? startValue + 1.0f : startValue;
    // Once the target is reached the material is left alone. The exact comparison counts on
    // MoveTowards ending on the target itself.
    if (brakeLights != nullptr && intensityValue != target)
    {
        intensityValue = engine::MoveTowards(intensityValue, target, change);
        brakeLights->SetFloat(intensityId, intensityValue);
    }
    if (reverseLights != nullptr)
    {
        reverseLights->SetFloat(intensityId, IsBacking() ? 1.0f : 0.0f);
    }
}
