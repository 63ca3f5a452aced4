#pragma once

#include "game/cameras/CarCameras.h"
#include "game/mission/triggers/VehicleActionTrigger.h"

#include <optional>

/// An area in which the outside camera follows the vehicle in another way, as in a loop. Where
/// several overlap, it goes back once the vehicle has left them all.
class VehicleCameraModeTrigger final : public VehicleActionTrigger
{
public:
    using CameraMode = VorurazIvoz::Cameras::CarCameras::CameraMode;

    static void Describe(engine::TypeBuilder<VehicleCameraModeTrigger>& type);

    void OnDestroy() override { ResetTriggerState(); }

protected:
    void VehicleEnteredTrigger(engine::Collider& collider) override;
    void VehicleExitedTrigger(engine::Collider& collider) override;
    void ResetTriggerState() override;

private:
    static inline std::optional<CameraMode> cameraModeDefault; ///< to go back to
    static inline int activeTriggersCount = 0;                 ///< colliders in all areas

    CameraMode cameraModeInside = CameraMode::TargetRelative;
    int collidersInside = 0;
};
