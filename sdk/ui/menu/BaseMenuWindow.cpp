/*
 * Takes a window between closed and open, animated or at once, and reports its states through
 * TellState. Requests meet in Change, which ends whatever is under way and then either starts
 * Animate or jumps to the end with PlaceAtEnd and Finish. OnLateFrame carries an animated change
 * on: it polls what runs, starts the part waiting in nextPart and calls Finish once nothing is
 * left. Listeners may ask for another change while being told, so a counter shows an older request
 * that it has been overtaken. SetUp has to come first, as it finds the animations and the
 * collider.
 */
#include "sdk/ui/menu/BaseMenuWindow.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/placement/BasePlacementManager.h"
#include "sdk/ui/tween/BaseScenodeAnimation.h"

#include <limits>

using engine::Vector3;

void Describe(engine::TypeBuilder<BaseMenuWindow::MenuAnimationMode>& type)
{
    using enum BaseMenuWindow::MenuAnimationMode;
    type.Value("ChildrenSequential", ChildrenSequential)
        .Value("ChildrenSimultaneous", ChildrenSimultaneous)
        .Value("ChildrenSequentialOnlyEnable", ChildrenSequentialOnlyEnable)
        .Value("ChildrenSimultaneousOnlyEnable", ChildrenSimultaneousOnlyEnable);
}

void BaseMenuWindow::WindowPlacementData::Describe(engine::TypeBuilder<WindowPlacementData>& type)
{
    type.Field("defaultOffscreenPosition", &WindowPlacementData::defaultOffscreenPosition)
        .Field("defaultOffscreenMargin", &WindowPlacementData::defaultOffscreenMargin)
        .Field("useLocalPosition", &WindowPlacementData::useLocalPosition);
}

void BaseMenuWindow::Describe(engine::TypeBuilder<BaseMenuWindow>& type)
{
    type.Base<MenuElement>()
        .Field("defaultPlacementData", &BaseMenuWindow::defaultPlacementData)
        .Field("animationMode", &BaseMenuWindow::animationMode)
        .Field("isDefault", &BaseMenuWindow::isDefault)
        .Field("isLockingMenu", &BaseMenuWindow::isLockingMenu)
        .Field("guiZPosition", &BaseMenuWindow::guiZPosition);
}

void BaseMenuWindow::SetUp()
{
    // Finds the window's own animation if none was set, which the steps below need. It fills only
    // empty fields, so a second call does no harm.
    MenuElement::OnCreate();
    Vector3 position = Transform().Position();
    position.z = guiZPosition;
    Transform().SetPosition(position);
    PlaceOnScreen();

    if (IsAnimationPlayable())
    {
        scenodeAnimation->InitStartValues();
        AnimationData* move = scenodeAnimation->GetDataOfType(AnimationData::AnimationType::Move);
        if (move != nullptr && move->positionToType == AnimationData::PositionType::LocalPosition)
        {
            // The window keeps its depth.
            move->positionTo.z = Transform().LocalPosition().z;
            if (move->compensateLocalPosition)
            {
                const engine::Ref<engine::Camera> camera = Placement().Cam();
                // With a local depth of 5 and a camera at local depth -10, the target becomes 5 -
                // (-10) = 15.
                move->positionTo.z -= camera->Transform().LocalPosition().z;
            }
        }
    }
    childElements.clear();
    for (const engine::Ref<MenuElement>& element : GetComponentsInChildren<MenuElement>())
    {
        // The window itself is left out because PlayWindow handles it. An element whose animation
        // is not playable by now stays out until SetUp runs again.
        if (element != this && element->IsAnimationPlayable())
        {
            childElements.push_back(element);
        }
    }
    boxCollider = GetComponent<engine::BoxCollider>();
    MatchCollider();
}

void BaseMenuWindow::MatchCollider()
{
    if (boxCollider != nullptr)
    {
        // The collider covers the whole screen, so its bounds tell PlaceOffScreen how far the
        // window must go to be out of sight.
        const engine::Vector2 size = Placement().ScreenWorldSize();
        boxCollider->SetSize({size.x, size.y, 0.0f});
    }
}

void BaseMenuWindow::FitToScreen()
{
    MatchCollider();
    if (isAnimating && IsAnimationPlayable())
    {
        scenodeAnimation->InitAnimations(); // it goes on to its new place
    }
    else if (currentMenuState == MenuState::Closed)
    {
        PlaceClosed();
    }
    else if (IsAnimationMovementDefined())
    {
        scenodeAnimation->SetLastFrame();
    }
}

void BaseMenuWindow::OnDestroy()
{
    // A window destroyed in mid-animation may not get to Finish, so its lock on touches is
    // released here.
    SetLock(false);
}

