/*
 * Projects a world target through the camera in use and places this element at the matching pixel
 * before the interface's camera. Camera and offset depend on the camera type, which is read on the
 * first frame and then follows the change event. While target and camera are both set, each frame
 * works out the place and then the scale; clamping and the pointer's turn are part of working out
 * the place.
 */
#include "game/hud/TranslatePosition.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CarCameras.h"
#include "game/ui/placement/PlacementManager.h"

#include <algorithm>

using engine::Vector3;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;

void TranslatePosition::Describe(engine::TypeBuilder<TranslatePosition>& type)
{
    type.Field("guiCam", &TranslatePosition::guiCam)
        .Field("worldCam", &TranslatePosition::worldCam)
        .Field("worldTarget", &TranslatePosition::worldTarget)
        .Field("targetOffsetOutsideCam", &TranslatePosition::targetOffsetOutsideCam)
        .Field("targetOffsetCabCam", &TranslatePosition::targetOffsetCabCam)
        .Field("guiCamDepthOffset", &TranslatePosition::guiCamDepthOffset)
        .Field("clampToScreen", &TranslatePosition::clampToScreen)
        .Field("highest", &TranslatePosition::highest)
        .Field("isPointer", &TranslatePosition::isPointer)
        .Field("scaleWithDistance", &TranslatePosition::scaleWithDistance)
        .Field("leastDistance", &TranslatePosition::leastDistance);
}

void TranslatePosition::OnEnable()
{
    if (scaleWithDistance)
    {
        Transform().SetLocalScale({}); // until it has its place: it would fill the screen
    }
}

void TranslatePosition::OnFirstFrame()
{
    if (guiCam == nullptr)
    {
        guiCam = PlacementManager::Instance().Cam();
    }
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // The event tells of changes, so the type that holds already has to be read here.
    SetWorldCamera(cameras.CurrentCamType());
    cameras.CameraPositionChanged.Add(this, &TranslatePosition::HandleCameraPositionChanged);
}

void TranslatePosition::HandleCameraPositionChanged(RelativeCameraPosition, CameraType type)
{
    SetWorldCamera(type);
}

// A type other than Outside and Cabin keeps the camera and the offset that were set before.
void TranslatePosition::SetWorldCamera(CameraType cameraType)
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    if (cameraType == CameraType::Outside)
    {
        worldCam = cameras.CarCamera() != nullptr ? cameras.CarCamera()->camera : nullptr;
        targetOffset = targetOffsetOutsideCam;
    }
    else if (cameraType == CameraType::Cabin)
    {
        worldCam = cameras.CabCamera();
        targetOffset = targetOffsetCabCam;
    }
}

void TranslatePosition::OnFrame()
{
    if (worldTarget != nullptr && worldCam != nullptr)
    {
        Transform().SetPosition(CalculatePosition());
        SetScale();
    }
}

Vector3 TranslatePosition::CalculatePosition()
{
    const auto width = static_cast<float>(engine::Screen::Width());
    const auto height = static_cast<float>(engine::Screen::Height());
    const Vector3 target = worldTarget->Position() + targetOffset;
    Vector3 pixel = worldCam->WorldToScreen(target);

    const engine::Transform& eye = worldCam->Transform();
    const Vector3 way = (target - eye.Position()).Normalised();
    // The target is behind the camera, where its projection cannot be used as it is. Sending y to
    // the top or bottom keeps a clamped element at the border instead of over the middle of the
    // view.
    if (Dot(eye.Forward(), way) < 0.0f)
    {
        pixel.y = Cross(eye.Forward(), way).x > 0.0f ? height : 0.0f;
        pixel.x = -pixel.x;
    }
    if (clampToScreen)
    {
        // Clamped values are exactly 0 or the full size at an edge, which is what lets Point
        // compare with ==.
        pixel.x = std::clamp(pixel.x, 0.0f, width);
        pixel.y = std::clamp(pixel.y, 0.0f, height);
        if (isPointer)
        {
            Point(pixel);
        }
    }
    // Comes after the pointer's turn, so that the limit does not hide a touch of the top edge from
    // it. With highest 0.8 and 1000 pixels, y stops at 800.
    pixel.y = std::min(pixel.y, highest * height);
    Vector3 position = guiCam->ScreenToWorld(pixel);
    position.z = guiCam->Transform().Position().z + guiCamDepthOffset;
    return position;
}

void TranslatePosition::Point(const Vector3& pixel)
{
    const bool isLeft = pixel.x == 0.0f;
    const bool isRight = pixel.x == static_cast<float>(engine::Screen::Width());
    const bool isTop = pixel.y == static_cast<float>(engine::Screen::Height());
    const bool isBottom = pixel.y == 0.0f;

    // Zero serves the bottom edge and a target inside the screen. The middle of the right edge
    // gives 90 and its top corner 135; the left side has the same angles with a minus.
    float degrees = 0.0f;
    if (isLeft || isRight)
    {
        const float side = isLeft ? -1.0f : 1.0f;
        degrees = side * (isBottom ? 45.0f : isTop ? 135.0f : 90.0f);
    }
    else if (isTop)
    {
        degrees = 180.0f;
    }
    Transform().SetLocalRotation(engine::Quaternion::Euler(0.0f, 0.0f, degrees));
}

void TranslatePosition::SetScale()
{
    if (scaleWithDistance)
    {
        const Vector3 way =
            worldTarget->Position() + targetOffset - worldCam->Transform().Position();
        const bool isAhead = Dot(worldCam->Transform().Forward(), way) > 0.0f;
        // Stopped on its way up, it would stand below a far target, and over something else.
        constexpr float clearly = 0.12f; // of the screen's height
        const float reach = (highest + clearly) * static_cast<float>(engine::Screen::Height());
        // With highest 0.8 and 1000 pixels the reach is 920, and a target above that gets scale 0.
        // The offset is not counted here.
        const bool isInReach = worldCam->WorldToScreen(worldTarget->Position()).y <= reach;
        constexpr float nothing = 1e-3f; // m
        // At 20 m the scale is 0.05; with leastDistance 5 it grows no further than 0.2. The tiny
        // bound prevents a division by zero when both others are 0.
        const float scale = 1.0f / std::max({way.Length(), leastDistance, nothing});
        Transform().SetLocalScale(Vector3::One() * (isAhead && isInReach ? scale : 0.0f));
    }
}
