#pragma once

#include "engine/core/Component.h"
#include "engine/gui/GuiStyle.h"

/// Base of the tester overlay's screens, which fill the room below its buttons. Their styles follow
/// the size of the screen.
class TesterScreen : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TesterScreen>& type);

    /// Where the screens begin, below the overlay's buttons; part of the screen's height.
    static constexpr float top = 0.15f;

    /// A row of the screens' tables; part of the screen's height.
    static constexpr float rowHeight = 0.07f;

    void Hide() { isShown = false; }
    bool IsShown() const { return isShown; }

    void OnGui() final;

protected:
    void Show() { isShown = true; }

    /// Declares what is shown.
    virtual void Draw() = 0;

    engine::GuiStyle labelStyle;
    engine::GuiStyle buttonStyle;
    engine::GuiStyle fieldStyle;      ///< for texts that can be changed
    engine::GuiStyle backgroundStyle; ///< of the whole screen

private:
    void PrepareStyles();

    bool isShown = false;
    engine::Vector2 screenSize; ///< pixels, as the styles were made for
};
