#include "game/ui/dialogs/SystemWindow.h"

void SystemWindow::HoldGame()
{
    pause.Stop();
    touches.Take();
}

void SystemWindow::LetGameGoOn()
{
    touches.Release();
    pause.Release();
}
