#include "game/ui/menu/MenuWindow.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/app/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <limits>

using engine::Vector3;

void Describe(engine::TypeBuilder<MenuWindowType>& type)
{
    type.Value("NormalWindow", MenuWindowType::NormalWindow)
        .Value("PopupWindow", MenuWindowType::PopupWindow)
        .Value("IndependentWindow", MenuWindowType::IndependentWindow);
}

void Describe(engine::TypeBuilder<MenuWindow::MenuAnimationMode>& type)
{
    using enum MenuWindow::MenuAnimationMode;
    type.Value("ChildrenSequential", ChildrenSequential)
        .Value("ChildrenSimultaneous", ChildrenSimultaneous)
        .Value("ChildrenSequentialOnlyEnable", ChildrenSequentialOnlyEnable)
        .Value("ChildrenSimultaneousOnlyEnable", ChildrenSimultaneousOnlyEnable);
}

void MenuWindow::WindowPlacementData::Describe(engine::TypeBuilder<WindowPlacementData>& type)
{
    type.Field("defaultOffscreenPosition", &WindowPlacementData::defaultOffscreenPosition)
        .Field("defaultOffscreenMargin", &WindowPlacementData::defaultOffscreenMargin)
        .Field("useLocalPosition", &WindowPlacementData::useLocalPosition);
}

void MenuWindow::Describe(engine::TypeBuilder<MenuWindow>& type)
{
    type.Base<MenuElement>()
        .Field("defaultPlacementData", &MenuWindow::defaultPlacementData)
        .Field("animationMode", &MenuWindow::animationMode)
        .Field("isDefault", &MenuWindow::isDefault)
        .Field("windowType", &MenuWindow::windowType)
        .Field("isLockingMenu", &MenuWindow::isLockingMenu)
        .Field("guiZPosition", &MenuWindow::guiZPosition);
}

void MenuWindow::OnFirstFrame()
{
    VantorSceneManager::LoadSceneFinished.Add(this, &MenuWindow::HandleSceneLoaded);
    PlacementManager::Instance().WhenCameraIsThere(this, &MenuWindow::Init);
}

void MenuWindow::Init()
{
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
                const engine::Ref<engine::Camera> camera = PlacementManager::Instance().Cam();
                move->positionTo.z -= camera->Transform().LocalPosition().z;
            }
        }
    }
    childElements.clear();
    for (const engine::Ref<MenuElement>& element : GetComponentsInChildren<MenuElement>())
    {
        if (element != this && element->IsAnimationPlayable())
        {
            childElements.push_back(element);
        }
    }
    boxCollider = GetComponent<engine::BoxCollider>();
    if (boxCollider != nullptr)
    {
        const engine::Vector2 size = PlacementManager::Instance().ScreenWorldSize();
        boxCollider->SetSize({size.x, size.y, 0.0f});
    }
    PlaceClosed();
    MenuManager::Instance().RegisterElement(*this);
}

void MenuWindow::HandleSceneLoaded(const std::string&)
{
    if (currentMenuState == MenuState::Open && PlacementManager::Instance().Cam() != nullptr)
    {
        PlaceOnScreen();
    }
}

void MenuWindow::OnDestroy()
{
    MenuManager::Instance().RemoveElement(*this);
    SetLock(false);
}

bool MenuWindow::IsAnimationMovementDefined() const
{
    return IsAnimationPlayable() &&
           scenodeAnimation->IsTypeDefined(AnimationData::AnimationType::Move);
}

bool MenuWindow::CanAnimate() const
{
    return IsActiveAndEnabled() && (IsAnimationPlayable() || !childElements.empty());
}

