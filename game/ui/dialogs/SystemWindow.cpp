/*
 * Holds the game still beneath a system window; LetGameGoOn undoes the steps of HoldGame in
 * reverse order.
 */
#include "game/ui/dialogs/SystemWindow.h"

#include "engine/render/Screen.h"

engine::Rect SystemWindow::WholeScreen()
{
    return {0, 0, static_cast<float>(engine::Screen::Width()),
            static_cast<float>(engine::Screen::Height())};
}

void SystemWindow::HoldGame()
{
    pause.StopAndSilence();
    touches.Take();
    keys.Open();
}

void SystemWindow::LetGameGoOn()
{
    keys.Close();
    touches.Release();
    pause.Release();
}
