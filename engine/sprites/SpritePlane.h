#pragma once

#include "engine/sprites/FlatRenderer.h"

namespace engine
{

/// Which point of a plane lies on its object's position.
enum class SpriteAnchor
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Centre,
    Right,
    BottomLeft,
    Bottom,
    BottomRight
};
void Describe(TypeBuilder<SpriteAnchor>& type);

/// Base of sprites, borders and texts in the world. Their sizes are given in pixels, ten of which
/// make one unit of the world.
class SpritePlane : public FlatRenderer
{
public:
    static constexpr float pixelsPerUnit = 10.0f;

    SpriteAnchor Anchor() const { return anchor; }
    void SetAnchor(SpriteAnchor newAnchor);

    /// Stretches the plane without touching its object's children.
    const Vector2& Scale() const { return scale; }
    void SetScale(const Vector2& newScale);

    static void Describe(TypeBuilder<SpritePlane>& type);

protected:
    /// Size before scale, pixels.
    virtual Vector2 PictureSize() const = 0;

    /// What the plane shows before anchor and scale, pixels from its lower left corner.
    virtual SpriteShape MakePicture() const = 0;

private:
    Rect MakeBox() const final;
    SpriteShape MakeShape() const final;

    SpriteAnchor anchor = SpriteAnchor::Centre;
    Vector2 scale{1.0f, 1.0f};
};

} // namespace engine
