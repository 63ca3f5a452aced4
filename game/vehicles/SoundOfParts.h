/*
 * Turns the state of a vehicle's controller, drivetrain and axles into the plain values that
 * VehicleSound works with. FindParts has to run first, since the other methods follow the
 * references it stores. HasEngine tells whether there is a drivetrain, which ReadEngine and
 * TakeShift need.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/VehicleSound.h"

/// Asks a vehicle's parts what is to be heard. Those of cars and motorbikes are classes of their
/// own with the same members.
template <class Controller, class Drivetrain, class Axles>
class SoundOfParts : public VehicleSound
{
protected:
    void FindParts() override
    {
        carController = GetComponent<Controller>();
        drivetrain = GetComponent<Drivetrain>();
        axles = GetComponent<Axles>();
    }

    bool HasEngine() const override { return drivetrain != nullptr; }

    EngineState ReadEngine() const override
    {
        return {.rpm = drivetrain->rpm,
                .minRPM = drivetrain->minRPM,
                .maxRPM = drivetrain->maxRPM,
                .engageRPM = drivetrain->engageRPM,
                .throttle = drivetrain->throttle,
                .velo = drivetrain->velo,
                .starterTurns = drivetrain->startEngine,
                .isBacking = drivetrain->gear == drivetrain->firstReverse};
    }

    // Asking for a shift uses it up: the flag is cleared, so one gear change gives true once, then
    // false until the flag is raised again. soundPlayed is only ever raised here, not lowered.
    bool TakeShift() override
    {
        const bool shifted = drivetrain->shiftTriggered;
        drivetrain->shiftTriggered = false;
        drivetrain->soundPlayed = drivetrain->soundPlayed || shifted;
        return shifted;
    }

    float Brake() const override { return carController->brake; }
    bool BrakeKey() const override { return carController->brakeKey; }
    std::size_t WheelCount() const override { return axles->allWheels.size(); }

    WheelState ReadWheel(std::size_t index) const override
    {
        const auto& wheel = *axles->allWheels[index];
        // The wheel's world position is brought into the vehicle's own space, so it does not
        // change merely because the vehicle moves or turns.
        return {.place = Transform().ToLocalPoint(wheel.Transform().Position()),
                .angularVelocity = wheel.angularVelocity,
                .treadVelo = wheel.wheelTireVelo,
                .slipVelo = wheel.slipVelo,
                .rimScraping = wheel.rimScraping,
                .isOnSoftGround = wheel.IsOnSoftGround()};
    }

    engine::Ref<Drivetrain> drivetrain;

private:
    engine::Ref<Controller> carController;
    engine::Ref<Axles> axles;
};
