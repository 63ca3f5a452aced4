#pragma once

#include "engine/sprites/SpritePlane.h"
#include "engine/sprites/TextLayout.h"

#include <string>

namespace engine
{

class Font;

/// Shows a text in the world or the interface. Its colour may change from the top of a line to the
/// bottom; around the letters there may be an outline, and behind them a shadow.
class SpriteFont final : public SpritePlane
{
public:
    const std::string& Text() const { return text; }
    void SetText(std::string newText);

    /// The font; the interface's own unless another one is set.
    engine::Font& Font() const;
    void SetFont(Ref<engine::Font> newFont);

    /// Size of the letters, pixels.
    float Size() const { return style.size; }
    void SetSize(float size);

    const Colour& TopColour() const { return topColour; }
    const Colour& BottomColour() const { return bottomColour; }
    void SetTopColour(const Colour& colour);
    void SetBottomColour(const Colour& colour);

    /// Width of the outline in pixels; 0: none. It reaches an eighth of the letters' size at most.
    float OutlineWidth() const { return outlineWidth; }
    void SetOutlineWidth(float width);
    bool HasOutline() const { return outlineWidth > 0.0f; }
    const Colour& OutlineColour() const { return outlineColour; }
    void SetOutlineColour(const Colour& colour);

    /// How far the shadow lies from the letters, pixels; none while both are 0.
    const Vector2& ShadowOffset() const { return shadowOffset; }
    void SetShadowOffset(const Vector2& offset);
    const Colour& ShadowColour() const { return shadowColour; }
    void SetShadowColour(const Colour& colour);

    /// Off: line breaks in the text count as blanks.
    bool IsMultiLine() const { return style.isMultiLine; }
    void SetMultiLine(bool multiLine);

    /// Longer lines are broken between words; pixels, 0: never.
    float MaxWidth() const { return style.maxWidth; }
    void SetMaxWidth(float width);

    TextAlign Align() const { return style.align; }
    void SetAlign(TextAlign align);

    /// Added between letters and between lines, pixels.
    float LetterSpacing() const { return style.letterSpacing; }
    float LineSpacing() const { return style.lineSpacing; }
    void SetLetterSpacing(float spacing);
    void SetLineSpacing(float spacing);

    /// Size of the text in the object's space: a tenth of its pixels, times the scale.
    float BoundingWidth() const { return LocalBounds().size.x; }
    float BoundingHeight() const { return LocalBounds().size.y; }

    int LineCount() const { return Measure(text).lineCount; }

    /// A rectangle for every byte of the text, so that places in it can be used as they are;
    /// pixels. In a character of several bytes only the first has a width.
    std::vector<Rect> CharacterRects() const;

    /// What another text would take with these settings, pixels; nothing is changed or drawn.
    TextLayout Measure(std::string_view otherText) const;

    static void Describe(TypeBuilder<SpriteFont>& type);

protected:
    Vector2 PictureSize() const override;
    SpriteShape MakePicture() const override;

private:
    Ref<engine::Font> OwnFont() const { return font; }

    std::string text;
    Ref<engine::Font> font;
    TextStyle style{.align = TextAlign::Centre};
    Colour topColour;
    Colour bottomColour;
    float outlineWidth = 0.0f;
    Colour outlineColour{0.12f, 0.2f, 0.28f, 1.0f};
    Vector2 shadowOffset;
    Colour shadowColour{0.0f, 0.0f, 0.0f, 0.35f};
};

} // namespace engine
