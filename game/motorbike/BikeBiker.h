#pragma once

#include "engine/core/Component.h"
#include "game/motorbike/RiderLimbs.h"

class BikeController;
class BikeDrivetrain;
class BikeDynamics;

/// A rider whose state machine follows the motorbike: it leans, pushes back, and stands up in the
/// air. Both hands hold the bar.
class BikeBiker final : public engine::Component, public RiderLimbs
{
public:
    static void Describe(engine::TypeBuilder<BikeBiker>& type);

    engine::Ref<engine::Transform> leftHandTarget;
    engine::Ref<engine::Transform> rightHandTarget;
    float timeToStandUp = 0.5f; ///< s in the air, after which the rider stands

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPlaceLimbs() override;

private:
    void RideForward();

    engine::Ref<BikeDynamics> dynamics;
    engine::Ref<BikeDrivetrain> drivetrain;
    engine::Ref<BikeController> controller;
    float timerStandUp = 0.0f; ///< s spent in the air
    bool standUp = false;
};
