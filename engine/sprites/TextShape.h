#pragma once

#include "engine/core/Colour.h"
#include "engine/sprites/SpriteShape.h"
#include "engine/sprites/TextLayout.h"

namespace engine
{

/// How the letters of a text are painted. A line's colour runs from top to bottom.
struct TextPaint
{
    Colour top;
    Colour bottom;
    float spread = 0.0f; ///< how much fatter than the font draws them, in the text's own measure
    Vector2 offset;      ///< moves them, as for a shadow
};

/// Adds the letters of a laid-out text to a shape.
void AddText(SpriteShape& shape, const TextLayout& layout, Font& font, float size,
             const Vector2& topLeft, const TextPaint& paint);

} // namespace engine
