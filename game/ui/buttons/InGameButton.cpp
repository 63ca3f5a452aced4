/*
 * Logs the component's name on each press that reaches it.
 */
#include "game/ui/buttons/InGameButton.h"

#include "engine/core/Log.h"

void InGameButton::OnPointerDown(const engine::CanvasEvent&)
{
    engine::LogInfo(Name() + " Was Clicked.");
}
