#include "game/ui/dialogs/SystemWindow.h"

#include "engine/core/Time.h"
#include "game/ui/touch/DragObserver.h"

void SystemWindow::HoldGame()
{
    isHolding = true;
    keys.Open();
    timeScale = engine::Time::Scale();
    engine::Time::SetScale(0.0f);
    DragObserver::SetBlockTouches(true);
}

void SystemWindow::OnFrame()
{
    // A level that begins meanwhile starts its own clock: it has to wait as well.
    if (isHolding && engine::Time::Scale() != 0.0f)
    {
        timeScale = engine::Time::Scale();
        engine::Time::SetScale(0.0f);
    }
}

void SystemWindow::LetGameGoOn()
{
    isHolding = false;
    keys.Close();
    DragObserver::SetBlockTouches(false);
    engine::Time::SetScale(timeScale);
}
