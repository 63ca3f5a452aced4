#include "game/ui/menu/MenuWindow.h"

#include "engine/core/TypeBuilder.h"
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
    type.Base<BaseMenuWindow>().Field("windowType", &MenuWindow::windowType);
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
    MenuManager::Instance().RegisterElement(*this);
}

void MenuWindow::HandleSceneLoaded(const std::string&)
{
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

void MenuWindow::TellState()
{
    MenuManager& menus = MenuManager::Instance();
    switch (CurrentMenuState())
    {
    case MenuState::Opening:
        menus.OnMenuOpen(*this);
        break;
    case MenuState::Open:
        menus.OnMenuOpened(*this);
        break;
    case MenuState::Closing:
        menus.OnMenuClose(*this);
        break;
    case MenuState::Closed:
        menus.OnMenuClosed(*this);
        break;
    }
}
