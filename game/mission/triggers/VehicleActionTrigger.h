#pragma once

#include "engine/core/Component.h"

/// Base of the areas that notice the player's vehicle. Each of its colliders comes and goes by
/// itself.
class VehicleActionTrigger : public engine::Component
{
public:
    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    /// Whether a collider belongs to the vehicle, and whether to a trailer of it.
    static bool IsVehicle(const engine::Collider& collider);
    static bool IsTrailer(const engine::Collider& collider);

protected:
    virtual void VehicleEnteredTrigger(engine::Collider& collider) = 0;
    virtual void VehicleExitedTrigger(engine::Collider& collider) = 0;

    /// The level begins anew.
    virtual void ResetTriggerState() = 0;

private:
    void HookLevel();
};

/// The end of the level's area: whoever leaves it crashes, after a moment.
class EndGameTrigger final : public VehicleActionTrigger
{
public:
    static void Describe(engine::TypeBuilder<EndGameTrigger>& type);

    void OnTriggerStay(engine::Collider& other) override;

    float waitTimeBeforeGameEnd = 2.5f; ///< s

protected:
    void VehicleEnteredTrigger(engine::Collider& collider) override;
    void VehicleExitedTrigger(engine::Collider&) override {}
    void ResetTriggerState() override { isToReport = false; }

private:
    bool isToReport = false; ///< the vehicle has come in during play
};

/// Lies before the end of the area, and tells the player to turn back.
class EndGameWarningTrigger final : public VehicleActionTrigger
{
public:
    static void Describe(engine::TypeBuilder<EndGameWarningTrigger>&) {}

protected:
    void VehicleEnteredTrigger(engine::Collider& collider) override;
    void VehicleExitedTrigger(engine::Collider& collider) override;
    void ResetTriggerState() override { collidersInWarningArea = 0; }

private:
    int collidersInWarningArea = 0;
};
