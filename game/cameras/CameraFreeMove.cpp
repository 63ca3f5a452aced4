/*
 * Turns dragging fingers into movements of the driving view. A finger is added to the list when it
 * begins and removed when it ends or is cancelled; the first two in the list pinch, and a move by
 * another finger, or by a single one, turns the view. Turning changes the angles of CabinCamera in
 * the cabin view and those of CarCameras otherwise, while pinching changes the distance of
 * CarCameras.
 */
#include "game/cameras/CameraFreeMove.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/cameras/CabinCamera.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/controls/PlayerInput.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/VehicleSettingsManager.h"
#include "sdk/ui/touch/ObserverTouch.h"

namespace VorurazIvoz::Cameras
{

void CameraFreeMove::Describe(engine::TypeBuilder<CameraFreeMove>& type)
{
    type.Base<TouchSurface>()
        .Field("carCamera", &CameraFreeMove::carCamera)
        .Field("cabinCamera", &CameraFreeMove::cabinCamera)
        .Field("maxCameraRotationIncrease", &CameraFreeMove::maxCameraRotationIncrease);
}

engine::Ref<CameraFreeMove> CameraFreeMove::Instance()
{
    return SceneSingleton<CameraFreeMove>::Find();
}

void CameraFreeMove::OnFirstFrame()
{
    TouchSurface::OnFirstFrame();
    if (carCamera == nullptr)
    {
        carCamera = CameraSettingsManager::Instance().CarCamera();
    }
    if (cabinCamera == nullptr)
    {
        cabinCamera = engine::Find<CabinCamera>();
    }
}

void CameraFreeMove::HandleColliderBeginMove(ObserverTouch& touch)
{
    touches.push_back(&touch);
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // A drag leaves Back or Front for Free, where VehicleAutomaticCamera doesn't interfere.
    if (cameras.CurrentCameraPosition() != RelativeCameraPosition::Bonnet)
    {
        cameras.SetCameraPosition(RelativeCameraPosition::Free);
    }
    if (touches.size() == 2)
    {
        // Measured as the second finger lands, before the move below is handled, so the pinch
        // starts with a difference of zero.
        lastSqrMagnitude = SquaredSpread();
    }
    HandleColliderMoving(touch);
}

bool CameraFreeMove::Pinches(const ObserverTouch& touch) const
{
    return touches.size() >= 2 && (touches[0] == &touch || touches[1] == &touch);
}

// Needs at least two fingers in the list, which Pinches makes sure of before ChangeDistance.
float CameraFreeMove::SquaredSpread() const
{
    return (touches[1]->position - touches[0]->position).SquaredLength();
}

void CameraFreeMove::HandleColliderMoving(ObserverTouch& touch)
{
    if (Pinches(touch))
    {
        ChangeDistance();
        return;
    }
    constexpr float angleForWay = 10.0f;
    // Fingers are heard of less often than there are frames on a quick device. The time for which
    // one rested doesn't count.
    constexpr double longestWait = 1.0 / 30; // s
    const double now = engine::Time::Real();
    // exchange stores the new time and hands back the old one. After a rest of a second only 1/30
    // s counts, which allows a turn of 60 at a maxCameraRotationIncrease of 30.
    const double waited = std::min(now - std::exchange(lastTurnTime, now), longestWait);
    const float most = maxCameraRotationIncrease *
                       std::max(engine::Time::FramesAt60(), static_cast<float>(waited * 60));
    engine::Vector2 turn{std::clamp(touch.deltaWorldPosition.x * angleForWay, -most, most),
                         -std::clamp(touch.deltaWorldPosition.y * angleForWay, -most, most)};
    // The picture is mirrored sideways, so yaw changes its sign and pitch doesn't.
    if (PlayerInput::Instance().ReverseSteering)
    {
        turn.x = -turn.x;
    }
    if (cabinCamera != nullptr &&
        CameraSettingsManager::Instance().CurrentCamType() == CameraType::Cabin)
    {
        // These are goals that CabinCamera::OnFrame eases towards. The limits stop the head at 40
        // degrees to either side, and between -15 and 35 in pitch.
        cabinCamera->angleY = std::clamp(cabinCamera->angleY + turn.x / 10.0f, -40.0f, 40.0f);
        cabinCamera->angleX = std::clamp(cabinCamera->angleX + turn.y / 10.0f, -15.0f, 35.0f);
    }
    else if (carCamera != nullptr)
    {
        carCamera->yawAngle += turn.x / 3.0f;
        carCamera->pitchAngle += turn.y / 3.0f;
    }
}

void CameraFreeMove::ChangeDistance()
{
    constexpr float pixelsForDistance = 100.0f;
    constexpr float distanceChange = 0.8f / 60.0f; // the part of the way that is done in 1/60 s
    const float frames = engine::Time::FramesAt60();
    // The change is divided by the frames below. Returning early leaves lastSqrMagnitude alone, so
    // the movement counts in a later call.
    if (frames <= 0.0f)
    {
        return;
    }
    const float spread = SquaredSpread();
    // Fingers moving apart bring the camera nearer. From 200 to 210 pixels the squares go from
    // 40000 to 44100, which in one frame asks for 41 less; the clamp below then holds it at
    // distanceMin.
    const float wanted =
        carCamera->distance + (lastSqrMagnitude - spread) / frames / pixelsForDistance;
    carCamera->distance = engine::Lerp(
        carCamera->distance, std::clamp(wanted, carCamera->distanceMin, carCamera->distanceMax),
        engine::Time::ShareAt60(distanceChange));
    carCamera->OnDistanceChanged(false);
    lastSqrMagnitude = spread;
}

void CameraFreeMove::HandleColliderEndMove(ObserverTouch& touch)
{
    const auto settings =
        VehicleSettings::VehicleSettingsManager::Instance().CurrentVehicleSettings;
    // Letting go sends the head back to its resting angles, which OnFrame in CabinCamera reaches
    // gradually.
    if (cabinCamera != nullptr && settings != nullptr)
    {
        const engine::Vector3 atRest =
            settings->CameraSettings->CabCameraPlacement->CabSensorOffset->Rotation();
        cabinCamera->angleX = atRest.x;
        cabinCamera->angleY = atRest.y;
    }
    // The list holds plain pointers, and a finger left in it would still count for the pinch.
    std::erase(touches, &touch);
    OnCameraMoved();
}

void CameraFreeMove::HandleColliderTouchCancel(ObserverTouch& touch)
{
    HandleColliderEndMove(touch);
}

} // namespace VorurazIvoz::Cameras
