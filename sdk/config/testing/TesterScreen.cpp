/*
 * Does the work common to the tester screens on each GUI pass: it skips hidden ones, renews the
 * styles when the screen's size has changed, and then lets the derived class draw.
 */
#include "sdk/config/testing/TesterScreen.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "sdk/config/PMUtils.h"

using namespace engine;

void TesterScreen::Describe(TypeBuilder<TesterScreen>&) {}

void TesterScreen::OnGui()
{
    if (!isShown)
    {
        return;
    }
    const Vector2 size{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    if (size != screenSize)
    {
        screenSize = size;
        PrepareStyles();
    }
    Gui::SetDepth(1); // behind the overlay's buttons

    // Bars wide enough for a finger.
    GuiStyle& bar = GuiSkin::Current().verticalScrollbar;
    // The bar is a reference into the current skin, which other GUI code uses too, so the usual
    // style is copied here and put back after Draw.
    const GuiStyle usualBar = bar;
    bar = PMUtils::CreateVerticalScrollbarStyle(0.03f);
    Draw();
    bar = usualBar;
}

void TesterScreen::PrepareStyles()
{
    const GuiSkin& skin = GuiSkin::Current();
    labelStyle = PMUtils::CreateStyle(skin.label, Colour::White(), GuiAlign::MiddleLeft);
    buttonStyle = PMUtils::CreateStyle(skin.button);
    fieldStyle = PMUtils::CreateStyle(skin.textField);
    backgroundStyle = PMUtils::CreateBackgroundBoxStyle(Colour{0, 0.35f, 0.38f}, 0.95f);
}
