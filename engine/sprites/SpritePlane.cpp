#include "engine/sprites/SpritePlane.h"

#include "engine/core/TypeBuilder.h"

namespace engine
{

namespace
{

/// Where the anchor lies in a plane: (0, 0) lower left, (1, 1) upper right.
Vector2 PlaceOf(SpriteAnchor anchor)
{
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

FlatRenderer::Look SpritePlane::MakeLook() const
{
    Picture picture = MakePicture();
    const Vector2 anchorPlace = PlaceOf(anchor);
    const Vector2 factor = scale / pixelsPerUnit;
    const Vector2 corner{-picture.size.x * anchorPlace.x, -picture.size.y * anchorPlace.y};
    picture.shape.MoveAndScale(corner, factor);
    return {std::move(picture.shape),
            {corner.x * factor.x, corner.y * factor.y, picture.size.x * factor.x,
             picture.size.y * factor.y}};
}

} // namespace engine
