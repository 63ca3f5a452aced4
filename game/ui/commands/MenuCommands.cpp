/*
 * Turns button presses into calls to the menu manager: open by name, close by name, or go back.
 * The closing commands look up their window first and do nothing without one. In the game scene
 * CloseMenuOrOpenScene loads the menu level instead of closing the window.
 */
#include "game/ui/commands/MenuCommands.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/LevelLoader.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

void OpenMenuCommand::Describe(engine::TypeBuilder<OpenMenuCommand>& type)
{
    type.Base<ButtonCommand>().Field("menuName", &OpenMenuCommand::menuName);
}

void OpenMenuCommand::HandlePressed(Button&)
{
    MenuManager::Instance().OpenMenu(menuName);
}

void CloseMenuCommand::Describe(engine::TypeBuilder<CloseMenuCommand>& type)
{
    type.Base<ButtonCommand>().Field("menuName", &CloseMenuCommand::menuName);
}

engine::Ref<MenuWindow> CloseMenuCommand::Menu()
{
    if (menu == nullptr)
    {
        // Looked up on first use, and again until found. After that menuName must stay the same,
        // because closing goes by name while the checks use the kept window.
        menu = MenuManager::Instance().GetMenu(menuName);
    }
    return menu;
}

void CloseMenuCommand::HandlePressed(Button&)
{
    const engine::Ref<MenuWindow> window = Menu();
    // A press while the window is still animating is dropped, not queued.
    if (window != nullptr && !window->IsAnimating() &&
        window->CurrentMenuState() != MenuWindow::MenuState::Closed)
    {
        MenuManager::Instance().CloseMenu(menuName);
    }
}

void CloseMenuOrOpenScene::Describe(engine::TypeBuilder<CloseMenuOrOpenScene>& type)
{
    type.Base<CloseMenuCommand>();
}

void CloseMenuOrOpenScene::HandlePressed(Button& pressed)
{
    // The window has to exist even in the game scene, where it is not closed.
    if (Menu() == nullptr)
    {
        return;
    }
    if (VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName()))
    {
        MenuManager::Instance().OpenMenu("Loading", false);
        LevelLoader::LoadLevel("menu", false);
    }
    else
    {
        CloseMenuCommand::HandlePressed(pressed);
    }
}

void MenuBackCommand::Describe(engine::TypeBuilder<MenuBackCommand>& type)
{
    type.Base<ButtonCommand>();
}

void MenuBackCommand::HandlePressed(Button&)
{
    MenuManager::Instance().GoBack();
}
