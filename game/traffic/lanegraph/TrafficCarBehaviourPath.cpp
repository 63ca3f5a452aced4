/*
 * Keeps the list of points that a traffic car drives along and finds on it the car's place, a far
 * point that sets the pace and a nearer one to steer for. Points are dropped behind the car and
 * fetched from the route in front until the list covers the look-ahead distance. Where no more can
 * be had, or a crossing refuses, the end of the list becomes the place to stop. The steering point
 * has to be sought after the far one, since it reuses its distance, place and points.
 */
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCarBody.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficUtils.h"

using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

/// Curves are walked in steps of their progress, which runs from 0 to 1.
constexpr float curveStep = 0.1f;

} // namespace

// A choice is recorded once and replayed after a rewind, which sets LastDecisionIndex back but
// shares the list: with five choices made and the index back at 3, decisions[3] is taken again
// without a new draw. The index must never exceed the list's size.
void TrafficCarBehaviour::GetCrossRoadDirection(const std::vector<GroupConnection>& lanes)
{
    if (lanes.empty() || RouteWrapper->nextCrossroadDirection != RouteWrapperBase::notChosen)
    {
        return;
    }
    std::vector<int>& decisions = *decisionsOnCrossRoad;
    const auto number = static_cast<std::size_t>(LastDecisionIndex++);
    if (number == decisions.size())
    {
        decisions.push_back(RouteWrapper->GetNextCrossroadDirection(lanes));
    }
    int& chosen = RouteWrapper->nextCrossroadDirection;
    chosen = decisions[number];
    if (chosen < 0 || chosen >= static_cast<int>(lanes.size()))
    {
        chosen = 0;
    }
    dir = RouteWrapper->GetCrossroadDirection(
        lanes[static_cast<std::size_t>(chosen)].group->outgoingSide);
}

Vector3 TrafficCarBehaviour::PointOnWay(std::size_t segment, float progress) const
{
    const Vector3& from = RoutePosition(segment);
    const TrafficPointData& to = *Route[segment + 1];
    const Vector3& end = to.cachedGlobalPosition;
    switch (to.transitionType)
    {
    // The curve belongs to its end point. Bezier2 gets curvePoint1 as it is, while for Bezier3
    // both points are offsets, curvePoint2 from the start and curvePoint1 from the end.
    case TransitionType::CurveBezier2:
        return TrafficUtils::Bezier2(from, end, to.curvePoint1, progress);
    case TransitionType::CurveBezier3:
        return TrafficUtils::Bezier3(from, end, from + to.curvePoint2, end + to.curvePoint1,
                                     progress);
    case TransitionType::Line:
        break;
    }
    return LerpUnclamped(from, end, progress);
}

void TrafficCarBehaviour::CalculatePositionOnPath()
{
    pathPosition = RoutePosition(0);
    float nearest = (CarPosition - pathPosition).SquaredLength();
    if (Route.size() < 2)
    {
        return;
    }
    if (IsCurve(1))
    {
        // The search starts at the last progress, so pathPositionDelta does not fall within a
        // curve: from 0.3 it tries 0.3, 0.4 and so on.
        for (float progress = pathPositionDelta; progress <= 1.0f; progress += curveStep)
        {
            const Vector3 place = PointOnWay(0, progress);
            const float distance = (CarPosition - place).SquaredLength();
            if (distance < nearest)
            {
                nearest = distance;
                pathPosition = place;
                pathPositionDelta = progress;
            }
        }
        return;
    }
    const Vector3 way = RoutePosition(1) - RoutePosition(0);
    const Vector3 foot =
        TrafficUtils::ClosestPointOnLine(RoutePosition(0), RoutePosition(1), CarPosition);
    if ((CarPosition - foot).SquaredLength() < nearest)
    {
        pathPosition = foot;
    }
    // A ratio of squares: halfway gives 0.25, and the 0.9 that PassPoints asks for is reached at
    // about 95 % of the length. Two points in one place give 1, which counts as passed.
    pathPositionDelta = way == Vector3::Zero() ? 1.0f
                                               : (pathPosition - RoutePosition(0)).SquaredLength() /
                                                     way.SquaredLength();
}

void TrafficCarBehaviour::PassPoints()
{
    // Two points have to remain after the erasure, or no segment would be left to drive along. The
    // crossing is told first, while Route[1] is still the new group's point.
    if (pathPositionDelta < 1.0f - curveStep || Route.size() < 3)
    {
        return;
    }
    if (Route[1]->newGroup)
    {
        RouteWrapper->RemoveFromCrossroad(Route[1]->crossing);
    }
    Route.erase(Route.begin());
    pathPositionDelta = 0.0f;
}

