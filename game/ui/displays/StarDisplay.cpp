/*
 * Writes a title and a star count into two fonts and fades them together. Creation records the
 * colours the fonts start with, and each repaint works from those and not from the colours shown,
 * so repeated fades do not add up. The count and the maximum are stored separately, and setting
 * either rewrites the whole text.
 */
#include "game/ui/displays/StarDisplay.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"

void StarDisplay::Describe(engine::TypeBuilder<StarDisplay>& type)
{
    type.Field("titleFont", &StarDisplay::titleFont)
        .Field("starCountFont", &StarDisplay::starCountFont);
}

void StarDisplay::OnCreate()
{
    // Has to run before the first repaint, which would otherwise use empty colours. The count font
    // is required; the title font is not.
    defaultCountColors = ColoursOf(*starCountFont);
    if (titleFont != nullptr)
    {
        defaultTitleColors = ColoursOf(*titleFont);
    }
}

StarDisplay::FontColours StarDisplay::ColoursOf(const engine::SpriteFont& font)
{
    return {font.BottomColour(), font.TopColour()};
}

std::string StarDisplay::Title() const
{
    return titleFont != nullptr ? titleFont->Text() : "";
}

void StarDisplay::SetTitle(const std::string& title)
{
    if (titleFont == nullptr)
    {
        return;
    }
    titleFont->SetText(title);
    // An empty title clears the text but leaves the object its last name.
    if (!title.empty())
    {
        Object().SetName(title);
    }
}

void StarDisplay::SetStarCount(int count)
{
    starCount = count;
    WriteStars();
}

void StarDisplay::SetStarMax(int max)
{
    starMax = max;
    WriteStars();
}

void StarDisplay::WriteStars()
{
    starCountFont->SetText(std::to_string(starCount) + "/" + std::to_string(starMax));
}

void StarDisplay::SetOpacity(float value)
{
    opacity = engine::Clamp01(value);
    ApplyOpacity();
}

engine::Colour StarDisplay::SetOpacityPercentage(engine::Colour colour, float opacity)
{
    // Scales the colour's own alpha: 0.8 at an opacity of 0.5 becomes 0.4.
    colour.a *= opacity;
    return colour;
}

void StarDisplay::Paint(engine::SpriteFont& font, const FontColours& colours, float opacity)
{
    font.SetBottomColour(SetOpacityPercentage(colours.bottom, opacity));
    font.SetTopColour(SetOpacityPercentage(colours.top, opacity));
}

void StarDisplay::PaintFonts(float shownOpacity)
{
    Paint(*starCountFont, defaultCountColors, shownOpacity);
    if (titleFont != nullptr)
    {
        Paint(*titleFont, defaultTitleColors, shownOpacity);
    }
}
