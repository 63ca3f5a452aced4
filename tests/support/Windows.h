#pragma once

#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <string>

/// Whether a window of the interface is open and stands still.
inline bool IsWindowOpen(const std::string& name)
{
    const engine::Ref<MenuWindow> window = MenuManager::Instance().GetMenu(name);
    return window != nullptr && window->CurrentMenuState() == MenuWindow::MenuState::Open;
}
