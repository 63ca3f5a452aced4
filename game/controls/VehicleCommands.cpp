#include "game/controls/VehicleCommands.h"

#include "engine/audio/AudioSource.h"
#include "engine/carphysics/CarController.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/CarSportMode.h"
#include "game/vehicles/SoundController.h"

using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// The player's car; null when the level has no vehicle, or another kind.
Car* LevelCar()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    return level != nullptr ? dynamic_cast<Car*>(level->Vehicle().Get()) : nullptr;
}

} // namespace

void BlinkersCommand::Describe(engine::TypeBuilder<BlinkersCommand>& type)
{
    type.Base<ButtonCommand>().Field("left", &BlinkersCommand::left);
}

void BlinkersCommand::HandlePressed(Button&)
{
    if (Car* car = LevelCar())
    {
        bool& chosen = left ? car->LeftBlinkers : car->RightBlinkers;
        bool& other = left ? car->RightBlinkers : car->LeftBlinkers;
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
    instance = this;
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &ChangeDoorCommand::HandleVehicleLoaded);
    }
}

void ChangeDoorCommand::HandleVehicleLoaded()
{
    DoorsOpened = false;
    Object().SetActive(false);
}

void ChangeDoorCommand::HandlePressed(Button&)
{
    DoorsOpened = !DoorsOpened;
    Object().SetActive(false);
    DoorsChanged(DoorsOpened);
}

void CarHornCommand::Describe(engine::TypeBuilder<CarHornCommand>& type)
{
    type.Base<ButtonCommand>();
}

void CarHornCommand::HandlePressed(Button&)
{
    if (Car* car = LevelCar())
    {
        car->SoundController()->CarHornSource()->Play();
    }
}

void ChangeGearCommand::Describe(engine::TypeBuilder<ChangeGearCommand>& type)
{
    type.Base<ButtonCommand>().Field("increase", &ChangeGearCommand::increase);
}

void ChangeGearCommand::HandlePressed(Button&)
{
    if (Car* car = LevelCar())
    {
        carphysics::Drivetrain& drivetrain = *car->Drivetrain();
        drivetrain.Shift(drivetrain.gear + (increase ? 1 : -1));
    }
}

void SeatbeltCommand::Describe(engine::TypeBuilder<SeatbeltCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SeatbeltCommand::HandlePressed(Button&)
{
    if (Car* car = LevelCar())
    {
        car->Seatbelts = true;
    }
}

void SpeedControlCommand::Describe(engine::TypeBuilder<SpeedControlCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SpeedControlCommand::HandlePressed(Button&)
{
    if (const auto controller = engine::Find<carphysics::CarController>())
    {
        controller->SetSpeedControl(true);
    }
}

void SportCommand::Describe(engine::TypeBuilder<SportCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SportCommand::HandlePressed(Button&)
{
    if (const engine::Ref<CarSportMode> mode = engine::Find<CarSportMode>())
    {
        mode->ChangeMode();
    }
}

void WipersCommand::Describe(engine::TypeBuilder<WipersCommand>& type)
{
    type.Base<ButtonCommand>();
}

void WipersCommand::HandlePressed(Button&)
{
    if (Car* car = LevelCar())
    {
        car->SetWipers(!car->Wipers());
        Transform().Rotate({0.0f, 0.0f, 180.0f});
    }
}
