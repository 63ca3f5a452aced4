#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Vector.h"

#include <cstdint>
#include <memory>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace VorurazIvoz::Traffic_v2
{

class TrafficCrossing;

/// The shape of the way to a point.
enum class TransitionType : std::int32_t
{
    Line = 0,
    CurveBezier2 = 1, ///< one control point
    CurveBezier3 = 2  ///< two control points
};
void Describe(engine::TypeBuilder<TransitionType>& type);

/// A point of a lane. The lane owns it; routes, spawn points and followers share the same point.
/// Scene files may write its position alone: "points": [[0, 0, 0], [0, 0, 20]].
struct TrafficPointData
{
    static void Describe(engine::TypeBuilder<TrafficPointData>& type);

    /// A straight point that has the same place and control points.
    std::shared_ptr<TrafficPointData> Copy() const;

    engine::Vector3 position; ///< from the lane object, along the world's axes, m
    engine::Vector3 rotation; ///< heading of who starts here, added to the lane object's, degrees
    TransitionType transitionType = TransitionType::Line; ///< of the way to this point
    engine::Vector3 curvePoint1;
    engine::Vector3 curvePoint2;
    float transitionLength = 0.0f; ///< of the way to this point, m

    // Set when the lane registers.
    engine::Vector3 cachedGlobalPosition;
    engine::Vector3 cachedGlobalRotation; ///< degrees
    int pointId = 0;                      ///< the point's place in its lane
    int groupId = 0;                      ///< the lane's place in its manager's list

    // Set when a follower enters the lane here.
    bool newGroup = false;
    engine::Ref<TrafficCrossing> crossing; ///< behind which the lane begins
};

} // namespace VorurazIvoz::Traffic_v2
