#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/TimeHold.h"

#include <string>

class MenuWindow;

/// Opens a window that the level waits for: it stands still and silent until the window closes,
/// whoever closes it. A level that is loaded meanwhile takes the window away.
class WindowHold final : public engine::Referable
{
public:
    explicit WindowHold(std::string holder) : pause(std::move(holder)) {}

    void Open(const std::string& name);
    bool IsOpen() const { return pause.IsHeld(); }

    /// Whether something else stands still, too, such as a pause menu above the window.
    bool IsStoppedByOthers() const { return pause.IsStoppedByOthers(); }

private:
    void HandleMenuClose(MenuWindow& closing);
    void HandleLevelPreload();
    void Release();

    engine::TimeHold pause;
    std::string window;
};
