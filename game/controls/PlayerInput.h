#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

namespace VorurazIvoz::VehicleSettings
{
struct VehicleSteeringSettings;
}
class InputControll;
class Vehicle;

/// What the player asks of the vehicle, whatever it is asked with. Vehicles read it all the time.
class PlayerInput final : public engine::Referable
{
public:
    enum class InputActions : std::int32_t
    {
        GearUp = 0,
        GearDown = 1,
        Handbrake = 2,
        Engine = 3
    };

    static PlayerInput& Instance();

    /// Makes a control the one of its name.
    void RegisterControll(InputControll& controll);

    float Steer() const;                                       ///< -1 left, 1 right
    float Throttle() const { return Read(Control::Throttle); } ///< 0..1, like both below
    float Brakes() const { return Read(Control::Brakes); }

    /// Pulled until the player drives off: no vehicle rolls away from somebody who reads.
    float HandBrake() const;

    float CyclicUpDown() const { return Read(Control::CyclicUpDown); }
    float CyclicLeftRight() const { return Read(Control::CyclicLeftRight); }
    float TailRotor() const { return Read(Control::TailRotor); }

    /// The same by a control's name, as the player sees it; 0 for other names.
    float Asked(std::string_view name) const;

    /// While the level drives: it sets the values itself, and the player's do not count.
    bool UseRemote = false;
    float remoteSteer = 0.0f;
    float remoteThrottle = 0.0f;
    float remoteBrakes = 0.0f;
    float remoteHandBrake = 0.0f;
    float remoteCyclicUpDown = 0.0f;
    float remoteCyclicLeftRight = 0.0f;
    float remoteTailRotor = 0.0f;

    /// What the player's keys ask for. While a value isn't 0 it goes before that of the screen.
    float keySteer = 0.0f;
    float keyThrottle = 0.0f;
    float keyBrakes = 0.0f;
    float keyHandBrake = 0.0f;
    float keyCyclicUpDown = 0.0f;
    float keyCyclicLeftRight = 0.0f;

    /// The starter is never turned by hand.
    bool Engine() const { return false; }

    /// The picture is mirrored: who steers to the left of the screen turns the vehicle right.
    bool ReverseSteering = false;

    /// Of the player's choice; passed on to the vehicle.
    float SteeringSensitivity() const { return steeringSensitivity; }
    void SetSteeringSensitivity(float value);

    /// The bounds of that choice for the present vehicle.
    static inline float minSteerSensitivity = 0.35f;
    static inline float maxSteerSensitivity = 1.25f;

    /// The vehicle's own; without one there is none.
    bool ManualReverse() const;
    void SetManualReverse(bool manual);

    void GearUp() { ActionInputRegistered(InputActions::GearUp); }
    void GearDown() { ActionInputRegistered(InputActions::GearDown); }

    void ApplySteeringSettings(VorurazIvoz::VehicleSettings::VehicleSteeringSettings& settings);

    engine::Event<InputActions> ActionInputRegistered;
    engine::Event<> InputSettingsLoaded;

private:
    enum class Control
    {
        Steer,
        Throttle,
        Brakes,
        HandBrake,
        CyclicUpDown,
        CyclicLeftRight,
        TailRotor,
        Count
    };
    static constexpr std::size_t controlCount = static_cast<std::size_t>(Control::Count);

    struct Source;
    static const std::array<Source, controlCount> sources;

    PlayerInput();

    float Read(Control control) const;
    static engine::Ref<Vehicle> LevelVehicle();
    void BindToLevel();
    void HandleVehicleLoaded();

    std::unordered_map<std::string, engine::Ref<InputControll>> controlls;
    mutable std::array<engine::Ref<InputControll>, controlCount>
        found; ///< the last one of each name
    float steeringSensitivity = 0.8f;
};
