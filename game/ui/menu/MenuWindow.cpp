/*
 * Ties a window to the managers around it. On the first frame it waits for the placement camera,
 * then sets itself up, takes its closed place and registers with MenuManager. TellState turns the
 * present menu state into calls to MenuManager and opens or closes the window's layer of keys,
 * which components inside the window find through KeysOf.
 */
#include "game/ui/menu/MenuWindow.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/placement/PlacementManager.h"

void Describe(engine::TypeBuilder<MenuWindowType>& type)
{
    type.Value("NormalWindow", MenuWindowType::NormalWindow)
        .Value("PopupWindow", MenuWindowType::PopupWindow)
        .Value("IndependentWindow", MenuWindowType::IndependentWindow);
}

void MenuWindow::Describe(engine::TypeBuilder<MenuWindow>& type)
{
    type.Base<BaseMenuWindow>()
        .Field("windowType", &MenuWindow::windowType)
        .Field("takesKeys", &MenuWindow::takesKeys);
}

void MenuWindow::OnFirstFrame()
{
    VantorSceneManager::LoadSceneFinished.Add(this, &MenuWindow::HandleSceneLoaded);
    PlacementManager::Instance().WhenCameraIsThere(this, &MenuWindow::Init);
}

void MenuWindow::Init()
{
    SetUp();
    PlaceClosed();
    ScreenChangeHandler::ScreenSizeChangedForAnimation.Add(this, &MenuWindow::FitToScreen);
    MenuManager::Instance().RegisterElement(*this);
}

void MenuWindow::HandleSceneLoaded(const std::string&)
{
    // Only a window that is fully open is placed anew after a scene has loaded, and without a
    // camera there is nothing to place it by.
    if (CurrentMenuState() == MenuState::Open && PlacementManager::Instance().Cam() != nullptr)
    {
        PlaceOnScreen();
    }
}

void MenuWindow::OnDestroy()
{
    MenuManager::Instance().RemoveElement(*this);
    BaseMenuWindow::OnDestroy();
}

BasePlacementManager& MenuWindow::Placement() const
{
    return PlacementManager::Instance();
}

const engine::InputLayer& MenuWindow::KeysOf(const engine::Component& component)
{
    const engine::Ref<MenuWindow> window = component.GetComponentInParent<MenuWindow>();
    return window != nullptr ? window->keys : engine::InputLayer::Ground();
}

void MenuWindow::TellState()
{
    MenuManager& menus = MenuManager::Instance();
    switch (CurrentMenuState())
    {
    case MenuState::Opening:
        if (takesKeys)
        {
            // A guiZPosition of -30 gives 30 and one of -10 gives 10, so the nearer window gets
            // the higher number.
            keys.Open(-guiZPosition); // the nearer to the camera, the smaller
        }
        menus.OnMenuOpen(*this);
        break;
    case MenuState::Open:
        menus.OnMenuOpened(*this);
        break;
    case MenuState::Closing:
        // Done when closing begins, so the keys are given up while the window still moves out.
        // takesKeys is not asked, so a layer that was opened before the flag went off is closed
        // too.
        keys.Close();
        menus.OnMenuClose(*this);
        break;
    case MenuState::Closed:
        menus.OnMenuClosed(*this);
        break;
    }
}
