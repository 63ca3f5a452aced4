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
        scenodeAnimation->AnimationFinished.Add(this, &MenuWindow::HandleAnimationFinished);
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
            element->scenodeAnimation->AnimationFinished.Add(this,
                                                             &MenuWindow::HandleChildFinished);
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
    return Object().IsActiveInHierarchy() && (IsAnimationPlayable() || !childElements.empty());
}

void MenuWindow::Open()
{
    if (!CanAnimate())
    {
        OpenImmediate();
        return;
    }
    if (!IsAnimationMovementDefined())
    {
        PlaceOnScreen();
    }
    StopCurrentAnimation();
    Run(MenuState::Opening);
}

void MenuWindow::Close()
{
    if (!CanAnimate())
    {
        CloseImmediate();
        return;
    }
    StopCurrentAnimation();
    Run(MenuState::Closing);
}

void MenuWindow::OpenImmediate()
{
    StopCurrentAnimation();
    StopMoving();
    Begin(MenuState::Opening);
    if (IsAnimationMovementDefined())
    {
        scenodeAnimation->SetLastFrame();
    }
    else
    {
        PlaceOnScreen();
    }
    Finish();
}

void MenuWindow::CloseImmediate()
{
    StopCurrentAnimation();
    StopMoving();
    Begin(MenuState::Closing);
    PlaceClosed();
    Finish();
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

void MenuWindow::Run(MenuState state)
{
    Begin(state);
    isAnimating = true;
    SetLock(true);

    using enum MenuAnimationMode;
    const bool isOpening = state == MenuState::Opening;
    const bool isSimultaneous =
        animationMode == ChildrenSimultaneous || animationMode == ChildrenSimultaneousOnlyEnable;
    const bool animatesChildren =
        isOpening || animationMode == ChildrenSequential || animationMode == ChildrenSimultaneous;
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
    Continue();
}

void MenuWindow::PlayWindow()
{
    if (!IsAnimationPlayable())
    {
        return;
    }
    isWindowRunning = true;
    Play(*scenodeAnimation);
}

void MenuWindow::PlayChildren()
{
    runningChildren = 0;
    for (const engine::Ref<MenuElement>& element : childElements)
    {
        if (!element->Object().IsActiveInHierarchy())
        {
            // It would never come to an end. Whoever shows it later finds it in its place.
            element->scenodeAnimation->SetLastFrame();
            continue;
        }
        ++runningChildren;
        Play(*element->scenodeAnimation);
    }
}

void MenuWindow::Play(ScenodeAnimation& animation)
{
    if (currentMenuState == MenuState::Opening)
    {
        animation.Play();
    }
    else
    {
        animation.PlayReverse();
    }
}

void MenuWindow::HandleAnimationFinished(ScenodeAnimation&)
{
    if (std::exchange(isWindowRunning, false))
    {
        Continue();
    }
}

void MenuWindow::HandleChildFinished(ScenodeAnimation&)
{
    if (runningChildren > 0 && --runningChildren == 0)
    {
        if (currentMenuState == MenuState::Opening)
        {
            engine::LogInfo("ANIMATING CHILDREN DONE " + engine::ToText(isWindowRunning));
        }
        ChildrenAnimationsFinished();
        Continue();
    }
}

void MenuWindow::Continue()
{
    if (isWindowRunning || runningChildren > 0)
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
    if (isWindowRunning || runningChildren > 0)
    {
        return;
    }
    if (currentMenuState == MenuState::Closing && !IsAnimationMovementDefined())
    {
        PlaceOffScreen();
    }
    Finish();
}

void MenuWindow::StopCurrentAnimation()
{
    std::erase(childElements, nullptr);
    if (!isAnimating)
    {
        return;
    }
    // The window's own animation runs out beside the next one, and its end is the end of both.
    isWindowRunning = false;
    if (std::exchange(runningChildren, 0) > 0)
    {
        for (const engine::Ref<MenuElement>& element : childElements)
        {
            element->scenodeAnimation->Stop();
        }
    }
    nextPart = Part::None;
    Finish();
}

void MenuWindow::StopMoving()
{
    if (IsAnimationPlayable() && scenodeAnimation->IsPlaying())
    {
        scenodeAnimation->Stop();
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
