#pragma once

#include "game/traffic/lanegraph/TrafficLineGroup.h"

namespace VorurazIvoz::Traffic_v2
{

class TrafficPoint;

/// The way from one authored point to another.
struct Connection
{
    Connection() = default;
    explicit Connection(engine::Ref<TrafficPoint> newPoint,
                        TransitionType newTransitionType = TransitionType::Line,
                        const engine::Vector3& newCurvePoint = {});

    static void Describe(engine::TypeBuilder<Connection>& type);

    engine::Ref<TrafficPoint> point; ///< where it leads
    TransitionType transitionType = TransitionType::Line;
    engine::Vector3 curvePoint; ///< control point of a curve
};

/// A point of a lane as an object of its own, for those who lay lanes out in a scene. The game
/// follows the points of a TrafficLineGroup.
class TrafficPoint final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficPoint>& type);

    Connection nextConnection;
    Connection prevConnection;
    TrafficLine line = TrafficLine::Right;
    engine::Ref<TrafficLineGroup> group;
    int groupType = 0;         ///< the lane's place among those of its side, from the kerb
    float lineWidth = 4.0f;    ///< m
    float lineDistance = 0.0f; ///< length of the lane, m
    PointType pointType = PointType::Traffic;
};

} // namespace VorurazIvoz::Traffic_v2
