#pragma once

#include "engine/core/Component.h"

#include <string>

class Vehicle;

/// Hangs a trailer that a level places on to the player's vehicle, with the joint on the same
/// object. The joint's anchor is the coupling.
class TrailerCoupling final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrailerCoupling>& type);

    /// Brings the trailer behind the vehicle, which stands, and of which it becomes a part. A
    /// vehicle without a tow bar leaves it where it is.
    void Couple(Vehicle& vehicle);

    void OnCreate() override;

private:
    void HandleLevelLoadingFinished();

    std::string towBar = "TowBar"; ///< the vehicle's child that draws the trailer

    /// Of the vehicle, m/s: the faster a trailer is pushed, the sooner it folds.
    float maxReverseSpeed = 3.0f;
};
