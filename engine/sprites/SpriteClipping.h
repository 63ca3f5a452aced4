#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine
{

template <class T>
class TypeBuilder;

class FlatRenderer;

/// A window around its object: of the planes that are added to it only what lies inside is drawn.
/// All sizes are units of the object's own space.
class SpriteClipping final : public Component
{
public:
    float width = 0.0f;
    float height = 0.0f;

    /// From the window's centre to the object along x, from the object to the centre along y.
    Vector2 offset;

    void AddPlane(FlatRenderer& plane);

    /// The window in the object's space.
    Rect Area() const;

    /// Whether a box of that space lies inside altogether.
    bool Contains(const Bounds& box) const;

    static void Describe(TypeBuilder<SpriteClipping>& type);
};

} // namespace engine
