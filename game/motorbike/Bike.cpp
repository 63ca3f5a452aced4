/*
 * Presents the motorbike to the rest of the game as a vehicle by passing each request on to the
 * part that handles it. The parts are looked up through FindPart whenever they are needed. Driving
 * permission and steering sensitivity are written both to the controller and to the Vehicle base.
 */
#include "game/motorbike/Bike.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeSoundController.h"
#include "game/motorbike/TouchScreenBikeController.h"

void Bike::Describe(engine::TypeBuilder<Bike>& type)
{
    type.Base<RoadVehicle>();
}

engine::Ref<BikeDrivetrain> Bike::Drivetrain() const
{
    return FindPart(drivetrain);
}

engine::Ref<BikeAxles> Bike::Axles() const
{
    return FindPart(axles);
}

engine::Ref<BikeSoundController> Bike::SoundController() const
{
    return FindPart(soundController);
}

engine::Ref<TouchScreenBikeController> Bike::CarController() const
{
    return FindPart(carController);
}

void Bike::SetCanDrive(bool can)
{
    CarController()->canDrive = can;
    Vehicle::SetCanDrive(can);
}

void Bike::StartDrivetrain()
{
    Drivetrain()->StartRoutine("Start");
}

bool Bike::ManualReverse() const
{
    return Drivetrain()->autoReverse;
}

void Bike::SetManualReverse(bool manual)
{
    // With autoReverse off, BikeController::ChangeDirection no longer swaps throttle and brake at
    // a standstill.
    Drivetrain()->autoReverse = !manual;
}

float Bike::SteeringSensitivity() const
{
    const engine::Ref<TouchScreenBikeController> controller = CarController();
    // The sensitivity is the controller's steerTime, so a larger value steers more slowly.
    return controller != nullptr ? controller->steerTime : Vehicle::SteeringSensitivity();
}

void Bike::SetSteeringSensitivity(float value)
{
    // The base keeps the value too, so SteeringSensitivity has something to return when there is
    // no controller.
    Vehicle::SetSteeringSensitivity(value);
    if (const engine::Ref<TouchScreenBikeController> controller = CarController())
    {
        controller->steerTime = value;
    }
}

bool Bike::SpeedControl() const
{
    return CarController()->SpeedControl();
}

void Bike::SetSpeedControl(bool on)
{
    CarController()->SetSpeedControl(on);
}
