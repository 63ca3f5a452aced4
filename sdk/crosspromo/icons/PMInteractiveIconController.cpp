/*
 * Turns touches on an icon into a short press animation and a single delayed click. Touches arrive
 * by two routes: the controller listens to a touch collider, while the button for icons in scenes
 * checks the first touch in each frame and casts a ray. Both end in MouseUpAsButton, which blocks
 * further clicks and starts the routine that calls Clicked on the icon. Serve must be called for
 * each new showing, since it names the icon and lifts the block.
 */
#include "sdk/crosspromo/icons/PMInteractiveIconController.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/crosspromo/icons/PMInteractiveIcon.h"
#include "sdk/ui/touch/ObserverColliderPMGUI.h"
#include "sdk/ui/tween/AnimMaster.h"
#include "sdk/ui/tween/ScenodeAnimationPMGUI.h"

using namespace engine;

namespace
{

constexpr float pressTime = 0.05f; // s

} // namespace

void PMInteractiveIconController::Describe(TypeBuilder<PMInteractiveIconController>& type)
{
    type.Field("colliderPMGUI", &PMInteractiveIconController::colliderPMGUI);
}

void PMInteractiveIconController::OnCreate()
{
    using Self = PMInteractiveIconController;
    // A collider set through the described field is preferred to one found among the children.
    if (colliderPMGUI == nullptr)
    {
        colliderPMGUI = GetComponentInChildren<ObserverColliderPMGUI>(true);
    }
    if (colliderPMGUI == nullptr)
    {
        ZQLogger::Warning("Interactive Icon [ ", Name(), " ] cannot be touched");
        return;
    }
    colliderPMGUI->TouchDown.Add(this, &Self::HandleTouchDown);
    colliderPMGUI->TouchUp.Add(this, &Self::HandleTouchUp);
    colliderPMGUI->TouchCancel.Add(this, &Self::HandleTouchCancel);
}

void PMInteractiveIconController::Serve(PMInteractiveIcon& newIcon)
{
    icon = &newIcon;
    blockIcon = false;
}

void PMInteractiveIconController::HandleTouchDown(ObserverTouch&)
{
    MouseDown({SCALE_TO_VALUE, SCALE_TO_VALUE, 1});
}

void PMInteractiveIconController::HandleTouchUp(ObserverTouch&)
{
    if (icon != nullptr && icon->TouchesOn())
    {
        MouseUpAsButton();
    }
}

void PMInteractiveIconController::HandleTouchCancel(ObserverTouch&)
{
    // A shrinking animation that still runs would work against the one that restores the scale.
    if (AnimMaster::FibrelStillAlive(scaleDownId))
    {
        AnimMaster::StopFibrel(scaleDownId);
    }
    MouseExit(Vector3::One());
}

int PMInteractiveIconController::MouseDown(const Vector3& targetScale)
{
    // After a click the icon no longer reacts to presses until it is served again; -1 means that
    // no animation was started.
    if (blockIcon)
    {
        return -1;
    }
    scaleDownId = AnimMaster::ScaleTo(&Object(), targetScale, pressTime);
    return scaleDownId;
}

int PMInteractiveIconController::MouseExit(const Vector3& targetScale)
{
    return AnimMaster::ScaleTo(&Object(), targetScale, pressTime);
}

void PMInteractiveIconController::MouseUpAsButton()
{
    // The old value is tested while the block is set, so a second release cannot start another
    // click.
    if (!std::exchange(blockIcon, true))
    {
        StartRoutine(WaitOneFrameBeforeClick());
    }
}

Routine PMInteractiveIconController::WaitOneFrameBeforeClick()
{
    co_await EndOfFrame(); // the store may take the screen
    // Checked after the wait, as the icon may have gone in the meantime.
    if (icon != nullptr)
    {
        icon->Clicked();
    }
}

// --- Icons in scenes

void PMSceneInteractiveIconButton::Describe(TypeBuilder<PMSceneInteractiveIconButton>& type)
{
    type.Field("iconEnabled", &PMSceneInteractiveIconButton::iconEnabled);
}

void PMSceneInteractiveIconButton::OnFirstFrame()
{
    const Ref<ScenodeAnimationPMGUI> animation = GetComponentInParent<ScenodeAnimationPMGUI>();
    controller = GetComponentInParent<PMInteractiveIconController>();
    if (animation == nullptr || animation->sceneIconId < 0)
    {
        // A null controller switches the button off for good: OnFrame returns early. This is the
        // case for objects without a scene icon number.
        controller = nullptr;
        return;
    }
    originalScaleTo = animation->GetScaleTo();
}

bool PMSceneInteractiveIconButton::IsTouched(const Vector2& place) const
{
    const Ref<Camera> camera = Camera::Main();
    if (camera == nullptr)
    {
        return false;
    }
    const std::optional<RayHit> hit = Physics::RayCast(camera->ScreenRay(place));
    // The ray must hit the collider of this very object; a hit on another one, even a child's,
    // does not count.
    return hit && &hit->collider->Object() == &Object();
}

// Follows one press through three states. A touch that begins on the icon pushes it; sliding off
// restores the size but keeps the press, and sliding back pushes again. Lifting the finger over
// the icon clicks, while lifting it elsewhere or a cancelled touch only ends the press.
void PMSceneInteractiveIconButton::OnFrame()
{
    if (!iconEnabled || controller == nullptr || Input::Touches().empty())
    {
        return;
    }
    const Touch& touch = Input::Touches().front();
    const bool isEnd = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    // The ray is cast only when a touch begins or a press is under way, so a finger that came down
    // elsewhere cannot push the icon by sliding onto it.
    const bool isOver =
        (touch.phase == TouchPhase::Began || pushStatus != PushStatus::ButtonReleased) &&
        IsTouched(touch.position);
    if (touch.phase == TouchPhase::Began && isOver)
    {
        PushIcon();
    }
    else if (isEnd && pushStatus != PushStatus::ButtonReleased)
    {
        ReleaseIcon();
        pushStatus = PushStatus::ButtonReleased;
        if (isOver && touch.phase == TouchPhase::Ended)
        {
            controller->MouseUpAsButton();
        }
    }
    else if (isOver && pushStatus == PushStatus::ButtonPushed)
    {
        PushIcon();
    }
    else if (!isOver && pushStatus == PushStatus::ButtonPushedOverIcon)
    {
        ReleaseIcon();
        pushStatus = PushStatus::ButtonPushed;
    }
}

void PMSceneInteractiveIconButton::PushIcon()
{
    // Relative to the scale the animation ends at, because icons in scenes need not have a scale
    // of one.
    controller->MouseDown(originalScaleTo * PMInteractiveIconController::SCALE_TO_VALUE);
    pushStatus = PushStatus::ButtonPushedOverIcon;
}

void PMSceneInteractiveIconButton::ReleaseIcon()
{
    controller->MouseExit(originalScaleTo);
}