void MenuWindow::Change(MenuState state, bool animate)
{
    // Whoever is told of it may ask for something else, which then holds.
    const int change = ++changes;
    const bool isThereAlready =
        state == MenuState::Closing && currentMenuState == MenuState::Closed;
    std::erase(childElements, nullptr);
    StopAnimations();
    if (isAnimating)
    {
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
    Begin(state);
    if (change != changes)
    {
        return;
    }
    if (animate && !isThereAlready && CanAnimate())
    {
        Animate();
    }
    else
    {
        PlaceAtEnd();
        Finish();
    }
}

void MenuWindow::Begin(MenuState state)
{
    currentMenuState = state;
    if (state == MenuState::Opening)
    {
        MenuManager::Instance().OnMenuOpen(*this);
    }
    else
    {
        MenuManager::Instance().OnMenuClose(*this);
    }
}

void MenuWindow::Finish()
{
    SetLock(false);
    isAnimating = false;
    if (currentMenuState == MenuState::Opening)
    {
        currentMenuState = MenuState::Open;
        MenuManager::Instance().OnMenuOpened(*this);
    }
    else
    {
        currentMenuState = MenuState::Closed;
        MenuManager::Instance().OnMenuClosed(*this);
    }
}

void MenuWindow::Animate()
{
    isAnimating = true;
    SetLock(true);

    using enum MenuAnimationMode;
    const bool isOpening = currentMenuState == MenuState::Opening;
    const bool isSimultaneous =
        animationMode == ChildrenSimultaneous || animationMode == ChildrenSimultaneousOnlyEnable;
    const bool animatesChildren =
        isOpening || animationMode == ChildrenSequential || animationMode == ChildrenSimultaneous;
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

void MenuWindow::PlayWindow()
{
    isWindowRunning = IsAnimationPlayable() && Play(*scenodeAnimation);
}

void MenuWindow::PlayChildren()
{
    for (const engine::Ref<MenuElement>& element : childElements)
    {
        if (Play(*element->scenodeAnimation))
        {
            runningChildren.push_back(element->scenodeAnimation);
        }
    }
}

bool MenuWindow::Play(ScenodeAnimation& animation) const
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

void MenuWindow::OnLateFrame()
{
    if (!isAnimating || IsRunning())
    {
        return;
    }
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
        PlaceOffScreen();
    }
    Finish();
}

bool MenuWindow::IsRunning()
{
    const auto isOver = [](const engine::Ref<ScenodeAnimation>& animation) {
        if (animation != nullptr && !animation->IsPlaying())
        {
            // It may have been hidden or stopped on its way.
            animation->SetAnimationTime(std::numeric_limits<float>::infinity());
        }
        return animation == nullptr || !animation->IsPlaying();
    };
    isWindowRunning = isWindowRunning && !isOver(scenodeAnimation);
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

void MenuWindow::OnDisable()
{
    // What is hidden gets no further: it arrives at once. What is destroyed need not.
    if (isAnimating && IsHidden())
    {
        StopAnimations();
        PlaceAtEnd();
        Finish();
    }
}

bool MenuWindow::IsHidden() const
{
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

void MenuWindow::StopAnimations()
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

void MenuWindow::SetLock(bool lock)
{
    if (lock == isBlockingTouches || (lock && !isLockingMenu))
    {
        return;
    }
    isBlockingTouches = lock;
    DragObserver::SetBlockTouches(lock);
}

void MenuWindow::PlaceOnScreen()
{
    const Vector3 centre = PlacementManager::Instance().Cam()->Transform().Position();
    Transform().SetPosition({centre.x, centre.y, Transform().Position().z});
}

void MenuWindow::PlaceOffScreen()
{
    const engine::Bounds bounds = boxCollider != nullptr ? boxCollider->Bounds() : engine::Bounds();
    Transform().SetLocalPosition(PlacementManager::Instance().GetScreenEdgePosition(
        defaultPlacementData.defaultOffscreenPosition, Transform(), Transform().LocalPosition(),
        bounds, defaultPlacementData.defaultOffscreenMargin, defaultPlacementData.useLocalPosition,
        false));
}

void MenuWindow::PlaceClosed()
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

void MenuWindow::PlaceAtEnd()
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
    for (const engine::Ref<MenuElement>& element : childElements)
    {
        element->scenodeAnimation->SetLastFrame();
    }
}
