/*
 * Works out sizes and places for a tree of rows, columns and controls. Wanted sizes are gathered
 * from the children upwards, then places are handed down from the parents, first for widths and
 * then for heights. Places count from the parent's corner. The root's own place has to be set
 * before Arrange, which only reads it.
 */
#include "engine/gui/GuiLayout.h"

#include <algorithm>

namespace engine
{

GuiLayout& GuiLayout::Add(Kind newKind, const GuiOptions& newOptions)
{
    // The tree owns the child on the heap, so the reference stays valid when more children are
    // added.
    return *children.emplace_back(std::make_unique<GuiLayout>(newKind, newOptions));
}

GuiLayout* GuiLayout::Next()
{
    // Children come back in the order in which they were added, then null. Whoever reads the tree
    // has to ask in that same order.
    return next < children.size() ? children[next++].get() : nullptr;
}

void GuiLayout::Arrange()
{
    WantedWidth();
    ArrangeWidths();
    // Heights must wait for the final widths, because a control's height may depend on its width.
    WantedHeight();
    ArrangeHeights();
}

float GuiLayout::WantedWidth()
{
    if (kind != Kind::Control)
    {
        float sum = 0.0f;
        float widest = 0.0f;
        for (const std::unique_ptr<GuiLayout>& child : children)
        {
            const float width = child->WantedWidth() + 2.0f * child->margin.x;
            // Separate children are measured for their own sake but take no room here.
            if (child->kind != Kind::Separate)
            {
                sum += width;
                widest = std::max(widest, width);
                options.expandWidth |= child->IsStretchedAcross();
            }
        }
        // Children of 100 and 60 with margins of 4 and a padding of 10 want 108 + 68 + 20 = 196 in
        // a row, but 108 + 20 = 128 in a column.
        size.x = (kind == Kind::Row ? sum : widest) + 2.0f * padding.x + barWidth;
    }
    if (options.width > 0.0f)
    {
        size.x = options.width;
    }
    return size.x;
}

void GuiLayout::ArrangeWidths()
{
    const float room = place.width - 2.0f * padding.x - barWidth;

    // In a row, those that may stretch share what is left; when there is too little, all that have
    // no fixed width give up the same share of theirs.
    float free = room;
    float flexible = 0.0f;
    float stretched = 0.0f;
    for (const std::unique_ptr<GuiLayout>& child : children)
    {
        if (child->kind != Kind::Separate)
        {
            free -= child->size.x + 2.0f * child->margin.x;
            flexible += child->options.width > 0.0f ? 0.0f : child->size.x;
            stretched += child->IsStretchedAcross() ? 1.0f : 0.0f;
        }
    }
    // With a room of 300, a fixed child of 100 and two others of 150, 100 are missing from 300
    // flexible ones, so both shrink by a third to 100. If all are fixed, the row runs over.
    const float shrink =
        free < 0.0f && flexible > 0.0f ? std::max(0.0f, 1.0f + free / flexible) : 1.0f;

    float x = padding.x;
    float widest = 0.0f;
    for (const std::unique_ptr<GuiLayout>& child : children)
    {
        if (child->kind == Kind::Separate)
        {
            child->ArrangeWidths();
            continue;
        }
        const bool isFixed = child->options.width > 0.0f;
        const float available = std::max(room - 2.0f * child->margin.x, 0.0f);
        float width = child->size.x;
        if (kind == Kind::Row)
        {
            width *= isFixed ? 1.0f : shrink;
            // A stretched child has counted itself above, so the divisor is at least 1.
            width += child->IsStretchedAcross() && free > 0.0f ? free / stretched : 0.0f;
        }
        else if (!isFixed)
        {
            width = child->IsStretchedAcross() ? available : std::min(width, available);
        }
        child->place.x = x + child->margin.x;
        child->place.width = width;
        // The child's width has to be set first, as its own children are fitted into it.
        child->ArrangeWidths();
        const float taken = width + 2.0f * child->margin.x;
        widest = std::max(widest, taken);
        if (kind == Kind::Row)
        {
            x += taken;
        }
    }
    contentSize.x = kind == Kind::Row ? x - padding.x : widest;
}

float GuiLayout::WantedHeight()
{
    if (kind != Kind::Control)
    {
        float sum = 0.0f;
        float highest = 0.0f;
        for (const std::unique_ptr<GuiLayout>& child : children)
        {
            const float height = child->WantedHeight() + 2.0f * child->margin.y;
            if (child->kind != Kind::Separate)
            {
                sum += height;
                highest = std::max(highest, height);
            }
        }
        // Kept before any limit is applied, so that a scroll view cut to 200 still knows its
        // content of 500.
        contentSize.y = kind == Kind::Row ? highest : sum;
        size.y = contentSize.y + 2.0f * padding.y;
    }
    else if (heightAtWidth)
    {
        size.y = heightAtWidth(place.width);
    }
    if (options.maxHeight > 0.0f)
    {
        size.y = std::min(size.y, options.maxHeight);
    }
    // Comes last, so a fixed height wins over the greatest one.
    if (options.height > 0.0f)
    {
        size.y = options.height;
    }
    return size.y;
}

void GuiLayout::ArrangeHeights()
{
    // A scrolled layout gives its children their full wanted height instead of fitting them into
    // the view; in a column nothing is then left to stretch into.
    const float room = isScrolled ? contentSize.y : place.height - 2.0f * padding.y;
    float free = room;
    float stretched = 0.0f;
    for (const std::unique_ptr<GuiLayout>& child : children)
    {
        if (child->kind != Kind::Separate)
        {
            free -= child->size.y + 2.0f * child->margin.y;
            stretched += child->options.expandHeight ? 1.0f : 0.0f;
        }
    }

    float y = padding.y;
    for (const std::unique_ptr<GuiLayout>& child : children)
    {
        if (child->kind == Kind::Separate)
        {
            child->ArrangeHeights();
            continue;
        }
        float height = child->size.y;
        if (child->options.expandHeight)
        {
            // In a row the child fills the height; in a column it gets an equal share of what is
            // free. Unlike widths, heights are not shrunk when room is short.
            height = kind == Kind::Row ? room - 2.0f * child->margin.y
                                       : height + std::max(free, 0.0f) / stretched;
        }
        child->place.y = y + child->margin.y;
        child->place.height = height;
        child->ArrangeHeights();
        y += kind == Kind::Row ? 0.0f : height + 2.0f * child->margin.y;
    }
}

} // namespace engine
