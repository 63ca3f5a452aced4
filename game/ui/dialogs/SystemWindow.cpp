#include "game/ui/dialogs/SystemWindow.h"

void SystemWindow::HoldGame()
{
    pause.Stop();
    touches.Take();
    keys.Open();
}

void SystemWindow::LetGameGoOn()
{
    keys.Close();
    touches.Release();
    pause.Release();
}
