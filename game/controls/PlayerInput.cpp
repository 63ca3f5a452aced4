/*
 * Gathers what is asked of the vehicle from three places and answers with one value for each
 * control. Read takes the level's remote value, else a key that isn't 0, else the control on the
 * screen registered under that name. Steer and HandBrake add their own rules on top. When a
 * vehicle has loaded, its settings set the bounds of the sensitivity and the way it reverses, and
 * InputSettingsLoaded tells listeners so.
 */
#include "game/controls/PlayerInput.h"

#include "engine/core/OnePerWorld.h"
#include "game/controls/InputControll.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;
using VorurazIvoz::VehicleSettings::VehicleSteeringSettings;

PlayerInput& PlayerInput::Instance()
{
    return engine::OnePerWorld([] { return new PlayerInput; });
}

PlayerInput::PlayerInput()
{
    // The event is for levels still to come, the direct call for one that is there already.
    GameManager::InstanceInit.Add(this, &PlayerInput::BindToLevel);
    BindToLevel();
}

void PlayerInput::BindToLevel()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Removed first, so that binding twice to the same level doesn't handle each vehicle
        // twice.
        level->VehicleLoaded.Remove(this, &PlayerInput::HandleVehicleLoaded);
        level->VehicleLoaded.Add(this, &PlayerInput::HandleVehicleLoaded);
    }
}

void PlayerInput::HandleVehicleLoaded()
{
    // The current vehicle settings, with their steering settings, must be in place before
    // VehicleLoaded is raised.
    ApplySteeringSettings(*VorurazIvoz::VehicleSettings::VehicleSettingsManager::Instance()
                               .CurrentVehicleSettings->SteeringSettings);
}

void PlayerInput::RegisterControll(InputControll& controll)
{
    controlls[controll.ControlName()] = &controll;
    // Read remembers the controls it has found; without this it would go on with the one just
    // replaced.
    found.fill(nullptr);
}

float PlayerInput::Steer() const
{
    const float asked = Read(Control::Steer);
    // Remote values are meant for the vehicle as they are, so only the player's are mirrored.
    return ReverseSteering && !UseRemote ? -asked : asked;
}

float PlayerInput::HandBrake() const
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Any throttle releases the brake, even before the game state changes.
    const bool isParked = !UseRemote && level != nullptr &&
                          level->GameState() == GameState::WaitingForPlayer && Throttle() == 0.0f;
    return isParked ? 1.0f : Read(Control::HandBrake);
}

/// Where the value of a control comes from.
struct PlayerInput::Source
{
    const char* name;
    float PlayerInput::*remote;
    float PlayerInput::*key = nullptr;
};

// In the order of Control: Read uses the enum as an index, and Asked turns a position back into
// it. The tail rotor has no key, so its pointer stays null.
constexpr std::array<PlayerInput::Source, PlayerInput::controlCount> PlayerInput::sources = {
    {{"Steer", &PlayerInput::remoteSteer, &PlayerInput::keySteer},
     {"Throttle", &PlayerInput::remoteThrottle, &PlayerInput::keyThrottle},
     {"Brakes", &PlayerInput::remoteBrakes, &PlayerInput::keyBrakes},
     {"HandBrake", &PlayerInput::remoteHandBrake, &PlayerInput::keyHandBrake},
     {"CyclicUpDown", &PlayerInput::remoteCyclicUpDown, &PlayerInput::keyCyclicUpDown},
     {"CyclicLeftRight", &PlayerInput::remoteCyclicLeftRight, &PlayerInput::keyCyclicLeftRight},
     {"TailRotor", &PlayerInput::remoteTailRotor}}};

float PlayerInput::Asked(std::string_view name) const
{
    const auto source = std::ranges::find(sources, name, &Source::name);
    // Goes straight to Read, so neither the mirrored steering nor the parked hand brake shows in
    // the result.
    return source != sources.end() ? Read(static_cast<Control>(source - sources.begin())) : 0.0f;
}

float PlayerInput::Read(Control control) const
{
    const std::size_t index = static_cast<std::size_t>(control);
    const Source& source = sources[index];
    if (UseRemote)
    {
        return this->*source.remote;
    }
    if (source.key != nullptr && this->*source.key != 0.0f)
    {
        return this->*source.key;
    }
    engine::Ref<InputControll>& controll = found[index];
    // A name without a control is looked up again at each read.
    if (controll == nullptr)
    {
        const auto registered = controlls.find(source.name);
        controll =
            registered != controlls.end() ? registered->second : engine::Ref<InputControll>();
    }
    return controll != nullptr ? controll->Value() : 0.0f;
}

engine::Ref<Vehicle> PlayerInput::LevelVehicle()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    return level != nullptr ? level->Vehicle() : engine::Ref<Vehicle>();
}

void PlayerInput::SetSteeringSensitivity(float value)
{
    steeringSensitivity = value;
    if (const engine::Ref<Vehicle> vehicle = LevelVehicle())
    {
        vehicle->SetSteeringSensitivity(value);
    }
}

bool PlayerInput::ManualReverse() const
{
    const engine::Ref<Vehicle> vehicle = LevelVehicle();
    return vehicle != nullptr && vehicle->ManualReverse();
}

void PlayerInput::SetManualReverse(bool manual)
{
    if (const engine::Ref<Vehicle> vehicle = LevelVehicle())
    {
        vehicle->SetManualReverse(manual);
    }
}

void PlayerInput::ApplySteeringSettings(VehicleSteeringSettings& settings)
{
    constexpr float usualDeviation = 0.5f;
    if (settings.SteerTimeDeviation == 0.0f)
    {
        // Written back into the settings themselves, where 0 stands for not set.
        settings.SteerTimeDeviation = usualDeviation;
    }
    if (const engine::Ref<Vehicle> vehicle = LevelVehicle())
    {
        const float own = vehicle->SteeringSensitivity();
        // A vehicle at 0.8 with a deviation of 0.5 gets 0.4 and 1.2. Where sensitivity is a
        // strength the two change places, so the minimum may be the greater number.
        const float less = own * (1.0f - settings.SteerTimeDeviation);
        const float more = own * (1.0f + settings.SteerTimeDeviation);
        const bool isStrength = vehicle->SensitivityIsStrength();
        minSteerSensitivity = isStrength ? more : less;
        maxSteerSensitivity = isStrength ? less : more;
    }
    SetManualReverse(settings.ManualReverse);
    // Comes last, so that listeners find the new bounds and the new reverse setting.
    InputSettingsLoaded();
}
