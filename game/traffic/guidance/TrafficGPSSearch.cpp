/*
 * Finds the cheapest chain of lanes from the player to the target and turns it into the points of
 * the way. SetStartGroup drives it: ChooseSide settles which side of the street to aim for,
 * FindRoute searches, and BuildPath follows the parents back from the target. A search writes its
 * costs and parents into the lanes themselves and shares openSet and closedSet, so only one can
 * run at a time, and KeepParents has to save a result before the next one starts.
 */
#include "engine/scene/Transform.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficUtils.h"

#include <limits>

using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

/// How far into a crossing a lane's side reaches, m.
float ConnectionRange(const TrafficLineGroup& lane)
{
    // Lanes from the left or right take the crossing's x extent, the others its y extent. The lane
    // must have a crossing; BuildPath checks that first.
    const bool isFromSide =
        lane.incomingSide == CrossroadSide::Right || lane.incomingSide == CrossroadSide::Left;
    return isFromSide ? lane.crossing->connectionRange.x : lane.crossing->connectionRange.y;
}

} // namespace

void TrafficGPS::SetStartGroup(const Lane& lane)
{
    // On the same lane or one beside it the way still holds, so nothing is searched. The exception
    // is a player who has driven past the target's point and needs a way round.
    if (startGroup != nullptr && (lane == startGroup || TrafficUtils::IsNeighbor(startGroup, lane)))
    {
        const bool hasPassedTarget =
            (lane == targetGroup || TrafficUtils::IsNeighbor(targetGroup, lane)) &&
            targetPoint != nullptr && section.from->pointId > targetPoint->pointId;
        if (!hasPassedTarget)
        {
            return;
        }
    }
    path.clear();
    PathPoints.clear();
    if (targetGroup == nullptr || lane == nullptr)
    {
        return;
    }
    // Comes before FindRoute, since it may change targetPoint and targetGroup, which the search
    // reads.
    if (streetEnd.comingBack != nullptr)
    {
        ChooseSide(lane);
    }
    if (const Lane end = FindRoute(lane))
    {
        BuildPath(end);
        AddWayOffStreet();
    }
    else
    {
        // The way is emptied and the arrows hidden before onPatchChanged is called, so whoever it
        // reaches finds no remains of the old way.
        pathPointsPositions.clear();
        HideArrows();
        onPatchChanged();
    }
}

/// The target may be reached on either side of its street: on the one to which the way is shorter.
/// Returns how long that is.
float TrafficGPS::ChooseSide(const Lane& start)
{
    // Sets the members because GetPathToTarget takes its target from them. An unreachable side
    // costs infinity, so the comparison below needs no special case.
    const auto costTo = [&](const Point& point) {
        targetPoint = point;
        targetGroup = LaneOf(*point);
        const Lane end = GetPathToTarget(start, 0.0f);
        return end != nullptr ? end->AStarCost : std::numeric_limits<float>::infinity();
    };
    // The way back is tried first, which leaves the members on streetEnd.point; they change once
    // more only if the way back is strictly cheaper. With 300 there and 250 back, comingBack
    // becomes the target and 250 is returned.
    const float costBack = streetEnd.comingBack != nullptr ? costTo(streetEnd.comingBack)
                                                           : std::numeric_limits<float>::infinity();
    const float cost = costTo(streetEnd.point);
    if (cost > costBack)
    {
        targetPoint = streetEnd.comingBack;
        targetGroup = LaneOf(*targetPoint);
    }
    return std::min(cost, costBack);
}

TrafficGPS::Lane TrafficGPS::FindRoute(const Lane& start)
{
    startGroup = start;
    Lane end = GetPathToTarget(start, 0.0f);
    KeepParents(end);
    if (useTrafficPoints)
    {
        constexpr float laneChange = 1.0f; // costs as much as 1 m of way
        // Copied, since the next search writes over the lane's own cost.
        float cost = end != nullptr ? end->AStarCost : std::numeric_limits<float>::infinity();
        for (const Lane& beside : start->SideLines())
        {
            // The player may start on a lane beside the own one if that saves more than the change
            // costs: against 500, a way of 498 counts as 499 and wins, one of 499.5 loses.
            const Lane other = GetPathToTarget(beside, laneChange);
            if (other != nullptr && other->AStarCost < cost)
            {
                end = other;
                cost = other->AStarCost;
                KeepParents(end);
                startGroup = beside;
            }
        }
    }
    return end;
}

