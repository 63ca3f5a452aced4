#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine
{

template <class T>
class TypeBuilder;

class RectTransform;

/// What an object asks of the group that arranges it, canvas units.
class LayoutElement final : public Component
{
public:
    float minWidth = 0.0f;
    float minHeight = 0.0f;
    float preferredWidth = 0.0f; ///< 0: that of its content
    float preferredHeight = 0.0f;

    /// Its share of the room that is left over in a row or column; 0: none.
    float flexibleWidth = 0.0f;
    float flexibleHeight = 0.0f;

    /// Keeps the place that its RectTransform says.
    bool isLeftAlone = false;

    static void Describe(TypeBuilder<LayoutElement>& type);
};

enum class LayoutDirection
{
    Row,
    Column,
    Grid
};
void Describe(TypeBuilder<LayoutDirection>& type);

/// Arranges the children of its object from the upper left on: side by side, one below the other,
/// or in the cells of a grid.
class LayoutGroup final : public Component
{
public:
    LayoutDirection direction = LayoutDirection::Column;
    Vector2 spacing;                  ///< between children
    Vector2 padding;                  ///< to its own edges
    Vector2 cellSize{100.0f, 100.0f}; ///< of a grid
    int columnCount = 0;              ///< of a grid; 0: as many as fit
    bool isCentred = false;           ///< puts free room on both sides
    bool stretchesAcross = true;      ///< children are as high as the row, or as wide as the column

    /// Makes its own rectangle as high, or as wide for a row, as its children need.
    bool fitsContent = false;

    /// Places the children in the rectangle as it is now.
    void Arrange();

    /// The size that the children need, with the padding.
    Vector2 ContentSize() const;

    /// The size that a rectangle would like: from its LayoutElement, its group or what it shows.
    static Vector2 PreferredSize(const RectTransform& rect);

    static bool IsLeftAlone(const RectTransform& rect);

    static void Describe(TypeBuilder<LayoutGroup>& type);

private:
    std::vector<Ref<RectTransform>> ArrangedChildren() const;
    int Columns(float width) const;
    void ArrangeLine(const std::vector<Ref<RectTransform>>& children);
    void ArrangeGrid(const std::vector<Ref<RectTransform>>& children);
};

} // namespace engine
