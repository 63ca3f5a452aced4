/*
 * Gathers the front and rear wheel into one array for code that treats them alike, and counts
 * those touching the ground. SetWheels runs on creation and CheckWheels on the first frame, so the
 * array is filled before the first frame's work begins.
 */
#include "game/motorbike/BikeAxles.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "game/motorbike/BikeWheel.h"

void BikeAxle::Describe(engine::TypeBuilder<BikeAxle>& type)
{
    // The field powered is left out, because the drivetrain sets it.
    type.Field("wheel", &BikeAxle::wheel)
        .Field("suspensionTravel", &BikeAxle::suspensionTravel)
        .Field("suspensionRate", &BikeAxle::suspensionRate)
        .Field("bumpRate", &BikeAxle::bumpRate)
        .Field("reboundRate", &BikeAxle::reboundRate)
        .Field("fastBumpFactor", &BikeAxle::fastBumpFactor)
        .Field("fastReboundFactor", &BikeAxle::fastReboundFactor)
        .Field("brakeFrictionTorque", &BikeAxle::brakeFrictionTorque)
        .Field("handbrakeFrictionTorque", &BikeAxle::handbrakeFrictionTorque)
        .Field("maxSteeringAngle", &BikeAxle::maxSteeringAngle)
        .Field("forwardGripFactor", &BikeAxle::forwardGripFactor)
        .Field("sidewaysGripFactor", &BikeAxle::sidewaysGripFactor)
        .Field("tires", &BikeAxle::tires)
        .Field("tiresPressure", &BikeAxle::tiresPressure)
        .Field("optimalTiresPressure", &BikeAxle::optimalTiresPressure);
}

void BikeAxles::Describe(engine::TypeBuilder<BikeAxles>& type)
{
    type.Needs<engine::Rigidbody>()
        .Field("frontAxle", &BikeAxles::frontAxle)
        .Field("rearAxle", &BikeAxles::rearAxle);
}

void BikeAxles::SetWheels()
{
    if (frontAxle.wheel != nullptr)
    {
        // A motorbike has one wheel per axle, and it takes the left position of that axle.
        frontAxle.wheel->wheelPos = WheelPosition::FRONT_LEFT;
    }
    if (rearAxle.wheel != nullptr)
    {
        rearAxle.wheel->wheelPos = WheelPosition::REAR_LEFT;
    }
    // The order is fixed, front at 0 and rear at 1, and a missing wheel stays in as null, so the
    // size is 2 in every case. BikeController copies this array on its first frame; calling
    // SetWheels later does not change that copy.
    allWheels = {frontAxle.wheel, rearAxle.wheel};
}

void BikeAxles::CheckWheels() const
{
    if (frontAxle.wheel == nullptr)
    {
        // A missing wheel is only reported, and the component carries on.
        engine::LogWarning("VantorBike: front wheel not assigned  (" + Name() + ")");
    }
    if (rearAxle.wheel == nullptr)
    {
        engine::LogWarning("VantorBike: rear wheel not assigned  (" + Name() + ")");
    }
}

int BikeAxles::NumberOfWheelsOnGround() const
{
    return static_cast<int>(
        std::count_if(allWheels.begin(), allWheels.end(), [](const engine::Ref<BikeWheel>& wheel) {
            // Null wheels count as off the ground, so the result runs from 0 to 2; with just the
            // front wheel lifted it is 1.
            return wheel != nullptr && wheel->onGroundDown;
        }));
}
