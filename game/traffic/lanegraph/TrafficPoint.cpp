/*
 * Lists the fields of an authored lane point and of the links to its neighbours for the type
 * builder, and builds such a link from its target and shape.
 */
#include "game/traffic/lanegraph/TrafficPoint.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Traffic_v2
{

// Takes the reference by value and moves it into the member, which spares a second copy. Given a
// point alone, the declared defaults make the way a straight line.
Connection::Connection(engine::Ref<TrafficPoint> newPoint, TransitionType newTransitionType,
                       const engine::Vector3& newCurvePoint)
    : point(std::move(newPoint)),
      transitionType(newTransitionType),
      curvePoint(newCurvePoint)
{
}

void Connection::Describe(engine::TypeBuilder<Connection>& type)
{
    type.Field("point", &Connection::point)
        .Field("transitionType", &Connection::transitionType)
        .Field("curvePoint", &Connection::curvePoint);
}

void TrafficPoint::Describe(engine::TypeBuilder<TrafficPoint>& type)
{
    type.Field("nextConnection", &TrafficPoint::nextConnection)
        .Field("prevConnection", &TrafficPoint::prevConnection)
        .Field("line", &TrafficPoint::line)
        .Field("group", &TrafficPoint::group)
        .Field("groupType", &TrafficPoint::groupType)
        .Field("lineWidth", &TrafficPoint::lineWidth)
        .Field("lineDistance", &TrafficPoint::lineDistance)
        .Field("pointType", &TrafficPoint::pointType);
}

} // namespace VorurazIvoz::Traffic_v2
