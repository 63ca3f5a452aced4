/*
 * Gives the developers' windows their common frame: OnGui places the window and has the subclass's
 * Draw declare what is in it. GUIStyles supplies coloured texts, among which ForCost chooses by
 * comparing a value with two limits.
 */
#include "game/devtools/PaxelWindow.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "sdk/config/testing/TesterGUI.h"

using namespace engine;

namespace
{

GuiStyle TextOf(const Colour& colour)
{
    GuiStyle style;
    style.SetTextColour(colour);
    return style;
}

} // namespace

PaxelWindowStyle::PaxelWindowStyle()
    : buttonSize{buttonRelativeSize.x * static_cast<float>(Screen::Width()),
                 buttonRelativeSize.y * static_cast<float>(Screen::Height())}
{
}

void PaxelWindow::Describe(TypeBuilder<PaxelWindow>& type)
{
    type.Field("screenRect", &PaxelWindow::screenRect).Field("title", &PaxelWindow::title);
}

void PaxelWindow::OnGui()
{
    if (TesterGUI::IsShown())
    {
        return; // it fills the screen, and would lie half below this window
    }
    Gui::SetDepth(-1); // before all else
    const int id = static_cast<int>(Life().index);
    // The result is stored back, so that a dragged window keeps its new place in the next pass.
    screenRect = Gui::Window(id, screenRect, title, [this] { Draw(); });
}

GuiStyle GUIStyles::WarningText()
{
    return TextOf(Colour::Yellow());
}

GuiStyle GUIStyles::ErrorText()
{
    return TextOf(Colour::Red());
}

GuiStyle GUIStyles::NormalText()
{
    return TextOf(Colour::White());
}

// Both limits are inclusive: with 2 and 4, a value of 2 is green, 4 is yellow and 4.1 is red.
GuiStyle GUIStyles::ForCost(float value, float goodUpTo, float bearableUpTo)
{
    return value <= goodUpTo       ? TextOf(Colour::Green())
           : value <= bearableUpTo ? WarningText()
                                   : ErrorText();
}
