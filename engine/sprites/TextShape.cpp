/*
 * Turns a finished layout into pieces of a shape, one for each visible letter. The font draws a
 * letter on demand; its box, in units of the letter size, is scaled and moved to the pen's place.
 */
#include "engine/sprites/TextShape.h"

#include "engine/render/Texture.h"
#include "engine/sprites/Font.h"

namespace engine
{

void AddText(SpriteShape& shape, const TextLayout& layout, Font& font, float size,
             const Vector2& topLeft, const TextPaint& paint)
{
    // The opacity at which ink begins falls with the distance from the font's own outline.
    const float spread = std::min(paint.spread / size, Font::reach * 0.9f);
    const float edge = Font::outlineOpacity - spread * Font::opacitySlope;

    const float lineSize = font.Ascent() + font.Descent();
    for (const TextLayout::Place& place : layout.letters)
    {
        const Letter& letter = font.Draw(place.character);
        // Blanks without a picture and line breaks without a width add no piece.
        if (letter.picture.texture == nullptr || place.width == 0.0f)
        {
            continue;
        }
        const Rect box{topLeft.x + paint.offset.x + place.x + letter.box.x * size,
                       topLeft.y + paint.offset.y + place.y + letter.box.y * size,
                       letter.box.width * size, letter.box.height * size};

        const auto colourAt = [&](float y) {
            // The share is 0 at the descent and 1 at the ascent, so the gradient spans the line
            // and not each letter.
            return Lerp(paint.bottom, paint.top, (y + font.Descent()) / lineSize);
        };
        shape.Add(box, letter.picture, colourAt(letter.box.y),
                  colourAt(letter.box.y + letter.box.height), {edge, 0.0f});
    }
}

} // namespace engine