TrafficGPS::Lane TrafficGPS::GetPathToTarget(const Lane& start, float additionalCost)
{
    // Returns the target's lane, from which AStarParent leads back to the start, or null if it
    // can't be reached. Values of earlier searches do no harm, as Offer overwrites them when a
    // lane is first met.
    closedSet.clear();
    openSet.Clear();
    start->AStarParent = nullptr;
    start->AStarCost = LengthOf(*start) + additionalCost;
    openSet.Insert(start);

    Lane result;
    float resultCost = 0.0f;
    for (bool isFirst = true; !openSet.IsEmpty(); isFirst = false)
    {
        const Lane lane = openSet.RemoveRoot();
        closedSet.push_back(lane);
        if (lane == targetGroup)
        {
            // The player is already on the target's lane but past its point. Taking the lane out
            // of closedSet lets the search come back to it, after which its parents form a ring.
            const bool isBehindPlayer = isFirst && targetPoint != nullptr &&
                                        section.from != nullptr &&
                                        targetPoint->pointId < section.from->pointId;
            if (isBehindPlayer)
            {
                closedSet.pop_back(); // once round, and it is ahead
            }
            else if (result == nullptr || lane->AStarCost < resultCost)
            {
                result = lane;
                resultCost = lane->AStarCost;
                if (firstMatchEnds)
                {
                    return result;
                }
            }
        }
        for (const GroupConnection& connection : lane->NextGroups())
        {
            const Lane& next = connection.group;
            // Lanes count with their full length, the first and last included: lanes of 100, 50
            // and 80 m cost 230.
            const float cost = lane->AStarCost + LengthOf(*next);
            if (Offer(next, cost, lane) && useTrafficPoints)
            {
                // A lane beside runs parallel, so its length isn't added, just 1 for the change.
                // Its parent is `next`, so both lanes are in the chain and PointsOn has to trim
                // them.
                for (const Lane& beside : next->SideLines())
                {
                    Offer(beside, cost + 1.0f, next);
                }
            }
        }
    }
    return result;
}

bool TrafficGPS::Offer(const Lane& lane, float cost, const Lane& parent)
{
    // A lane without points would add nothing to the way. True is returned if the lane is new or
    // has become cheaper, and then its side lanes are worth offering too.
    if (lane->PointCount() == 0 ||
        std::find(closedSet.begin(), closedSet.end(), lane) != closedSet.end())
    {
        return false;
    }
    const bool isNew = !openSet.Contains(lane);
    if (!isNew && cost >= lane->AStarCost)
    {
        return false;
    }
    lane->AStarCost = cost;
    lane->AStarParent = parent;
    if (isNew)
    {
        openSet.Insert(lane);
    }
    // The cost of a lane already in the heap changes in place, so the heap's order has to be
    // restored.
    openSet.BuildHeap();
    return true;
}

void TrafficGPS::KeepParents(const Lane& end)
{
    // Another search must not overwrite them. A way may lead round to where it began.
    for (Lane lane = end; lane != nullptr;)
    {
        // Moves the links from the end back to the start, whose parent is null. In a ring, it
        // stops on meeting the end again.
        lane->FinalAStarParent = std::exchange(lane->AStarParent, nullptr);
        lane = lane->FinalAStarParent == end ? nullptr : lane->FinalAStarParent;
    }
}

