/*
 * Carries out button presses on the level's vehicle. Most commands ask LevelVehicle for the kind
 * they need on each press and do nothing when it returns null, so they hold no pointer to a
 * vehicle that may be replaced. The door command instead keeps its own state and announces changes
 * through DoorsChanged, and the sport command looks up CarSportMode in the scene. The lit buttons
 * read their state back from the vehicle or mode through IsOn.
 */
#include "game/controls/VehicleCommands.h"

#include "engine/audio/AudioSource.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/CarSportMode.h"
#include "game/vehicles/VehicleSound.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Scoring::ComfortPoints;

namespace
{

/// The player's vehicle; null when the level has none, or one of another kind.
template <class Kind>
Kind* LevelVehicle()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // The cast gives null both for a level without a vehicle and for one of another kind, so
    // callers need a single check.
    return level != nullptr ? dynamic_cast<Kind*>(level->Vehicle().Get()) : nullptr;
}

} // namespace

void BlinkersCommand::Describe(engine::TypeBuilder<BlinkersCommand>& type)
{
    type.Base<ButtonCommand>().Field("left", &BlinkersCommand::left);
}

void BlinkersCommand::HandlePressed(Button&)
{
    if (RoadVehicle* vehicle = LevelVehicle<RoadVehicle>())
    {
        bool& chosen = left ? vehicle->LeftBlinkers : vehicle->RightBlinkers;
        bool& other = left ? vehicle->RightBlinkers : vehicle->LeftBlinkers;
        // The other side goes off first, so both are never left on by a press: with right on,
        // pressing left leaves only left, and pressing left again leaves none.
        other = false;
        chosen = !chosen;
    }
}

void ChangeDoorCommand::Describe(engine::TypeBuilder<ChangeDoorCommand>& type)
{
    type.Base<ButtonCommand>();
}

void ChangeDoorCommand::OnCreate()
{
    ButtonCommand::OnCreate();
    // The latest one created replaces any earlier instance.
    instance = this;
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &ChangeDoorCommand::HandleVehicleLoaded);
    }
}

void ChangeDoorCommand::HandleVehicleLoaded()
{
    // Each loaded vehicle starts with closed doors; DoorsChanged is not raised for this reset.
    DoorsOpened = false;
    Object().SetActive(false);
}

void ChangeDoorCommand::HandlePressed(Button&)
{
    DoorsOpened = !DoorsOpened;
    // Hidden before the event, so a listener that shows the button again is not overruled, and it
    // already finds the new DoorsOpened.
    Object().SetActive(false);
    DoorsChanged(DoorsOpened);
}

void CarHornCommand::Describe(engine::TypeBuilder<CarHornCommand>& type)
{
    type.Base<ButtonCommand>();
}

void CarHornCommand::HandlePressed(Button&)
{
    const Vehicle* vehicle = LevelVehicle<Vehicle>();
    const auto horn = vehicle != nullptr ? vehicle->Horn() : engine::Ref<engine::AudioSource>();
    // Covers both a missing vehicle and a vehicle without a horn.
    if (horn != nullptr)
    {
        horn->Play();
    }
}

void ChangeGearCommand::Describe(engine::TypeBuilder<ChangeGearCommand>& type)
{
    type.Base<ButtonCommand>().Field("increase", &ChangeGearCommand::increase);
}

void ChangeGearCommand::HandlePressed(Button&)
{
    if (Car* car = LevelVehicle<Car>())
    {
        carphysics::Drivetrain& drivetrain = *car->Drivetrain();
        const int wanted = drivetrain.gear + (increase ? 1 : -1);
        // Both the present and the wanted gear must be forward ones: from first, down is refused,
        // and from any gear below first, up is refused too.
        if (std::min(drivetrain.gear, wanted) >= carphysics::Drivetrain::first)
        {
            drivetrain.ShiftByHand(wanted);
        }
    }
}

void SeatbeltCommand::Describe(engine::TypeBuilder<SeatbeltCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SeatbeltCommand::HandlePressed(Button&)
{
    if (RoadVehicle* vehicle = LevelVehicle<RoadVehicle>())
    {
        const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
        // Reads the vehicle's belts before they are set below, so further presses in the same
        // vehicle earn nothing.
        if (comfort != nullptr && !vehicle->Seatbelts)
        {
            comfort->Seatbelts = true;
            // Points are added only while the bonus has not been granted, but the belts are
            // recorded as fastened either way.
            if (!comfort->SeatbeltBonusGranted)
            {
                comfort->IncreasePoints(ComfortPoints::ComfortPointsType::Seatbelt, 1.0f);
            }
        }
        vehicle->Seatbelts = true;
    }
}

void SpeedControlCommand::Describe(engine::TypeBuilder<SpeedControlCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SpeedControlCommand::HandlePressed(Button&)
{
    constexpr float slowest = 3.0f; // m/s
    RoadVehicle* vehicle = LevelVehicle<RoadVehicle>();
    // Strictly above 3 m/s, or 10.8 km/h; at or below that the press is ignored.
    if (vehicle != nullptr && vehicle->DrivingDirection() > slowest)
    {
        // A press only ever turns it on, so pressing again does not switch it off.
        vehicle->SetSpeedControl(true);
    }
}

bool SpeedControlCommand::IsOn() const
{
    const RoadVehicle* vehicle = LevelVehicle<RoadVehicle>();
    return vehicle != nullptr && vehicle->SpeedControl();
}

void SportCommand::Describe(engine::TypeBuilder<SportCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SportCommand::HandlePressed(Button&)
{
    // Searched for at each press, so a mode that appears or goes with its vehicle needs no
    // registration here.
    if (const engine::Ref<CarSportMode> mode = engine::Find<CarSportMode>())
    {
        mode->ChangeMode();
    }
}

bool SportCommand::IsOn() const
{
    const engine::Ref<CarSportMode> mode = engine::Find<CarSportMode>();
    // A scene without the mode counts as off.
    return mode != nullptr && mode->IsOn();
}

void WipersCommand::Describe(engine::TypeBuilder<WipersCommand>& type)
{
    type.Base<ButtonCommand>();
}

void WipersCommand::HandlePressed(Button&)
{
    if (RoadVehicle* vehicle = LevelVehicle<RoadVehicle>())
    {
        vehicle->SetWipers(!vehicle->Wipers());
        // Turned only along with a real switch, so the picture stays in step with presses that
        // took effect; two of them make a full turn.
        Transform().Rotate({0.0f, 0.0f, 180.0f});
    }
}
