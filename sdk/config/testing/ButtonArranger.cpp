/*
 * Moves a cell over the screen row by row and draws a button in it or hands out its rectangle.
 * FirstGUIButton sets the cell to the start, and the other steps move it before they use it, so a
 * pass begins with that call. It resets the position alone: a row count raised by a full screen
 * stays.
 */
#include "sdk/config/testing/ButtonArranger.h"

#include "engine/gui/Gui.h"
#include "sdk/config/PMUtils.h"

using namespace engine;

ButtonArranger::ButtonArranger(int newButtonsInRow, float newButtonHeight, GuiStyle newStyle,
                               float newStartHeight)
    : buttonsInRow(newButtonsInRow),
      buttonHeight(newButtonHeight),
      startHeight(newStartHeight),
      buttonStyle(std::move(newStyle))
{
}

bool ButtonArranger::FirstGUIButton(const std::string& text)
{
    position = {0, startHeight};
    return Gui::Button(GetCurrentButtonRect(), text, buttonStyle);
}

bool ButtonArranger::NextGUIButton(const std::string& text)
{
    return Gui::Button(GetNextButtonRect(), text, buttonStyle);
}

Rect ButtonArranger::GetNextButtonRect()
{
    MoveToNextPosition();
    return GetCurrentButtonRect();
}

Rect ButtonArranger::GetCurrentButtonRect() const
{
    constexpr float gap = 3; // pixels between buttons
    Rect cell = PMUtils::MakeRect(position.x, position.y, 1.0f / static_cast<float>(buttonsInRow),
                                  buttonHeight);
    cell.width -= gap;
    cell.height -= gap;
    return cell;
}

void ButtonArranger::MoveToNextPosition()
{
    // With five to a row, x runs 0, 0.2, 0.4, 0.6, 0.8, and the next step starts a new row. With a
    // height of 0.1 from the top, ten rows fit, so the step after the 50th cell goes back to the
    // top with six to a row.
    constexpr float nearlyOne = 0.9999f; // sixths don't add up to one
    position.x += 1.0f / static_cast<float>(buttonsInRow);
    if (position.x < nearlyOne)
    {
        return;
    }
    position = {0, position.y + buttonHeight};
    if (position.y >= nearlyOne)
    {
        position.y = 0;
        ++buttonsInRow;
    }
}
