/*
 * Ties a pause to one window, found by its name. Open stops time and subscribes to two events, the
 * closing of a menu and the preloading of a level; either of them ends in Release, which undoes
 * both the pause and the subscriptions.
 */
#include "game/level/WindowHold.h"

#include "game/level/GameManager.h"
#include "game/ui/menu/MenuManager.h"

using VorurazIvoz::Gameplay::GameManager;

void WindowHold::Open(const std::string& name)
{
    // Ends an earlier hold first, so that a second Open does not subscribe twice.
    Release();
    window = name;
    pause.StopAndSilence();
    MenuManager::Instance().OpenMenu(window);
    MenuManager::Instance().MenuClose.Add(this, &WindowHold::HandleMenuClose);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Add(this, &WindowHold::HandleLevelPreload);
    }
}

void WindowHold::HandleMenuClose(MenuWindow& closing)
{
    // The event tells of every window that closes, so the others have to be passed over.
    if (closing.Name() == window)
    {
        Release();
    }
}

void WindowHold::HandleLevelPreload()
{
    MenuManager::Instance().CloseMenu(window, false);
    Release(); // also where no window has the name
}

void WindowHold::Release()
{
    pause.Release();
    MenuManager::Instance().MenuClose.Remove(this, &WindowHold::HandleMenuClose);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Remove(this, &WindowHold::HandleLevelPreload);
    }
}
