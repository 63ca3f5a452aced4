#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/scene/Layers.h"

#include <optional>
#include <vector>

namespace engine
{

class RenderTexture;

/// What a camera does with its part of the screen before it draws.
enum class ClearMode
{
    Sky,
    Colour,
    DepthOnly, ///< draws over what cameras before it have drawn
    Nothing
};
void Describe(TypeBuilder<ClearMode>& type);

/// Shows the world on the screen, or in a texture. Several may draw at once, lower depths first.
/// Screen points are pixels from the bottom left, viewport points run from (0, 0) to (1, 1); their
/// z is the distance along the view, m. All of it works without a window.
class Camera final : public Component
{
public:
    /// The first camera that is switched on and has the tag "MainCamera"; null when there is none.
    static Ref<Camera> Main();

    /// The one that draws at this moment; null outside of drawing.
    static Ref<Camera> Current();

    /// All that are switched on, in the order in which they draw.
    static std::vector<Ref<Camera>> AllEnabled();

    float depth = 0.0f;
    LayerMask layers = LayerMask::All();
    ClearMode clearMode = ClearMode::Sky;
    Colour background{0.2f, 0.3f, 0.45f, 1.0f};

    bool isOrthographic = false;
    float orthographicSize = 5.0f; ///< half the visible height, m
    float fieldOfView = 60.0f;     ///< from the bottom to the top of the picture, degrees
    float nearDistance = 0.3f;     ///< m
    float farDistance = 1000.0f;   ///< m

    Rect viewport{0.0f, 0.0f, 1.0f, 1.0f}; ///< its part of the screen
    Ref<RenderTexture> target;             ///< null: the screen

    /// Shows the backs of things: for cameras whose projection mirrors.
    bool hasInvertedCulling = false;

    /// Width by height of the picture; that of its part of the screen unless it is set.
    float Aspect() const;
    void SetAspect(float newAspect) { aspect = newAspect; }

    Matrix ViewMatrix() const;

    /// Follows the fields above unless it is set.
    Matrix ProjectionMatrix() const;
    void SetProjectionMatrix(const Matrix& matrix) { projection = matrix; }
    void ResetProjectionMatrix() { projection.reset(); }

    /// Draws one picture now, whether it is switched on or not.
    void Render();

    /// Its part of the screen, or of its target, in pixels.
    Rect PixelRect() const;

    Vector3 WorldToViewport(const Vector3& point) const;
    Vector3 ViewportToWorld(const Vector3& point) const;
    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const;
    Vector3 ScreenToViewport(const Vector3& point) const;

    /// From the near side of the view through a point, away from the camera.
    Ray ViewportRay(const Vector2& point) const;
    Ray ScreenRay(const Vector2& point) const;

    static void Describe(TypeBuilder<Camera>& type);

private:
    std::optional<float> aspect;
    std::optional<Matrix> projection;
};

} // namespace engine
