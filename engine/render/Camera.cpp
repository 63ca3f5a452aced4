/*
 * Finds cameras and converts points between the world, the viewport and the screen. The
 * conversions rest on ViewMatrix, ProjectionMatrix and PixelRect, which are worked out afresh on
 * each call, so a changed field or a moved camera counts at once. Screen functions only add the
 * pixel rectangle to the viewport ones, and rays are built from two converted points. Drawing
 * itself is handed to the RenderSystem.
 */
#include "engine/render/Camera.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

namespace engine
{

void Describe(TypeBuilder<ClearMode>& type)
{
    type.Value("Sky", ClearMode::Sky)
        .Value("Colour", ClearMode::Colour)
        .Value("DepthOnly", ClearMode::DepthOnly)
        .Value("Nothing", ClearMode::Nothing);
}

// The target is not among these fields, and neither are an aspect or a projection matrix set by
// hand.
void Camera::Describe(TypeBuilder<Camera>& type)
{
    type.Field("depth", &Camera::depth)
        .Field("layers", &Camera::layers)
        .Field("clearMode", &Camera::clearMode)
        .Field("background", &Camera::background)
        .Field("isOrthographic", &Camera::isOrthographic)
        .Field("orthographicSize", &Camera::orthographicSize)
        .Field("fieldOfView", &Camera::fieldOfView)
        .Field("nearDistance", &Camera::nearDistance)
        .Field("farDistance", &Camera::farDistance)
        .Field("viewport", &Camera::viewport)
        .Field("hasInvertedCulling", &Camera::hasInvertedCulling);
}

Ref<Camera> Camera::Main()
{
    for (const Ref<Camera>& camera : FindAll<Camera>())
    {
        if (camera->Enabled() && camera->Object().Tag() == "MainCamera")
        {
            return camera;
        }
    }
    return {};
}

std::vector<Ref<Camera>> Camera::AllEnabled()
{
    std::vector<Ref<Camera>> cameras = FindAll<Camera>();
    std::erase_if(cameras, [](const Ref<Camera>& camera) { return !camera->Enabled(); });
    // Cameras of equal depth stay in the order in which they were found.
    std::stable_sort(
        cameras.begin(), cameras.end(),
        [](const Ref<Camera>& a, const Ref<Camera>& b) { return a->depth < b->depth; });
    return cameras;
}

Rect Camera::PixelRect() const
{
    // A target replaces the screen's size. On 1920 by 1080 pixels, the viewport (0.5, 0, 0.5, 1)
    // gives (960, 0, 960, 1080).
    const auto width = static_cast<float>(target != nullptr ? target->Width() : Screen::Width());
    const auto height = static_cast<float>(target != nullptr ? target->Height() : Screen::Height());
    return {viewport.x * width, viewport.y * height, viewport.width * width,
            viewport.height * height};
}

float Camera::Aspect() const
{
    const Rect rect = PixelRect();
    // A picture without height counts as square, which avoids dividing by zero.
    return aspect.value_or(rect.height > 0.0f ? rect.width / rect.height : 1.0f);
}

Matrix Camera::ViewMatrix() const
{
    // Scale of the object and its parents does not count.
    return Matrix::Pose(Transform().Position(), Transform().Rotation(), Vector3::One()).Inverse();
}

Matrix Camera::ProjectionMatrix() const
{
    // A matrix set by hand wins over all the fields, the aspect included, until it is reset.
    if (projection)
    {
        return *projection;
    }
    return isOrthographic
               ? Matrix::Orthographic(orthographicSize, Aspect(), nearDistance, farDistance)
               : Matrix::Perspective(fieldOfView, Aspect(), nearDistance, farDistance);
}

void Camera::Render()
{
    // Without a RenderSystem in the current world, nothing is drawn.
    if (RenderSystem* system = World::Current().FindSystem<RenderSystem>())
    {
        system->Draw(*this);
    }
}

Vector3 Camera::WorldToViewport(const Vector3& point) const
{
    const Vector3 seen = ViewMatrix().Point(point);
    const Vector3 projected = ProjectionMatrix().Project(seen);
    // Projected x and y run from -1 to 1 and are moved to 0..1, so -0.5 becomes 0.25. The depth
    // comes from before the projection, because callers expect metres.
    return {projected.x * 0.5f + 0.5f, projected.y * 0.5f + 0.5f, seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const
{
    // On the line through the near and the far side of the view, at the asked distance.
    const Matrix fromPicture = ProjectionMatrix().Inverse();
    // Undoes the projection for the point at one end of the view's depth, -1 for the near side and
    // 1 for the far side.
    const auto at = [&](float side) {
        return fromPicture.Project({point.x * 2.0f - 1.0f, point.y * 2.0f - 1.0f, side});
    };
    const Vector3 near = at(-1.0f);
    const Vector3 way = at(1.0f) - near;
    // Walks along the line until z is the asked distance. With sides at 0.3 and 1000, a distance
    // of 10 lies 9.7 / 999.7 of the way. This holds for both kinds of projection.
    const Vector3 seen = near + way * ((point.z - near.z) / way.z);
    // Undoes ViewMatrix by hand, and like it leaves out the scale.
    return Transform().Position() + Transform().Rotation() * seen;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const
{
    const Rect rect = PixelRect();
    const Vector3 seen = WorldToViewport(point);
    return {rect.x + seen.x * rect.width, rect.y + seen.y * rect.height, seen.z};
}

Vector3 Camera::ScreenToViewport(const Vector3& point) const
{
    const Rect rect = PixelRect();
    // The reverse of WorldToScreen's last step; the rectangle must have a width and a height. The
    // depth passes through unchanged.
    return {(point.x - rect.x) / rect.width, (point.y - rect.y) / rect.height, point.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const
{
    return ViewportToWorld(ScreenToViewport(point));
}

Ray Camera::ViewportRay(const Vector2& point) const
{
    // Two points at different depths are needed for the direction, because with perspective it
    // differs across the picture.
    const Vector3 near = ViewportToWorld({point.x, point.y, nearDistance});
    const Vector3 far = ViewportToWorld({point.x, point.y, farDistance});
    return {near, (far - near).Normalised()};
}

Ray Camera::ScreenRay(const Vector2& point) const
{
    // The depth of 0 is a filler; only x and y go on to the ray.
    const Vector3 seen = ScreenToViewport({point.x, point.y, 0.0f});
    return ViewportRay({seen.x, seen.y});
}

} // namespace engine
