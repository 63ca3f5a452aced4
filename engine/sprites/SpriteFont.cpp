/*
 * Lays out a text and builds its shape from up to three layers of letters. The setters change the
 * text, the font, the style or the paint and then call Touch(). Measure is the common step: the
 * size, the character rectangles and the picture all come from a layout with the same font and
 * style, so they agree with each other. No layout is kept, so each of these calls does the work
 * again.
 */
#include "engine/sprites/SpriteFont.h"

#include "engine/core/TypeBuilder.h"
#include "engine/sprites/Font.h"
#include "engine/sprites/TextShape.h"

namespace engine
{

void SpriteFont::Describe(TypeBuilder<SpriteFont>& type)
{
    // The font goes through OwnFont, which stays null while none is set; Font() would give the
    // default font instead.
    type.Base<SpritePlane>()
        .Property("text", &SpriteFont::Text, &SpriteFont::SetText)
        .Property("font", &SpriteFont::OwnFont, &SpriteFont::SetFont)
        .Property("size", &SpriteFont::Size, &SpriteFont::SetSize)
        .Property("topColour", &SpriteFont::TopColour, &SpriteFont::SetTopColour)
        .Property("bottomColour", &SpriteFont::BottomColour, &SpriteFont::SetBottomColour)
        .Property("outlineWidth", &SpriteFont::OutlineWidth, &SpriteFont::SetOutlineWidth)
        .Property("outlineColour", &SpriteFont::OutlineColour, &SpriteFont::SetOutlineColour)
        .Property("shadowOffset", &SpriteFont::ShadowOffset, &SpriteFont::SetShadowOffset)
        .Property("shadowColour", &SpriteFont::ShadowColour, &SpriteFont::SetShadowColour)
        .Property("isMultiLine", &SpriteFont::IsMultiLine, &SpriteFont::SetMultiLine)
        .Property("maxWidth", &SpriteFont::MaxWidth, &SpriteFont::SetMaxWidth)
        .Property("align", &SpriteFont::Align, &SpriteFont::SetAlign)
        .Property("letterSpacing", &SpriteFont::LetterSpacing, &SpriteFont::SetLetterSpacing)
        .Property("lineSpacing", &SpriteFont::LineSpacing, &SpriteFont::SetLineSpacing);
}

void SpriteFont::SetText(std::string newText)
{
    text = std::move(newText);
    Touch();
}

void SpriteFont::SetFont(Ref<engine::Font> newFont)
{
    font = newFont;
    Touch();
}

void SpriteFont::SetSize(float size)
{
    style.size = size;
    Touch();
}

void SpriteFont::SetTopColour(const Colour& colour)
{
    topColour = colour;
    Touch();
}

void SpriteFont::SetBottomColour(const Colour& colour)
{
    bottomColour = colour;
    Touch();
}

void SpriteFont::SetOutlineWidth(float width)
{
    outlineWidth = width;
    Touch();
}

void SpriteFont::SetOutlineColour(const Colour& colour)
{
    outlineColour = colour;
    Touch();
}

void SpriteFont::SetShadowOffset(const Vector2& offset)
{
    shadowOffset = offset;
    Touch();
}

void SpriteFont::SetShadowColour(const Colour& colour)
{
    shadowColour = colour;
    Touch();
}

void SpriteFont::SetMultiLine(bool multiLine)
{
    style.isMultiLine = multiLine;
    Touch();
}

void SpriteFont::SetMaxWidth(float width)
{
    style.maxWidth = width;
    Touch();
}

void SpriteFont::SetAlign(TextAlign align)
{
    style.align = align;
    Touch();
}

void SpriteFont::SetLetterSpacing(float spacing)
{
    style.letterSpacing = spacing;
    Touch();
}

void SpriteFont::SetLineSpacing(float spacing)
{
    style.lineSpacing = spacing;
    Touch();
}

engine::Font& SpriteFont::Font() const
{
    // Before :: the compiler looks only for types and namespaces, so this Font is the class and
    // not the method around it.
    return font != nullptr ? *font : Font::Default();
}

TextLayout SpriteFont::Measure(std::string_view otherText) const
{
    return LayOutText(otherText, Font(), style);
}

// The list is as long as the text in bytes, and the layout's positions are used as indexes into
// it. Bytes for which the layout has no letter keep an empty rectangle: if a letter of one byte is
// followed by one of two bytes, entries 0 and 1 are filled and entry 2 stays empty.
std::vector<Rect> SpriteFont::CharacterRects() const
{
    std::vector<Rect> rects(text.size());
    const TextLayout layout = Measure(text);
    for (const TextLayout::Place& letter : layout.letters)
    {
        rects[letter.position] = {letter.x, letter.y, letter.width, layout.lineHeight};
    }
    return rects;
}

Vector2 SpriteFont::PictureSize() const
{
    const TextLayout layout = Measure(text);
    return {layout.width, layout.height};
}

SpriteShape SpriteFont::MakePicture() const
{
    const TextLayout layout = Measure(text);
    SpriteShape shape;
    // Every layer uses the same layout and origin, so the letters lie exactly over each other,
    // apart from the offset of the shadow.
    const auto paint = [&](const TextPaint& letters) {
        AddText(shape, layout, Font(), style.size, {0.0f, layout.height}, letters);
    };
    // The layers are added from back to front: shadow, outline, letters. Another order would put
    // the outline or the shadow over the text.
    if (shadowOffset != Vector2())
    {
        // The shadow gets the outline's width too, so that it matches the outlined letters and not
        // just the thinner ones inside. One colour given twice means no change from top to bottom.
        paint({shadowColour, shadowColour, outlineWidth, shadowOffset});
    }
    if (HasOutline())
    {
        paint({outlineColour, outlineColour, outlineWidth, {}});
    }
    // The letters themselves are painted in any case, with width 0, so that they cover the inner
    // part of the outline.
    paint({topColour, bottomColour, 0.0f, {}});
    return shape;
}

} // namespace engine
