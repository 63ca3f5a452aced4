#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "game/ui/touch/TouchSurface.h"

#include <vector>

namespace VorurazIvoz::Cameras
{

class CabinCamera;
class CarCameras;

/// The driving view as a touch surface: one finger turns the camera round the vehicle, or the head
/// in the cabin, and two fingers change the distance.
class CameraFreeMove final : public TouchSurface
{
public:
    static void Describe(engine::TypeBuilder<CameraFreeMove>& type);

    /// Null when the scene has none.
    static engine::Ref<CameraFreeMove> Instance();

    void OnCameraMoved() { CameraMoved(); }
    engine::Event<> CameraMoved; ///< a finger let go

    void OnFirstFrame() override;
    void HandleColliderBeginMove(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override;

private:
    bool Pinches(const ObserverTouch& touch) const;
    float SquaredSpread() const;
    void ChangeDistance();

    engine::Ref<CarCameras> carCamera;
    engine::Ref<CabinCamera> cabinCamera;
    float maxCameraRotationIncrease = 30.0f; ///< in 1/60 s, a third of it in degrees
    double lastTurnTime = 0.0;               ///< on the wall clock, s
    float lastSqrMagnitude = 0.0f;           ///< between the first two fingers, in pixels
    std::vector<ObserverTouch*> touches;     ///< that drag, in the order in which they began
};

} // namespace VorurazIvoz::Cameras
