/*
 * Lays a text out in the default font and turns it into a shape within its rectangle. NaturalSize
 * measures without a width limit, while MakeShape breaks the lines at the rectangle's width.
 * Setters end in Touch.
 */
#include "engine/gui/CanvasText.h"

#include "engine/core/TypeBuilder.h"
#include "engine/sprites/Font.h"
#include "engine/sprites/TextShape.h"

namespace engine
{

void CanvasText::Describe(TypeBuilder<CanvasText>& type)
{
    type.Base<CanvasGraphic>()
        .Property("text", &CanvasText::Text, &CanvasText::SetText)
        .Property("size", &CanvasText::Size, &CanvasText::SetSize)
        .Property("align", &CanvasText::Align, &CanvasText::SetAlign);
}

void CanvasText::SetText(std::string newText)
{
    text = std::move(newText);
    Touch();
}

void CanvasText::SetSize(float newSize)
{
    size = newSize;
    Touch();
}

void CanvasText::SetAlign(TextAlign newAlign)
{
    align = newAlign;
    Touch();
}

Vector2 CanvasText::NaturalSize() const
{
    const TextLayout layout = LayOutText(text, Font::Default(), {.size = size});
    return {layout.width, layout.height};
}

SpriteShape CanvasText::MakeShape() const
{
    SpriteShape shape;
    const Rect area = Area();
    // A hair more room, so that a text that got its natural width is not broken.
    const TextLayout layout = LayOutText(
        text, Font::Default(), {.size = size, .maxWidth = area.width + 0.5f, .align = align});
    // Alignment 0 puts none of the spare width on the left, 1 puts half there and 2 all of it.
    const float share = static_cast<float>(align) * 0.5f;
    // Centred in height, measured to the top edge: a text 40 high in an area from 0 to 100 has its
    // top at 70 and its bottom at 30.
    const Vector2 topLeft{area.x + (area.width - layout.width) * share,
                          area.y + (area.height + layout.height) * 0.5f};
    AddText(shape, layout, Font::Default(), size, topLeft,
            {.top = ShownColour(), .bottom = ShownColour()});
    return shape;
}

} // namespace engine
