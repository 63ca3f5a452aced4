/*
 * Turns upgrade levels into changes of a car's physics and steering values. Each upgrade
 * multiplies its amount per level by Level and adds the product to, or takes it from, what the car
 * has at that moment, so a second pass over the same car would count twice. VantorCarUpgrades is
 * the way in: it fills the list, makes sure that the vehicle is a Car, runs the upgrades and then
 * has the car's dynamics take over the new values. The Describe methods name the amounts that a
 * configuration can set.
 */
#include "game/economy/VehicleUpgrades.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/CarDynamics.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/TouchScreenCarController.h"

#include <algorithm>

namespace VorurazIvoz::VehicleModifications
{

void VehicleUpgrade::Upgrade()
{
    Level += 1.0f;
    LevelChanged();
}

void VehicleUpgrade::Downgrade()
{
    // A level of 0 stays at 0, but LevelChanged is raised even then.
    Level = Level > 0.0f ? Level - 1.0f : Level;
    LevelChanged();
}

void VantorCarGearUpgrade::Describe(engine::TypeBuilder<VantorCarGearUpgrade>& type)
{
    type.Base<VehicleUpgrade>().Property("GearTimeDecrease",
                                         &VantorCarGearUpgrade::GearTimeDecrease);
}

void VantorCarGearUpgrade::ApplyUpgrade(::Vehicle& vehicle)
{
    // The cast is unchecked here and in the other upgrades. They rely on
    // VantorCarUpgrades::ApplyUpgrades having turned away whatever is not a Car.
    float& shiftTime = static_cast<Car&>(vehicle).Drivetrain()->shiftTime;
    // The time stops at 0 however high the level is. With 0.15 s a level, a shift time of 0.4 s
    // becomes 0.1 s at level 2, and at level 3 the result of -0.05 s is raised to 0.
    shiftTime = std::max(shiftTime - GearTimeDecrease * Level, 0.0f);
}

void VantorCarSpeedUpgrade::Describe(engine::TypeBuilder<VantorCarSpeedUpgrade>& type)
{
    type.Base<VehicleUpgrade>()
        .Property("MaxTorqueIncrease", &VantorCarSpeedUpgrade::MaxTorqueIncrease)
        .Property("MaxPowerIncrease", &VantorCarSpeedUpgrade::MaxPowerIncrease);
}

void VantorCarSpeedUpgrade::ApplyUpgrade(::Vehicle& vehicle)
{
    carphysics::Drivetrain& drivetrain = *static_cast<Car&>(vehicle).Drivetrain();
    // At level 3 with the default amounts this adds 150 kW and 150 Nm.
    drivetrain.maxPower += MaxPowerIncrease * Level;
    drivetrain.maxTorque += MaxTorqueIncrease * Level;
}

void VantorCarSteerUpgrade::Describe(engine::TypeBuilder<VantorCarSteerUpgrade>& type)
{
    type.Base<VehicleUpgrade>()
        .Property("SteerReleaseTimeDecrease", &VantorCarSteerUpgrade::SteerReleaseTimeDecrease)
        .Property("SteerTimeDecrease", &VantorCarSteerUpgrade::SteerTimeDecrease);
}

void VantorCarSteerUpgrade::ApplyUpgrade(::Vehicle& vehicle)
{
    TouchScreenCarController& controller = *static_cast<Car&>(vehicle).CarController();
    controller.steerTime -= SteerTimeDecrease * Level;
    controller.steerReleaseTime -= SteerReleaseTimeDecrease * Level;
}

void VantorCarGripUpgrade::Describe(engine::TypeBuilder<VantorCarGripUpgrade>& type)
{
    type.Base<VehicleUpgrade>()
        .Property("GripForwardIncrease", &VantorCarGripUpgrade::GripForwardIncrease)
        .Property("GripSidewaysIncrease", &VantorCarGripUpgrade::GripSidewaysIncrease);
}

void VantorCarGripUpgrade::ApplyUpgrade(::Vehicle& vehicle)
{
    // A car without axles is left as it is, and the upgrades after this one still run.
    if (const engine::Ref<carphysics::Axles> axles = static_cast<Car&>(vehicle).Axles())
    {
        for (carphysics::Axle* axle : axles->All())
        {
            // The factors grow by a fixed amount, not by a share of what they were: at level 2 the
            // default of 0.1 turns 1.0 into 1.2 and 0.5 into 0.7.
            axle->forwardGripFactor += GripForwardIncrease * Level;
            axle->sidewaysGripFactor += GripSidewaysIncrease * Level;
        }
    }
}

void VantorCarBrakesUpgrade::Describe(engine::TypeBuilder<VantorCarBrakesUpgrade>& type)
{
    type.Base<VehicleUpgrade>()
        .Property("BrakeIncreaseFront", &VantorCarBrakesUpgrade::BrakeIncreaseFront)
        .Property("BrakeIncreaseRear", &VantorCarBrakesUpgrade::BrakeIncreaseRear)
        .Property("BrakeIncreaseOther", &VantorCarBrakesUpgrade::BrakeIncreaseOther);
}

void VantorCarBrakesUpgrade::ApplyUpgrade(::Vehicle& vehicle)
{
    const engine::Ref<carphysics::Axles> axles = static_cast<Car&>(vehicle).Axles();
    if (axles == nullptr)
    {
        return;
    }
    // Front, rear and other axles have amounts of their own, so a configuration can shift the
    // balance of the brakes. With the defaults, level 2 adds 600 Nm to each axle.
    axles->frontAxle.brakeFrictionTorque += BrakeIncreaseFront * Level;
    axles->rearAxle.brakeFrictionTorque += BrakeIncreaseRear * Level;
    // The loop must take the axles by reference, or the torque would be added to copies.
    for (carphysics::Axle& axle : axles->otherAxles)
    {
        axle.brakeFrictionTorque += BrakeIncreaseOther * Level;
    }
}

void VehicleUpgrades::Describe(engine::TypeBuilder<VehicleUpgrades>& type)
{
    type.Property("Upgrades", &VehicleUpgrades::Upgrades);
}

void VehicleUpgrades::ApplyUpgrades(::Vehicle& vehicle)
{
    for (const std::shared_ptr<VehicleUpgrade>& upgrade : Upgrades)
    {
        upgrade->ApplyUpgrade(vehicle);
    }
}

void VantorCarUpgrades::Describe(engine::TypeBuilder<VantorCarUpgrades>& type)
{
    type.Base<VehicleUpgrades>()
        .Property("GearUpgrade", &VantorCarUpgrades::GearUpgrade)
        .Property("SpeedUpgrade", &VantorCarUpgrades::SpeedUpgrade)
        .Property("SteerUpgrade", &VantorCarUpgrades::SteerUpgrade)
        .Property("GripUpgrade", &VantorCarUpgrades::GripUpgrade)
        .Property("BrakesUpgrade", &VantorCarUpgrades::BrakesUpgrade);
}

void VantorCarUpgrades::InitUpgrades()
{
    // A list that already has entries is kept, which also makes a second call harmless to it.
    // Otherwise the list shares its objects with the fields, so a level set through the list is
    // seen through GearUpgrade and the others too. The pointers are taken at this moment: a field
    // replaced later would not reach the list.
    if (Upgrades.empty())
    {
        Upgrades = {GearUpgrade, SpeedUpgrade, SteerUpgrade, GripUpgrade, BrakesUpgrade};
    }
}

void VantorCarUpgrades::ApplyUpgrades(::Vehicle& vehicle)
{
    // Covers a set that did not come through the manager and whose list is still empty.
    InitUpgrades();
    // This has to stand before the upgrades run, because they cast to Car without asking.
    if (dynamic_cast<Car*>(&vehicle) == nullptr)
    {
        return;
    }
    VehicleUpgrades::ApplyUpgrades(vehicle);
    // This must follow the upgrades, or the dynamics would take over the old grip and brake
    // values. Without the component the axles are changed all the same.
    if (const auto dynamics = vehicle.GetComponent<carphysics::CarDynamics>())
    {
        dynamics->SetWheelsParams(); // the wheels have copies of what the axles say
        dynamics->SetBrakes();
    }
}

} // namespace VorurazIvoz::VehicleModifications
