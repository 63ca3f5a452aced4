#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Random.h"
#include "engine/core/Vector.h"
#include "engine/scene/World.h"

#include <utility>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficLineGroup;

/// What traffic, pedestrians and route guidance calculate alike.
class TrafficUtils
{
public:
    /// Takes a value from one range to the same place in another, and keeps it inside.
    static float Range(float baseMin, float baseMax, float targetMin, float targetMax, float t);

    /// A point on a curve from start to end; time runs from 0 to 1.
    template <class Vector>
    static Vector Bezier2(const Vector& start, const Vector& end, const Vector& control, float time)
    {
        const float left = 1.0f - time;
        return start * (left * left) + control * (2.0f * time * left) + end * (time * time);
    }
    static engine::Vector3 Bezier3(const engine::Vector3& start, const engine::Vector3& end,
                                   const engine::Vector3& control1, const engine::Vector3& control2,
                                   float time);

    /// The length of a curve, measured in straight pieces.
    static float Bezier2Length(const engine::Vector3& start, const engine::Vector3& end,
                               const engine::Vector3& control, float step);

    /// On the endless line through two points.
    static engine::Vector3 ClosestPointOnLine(const engine::Vector3& p1, const engine::Vector3& p2,
                                              const engine::Vector3& p3);

    /// On the straight piece between two points.
    static engine::Vector3 ClosestPointBetween(const engine::Vector3& from,
                                               const engine::Vector3& to,
                                               const engine::Vector3& place);

    /// Somewhere on a way of straight pieces.
    struct PlaceOnWay
    {
        engine::Vector3 place;
        std::size_t nextCorner = 1;
    };

    /// Where a way of at least one point comes nearest to a place. It leaves out what comes back
    /// beside the way later and is not nearer by so much, m.
    static PlaceOnWay ClosestPlaceOnWay(const std::vector<engine::Vector3>& way,
                                        const engine::Vector3& place, float besideItself = 0.0f);

    /// So far ahead of there, m, but not beyond a corner where it turns back.
    static engine::Vector3 AheadOnWay(const std::vector<engine::Vector3>& way, PlaceOnWay from,
                                      float distance);

    /// Whether two lanes lie side by side; either may be null.
    static bool IsNeighbor(const engine::Ref<TrafficLineGroup>& toCheck,
                           const engine::Ref<TrafficLineGroup>& neighbor);

    /// Brings a list into a random order, in which nothing keeps its place.
    template <class T>
    static std::vector<T>& ShuffleList(std::vector<T>& list)
    {
        engine::Random& random = Random();
        for (std::size_t left = list.size(); left > 1; --left)
        {
            const int other = random.Int(0, static_cast<int>(left) - 1);
            std::swap(list[static_cast<std::size_t>(other)], list[left - 1]);
        }
        return list;
    }

    // For one frame, to look into what traffic does. Faces are shown by their edges.
    static void DrawGLLine(const engine::Vector3& pos, const engine::Vector3& pos2,
                           const engine::Colour& colour);
    static void DrawGLArrow(const engine::Vector3& pos, const engine::Vector3& pos2,
                            const engine::Colour& colour);
    static void DrawGLCube(const engine::Vector3& pos, float size, const engine::Colour& colour);
    static void DrawGLQuad(const engine::Vector3& pos1, const engine::Vector3& pos2,
                           const engine::Vector3& pos3, const engine::Vector3& pos4,
                           const engine::Colour& colour);
    /// A direction as an arrow, and only its head.
    /// @param arrowHeadAngle between the head's edges and the arrow, degrees
    static void ArrowGizmo(const engine::Vector3& pos, const engine::Vector3& direction,
                           float arrowHeadLength, float arrowHeadAngle);
    static void ArrowOnlyGizmo(const engine::Vector3& pos, const engine::Vector3& direction,
                               float arrowHeadLength, float arrowHeadAngle);

    static engine::Random& Random() { return *engine::World::Current().Outside().random; }
};

} // namespace VorurazIvoz::Traffic_v2
