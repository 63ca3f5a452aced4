#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"
#include "game/ui/placement/ScreenEdgePosition.h"

namespace engine
{
class Camera;
class Transform;
} // namespace engine

/// Knows the camera of the interface and how much of the world it shows, and works out where things
/// stand at the screen's edges. Sizes and margins are units of the world.
class PlacementManager final : public engine::Referable
{
public:
    static PlacementManager& Instance();

    /// The camera of the interface; the main camera in a scene that has no interface.
    engine::Ref<engine::Camera> Cam() const;

    /// Pixels, as on a screen that lies on its long side.
    static int ScreenWidth();
    static int ScreenHeight();

    /// Half the width and height of what the camera shows now.
    engine::Vector2 ScreenWorldExtents() const;

    /// What the camera shows. Stays as it was when first asked for.
    engine::Vector2 ScreenWorldSize();

    /// Calls a handler once: now when the interface has its camera, else as soon as it has.
    template <class Receiver, class Owner>
    void WhenCameraIsThere(Receiver* receiver, void (Owner::*handler)())
    {
        if (Cam() != nullptr)
        {
            (receiver->*handler)();
        }
        else
        {
            awaitingCamera.Add(receiver, handler);
        }
    }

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

    engine::Vector3 CalculateBasePosition(bool localPosition) const;

    /// From the camera's space to the world's.
    engine::Vector3 TransformPoint(const engine::Vector3& localPoint) const;

    /// Where an edge lies, seen from the centre: -1, 0 or 1 along each axis.
    static engine::Vector2 GetRelativeDirection(ScreenEdgePosition edge);

    /// The edge across the screen; -1 for none.
    static ScreenEdgePosition GetOppositeEdge(ScreenEdgePosition edge);

    engine::Event<> CameraLoaded; ///< the interface has a new camera

private:
    PlacementManager();

    void HandleInstanceLoaded();

    engine::Event<> awaitingCamera;
    engine::Vector2 screenWorldSize;
};
