/*
 * Sizes are gathered from the inside out and places are given from the outside in. PreferredSize
 * asks a nested group for its ContentSize, which in turn asks the children of that group. Arrange
 * may first fit the group's own rectangle to this size, then puts the direct children into it as a
 * line or a grid. Since a group reads its own rectangle, which an outer group may have set, outer
 * groups have to be arranged before inner ones.
 */
#include "engine/gui/LayoutGroup.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasGraphic.h"
#include "engine/gui/RectTransform.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace engine
{

void LayoutElement::Describe(TypeBuilder<LayoutElement>& type)
{
    type.Field("minWidth", &LayoutElement::minWidth)
        .Field("minHeight", &LayoutElement::minHeight)
        .Field("preferredWidth", &LayoutElement::preferredWidth)
        .Field("preferredHeight", &LayoutElement::preferredHeight)
        .Field("flexibleWidth", &LayoutElement::flexibleWidth)
        .Field("flexibleHeight", &LayoutElement::flexibleHeight)
        .Field("isLeftAlone", &LayoutElement::isLeftAlone);
}

// A free function, because an enum cannot have a member for it.
void Describe(TypeBuilder<LayoutDirection>& type)
{
    type.Value("Row", LayoutDirection::Row)
        .Value("Column", LayoutDirection::Column)
        .Value("Grid", LayoutDirection::Grid);
}

// The methods below use the RectTransform without checking for null, so they depend on the need
// stated here.
void LayoutGroup::Describe(TypeBuilder<LayoutGroup>& type)
{
    type.Field("direction", &LayoutGroup::direction)
        .Field("spacing", &LayoutGroup::spacing)
        .Field("padding", &LayoutGroup::padding)
        .Field("cellSize", &LayoutGroup::cellSize)
        .Field("columnCount", &LayoutGroup::columnCount)
        .Field("isCentred", &LayoutGroup::isCentred)
        .Field("stretchesAcross", &LayoutGroup::stretchesAcross)
        .Field("fitsContent", &LayoutGroup::fitsContent)
        .Needs<RectTransform>();
}

// A group goes before a graphic, so a panel with both is sized by its children and not by its
// picture. With neither, the size field of the rectangle counts.
Vector2 LayoutGroup::PreferredSize(const RectTransform& rect)
{
    const Ref<LayoutGroup> group = rect.GetComponent<LayoutGroup>();
    const Ref<CanvasGraphic> graphic = rect.GetComponent<CanvasGraphic>();
    Vector2 size = group != nullptr     ? group->ContentSize()
                   : graphic != nullptr ? graphic->NaturalSize()
                                        : rect.size;
    if (const Ref<LayoutElement> element = rect.GetComponent<LayoutElement>())
    {
        // A preferred length replaces the natural one only if it is above 0, and the minimum is
        // applied last: natural 80, preferred 50 and minimum 60 give 60.
        size.x = element->preferredWidth > 0.0f ? element->preferredWidth : size.x;
        size.y = element->preferredHeight > 0.0f ? element->preferredHeight : size.y;
        size = {std::max(size.x, element->minWidth), std::max(size.y, element->minHeight)};
    }
    return size;
}

bool LayoutGroup::IsLeftAlone(const RectTransform& rect)
{
    const Ref<LayoutElement> element = rect.GetComponent<LayoutElement>();
    return element != nullptr && element->isLeftAlone;
}

// Both measuring and placing take their children from here, so that what is left out takes up no
// room either: inactive objects, those without a RectTransform and those left alone.
std::vector<Ref<RectTransform>> LayoutGroup::ArrangedChildren() const
{
    std::vector<Ref<RectTransform>> children;
    for (engine::Transform* child : Transform().Children())
    {
        const Ref<RectTransform> rect = child->GetComponent<RectTransform>();
        if (rect != nullptr && child->Object().IsActive() && !IsLeftAlone(*rect))
        {
            children.push_back(rect);
        }
    }
    return children;
}

int LayoutGroup::Columns(float width) const
{
    // One spacing is added because n cells have only n - 1 gaps. With cells of 100, spacing 10 and
    // padding 5, a width of 330 gives 330 / 110 = 3 columns, and 329 gives 2.
    const float room = width - 2.0f * padding.x + spacing.x;
    // At least 1, so that empty cells do not lead to a division by zero.
    const float pitch = std::max(cellSize.x + spacing.x, 1.0f);
    // At least one column, as ArrangeGrid divides by the result.
    return columnCount > 0 ? columnCount : std::max(static_cast<int>(room / pitch), 1);
}

Vector2 LayoutGroup::ContentSize() const
{
    const std::vector<Ref<RectTransform>> children = ArrangedChildren();
    const int count = static_cast<int>(children.size());
    Vector2 size;
    if (direction == LayoutDirection::Grid)
    {
        // A grid asks for no more columns than it has children. How many fit depends on its
        // present width, so the height it needs can change with that width.
        const int columns = std::min(Columns(GetComponent<RectTransform>()->Width()), count);
        // Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows.
        const int rows = columns > 0 ? (count + columns - 1) / columns : 0;
        size = {static_cast<float>(columns) * (cellSize.x + spacing.x) - spacing.x,
                static_cast<float>(rows) * (cellSize.y + spacing.y) - spacing.y};
    }
    else
    {
        const bool isRow = direction == LayoutDirection::Row;
        for (const Ref<RectTransform>& child : children)
        {
            const Vector2 wanted = PreferredSize(*child);
            // Along the line lengths add up, across it the largest counts. Each child brings a
            // spacing, and the one too many is taken off after the loop.
            size.x = isRow ? size.x + wanted.x + spacing.x : std::max(size.x, wanted.x);
            size.y = isRow ? std::max(size.y, wanted.y) : size.y + wanted.y + spacing.y;
        }
        (isRow ? size.x : size.y) -= isRow ? spacing.x : spacing.y;
    }
    // Without children the spacing taken off would leave a negative size; this way just the
    // padding remains.
    return Vector2{std::max(size.x, 0.0f), std::max(size.y, 0.0f)} + padding * 2.0f;
}

void LayoutGroup::Arrange()
{
    const std::vector<Ref<RectTransform>> children = ArrangedChildren();
    if (fitsContent)
    {
        RectTransform& own = *GetComponent<RectTransform>();
        const Vector2 needed = ContentSize();
        // Only one side is fitted: the width of a row, the height of a column or grid.
        float& length = direction == LayoutDirection::Row ? own.size.x : own.size.y;
        length = direction == LayoutDirection::Row ? needed.x : needed.y;
        // Changing the size field alone does not alter Rect(), which the placing below reads, so
        // the rectangle is worked out again first. This needs a parent object that has a
        // RectTransform.
        own.Follow(own.Transform().Parent()->GetComponent<RectTransform>()->Rect());
    }
    if (direction == LayoutDirection::Grid)
    {
        ArrangeGrid(children);
    }
    else
    {
        ArrangeLine(children);
    }
}

void LayoutGroup::ArrangeLine(const std::vector<Ref<RectTransform>>& children)
{
    const Rect own = GetComponent<RectTransform>()->Rect();
    const bool isRow = direction == LayoutDirection::Row;
    // Only the LayoutElement's value along the line matters; a child without one does not grow.
    const auto flexibility = [isRow](const RectTransform& child) {
        const Ref<LayoutElement> element = child.GetComponent<LayoutElement>();
        return element == nullptr ? 0.0f : isRow ? element->flexibleWidth : element->flexibleHeight;
    };
    float flexible = 0.0f;
    for (const Ref<RectTransform>& child : children)
    {
        flexible += flexibility(*child);
    }
    const Vector2 needed = ContentSize();
    // Never negative: where room is short, children keep their wanted lengths and run over the end
    // instead of shrinking.
    const float free = std::max(isRow ? own.width - needed.x : own.height - needed.y, 0.0f);

    // Across the line a child fills it, or stands in its middle or at its beginning.
    const float acrossPadding = isRow ? padding.y : padding.x;
    const float acrossRoom = (isRow ? own.height : own.width) - 2.0f * acrossPadding;
    // Centring along the line applies only if no child is flexible, since flexible ones use up the
    // free room themselves.
    float along =
        (isRow ? padding.x : padding.y) + (isCentred && flexible == 0.0f ? free * 0.5f : 0.0f);
    for (const Ref<RectTransform>& child : children)
    {
        const Vector2 wanted = PreferredSize(*child);
        // Free room is split in proportion: 90 units among flexibilities 1 and 2 add 30 and 60. A
        // sum of 0 must not be divided by.
        const float share = flexible > 0.0f ? free * flexibility(*child) / flexible : 0.0f;
        const float length = (isRow ? wanted.x : wanted.y) + share;
        const float breadth = stretchesAcross ? acrossRoom : (isRow ? wanted.y : wanted.x);
        // A stretched child is as broad as the room, so centring moves it by 0.
        const float across = acrossPadding + (isCentred ? (acrossRoom - breadth) * 0.5f : 0.0f);
        child->Put(own, isRow ? Rect{along, across, length, breadth}
                              : Rect{across, along, breadth, length});
        along += length + (isRow ? spacing.x : spacing.y);
    }
}

void LayoutGroup::ArrangeGrid(const std::vector<Ref<RectTransform>>& children)
{
    const Rect own = GetComponent<RectTransform>()->Rect();
    const int columns = Columns(own.width);
    const float used = static_cast<float>(columns) * (cellSize.x + spacing.x) - spacing.x;
    // Centring goes by the full set of columns, not by the children present: three cells of 100
    // with spacing 10 use 320, so a width of 400 leaves 40 on the left. A last row that is not
    // full still begins at that edge.
    const float left = isCentred ? (own.width - used) * 0.5f : padding.x;
    for (std::size_t index = 0; index < children.size(); ++index)
    {
        const int number = static_cast<int>(index);
        // Cells fill row by row: with 3 columns, index 7 lands in column 1 of row 2, both counted
        // from 0.
        children[index]->Put(
            own, {left + static_cast<float>(number % columns) * (cellSize.x + spacing.x),
                  padding.y + static_cast<float>(number / columns) * (cellSize.y + spacing.y),
                  cellSize.x, cellSize.y});
    }
}

} // namespace engine
