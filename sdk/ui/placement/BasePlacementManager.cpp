#include "sdk/ui/placement/BasePlacementManager.h"

#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"

#include <array>

using engine::Vector2;
using engine::Vector3;

Vector2 BasePlacementManager::ScreenWorldExtents() const
{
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
    const Vector3 base = CalculateBasePosition(localPosition);
    const Vector3 pivot = transform.Position() - bounds.centre;
    const Vector2 extents = ScreenWorldExtents();

    const auto place = [insideScreen](float origin, float centre, float side, float half,
                                      float size, float gap, float toPivot) {
        const float fromEdge = gap + size / 2.0f;
        return side == 0.0f
                   ? origin
                   : centre + side * (half + (insideScreen ? -fromEdge : fromEdge)) + toPivot;
    };
    return {
        place(originPosition.x, base.x, direction.x, extents.x, bounds.size.x, margin.x, pivot.x),
        place(originPosition.y, base.y, direction.y, extents.y, bounds.size.y, margin.y, pivot.y),
        originPosition.z};
}

Vector3 BasePlacementManager::SetScreenEdgePosition(ScreenEdgePosition edge,
                                                    engine::Transform& transform,
                                                    const engine::Bounds& bounds,
                                                    const Vector2& margin, bool localPosition) const
{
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
    return index < directions.size() ? directions[index] : Vector2();
}

ScreenEdgePosition BasePlacementManager::GetOppositeEdge(ScreenEdgePosition edge)
{
    using enum ScreenEdgePosition;
    static constexpr std::array opposites{BottomRight, BottomLeft, TopRight, TopLeft,
                                          Bottom,      Top,        Right,    Left};
    const auto index = static_cast<std::size_t>(edge);
    return index < opposites.size() ? opposites[index] : static_cast<ScreenEdgePosition>(-1);
}
