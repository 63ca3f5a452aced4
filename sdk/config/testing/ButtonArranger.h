#pragma once

#include "engine/core/Geometry.h"
#include "engine/gui/GuiStyle.h"

#include <string>

/// Lays out buttons in rows, from the left to the right. Sizes are parts of the screen, 0 to 1.
class ButtonArranger
{
public:
    ButtonArranger() = default;
    ButtonArranger(int newButtonsInRow, float newButtonHeight, engine::GuiStyle newStyle,
                   float newStartHeight);

    /// Draw a button in the first cell, or in the next one; true when it was pressed.
    bool FirstGUIButton(const std::string& text);
    bool NextGUIButton(const std::string& text);

    /// Leaves a cell free.
    void SkipButton() { MoveToNextPosition(); }

    /// The next cell, for something else than a button; pixels from the top left.
    engine::Rect GetNextButtonRect();
    engine::Rect GetCurrentButtonRect() const;

private:
    /// Below the bottom it starts again at the top, with one more button to a row.
    void MoveToNextPosition();

    int buttonsInRow = 5;
    float buttonHeight = 0.1f;
    float startHeight = 0;
    engine::Vector2 position; ///< of the present cell
    engine::GuiStyle buttonStyle;
};