TrafficGPS::Points TrafficGPS::PointsOn(const TrafficLineGroup& lane, const Lane& next) const
{
    Points points = lane.points;
    if (!useTrafficPoints)
    {
        return points;
    }
    const Lane own = const_cast<TrafficLineGroup*>(&lane);
    // A change of lanes runs from the first point of one lane to the second point of the other:
    // a0, a1, a2 and b0, b1, b2 become a0, b1, b2. `points` is a copy of the list, so the lanes
    // keep theirs.
    if (points.size() > 1 && TrafficUtils::IsNeighbor(next, own))
    {
        points.resize(1);
    }
    else if (TrafficUtils::IsNeighbor(lane.FinalAStarParent, own))
    {
        points.erase(points.begin());
    }
    return points;
}

void TrafficGPS::BuildPath(Lane lane)
{
    // From the target back to the player.
    Lane next;
    float uTurnRange = 0.0f; // m; 0 where the way goes on
    while (lane != nullptr)
    {
        Points way = PointsOn(*lane, next);
        // A turn back is shaped in two passes: its start with the lane after it, its end here with
        // the lane before it, whose points are not at hand until then.
        if (uTurnRange > 0.0f)
        {
            ShapeUTurnEnd(way, uTurnRange);
            uTurnRange = 0.0f;
        }
        // Taken after PointsOn, which still reads it. Clearing it also ends a ring, because the
        // lane has no parent the second time.
        const Lane parent = std::exchange(lane->FinalAStarParent, nullptr);
        if (parent != nullptr && !way.empty())
        {
            for (const GroupConnection& connection : parent->NextGroups())
            {
                if (connection.group == lane)
                {
                    // Traffic follows the lane's own points, so they stay as they are.
                    way.front() = way.front()->Copy();
                    // The curve into a lane belongs to the connection, and is stored in the lane's
                    // first point because a piece is described by its end. The curve point is
                    // relative to the parent lane and becomes a world position here.
                    way.front()->curvePoint1 =
                        connection.curvePoint + parent->Transform().Position();
                    way.front()->transitionType = connection.transitionType;
                    way.front()->transitionLength = connection.transitionLength;
                    break;
                }
            }
        }
        PathPoints.insert(PathPoints.begin(), way.begin(), way.end());
        path.insert(path.begin(), lane);
        // Leaving the crossing on the side of arrival means a turn back. ShapeUTurnStart needs two
        // points.
        if (parent != nullptr && parent->crossing != nullptr &&
            parent->incomingSide == lane->outgoingSide && PathPoints.size() > 1)
        {
            uTurnRange = ConnectionRange(*parent);
            ShapeUTurnStart(PathPoints, uTurnRange);
        }
        next = lane;
        lane = parent;
    }
}

void TrafficGPS::ShapeUTurnStart(Points& way, float range)
{
    // Points from the second point back to the first, thus into the crossing. With a range of 12 m
    // the added point lies 6 m before the lane's first one.
    const Vector3 direction = (way[0]->position - way[1]->position).Normalised();
    Point turn = way[0]->Copy();
    turn->cachedGlobalPosition += direction * (range * 0.5f);
    way[0] = way[0]->Copy();
    way[0]->transitionLength = Distance(turn->cachedGlobalPosition, way[0]->cachedGlobalPosition);
    way.insert(way.begin(), std::move(turn));
}

void TrafficGPS::ShapeUTurnEnd(Points& way, float range)
{
    if (way.size() < 3)
    {
        return;
    }
    // Of p0 to p4, p3 is doubled: one copy stays, the other moves on by half the range, giving p0,
    // p1, p2, p3, turn, p4. Copies are used because the lane shares its points with traffic.
    const std::size_t last = way.size() - 1;
    const Point& before = way[last - 2];
    const Point stay = way[last - 1]->Copy();
    const Point turn = way[last - 1]->Copy();
    const Vector3 direction = (stay->position - before->position).Normalised();
    turn->cachedGlobalPosition += direction * (range * 0.5f);
    stay->transitionLength = Distance(stay->cachedGlobalPosition, before->cachedGlobalPosition);
    turn->transitionLength = Distance(turn->cachedGlobalPosition, stay->cachedGlobalPosition);
    way[last - 1] = stay;
    way.insert(way.begin() + static_cast<std::ptrdiff_t>(last), turn);
}

} // namespace VorurazIvoz::Traffic_v2
