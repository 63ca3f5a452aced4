/*
 * Shows the credits once the window named in after has closed at the end of a level. Opening its
 * own window releases the end screen's pause, and closing it sets the pause again.
 */
#include "game/frontend/CreditsInLevel.h"

#include "engine/core/TypeBuilder.h"
#include "game/frontend/EndScreen.h"
#include "game/level/GameManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void CreditsInLevel::Describe(engine::TypeBuilder<CreditsInLevel>& type)
{
    type.Field("after", &CreditsInLevel::after);
}

void CreditsInLevel::OnFirstFrame()
{
    MenuManager::Instance().MenuOpened.Add(this, &CreditsInLevel::HandleMenuOpened);
    MenuManager::Instance().MenuClosed.Add(this, &CreditsInLevel::HandleMenuClosed);
}

void CreditsInLevel::HandleMenuOpened(MenuWindow& menu)
{
    if (menu.Name() == Name())
    {
        EndScreen::Instance()->pause.Release(); // they roll in the level's time, with its music
    }
}

engine::Routine CreditsInLevel::Open()
{
    co_await engine::NextFrame(); // everybody knows by then that the other one has gone
    if (GameManager::Instance()->GameState() == GameState::EndGameScreen) // not driven on since
    {
        MenuManager::Instance().OpenMenu(Name());
    }
}

void CreditsInLevel::HandleMenuClosed(MenuWindow& menu)
{
    // MenuClosed tells of other windows too, so the name decides what to do; a window that is
    // neither of these two changes nothing here.
    if (menu.Name() == after)
    {
        StartRoutine(Open());
    }
    else if (menu.Name() == Name())
    {
        // Pairs with the release in HandleMenuOpened, so the level stands still again after the
        // credits.
        EndScreen::Instance()->pause.StopAndSilence();
    }
}
