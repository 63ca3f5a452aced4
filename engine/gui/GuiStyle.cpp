/*
 * Works out how much room a content needs in a style, and sets up the default look of the
 * controls. Size and Height lay the text out with the same parser and style that the painter uses,
 * so that measuring and drawing agree. The skin is one shared object that is created at first use
 * and can be changed afterwards.
 */
#include "engine/gui/GuiStyle.h"

#include "engine/gui/GuiText.h"
#include "engine/render/Texture.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr Colour ink{0.11f, 0.19f, 0.26f, 0.92f};
constexpr Colour slate{0.30f, 0.42f, 0.53f, 1.0f};
constexpr Colour teal{0.21f, 0.65f, 0.63f, 1.0f};
constexpr Colour brightTeal{0.28f, 0.74f, 0.72f, 1.0f};
constexpr Colour darkTeal{0.15f, 0.50f, 0.49f, 1.0f};
constexpr Colour paper{1.0f, 1.0f, 1.0f, 0.14f};

// The switched-on look takes the colour of the pressed one, so a control that is on looks as if it
// were held down.
void Fill(GuiStyle& style, const Colour& normal, const Colour& hovered, const Colour& pressed)
{
    style.normal.fill = normal;
    style.hovered.fill = hovered;
    style.pressed.fill = pressed;
    style.onNormal.fill = pressed;
}

} // namespace

void GuiStyle::SetTextColour(const Colour& colour)
{
    for (GuiLook* look : {&normal, &hovered, &pressed, &onNormal})
    {
        look->textColour = colour;
    }
}

Vector2 GuiStyle::Size(const GuiContent& content) const
{
    const TextLayout layout = GuiText::Parse(content.text, hasRichText).LayOut(*this, 0.0f);
    Vector2 size{layout.width, layout.height};
    if (content.picture != nullptr)
    {
        const Vector2 picture{static_cast<float>(content.picture->Width()),
                              static_cast<float>(content.picture->Height())};
        // A picture stands beside the text: the widths add up and the greater height counts. A
        // text of 50 by 20 with a picture of 32 by 32 gives 82 by 32, and with the button's
        // padding, after rounding, 111 by 46.
        size = content.text.empty() ? picture
                                    : Vector2{size.x + picture.x, std::max(size.y, picture.y)};
    }
    size += padding * 2.0f;
    // Rounded up, so that a text that is given what it asked for is not broken.
    return {fixedWidth > 0.0f ? fixedWidth : std::ceil(size.x) + 1.0f,
            fixedHeight > 0.0f ? fixedHeight : std::ceil(size.y)};
}

float GuiStyle::Height(const GuiContent& content, float width) const
{
    // In these cases the width has no influence on the height.
    if (fixedHeight > 0.0f || !hasWordWrap)
    {
        return Size(content).y;
    }
    // Takes off the padding on both sides, as the painter does, so that lines break at the same
    // letters.
    const TextLayout layout =
        GuiText::Parse(content.text, hasRichText).LayOut(*this, width - padding.x * 2.0f);
    return std::ceil(layout.height + padding.y * 2.0f);
}

GuiSkin& GuiSkin::Current()
{
    // Never deleted, so it can still be used while other static objects are destroyed.
    static auto* skin = new GuiSkin;
    return *skin;
}

GuiSkin::GuiSkin()
{
    label.padding = {4.0f, 2.0f};
    label.margin = {4.0f, 2.0f};

    button.alignment = GuiAlign::MiddleCentre;
    button.padding = {14.0f, 7.0f};
    button.margin = {4.0f, 4.0f};
    button.rounding = 10.0f;
    button.stretchWidth = true;
    Fill(button, teal, brightTeal, darkTeal);

    toggle.alignment = GuiAlign::MiddleLeft;
    toggle.padding = {6.0f, 4.0f};
    toggle.margin = {4.0f, 2.0f};

    textField.alignment = GuiAlign::MiddleLeft;
    textField.padding = {10.0f, 6.0f};
    textField.margin = {4.0f, 4.0f};
    textField.rounding = 8.0f;
    textField.stretchWidth = true;
    // The same colour three times: the field does not change under the pointer.
    Fill(textField, slate, slate, slate);
    textField.hasRichText = false;
    // Copies what has been set so far, so this must follow the settings of the text field. Later
    // changes to one do not reach the other.
    textArea = textField;
    textArea.alignment = GuiAlign::UpperLeft;
    textArea.hasWordWrap = true;

    box.alignment = GuiAlign::UpperCentre;
    box.padding = {10.0f, 8.0f};
    box.margin = {4.0f, 4.0f};
    box.rounding = 14.0f;
    Fill(box, ink, ink, ink);
    window = box;

    verticalScrollbar.fixedWidth = 16.0f;
    verticalScrollbar.rounding = 8.0f;
    Fill(verticalScrollbar, paper, paper, paper);
    verticalScrollbarThumb.rounding = 8.0f;
    Fill(verticalScrollbarThumb, teal, brightTeal, darkTeal);
}

} // namespace engine