void TrafficCarBehaviour::NoticeRoadEnd()
{
    constexpr float standing = 0.1f; // m/s
    if (targetVelocity >= standing || !Braking || RouteWrapper->HasNextPoint() ||
        RouteWrapper->HasNextGroup())
    {
        return;
    }
    if (timeToNoticeEnd > 0.0f)
    {
        timeToNoticeEnd -= engine::Time::Delta();
    }
    else if (CarBody == nullptr || !CarBody->visible)
    {
        RouteWrapper->NoticeRoadEnd();
    }
}

void TrafficCarBehaviour::CalculateAheadPoint()
{
    if (Route.empty())
    {
        engine::LogWarning("TRAFFIC: EMPTY ROAD", Name());
        return;
    }
    CalculatePositionOnPath();
    PassPoints();

    constexpr float turningLook = 2.0f; // further than the least, m
    const bool isTurning = (WaitingOnCrossroad || OnCrossroad) && dir != Direction::Straight;
    lookAheadDistance = isTurning ? frontStopOffset + turningLook
                                  : engine::Lerp(frontStopOffset, maxLookPathDistance,
                                                 currentVelocity / maxVelocity);

    float walked = 0.0f;
    for (std::size_t segment = 0; walked < lookAheadDistance; ++segment)
    {
        // ExtendRoute may fail and still append a point of the next lane in StopAtRoadEnd; the
        // next call then walks on over it.
        if (segment + 1 >= Route.size() && !ExtendRoute())
        {
            break;
        }
        WalkAlong(segment, lookAheadDistance, walked, lookAheadPosition);
    }

    // Where the car has strayed, it looks to the other side of its way.
    constexpr float strayed = 0.5f; // m
    const Vector3 back = pathPosition - CarPosition;
    if (back.Length() > strayed && walked > 0.5f * (maxLookPathDistance - frontStopOffset))
    {
        lookAheadPosition += back * pathCorrection;
    }
}

bool TrafficCarBehaviour::ExtendRoute()
{
    if (!RouteWrapper->HasNextPoint())
    {
        // A car that already waits does not ask the light again; the crossing calls
        // NotifyIsGreenLight when it lets the car go.
        if (Braking)
        {
            return false;
        }
        if (!RouteWrapper->HasNextGroup() || !RouteWrapper->HasGreenLight())
        {
            StopAtRoadEnd();
            return false;
        }
    }
    const std::shared_ptr<TrafficPointData> next = RouteWrapper->GetNextPoint();
    if (next != nullptr)
    {
        Route.push_back(next);
    }
    return next != nullptr;
}

void TrafficCarBehaviour::StopAtRoadEnd()
{
    Braking = true;
    // Stored before a point of the next lane is appended, or the place to stop would move to that
    // point.
    roadEndPos = Route.back()->cachedGlobalPosition;
    if (!RouteWrapper->HasNextGroup())
    {
        return;
    }
    // It stops here, but already steers towards the lane that it will take.
    GetCrossRoadDirection(RouteWrapper->GetNextGroups());
    if (!Sign)
    {
        if (const std::shared_ptr<TrafficPointData> next = RouteWrapper->GetNextPoint())
        {
            Route.push_back(next);
        }
    }
}

void TrafficCarBehaviour::WalkAlong(std::size_t segment, float limit, float& walked,
                                    Vector3& place) const
{
    const bool isFirst = segment == 0;
    if (!IsCurve(segment + 1))
    {
        const Vector3 start = isFirst ? pathPosition : RoutePosition(segment);
        const Vector3 way = RoutePosition(segment + 1) - start;
        const float length = way.Length();
        // With walked 4, limit 9 and a length of 10, place lies 5 m along and walked becomes 9.
        // The length cannot be 0 here, as it exceeds what is left to the limit.
        if (walked + length > limit)
        {
            place = start + way * ((limit - walked) / length);
            walked = limit;
        }
        else
        {
            place = start + way;
            walked += length;
        }
        return;
    }
    float progress = isFirst ? pathPositionDelta : 0.0f;
    Vector3 last = PointOnWay(segment, progress);
    // Curves advance in whole steps, so walked may pass the limit by up to one step.
    while (progress < 1.0f && walked < limit)
    {
        progress += curveStep;
        place = PointOnWay(segment, progress);
        walked += Distance(place, last);
        last = place;
    }
}

void TrafficCarBehaviour::GetSteeringPoint()
{
    const float limit = std::min(maxSteeringPathDistance, lookAheadDistance);
    float walked = 0.0f;
    for (std::size_t segment = 0; segment + 1 < Route.size() && walked < limit; ++segment)
    {
        WalkAlong(segment, limit, walked, steeringPathPosition);
    }
}

} // namespace VorurazIvoz::Traffic_v2
