#pragma once

#include "engine/core/Component.h"

class MenuWindow;

/// Tells the player in the rewind window, on the label beside it, why it has opened.
class RewindReason final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RewindReason>&) {}

    void OnFirstFrame() override;

private:
    void HandleMenuOpen(MenuWindow& menu);
};
