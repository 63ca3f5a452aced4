#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class LensFlare;
class Material;
} // namespace engine
class RoadVehicle;

/// Blinkers and headlights of the player's vehicle, which says what is switched on. The glare fades
/// when the camera is far away.
class CarLights final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarLights>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    using Flares = std::vector<engine::Ref<engine::LensFlare>>;

    /// Moves the blinkers on between dark, 0, and bright, 1.
    void Blink();
    void ShowBlinker(bool isOn, const engine::Ref<engine::Material>& lamp, const Flares& flares,
                     float maxBrightness, float fade) const;

    engine::Ref<engine::Material> materialLeft; ///< of the blinkers' glass
    engine::Ref<engine::Material> materialRight;
    Flares leftFlares;
    Flares rightFlares;
    Flares frontFlares;

    engine::Ref<RoadVehicle> _car;
    bool _leftOn = false; ///< taken up each time that the blinkers are dark
    bool _rightOn = false;
    float _maxLeftFlareIntensity = 0.0f; ///< as authored
    float _maxRightFlareIntensity = 0.0f;
    float _maxFrontFlareIntensity = 0.0f;
    float _time = 0.0f;       ///< how bright the blinkers are, 0..1
    float _timeOffset = 0.0f; ///< that they stay so, s
    float _timeDir = 1.0f;    ///< below 0 they get darker
    float _targetFrontMod = 0.0f;
    float _targetFrontVelo = 0.0f;
};

/// Lets a vehicle's brake lights shine while it brakes, in slow motion as quickly as ever, and its
/// reversing lights in reverse gear.
class BrakeLights final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BrakeLights>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool IsBraking() const;
    bool IsBacking() const;

    engine::Ref<engine::Material> brakeLights; ///< of their glass
    engine::Ref<engine::Material> reverseLights;
    float startValue = 0.01f; ///< how bright they are when nobody brakes
    float intensityValue = 0.0f;
    double lastRealTime = 0.0; ///< s
};
