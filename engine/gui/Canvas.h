#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{

template <class T>
class TypeBuilder;

class Camera;
class RectTransform;

/// A picture plane over the screen, for interfaces that lay themselves out. Below it stand objects
/// with a RectTransform; its own camera shows them over all that other cameras have drawn. Switched
/// off, all of it is hidden.
class Canvas final : public Component
{
public:
    /// The layer that everything below a canvas is on. Other cameras must leave it out.
    static constexpr int layer = 30;

    /// Canvas units that are to fit on the screen, whatever its shape.
    Vector2 referenceSize{1280.0f, 720.0f};

    /// Canvases with higher numbers lie in front.
    int order = 0;

    /// Size in canvas units: at least the reference size on one side, and on the other just that.
    float Width() const { return size.x; }
    float Height() const { return size.y; }

    /// Lays everything out now. It also happens in every frame.
    void LayOut();

    /// Whether a camera is the one that shows the canvas around a component.
    static bool Shows(const Component& part, const Camera& camera);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override { LayOut(); }

    static void Describe(TypeBuilder<Canvas>& type);

private:
    void LayOutChildren(RectTransform& parent);

    Vector2 size;
    int placedCount = 0; ///< things laid out so far, from back to front
};

} // namespace engine
