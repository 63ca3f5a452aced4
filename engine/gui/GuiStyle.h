#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

#include <string>

namespace engine
{

class Texture;

/// Where a text or picture lies in its control.
enum class GuiAlign
{
    UpperLeft,
    UpperCentre,
    UpperRight,
    MiddleLeft,
    MiddleCentre,
    MiddleRight,
    LowerLeft,
    LowerCentre,
    LowerRight
};

/// What a control shows: a text, a picture or both, and a hint while the pointer rests on it.
struct GuiContent
{
    GuiContent() = default;
    GuiContent(std::string newText, std::string newTooltip = {})
        : text(std::move(newText)),
          tooltip(std::move(newTooltip))
    {
    }
    GuiContent(const char* newText) : text(newText) {}
    GuiContent(Ref<Texture> newPicture) : picture(newPicture) {}

    std::string text;
    std::string tooltip;
    Ref<Texture> picture;
};

/// Colours of a control in one of its states.
struct GuiLook
{
    Colour textColour;
    Colour fill = Colour::Clear();
};

/// How a kind of control looks. A new one is plain white text without a background.
struct GuiStyle
{
    int fontSize = 0; ///< pixels; 0: that of the skin
    bool hasWordWrap = false;
    bool hasRichText = true; ///< <b>…</b> and <color=#ff8800>…</color> in a text count
    GuiAlign alignment = GuiAlign::UpperLeft;

    float fixedWidth = 0.0f; ///< 0: free
    float fixedHeight = 0.0f;
    bool stretchWidth = false;
    bool stretchHeight = false;
    Vector2 padding;       ///< between edge and text, pixels
    Vector2 margin;        ///< to neighbours in a layout, pixels
    float rounding = 0.0f; ///< radius of the fill's corners, pixels

    GuiLook normal;
    GuiLook hovered; ///< the pointer is on it
    GuiLook pressed;
    GuiLook onNormal; ///< of a toggle that is on

    /// Gives all states the same text colour.
    void SetTextColour(const Colour& colour);

    /// How large a content is with its padding, on one line where word wrap is off.
    Vector2 Size(const GuiContent& content) const;

    /// How high a content is at this width, with its padding.
    float Height(const GuiContent& content, float width) const;
};

/// The styles that controls have unless they are given others.
struct GuiSkin
{
    GuiSkin();

    /// The skin in use, which may be changed.
    static GuiSkin& Current();

    int fontSize = 20; ///< pixels
    GuiStyle label;
    GuiStyle button;
    GuiStyle toggle;
    GuiStyle textField;
    GuiStyle textArea;
    GuiStyle box;
    GuiStyle window;
    GuiStyle verticalScrollbar;      ///< fixedWidth is how wide it is
    GuiStyle verticalScrollbarThumb; ///< fixedHeight above 0: it is always that high
};

} // namespace engine
