#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"
#include "sdk/ui/placement/ScreenEdgePosition.h"

namespace engine
{
class Camera;
class Transform;
} // namespace engine

/// Works out where things stand at the edges of what an interface's camera shows. Sizes and margins
/// are units of the world.
class BasePlacementManager : public engine::Referable
{
public:
    /// The camera of the interface; the main camera in a scene that has no interface.
    virtual engine::Ref<engine::Camera> Cam() const = 0;

    /// Half the width and height of what the camera shows now.
    engine::Vector2 ScreenWorldExtents() const;

    /// What the camera shows now.
    engine::Vector2 ScreenWorldSize() const { return ScreenWorldExtents() * 2.0f; }

    /// The place at an edge for a thing of certain bounds.
    /// @param originPosition where it stands; kept along an axis that the edge does not concern
    /// @param margin kept between the thing and the edge
    /// @param localPosition counts from the screen's centre, not from the world's origin
    /// @param insideScreen whether the thing is to be seen, or to lie just outside
    engine::Vector3 GetScreenEdgePosition(ScreenEdgePosition edge,
                                          const engine::Transform& transform,
                                          const engine::Vector3& originPosition,
                                          const engine::Bounds& bounds,
                                          const engine::Vector2& margin, bool localPosition,
                                          bool insideScreen) const;

    /// Puts a thing there, inside the screen.
    engine::Vector3 SetScreenEdgePosition(ScreenEdgePosition edge, engine::Transform& transform,
                                          const engine::Bounds& bounds,
                                          const engine::Vector2& margin, bool localPosition) const;

    /// The same along one axis, without regard to where the thing's pivot is.
    /// @param screenWorldSize half of what the camera shows
    /// @param axis 0 for x, 1 for y
    /// @param direction the edge's, as `GetRelativeDirection` gives it
    float SetupAxisPlacement(const engine::Vector3& originPosition, const engine::Vector2& margin,
                             const engine::Vector2& size, const engine::Vector2& screenWorldSize,
                             int axis, const engine::Vector2& direction, bool localPosition,
                             bool insideScreen) const;

    engine::Vector3 CalculateBasePosition(bool localPosition) const;

    /// From the camera's space to the world's.
    engine::Vector3 TransformPoint(const engine::Vector3& localPoint) const;

    /// Where an edge lies, seen from the centre: -1, 0 or 1 along each axis.
    static engine::Vector2 GetRelativeDirection(ScreenEdgePosition edge);

    /// The edge across the screen; -1 for none.
    static ScreenEdgePosition GetOppositeEdge(ScreenEdgePosition edge);

private:
    /// Width by height of the picture.
    virtual float Aspect() const = 0;
};
