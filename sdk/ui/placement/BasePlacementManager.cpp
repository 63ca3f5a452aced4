/*
 * Computes where a thing must stand to lie at an edge or corner of the camera's view, just inside
 * or just outside. An edge becomes a direction of -1, 0 or 1 per axis; each axis is then solved
 * alone, and the result is shifted by the distance between the thing's pivot and the centre of its
 * bounds. Nothing is cached, so a changed camera size counts from the next call.
 */
#include "sdk/ui/placement/BasePlacementManager.h"

#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"

#include <array>
#include <cmath>
#include <stdexcept>
#include <string>

using engine::Vector2;
using engine::Vector3;

Vector2 BasePlacementManager::ScreenWorldExtents() const
{
    // A half height of 5 and an aspect of 1.5 give extents of 7.5 by 5.
    const float halfHeight = Cam()->orthographicSize;
    return {halfHeight * Aspect(), halfHeight};
}

Vector3 BasePlacementManager::GetScreenEdgePosition(ScreenEdgePosition edge,
                                                    const engine::Transform& transform,
                                                    const Vector3& originPosition,
                                                    const engine::Bounds& bounds,
                                                    const Vector2& margin, bool localPosition,
                                                    bool insideScreen) const
{
    const Vector2 direction = GetRelativeDirection(edge);
    const Vector2 extents = ScreenWorldExtents();
    const Vector2 size{bounds.size.x, bounds.size.y};
    const auto place = [&](int axis) {
        return SetupAxisPlacement(originPosition, margin, size, extents, axis, direction,
                                  localPosition, insideScreen);
    };
    // The thing itself meets the edge, wherever its pivot is.
    const Vector3 pivot = transform.Position() - bounds.centre;
    // The axis results are for the centre of the bounds. If that centre lies 1 above the pivot,
    // the pivot's offset is -1, and a result of -10 becomes -11. The absolute value keeps the
    // offset's sign the same at opposite edges and drops it on an axis the edge does not concern.
    return {place(0) + std::abs(direction.x) * pivot.x, place(1) + std::abs(direction.y) * pivot.y,
            originPosition.z};
}

float BasePlacementManager::SetupAxisPlacement(const Vector3& originPosition, const Vector2& margin,
                                               const Vector2& size, const Vector2& screenWorldSize,
                                               int axis, const Vector2& direction,
                                               bool localPosition, bool insideScreen) const
{
    // Checked first because the helper below would take any axis other than 0 for y.
    if (axis != 0 && axis != 1)
    {
        throw std::out_of_range("there is no axis " + std::to_string(axis) + " on the screen");
    }
    const auto along = [axis](const auto& vector) { return axis == 0 ? vector.x : vector.y; };
    const float side = along(direction);
    if (side == 0.0f)
    {
        return along(originPosition);
    }
    const float fromEdge = along(margin) + along(size) / 2.0f;
    // With a half screen of 5, a size of 2 and a margin of 0.5, the distance is 1.5: around a base
    // of 0, the top edge gives 3.5 inside and 6.5 outside, the bottom edge -3.5 and -6.5.
    return along(CalculateBasePosition(localPosition)) +
           side * (along(screenWorldSize) + (insideScreen ? -fromEdge : fromEdge));
}

Vector3 BasePlacementManager::SetScreenEdgePosition(ScreenEdgePosition edge,
                                                    engine::Transform& transform,
                                                    const engine::Bounds& bounds,
                                                    const Vector2& margin, bool localPosition) const
{
    // Read in the same space in which the result is written below, as one axis may be kept
    // unchanged.
    const Vector3 origin = localPosition ? transform.LocalPosition() : transform.Position();
    const Vector3 position =
        GetScreenEdgePosition(edge, transform, origin, bounds, margin, localPosition, true);
    if (localPosition)
    {
        transform.SetLocalPosition(position);
    }
    else
    {
        transform.SetPosition(position);
    }
    return position;
}

Vector3 BasePlacementManager::CalculateBasePosition(bool localPosition) const
{
    // A local position is counted from the parent's origin, so it fits the screen only while the
    // parent stands at its centre.
    return localPosition ? Vector3() : Cam()->Transform().Position();
}

Vector3 BasePlacementManager::TransformPoint(const Vector3& localPoint) const
{
    return Cam()->Transform().ToWorldPoint(localPoint);
}

Vector2 BasePlacementManager::GetRelativeDirection(ScreenEdgePosition edge)
{
    static constexpr std::array<Vector2, 8> directions{{{-1.0f, 1.0f},
                                                        {1.0f, 1.0f},
                                                        {-1.0f, -1.0f},
                                                        {1.0f, -1.0f},
                                                        {0.0f, 1.0f},
                                                        {0.0f, -1.0f},
                                                        {-1.0f, 0.0f},
                                                        {1.0f, 0.0f}}};
    const auto index = static_cast<std::size_t>(edge);
    // A value outside the table, such as -1, gives no direction, and GetScreenEdgePosition then
    // returns the original position.
    return index < directions.size() ? directions[index] : Vector2();
}

ScreenEdgePosition BasePlacementManager::GetOppositeEdge(ScreenEdgePosition edge)
{
    using enum ScreenEdgePosition;
    // Ordered like the table of directions. Taking the opposite twice gives the first edge again,
    // which lets the menu manager turn a window's movement round and back.
    static constexpr std::array opposites{BottomRight, BottomLeft, TopRight, TopLeft,
                                          Bottom,      Top,        Right,    Left};
    const auto index = static_cast<std::size_t>(edge);
    return index < opposites.size() ? opposites[index] : static_cast<ScreenEdgePosition>(-1);
}
