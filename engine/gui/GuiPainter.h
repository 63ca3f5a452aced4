#pragma once

#include "engine/gui/GuiStyle.h"
#include "engine/render/RenderSystem.h"

#include <memory>
#include <string>

namespace engine
{

struct Pointer;

/// Paints the parts of controls, and lets the player edit texts. All places are pixels from the top
/// left of the screen.
class GuiPainter
{
public:
    GuiPainter();
    ~GuiPainter();

    void BeginFrame(const Pointer& pointer, const Vector2& screenSize);

    /// Everything painted since; it holds until the next frame begins.
    const OverlayDrawing& EndFrame();

    void SetTint(const Colour& newTint) { tint = newTint; }

    void Fill(const Rect& place, const Colour& colour, float rounding = 0.0f);
    void Outline(const Rect& place, const Colour& colour, float thickness, float rounding);
    void Picture(const Rect& place, const Texture& texture, const Colour& colour);

    /// A control's background.
    void Background(const Rect& place, const GuiStyle& style, const GuiLook& look);

    /// What it shows, inside its padding.
    void Content(const Rect& place, const GuiContent& content, const GuiStyle& style,
                 const GuiLook& look);

    /// Nothing is painted outside of the place until the clipping is popped.
    void PushClip(const Rect& place);
    void PopClip();

    /// The part of a place that is not clipped.
    Rect Visible(const Rect& place) const;

    /// The text field that has the keyboard.
    /// @param id a number of its own
    /// @param begins whether it gets the keyboard now
    /// @return whether it keeps it
    bool Edit(int id, const Rect& place, std::string& text, const GuiStyle& style,
              bool hasSeveralLines, bool begins);

private:
    struct Library;

    std::uint32_t Tinted(const Colour& colour) const;

    std::unique_ptr<Library> library;
    Colour tint;
    OverlayDrawing drawing;
};

} // namespace engine
