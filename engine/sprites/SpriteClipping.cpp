/*
 * Works out a clipping window from size and offset, tests boxes against it and links planes to it.
 */
#include "engine/sprites/SpriteClipping.h"

#include "engine/core/TypeBuilder.h"
#include "engine/sprites/FlatRenderer.h"

namespace engine
{

void SpriteClipping::Describe(TypeBuilder<SpriteClipping>& type)
{
    type.Field("width", &SpriteClipping::width)
        .Field("height", &SpriteClipping::height)
        .Field("offset", &SpriteClipping::offset);
}

void SpriteClipping::AddPlane(FlatRenderer& plane)
{
    // The link is kept in the plane alone, so adding the plane to another window replaces this
    // one.
    plane.clipping = this;
}

Rect SpriteClipping::Area() const
{
    // The two offsets have opposite signs: width 40, height 20 and offset (10, 5) give x from -30
    // to 10 and y from -5 to 15.
    return {-offset.x - width * 0.5f, offset.y - height * 0.5f, width, height};
}

// A box that touches the edge counts as inside; z is ignored.
bool SpriteClipping::Contains(const Bounds& box) const
{
    const Rect area = Area();
    const Vector3 min = box.Min();
    const Vector3 max = box.Max();
    return min.x >= area.x && max.x <= area.x + area.width && min.y >= area.y &&
           max.y <= area.y + area.height;
}

} // namespace engine
