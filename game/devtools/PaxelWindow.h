#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/gui/GuiStyle.h"

#include <string>

/// How large the buttons of the developers' windows are.
struct PaxelWindowStyle
{
    PaxelWindowStyle();

    engine::Vector2 buttonRelativeSize{0.15f, 0.1f}; ///< parts of the screen
    engine::Vector2 buttonSize;                      ///< pixels
};

/// Base of the developers' windows, which lie over the game and can be dragged. They exist only
/// while they are open, see DevGUITools.
class PaxelWindow : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PaxelWindow>& type);

    void OnGui() final;

    engine::Rect screenRect{20.0f, 20.0f, 300.0f, 120.0f}; ///< pixels
    std::string title = "Window title";

protected:
    /// Declares what is in it.
    virtual void Draw() = 0;

    PaxelWindowStyle style;
};

/// Texts of the developers' windows.
struct GUIStyles
{
    static engine::GuiStyle WarningText();
    static engine::GuiStyle ErrorText();
    static engine::GuiStyle NormalText();

    /// Green up to the first limit, yellow up to the second, red above.
    static engine::GuiStyle ForCost(float value, float goodUpTo, float bearableUpTo);
};
