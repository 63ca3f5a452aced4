#pragma once

#include "engine/core/Component.h"
#include "engine/gui/Selectable.h"

/// Writes to the log when its graphic in a canvas is pressed, to find out whether presses arrive.
class InGameButton final : public engine::Component, public engine::PointerHandler
{
public:
    static void Describe(engine::TypeBuilder<InGameButton>&) {}

    void OnPointerDown(const engine::CanvasEvent& event) override;
};
