/*
 * Places a flat picture around its object's position and turns its pixels into units of the world.
 * The picture's size and pieces come from PictureSize and MakePicture of a derived class; MakeBox
 * and MakeShape apply the same anchor and scale to them, so both have to change together. The
 * setters store a value and then call Touch.
 */
#include "engine/sprites/SpritePlane.h"

#include "engine/core/TypeBuilder.h"

namespace engine
{

namespace
{

/// Where the anchor lies in a plane: (0, 0) lower left, (1, 1) upper right.
Vector2 PlaceOf(SpriteAnchor anchor)
{
    // The order of the enumerators is the grid itself, three to a row from the top: Right is 5, so
    // column 2 and row 1 give (1, 0.5).
    const int number = static_cast<int>(anchor);
    return {static_cast<float>(number % 3) * 0.5f, 1.0f - static_cast<float>(number / 3) * 0.5f};
}

} // namespace

void Describe(TypeBuilder<SpriteAnchor>& type)
{
    type.Value("TopLeft", SpriteAnchor::TopLeft)
        .Value("Top", SpriteAnchor::Top)
        .Value("TopRight", SpriteAnchor::TopRight)
        .Value("Left", SpriteAnchor::Left)
        .Value("Centre", SpriteAnchor::Centre)
        .Value("Right", SpriteAnchor::Right)
        .Value("BottomLeft", SpriteAnchor::BottomLeft)
        .Value("Bottom", SpriteAnchor::Bottom)
        .Value("BottomRight", SpriteAnchor::BottomRight);
}

void SpritePlane::Describe(TypeBuilder<SpritePlane>& type)
{
    type.Base<FlatRenderer>()
        .Property("anchor", &SpritePlane::Anchor, &SpritePlane::SetAnchor)
        .Property("scale", &SpritePlane::Scale, &SpritePlane::SetScale);
}

void SpritePlane::SetAnchor(SpriteAnchor newAnchor)
{
    anchor = newAnchor;
    Touch();
}

void SpritePlane::SetScale(const Vector2& newScale)
{
    scale = newScale;
    Touch();
}

Rect SpritePlane::MakeBox() const
{
    const Vector2 size = PictureSize();
    const Vector2 anchorPlace = PlaceOf(anchor);
    const Vector2 factor = scale / pixelsPerUnit;
    // A picture of 100 by 40 pixels with anchor Centre and scale 1 gives the box (-5, -2, 10, 4).
    return {-size.x * anchorPlace.x * factor.x, -size.y * anchorPlace.y * factor.y,
            size.x * factor.x, size.y * factor.y};
}

SpriteShape SpritePlane::MakeShape() const
{
    const Vector2 size = PictureSize();
    const Vector2 anchorPlace = PlaceOf(anchor);
    SpriteShape shape = MakePicture();
    shape.MoveAndScale({-size.x * anchorPlace.x, -size.y * anchorPlace.y}, scale / pixelsPerUnit);
    return shape;
}

} // namespace engine
