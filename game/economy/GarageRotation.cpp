/*
 * Spins one chosen transform about its y axis, frame by frame, and moves the garage camera to the
 * distance that a vehicle asks for. The touch handlers only record whether a finger is down and
 * where it is; OnLateFrame turns that into a speed in degrees per 1/60 s, eases the present speed
 * towards it and applies it. ZoomCamera works apart from this, on the first frame and at each
 * vehicle change, when zoomCamera is set.
 */
#include "game/economy/GarageRotation.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/economy/GarageManager.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>
#include <cmath>

void Describe(engine::TypeBuilder<GarageRotation::RotableObjects>& type)
{
    type.Value("None", GarageRotation::RotableObjects::None)
        .Value("OutsideCamera", GarageRotation::RotableObjects::OutsideCamera)
        .Value("Platform", GarageRotation::RotableObjects::Platform);
}

void GarageRotation::Describe(engine::TypeBuilder<GarageRotation>& type)
{
    type.Base<TouchSurface>()
        .Field("rotableObject", &GarageRotation::rotableObject)
        .Field("outsideCameraParent", &GarageRotation::outsideCameraParent)
        .Field("platformParent", &GarageRotation::platformParent)
        .Field("switchRotationDirection", &GarageRotation::switchRotationDirection)
        .Field("maxAngle", &GarageRotation::maxAngle)
        .Field("defaultAngle", &GarageRotation::defaultAngle)
        .Field("outsideCamera", &GarageRotation::outsideCamera)
        .Field("zoomCamera", &GarageRotation::zoomCamera);
}

void GarageRotation::OnCreate()
{
    TouchSurface::OnCreate();
    platformRotationAngle = defaultAngle;
    if (zoomCamera)
    {
        GarageManager::Instance()->GarageVehicleChanged.Add(this, &GarageRotation::ZoomCamera);
    }
}

void GarageRotation::OnFirstFrame()
{
    TouchSurface::OnFirstFrame();
    if (zoomCamera)
    {
        // The event reports changes only, so the vehicle that is current at the start needs a call
        // of its own.
        GarageVehicle& shown = GarageVehiclesList::Instance()->CurrentGarageVehicle();
        engine::LogInfo(shown.Name());
        ZoomCamera(shown);
    }
}

engine::Ref<engine::Transform> GarageRotation::Turned() const
{
    switch (rotableObject)
    {
    case RotableObjects::OutsideCamera:
        return outsideCameraParent;
    case RotableObjects::Platform:
        return platformParent;
    default:
        return nullptr;
    }
}

void GarageRotation::HandleColliderTouchDown(ObserverTouch& touch)
{
    isTouched = true;
    touchPosition = touch.position.x;
}

void GarageRotation::HandleColliderMoving(ObserverTouch& touch)
{
    touchPosition = touch.position.x;
}

void GarageRotation::HandleColliderTouchUp(ObserverTouch&)
{
    isTouched = false;
}

void GarageRotation::HandleColliderTouchCancel(ObserverTouch&)
{
    isTouched = false;
}

float GarageRotation::CalculateAngle(float delta) const
{
    const float tenthOfScreen = static_cast<float>(engine::Screen::Width()) / 10.0f;
    // On a screen 1000 pixels wide, with the default fields, 50 pixels give 10 * 50 / 100 = 5
    // degrees; 1 pixel gives 0.1, which is raised to 0.15, and 100 pixels or more give 10. The
    // sign is dropped here and put back by OnLateFrame. The clamp needs defaultAngle to be no
    // greater than maxAngle.
    return std::clamp(maxAngle * std::abs(delta) / tenthOfScreen, defaultAngle, maxAngle);
}

void GarageRotation::EaseTowards(float angle, float share)
{
    platformRotationAngle =
        engine::Lerp(platformRotationAngle, angle, engine::Time::ShareAt60(share));
}

void GarageRotation::OnLateFrame()
{
    const engine::Ref<engine::Transform> turned = Turned();
    const float frames = engine::Time::FramesAt60();
    // A frame without length must stop here, because the finger's way is divided by frames below.
    if (turned == nullptr || frames == 0.0f)
    {
        return;
    }
    if (!isTouched)
    {
        lastTouchPos = -1.0f;
        // The smaller share lets a spin run out gradually after the release. As defaultAngle has a
        // fixed sign, a spin the other way slows down, passes zero and turns round.
        EaseTowards(defaultAngle, 0.04f);
    }
    else
    {
        constexpr float rest = 0.1f; // pixels that do not count
        const float way = (touchPosition - lastTouchPos) / frames;
        // The first frame of a touch has no earlier position to compare with, so it only stores
        // one; otherwise the platform would jump by the finger's distance from the -1 mark.
        if (lastTouchPos > 0.0f)
        {
            // A finger that rests eases the speed to 0, not to the idle speed, so the platform can
            // be held still.
            EaseTowards(std::abs(way) > rest ? std::copysign(CalculateAngle(way), way) : 0.0f,
                        0.2f);
        }
        lastTouchPos = touchPosition;
    }
    const float turn = platformRotationAngle * frames;
    turned->Rotate({0.0f, switchRotationDirection ? turn : -turn, 0.0f});
}

void GarageRotation::ZoomCamera(GarageVehicle& vehicle)
{
    const engine::Ref<ScenodeAnimation> animation =
        outsideCamera != nullptr ? outsideCamera->GetComponent<ScenodeAnimation>() : nullptr;
    AnimationData* way = animation != nullptr
                             ? animation->GetDataOfType(AnimationData::AnimationType::Move)
                             : nullptr;
    if (way == nullptr)
    {
        return;
    }
    animation->Stop();
    // Starting from the camera's present place keeps the movement smooth when the vehicle changes
    // before the last move has ended.
    way->positionFrom = outsideCamera->Transform().LocalPosition();
    way->positionTo = {0.0f, 0.0f, vehicle.cameraZPos};
    animation->Play();
}
