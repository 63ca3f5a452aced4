#pragma once

#include "engine/core/Vector.h"
#include "game/ui/touch/TouchSurface.h"

#include <cstdint>

namespace engine
{
class Camera;
}
class GarageVehicle;

/// Turns the garage's platform, or the camera around it, under the player's finger, and slowly by
/// itself. Takes the camera as far from each vehicle as that needs.
class GarageRotation final : public TouchSurface
{
public:
    enum class RotableObjects : std::int32_t
    {
        None = 0,
        OutsideCamera = 1,
        Platform = 2
    };

    static void Describe(engine::TypeBuilder<GarageRotation>& type);

    void ZoomCamera(GarageVehicle& vehicle);

    /// The turn in 1/60 s, in degrees, for a finger's way in the same time, in pixels.
    float CalculateAngle(float delta) const;

    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;

    RotableObjects rotableObject = RotableObjects::Platform;
    engine::Ref<engine::Transform> outsideCameraParent;
    engine::Ref<engine::Transform> platformParent;
    bool switchRotationDirection = false;
    float maxAngle = 10.0f;     ///< degrees in 1/60 s
    float defaultAngle = 0.15f; ///< when nobody touches it, degrees in 1/60 s
    engine::Ref<engine::Camera> outsideCamera;
    bool zoomCamera = true;

private:
    engine::Ref<engine::Transform> Turned() const;
    void EaseTowards(float angle, float share);

    float platformRotationAngle = 0.0f; ///< degrees in 1/60 s, now
    float touchPosition = 0.0f;         ///< of the finger from the left, pixels
    float lastTouchPos = -1.0f;         ///< a frame ago; below 0: there was none
    bool isTouched = false;
};
void Describe(engine::TypeBuilder<GarageRotation::RotableObjects>& type);
