/*
 * Lists the authored fields of a lane point for the type builder and makes straight copies of
 * points.
 */
#include "game/traffic/lanegraph/TrafficPointData.h"

#include "engine/core/TypeBuilder.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"

namespace VorurazIvoz::Traffic_v2
{

void Describe(engine::TypeBuilder<TransitionType>& type)
{
    type.Value("Line", TransitionType::Line)
        .Value("CurveBezier2", TransitionType::CurveBezier2)
        .Value("CurveBezier3", TransitionType::CurveBezier3);
}

void TrafficPointData::Describe(engine::TypeBuilder<TrafficPointData>& type)
{
    // The cached place, the ids, newGroup and crossing are not listed, because they are set while
    // the game runs.
    type.Field("position", &TrafficPointData::position)
        .Field("rotation", &TrafficPointData::rotation)
        .Field("transitionType", &TrafficPointData::transitionType)
        .Field("curvePoint1", &TrafficPointData::curvePoint1)
        .Field("curvePoint2", &TrafficPointData::curvePoint2)
        .Field("transitionLength", &TrafficPointData::transitionLength)
        .With(engine::MainMember{"position"});
}

std::shared_ptr<TrafficPointData> TrafficPointData::Copy() const
{
    // Copies all fields first, including the cached place and ids, then resets three, so the
    // shared original keeps its values.
    auto copy = std::make_shared<TrafficPointData>(*this);
    copy->transitionType = TransitionType::Line;
    copy->newGroup = false;
    copy->crossing = nullptr;
    return copy;
}

} // namespace VorurazIvoz::Traffic_v2
