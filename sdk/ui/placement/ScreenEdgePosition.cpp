/*
 * Pairs each edge and corner, and None, with a text name in the type's description; a value added
 * to the enum needs its own entry here to be described too.
 */
#include "sdk/ui/placement/ScreenEdgePosition.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<ScreenEdgePosition>& type)
{
    type.Value("TopLeft", ScreenEdgePosition::TopLeft)
        .Value("TopRight", ScreenEdgePosition::TopRight)
        .Value("BottomLeft", ScreenEdgePosition::BottomLeft)
        .Value("BottomRight", ScreenEdgePosition::BottomRight)
        .Value("Top", ScreenEdgePosition::Top)
        .Value("Bottom", ScreenEdgePosition::Bottom)
        .Value("Left", ScreenEdgePosition::Left)
        .Value("Right", ScreenEdgePosition::Right)
        .Value("None", ScreenEdgePosition::None);
}
