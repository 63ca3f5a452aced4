/*
 * Passes the general vehicle settings on to the parts of a car: its drivetrain and its touch
 * screen controller. The getters look parts up through FindPart and work on mutable fields, so
 * they can be const.
 */
#include "game/vehicles/Car.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/TouchScreenCarController.h"

void Car::Describe(engine::TypeBuilder<Car>& type)
{
    type.Base<RoadVehicle>();
}

engine::Ref<carphysics::Drivetrain> Car::Drivetrain() const
{
    return FindPart(drivetrain);
}

engine::Ref<carphysics::Axles> Car::Axles() const
{
    return FindPart(axles);
}

engine::Ref<::SoundController> Car::SoundController() const
{
    return FindPart(soundController);
}

engine::Ref<TouchScreenCarController> Car::CarController() const
{
    return FindPart(carController);
}

// Needs a controller on the car, as do SpeedControl and SetSpeedControl; the steering sensitivity
// does without one.
void Car::SetCanDrive(bool can)
{
    CarController()->canDrive = can;
    Vehicle::SetCanDrive(can);
}

void Car::StartDrivetrain()
{
    // The routine is started by its name, so renaming it in the drivetrain has to be matched here.
    Drivetrain()->StartRoutine("Start");
}

bool Car::ManualReverse() const
{
    return Drivetrain()->autoReverse;
}

void Car::SetManualReverse(bool manual)
{
    Drivetrain()->autoReverse = !manual;
}

float Car::SteeringSensitivity() const
{
    const engine::Ref<TouchScreenCarController> controller = CarController();
    // Without a controller the value held by the base class counts.
    return controller != nullptr ? controller->steerTime : Vehicle::SteeringSensitivity();
}

void Car::SetSteeringSensitivity(float value)
{
    // The base class gets the value in either case, so the getter's fallback has it when there is
    // no controller.
    Vehicle::SetSteeringSensitivity(value);
    if (const engine::Ref<TouchScreenCarController> controller = CarController())
    {
        controller->steerTime = value;
    }
}

bool Car::SpeedControl() const
{
    return CarController()->SpeedControl();
}

void Car::SetSpeedControl(bool on)
{
    CarController()->SetSpeedControl(on);
}
