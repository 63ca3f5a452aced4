/*
 * Compares the screen's size with the last one seen and calls both hooks when either side differs.
 */
#include "game/ui/visibility/ScreenChangeHandler.h"

#include "engine/render/Screen.h"

using engine::Screen;

void ScreenChangeHandler::OnCreate()
{
    screenX = Screen::Width();
    screenY = Screen::Height();
}

void ScreenChangeHandler::OnFrame()
{
    if (screenX != Screen::Width() || screenY != Screen::Height())
    {
        // Stored first, so one change is told once.
        screenX = Screen::Width();
        screenY = Screen::Height();
        OnSizeChange();
        ScreenSizeChangeForAnimation();
    }
}