bool BaseMenuWindow::IsAnimationMovementDefined() const
{
    return IsAnimationPlayable() &&
           scenodeAnimation->IsTypeDefined(AnimationData::AnimationType::Move);
}

bool BaseMenuWindow::CanAnimate() const
{
    return IsActiveAndEnabled() && (IsAnimationPlayable() || !childElements.empty());
}

void BaseMenuWindow::Change(MenuState state, bool animate)
{
    // Whoever is told of it may ask for something else, which then holds.
    const int change = ++changes;
    std::erase(childElements, nullptr);
    StopAnimations();
    if (isAnimating)
    {
        // Rounds off the interrupted change: a window that is closed while it opens reports Open
        // first, then Closing.
        Finish();
    }
    if (change != changes)
    {
        return;
    }
    if (state == MenuState::Opening && !IsAnimationMovementDefined())
    {
        PlaceOnScreen();
    }
    // Has to be read before the state is overwritten. Closing a closed window skips the animation
    // but still reports Closing and then Closed.
    const bool isHiddenAlready =
        state == MenuState::Closing && currentMenuState == MenuState::Closed;
    currentMenuState = state;
    TellState();
    if (change != changes)
    {
        return;
    }
    if (animate && !isHiddenAlready && CanAnimate())
    {
        Animate();
    }
    else
    {
        // PlaceAtEnd chooses by Opening or Closing, so it must run before Finish replaces that
        // state.
        PlaceAtEnd();
        Finish();
    }
}

// The flag is cleared before the lock is released, because BlockTouches may ask whether a window
// is still animated. TellState comes last: a listener may start a new change, whose flag, lock and
// state must not be overwritten from here.
void BaseMenuWindow::Finish()
{
    isAnimating = false;
    SetLock(false);
    currentMenuState = currentMenuState == MenuState::Opening ? MenuState::Open : MenuState::Closed;
    TellState();
}

void BaseMenuWindow::Animate()
{
    isAnimating = true;
    SetLock(true);

    using enum MenuAnimationMode;
    const bool isOpening = currentMenuState == MenuState::Opening;
    const bool isSimultaneous =
        animationMode == ChildrenSimultaneous || animationMode == ChildrenSimultaneousOnlyEnable;
    // Opening animates the elements in every mode, closing only in the two modes without
    // OnlyEnable. With ChildrenSequentialOnlyEnable, closing therefore plays the window alone.
    const bool animatesChildren =
        !childElements.empty() &&
        (isOpening || animationMode == ChildrenSequential || animationMode == ChildrenSimultaneous);
    // A change that was cut short may have left a part waiting here.
    nextPart = Part::None;
    if (isSimultaneous || !animatesChildren)
    {
        PlayWindow();
        if (animatesChildren)
        {
            PlayChildren();
        }
    }
    else if (isOpening)
    {
        // The elements go back to their start, so that they do not stand in their final places
        // while the window is still coming in.
        for (const engine::Ref<MenuElement>& element : childElements)
        {
            element->scenodeAnimation->Rewind();
        }
        PlayWindow();
        nextPart = Part::Children;
    }
    else
    {
        PlayChildren();
        nextPart = Part::Window;
    }
}

void BaseMenuWindow::PlayWindow()
{
    isWindowRunning = IsAnimationPlayable() && Play(*scenodeAnimation);
}

void BaseMenuWindow::PlayChildren()
{
    std::erase(childElements, nullptr);
    for (const engine::Ref<MenuElement>& element : childElements)
    {
        if (Play(*element->scenodeAnimation))
        {
            runningChildren.push_back(element->scenodeAnimation);
        }
    }
}

bool BaseMenuWindow::Play(BaseScenodeAnimation& animation) const
{
    if (!animation.Object().IsActiveInHierarchy())
    {
        animation.SetLastFrame();
        return false;
    }
    if (currentMenuState == MenuState::Opening)
    {
        animation.Play();
    }
    else
    {
        animation.PlayReverse();
    }
    return true;
}

