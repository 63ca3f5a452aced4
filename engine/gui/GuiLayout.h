#pragma once

#include "engine/core/Geometry.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine
{

/// What a control asks of the layout; a width or height above 0 is kept as it is.
struct GuiOptions
{
    float width = 0.0f;
    float height = 0.0f;
    float maxHeight = 0.0f;    ///< 0: as high as it needs
    bool expandWidth = false;  ///< takes what is left of the row
    bool expandHeight = false; ///< takes what is left of the column
};

/// A place for a control, or for a row or column of them. A component's controls are declared twice
/// in each frame: first they are measured, then they are drawn in the places that this works out.
class GuiLayout
{
public:
    enum class Kind
    {
        Control,
        Row,
        Column,
        Separate ///< a column in a place of its own, which takes no room among its neighbours
    };

    explicit GuiLayout(Kind newKind, const GuiOptions& newOptions = {})
        : kind(newKind),
          options(newOptions)
    {
    }

    Kind kind;
    GuiOptions options;

    /// Size that it would like, and how high it is at another width, if that matters.
    Vector2 size;
    std::function<float(float width)> heightAtWidth;

    /// Free pixels around it, and inside it around its children.
    Vector2 margin;
    Vector2 padding;

    /// Scrolled: its children take the height that they need, whatever its own is.
    bool isScrolled = false;
    float barWidth = 0.0f; ///< kept free at its right edge

    /// Where it lies, from the top left of the area around it; y points down.
    Rect place;

    /// How much room the children took.
    Vector2 contentSize;

    GuiLayout& Add(Kind newKind, const GuiOptions& newOptions = {});

    /// Works out all places below this one, which has its own.
    void Arrange();

    /// The children one after the other, as they are declared again; null when there are no more.
    GuiLayout* Next();

private:
    bool IsStretchedAcross() const { return options.expandWidth && options.width <= 0.0f; }
    float WantedWidth();
    float WantedHeight();
    void ArrangeWidths();
    void ArrangeHeights();

    std::vector<std::unique_ptr<GuiLayout>> children;
    std::size_t next = 0;
};

} // namespace engine
