#include "game/vehicles/Car.h"

#include "engine/animation/Animator.h"
#include "engine/carphysics/Axles.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/TouchScreenCarController.h"

namespace
{

/// A part of the car, looked up as long as it is missing.
template <class T>
engine::Ref<T> FindPart(const Car& car, engine::Ref<T>& part)
{
    if (part == nullptr)
    {
        part = car.GetComponent<T>();
    }
    return part;
}

} // namespace

void Car::Describe(engine::TypeBuilder<Car>& type)
{
    type.Base<Vehicle>()
        .Field("insideWipers", &Car::insideWipers)
        .Field("outsideWipers", &Car::outsideWipers);
}

engine::Ref<carphysics::Drivetrain> Car::Drivetrain() const
{
    return FindPart(*this, drivetrain);
}

engine::Ref<carphysics::Axles> Car::Axles() const
{
    return FindPart(*this, axles);
}

engine::Ref<::SoundController> Car::SoundController() const
{
    return FindPart(*this, soundController);
}

engine::Ref<TouchScreenCarController> Car::CarController() const
{
    return FindPart(*this, carController);
}

void Car::SetCanDrive(bool can)
{
    CarController()->canDrive = can;
    Vehicle::SetCanDrive(can);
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
    return controller != nullptr ? controller->steerTime : Vehicle::SteeringSensitivity();
}

void Car::SetSteeringSensitivity(float value)
{
    Vehicle::SetSteeringSensitivity(value);
    if (const engine::Ref<TouchScreenCarController> controller = CarController())
    {
        controller->steerTime = value;
    }
}

void Car::StopEngine()
{
    Vehicle::StopEngine();
    if (const engine::Ref<::SoundController> sounds = SoundController())
    {
        sounds->Finish();
    }
}

void Car::OnVehicleCollision(const engine::Collision& collision)
{
    CarController()->SetSpeedControl(false);
    Vehicle::OnVehicleCollision(collision);
}

void Car::SetWipers(bool on)
{
    wipers = on;
    for (const engine::Ref<engine::Animator>& animator : {insideWipers, outsideWipers})
    {
        if (animator != nullptr)
        {
            animator->SetBool("IsOn", on);
        }
    }
}
