/*
 * Switches a car between normal and sport tuning by multiplying live values in its physics and
 * sound components. ChangeMode goes in with the factors and comes out with their reciprocals, and
 * sportMode tells which is next. No original values are kept, so the way back is right only if
 * nothing else has reset them in the meantime.
 */
#include "game/vehicles/CarSportMode.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/CarController.h"
#include "engine/carphysics/CarDynamics.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/vehicles/SoundController.h"

void CarSportMode::Describe(engine::TypeBuilder<CarSportMode>& type)
{
    type.Field("maxPower", &CarSportMode::maxPower)
        .Field("maxTorque", &CarSportMode::maxTorque)
        .Field("shiftTime", &CarSportMode::shiftTime)
        .Field("finalDriveRatio", &CarSportMode::finalDriveRatio)
        .Field("steerReleaseTime", &CarSportMode::steerReleaseTime)
        .Field("steerTime", &CarSportMode::steerTime)
        .Field("veloSteerReleaseTime", &CarSportMode::veloSteerReleaseTime)
        .Field("veloSteerTime", &CarSportMode::veloSteerTime)
        .Field("engineThrottlePitchFactor", &CarSportMode::engineThrottlePitchFactor)
        .Field("forwardGripFactor", &CarSportMode::forwardGripFactor)
        .Field("sidewaysGripFactor", &CarSportMode::sidewaysGripFactor)
        .Field("brakeFrictionTorque", &CarSportMode::brakeFrictionTorque)
        .Field("suspensionRate", &CarSportMode::suspensionRate)
        .Field("bumpRate", &CarSportMode::bumpRate)
        .Field("reboundRate", &CarSportMode::reboundRate);
}

void CarSportMode::ChangeMode()
{
    const auto controller = GetComponent<carphysics::CarController>();
    const auto drivetrain = GetComponent<carphysics::Drivetrain>();
    const auto sounds = GetComponent<SoundController>();
    const auto axles = GetComponent<carphysics::Axles>();
    const auto dynamics = GetComponent<carphysics::CarDynamics>();
    // All components are checked before the first value changes. Stopping halfway would leave some
    // values scaled while sportMode still says otherwise.
    if (controller == nullptr || drivetrain == nullptr || sounds == nullptr || axles == nullptr ||
        dynamics == nullptr)
    {
        engine::LogWarning("Missing some car component");
        return;
    }
    // With a factor of 2, a value of 100 becomes 200 and then 200 * 0.5 = 100 again; with 0.5 it
    // is halved and then doubled. A factor of 0 would wipe out the value for good, as no
    // reciprocal can bring it back.
    const auto scale = [this](float& value, float factor) {
        value *= sportMode ? 1.0f / factor : factor;
    };
    scale(drivetrain->maxPower, maxPower);
    scale(drivetrain->maxTorque, maxTorque);
    scale(drivetrain->shiftTime, shiftTime);
    scale(drivetrain->finalDriveRatio, finalDriveRatio);
    scale(controller->steerTime, steerTime);
    scale(controller->steerReleaseTime, steerReleaseTime);
    scale(controller->veloSteerTime, veloSteerTime);
    scale(controller->veloSteerReleaseTime, veloSteerReleaseTime);
    scale(sounds->engineThrottlePitchFactor, engineThrottlePitchFactor);
    // Pointers, so that the car's own axles are scaled and not copies of them.
    for (carphysics::Axle* axle : {&axles->frontAxle, &axles->rearAxle})
    {
        scale(axle->forwardGripFactor, forwardGripFactor);
        scale(axle->sidewaysGripFactor, sidewaysGripFactor);
        scale(axle->brakeFrictionTorque, brakeFrictionTorque);
        scale(axle->suspensionRate, suspensionRate);
        scale(axle->bumpRate, bumpRate);
        scale(axle->reboundRate, reboundRate);
    }
    // Both calls come after the loop, so that they find the axles' new values.
    dynamics->SetWheelsParams();
    dynamics->SetBrakes();
    // Flipped last, because scale reads it on each call; any value scaled after the flip would go
    // the wrong way.
    sportMode = !sportMode;
}