void BaseMenuWindow::OnLateFrame()
{
    if (currentMenuState == MenuState::Opening && replaced != nullptr &&
        replaced->currentMenuState == MenuState::Closing)
    {
        // Lets the window that makes room finish first in this frame. The call goes no deeper, as
        // that window is Closing and this branch needs Opening.
        replaced->OnLateFrame();
    }
    // Whoever hears that the elements have arrived may ask for something else.
    const int change = changes;
    // The counter is compared after IsRunning, which raises ChildrenAnimationsFinished; a listener
    // may have begun another change there, and this one must not finish it.
    if (!isAnimating || IsRunning() || change != changes)
    {
        return;
    }
    // Takes the waiting part out so that it starts once. If nothing of it runs, for instance
    // because it is hidden, the window finishes in this same call.
    switch (std::exchange(nextPart, Part::None))
    {
    case Part::Window:
        PlayWindow();
        break;
    case Part::Children:
        PlayChildren();
        break;
    case Part::None:
        break;
    }
    if (isWindowRunning || !runningChildren.empty())
    {
        return;
    }
    if (currentMenuState == MenuState::Closing && !IsAnimationMovementDefined())
    {
        // With no movement to carry it out, the window kept its place while the other animations
        // ran, and leaves only now.
        PlaceOffScreen();
    }
    Finish();
}

bool BaseMenuWindow::IsRunning()
{
    const auto isOver = [](const engine::Ref<BaseScenodeAnimation>& animation) {
        if (animation != nullptr && !animation->IsPlaying())
        {
            // It may have been hidden or stopped on its way.
            animation->SetAnimationTime(std::numeric_limits<float>::infinity());
        }
        return animation == nullptr || !animation->IsPlaying();
    };
    isWindowRunning = isWindowRunning && !isOver(scenodeAnimation);
    // Signals once, when the last running element drops out. If two elements end in frames 10 and
    // 12, the event comes in frame 12; if none was running, it does not come.
    if (std::erase_if(runningChildren, isOver) > 0 && runningChildren.empty())
    {
        if (currentMenuState == MenuState::Opening)
        {
            engine::LogInfo("ANIMATING CHILDREN DONE " + engine::ToText(isWindowRunning));
        }
        ChildrenAnimationsFinished();
    }
    return isWindowRunning || !runningChildren.empty();
}

void BaseMenuWindow::OnDisable()
{
    // What is hidden gets no further: it arrives at once. What is destroyed need not.
    if (isAnimating && IsHidden())
    {
        StopAnimations();
        PlaceAtEnd();
        Finish();
    }
}

bool BaseMenuWindow::IsHidden() const
{
    // Climbs from the window to the root and checks each object's own flag, so one inactive parent
    // is enough.
    for (engine::Ref<engine::Transform> place = &Transform(); place != nullptr;
         place = place->Parent())
    {
        if (!place->Object().IsActive())
        {
            return true;
        }
    }
    return !Enabled();
}

void BaseMenuWindow::StopAnimations()
{
    isWindowRunning = false;
    runningChildren.clear();
    if (IsAnimationPlayable() && scenodeAnimation->IsPlaying())
    {
        scenodeAnimation->Stop();
    }
    for (const engine::Ref<MenuElement>& element : childElements)
    {
        if (element != nullptr && element->IsAnimationPlayable() &&
            element->scenodeAnimation->IsPlaying())
        {
            element->scenodeAnimation->Stop();
        }
    }
}

void BaseMenuWindow::SetLock(bool lock)
{
    // A repeated request is dropped, so blocking and releasing stay paired. Releasing still works
    // if isLockingMenu was switched off during the animation.
    if (lock == isBlockingTouches || (lock && !isLockingMenu))
    {
        return;
    }
    isBlockingTouches = lock;
    BlockTouches(lock);
}

void BaseMenuWindow::PlaceOnScreen()
{
    const Vector3 centre = Placement().Cam()->Transform().Position();
    Transform().SetPosition({centre.x, centre.y, Transform().Position().z});
}

void BaseMenuWindow::PlaceOffScreen()
{
    // On a screen 10 high, with a centred collider of that height and no margin, Bottom gives a
    // local y of -(5 + 5) = -10.
    const engine::Bounds bounds = boxCollider != nullptr ? boxCollider->Bounds() : engine::Bounds();
    Transform().SetLocalPosition(Placement().GetScreenEdgePosition(
        defaultPlacementData.defaultOffscreenPosition, Transform(), Transform().LocalPosition(),
        bounds, defaultPlacementData.defaultOffscreenMargin, defaultPlacementData.useLocalPosition,
        false));
}

void BaseMenuWindow::PlaceClosed()
{
    if (IsAnimationMovementDefined())
    {
        scenodeAnimation->Rewind();
    }
    else
    {
        PlaceOffScreen();
    }
}

void BaseMenuWindow::PlaceAtEnd()
{
    if (currentMenuState == MenuState::Closing)
    {
        PlaceClosed();
        return;
    }
    if (IsAnimationPlayable())
    {
        scenodeAnimation->SetLastFrame();
    }
    std::erase(childElements, nullptr);
    for (const engine::Ref<MenuElement>& element : childElements)
    {
        // Relies on SetUp having admitted only elements with a playable animation.
        element->scenodeAnimation->SetLastFrame();
    }
}
