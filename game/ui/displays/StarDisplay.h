/*
 * Declares a display of a required star count and an optional title, with the state its methods
 * share: the recorded colours, both numbers and the opacity. Setters store their value and then
 * redraw, and repainting goes through PaintFonts.
 */
#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"

#include <string>

namespace engine
{
class SpriteFont;
}

/// A title with the stars gained and those there are: "12/30".
class StarDisplay final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StarDisplay>& type);

    std::string Title() const;

    /// Names the object as well.
    void SetTitle(const std::string& title);

    int StarCount() const { return starCount; }
    void SetStarCount(int count);
    int StarMax() const { return starMax; }
    void SetStarMax(int max);

    float Opacity() const { return opacity; }
    void SetOpacity(float value);
    void ApplyOpacity() { PaintFonts(opacity); }
    // Leaves the stored opacity alone, so a later ApplyOpacity brings the fade back.
    void ResetColor() { PaintFonts(1.0f); }
    // Works on a copy; the caller's colour stays as it was.
    static engine::Colour SetOpacityPercentage(engine::Colour colour, float opacity);

    void OnCreate() override;

    engine::Ref<engine::SpriteFont> titleFont; ///< may be absent
    engine::Ref<engine::SpriteFont> starCountFont;

private:
    struct FontColours
    {
        engine::Colour bottom;
        engine::Colour top;
    };

    static FontColours ColoursOf(const engine::SpriteFont& font);
    static void Paint(engine::SpriteFont& font, const FontColours& colours, float opacity);
    void PaintFonts(float shownOpacity);
    void WriteStars();

    // Filled in OnCreate; untouched when there is no title font.
    FontColours defaultTitleColors;
    FontColours defaultCountColors;
    int starCount = 0;
    int starMax = 0;
    // Kept from 0 to 1 by the clamp in SetOpacity.
    float opacity = 1.0f;
};
