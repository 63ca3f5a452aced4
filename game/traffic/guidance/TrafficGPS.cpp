/*
 * Turns the vehicle's place and heading into a piece of lane, and a target into the spot where the
 * way leaves the streets. Loading a vehicle builds the tree of lane points that these lookups
 * need. A new target empties the old way and starts a routine that stores the player's section,
 * has the route searched and the arrows laid, then rebuilds the maps' line and raises
 * onPatchChanged. OnFrame starts the same routine when the player reaches another section, and
 * pauses while the routine has IsUpdating set. The section, the path and the target are shared
 * state that the arrows, the map line and WayAhead read.
 */
#include "game/traffic/guidance/TrafficGPS.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/level/GameManager.h"
#include "game/mission/NextGoal.h"
#include "game/scenes/SceneSingleton.h"
#include "game/traffic/guidance/GPSMarker.h"
#include "game/traffic/guidance/GPSMiniMap.h"
#include "game/traffic/guidance/MissionRoad.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/traffic/roadrules/GPSPlayerCar.h"
#include "game/vehicles/Vehicle.h"

#include <limits>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

constexpr float betweenLanes = 4.5f; // m, of one street
// About 37 degrees: a street that crosses the wanted direction more sharply than that doesn't
// count as leading there.
constexpr float parallel = 0.8f;     // cosine of the angle

/// To the piece between two points, m²; infinite for what lies before or behind it.
float SquaredDistanceBeside(const Vector3& from, const Vector3& to, const Vector3& place)
{
    constexpr float outsideBends = 1.0f; // m; there would else be gaps
    const Vector3 way = (to - from).Normalised();
    // Both ends reach one metre further than the piece. For a piece from x = 0 to x = 10, a place
    // at x = 11 still counts, while one at x = 12 gives -2 in the second product and is infinitely
    // far.
    const bool isBeside =
        Dot(way, place - from) >= -outsideBends && Dot(-way, place - to) >= -outsideBends;
    return isBeside ? (TrafficUtils::ClosestPointBetween(from, to, place) - place).SquaredLength()
                    : std::numeric_limits<float>::infinity();
}

} // namespace

// Lists the settings by name; the running state stays out, since loading a vehicle and setting a
// target fill it.
void TrafficGPS::Describe(engine::TypeBuilder<TrafficGPS>& type)
{
    type.Field("drawPath", &TrafficGPS::drawPath)
        .Field("useMap", &TrafficGPS::useMap)
        .Field("firstMatchEnds", &TrafficGPS::firstMatchEnds)
        .Field("closestPointSearchDistance", &TrafficGPS::closestPointSearchDistance)
        .Field("useTrafficPoints", &TrafficGPS::useTrafficPoints)
        .Field("updatePlayerPositionRate", &TrafficGPS::updatePlayerPositionRate)
        .Field("destinationTargetMinimap", &TrafficGPS::destinationTargetMinimap)
        .Field("destinationTargetMap", &TrafficGPS::destinationTargetMap)
        .Field("minimapCamera", &TrafficGPS::minimapCamera)
        .Field("arrowMoldin", &TrafficGPS::arrowMoldin)
        .Field("defaultArrowMaterial", &TrafficGPS::defaultArrowMaterial)
        .Field("lightArrowMaterial", &TrafficGPS::lightArrowMaterial)
        .Field("lightArrowMaterial2", &TrafficGPS::lightArrowMaterial2)
        .Field("highlightArrowMaterial", &TrafficGPS::highlightArrowMaterial)
        .Field("gpsArrowPoosSize", &TrafficGPS::gpsArrowPoosSize)
        .Field("distanceBetweenArrows", &TrafficGPS::distanceBetweenArrows);
}

engine::Ref<TrafficGPS> TrafficGPS::Instance()
{
    return SceneSingleton<TrafficGPS>::Find();
}

bool TrafficGPS::Section::JoinsLanes() const
{
    return from != nullptr && to != nullptr && from->groupId != to->groupId;
}

void TrafficGPS::OnCreate()
{
    CreateArrows();
    StartRoutine(FollowLevel());
}

engine::Routine TrafficGPS::FollowLevel()
{
    // Sceneries are loaded before the level's own scene.
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager::Instance()->VehicleLoaded.Add(this, &TrafficGPS::HandleVehicleLoaded);
}

// Lanes have to register before the vehicle is loaded, because the tree and the array of arrows
// are made from these points then. A lane of the other kind is passed over, so its points can't be
// found by any search here.
void TrafficGPS::RegisterLane(const TrafficLineGroup& lane)
{
    if (lane.pointType == (useTrafficPoints ? PointType::Traffic : PointType::GPS))
    {
        TrafficGPSPointsData.insert(TrafficGPSPointsData.end(), lane.points.begin(),
                                    lane.points.end());
        // The longest lane decides how many entries the array of arrows gets in
        // HandleVehicleLoaded.
        MaxSinlePathPoints = std::max(MaxSinlePathPoints, lane.PointCount());
    }
}

void TrafficGPS::HandleVehicleLoaded()
{
    // This also ends a path update that is under way. Such an update would have cleared IsUpdating
    // itself, so it is cleared by hand on the next line; left set, it would keep OnFrame from
    // doing anything.
    StopAllRoutines();
    IsUpdating = false;
    ForgetWay();
    isPlayerOnCrossroad = false;
    section = {};
    if (const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
        vehicle != nullptr && vehicle->GetComponent<GPSPlayerCar>() == nullptr)
    {
        vehicle->Object().AddComponent<GPSPlayerCar>();
    }
    // Comes after ForgetWay, which still hides the arrows of the old way. The target is kept, but
    // no way is searched here: that takes BeginWay, or OnFrame once it finds the player on a
    // section.
    arrows.assign(static_cast<std::size_t>(MaxSinlePathPoints), {});
    arrowCount = 0;
    BuildTree();
    StartRoutine(RunHighlight());
}

/// So that it is searched anew, also to a target that is still there.
void TrafficGPS::ForgetWay()
{
    startGroup = nullptr;
    path.clear();
    PathPoints.clear();
    HideArrows();
}

// Makes a new tree from all registered points, so it can run again for each vehicle. The box has
// to be complete before the first point is inserted, hence two passes over the points.
void TrafficGPS::BuildTree()
{
    engine::Bounds bounds;
    if (!TrafficGPSPointsData.empty())
    {
        // Starting at a real point keeps the box from stretching to the default centre when the
        // scenery lies far from it.
        bounds.centre = TrafficGPSPointsData.front()->cachedGlobalPosition;
    }
    for (const Point& point : TrafficGPSPointsData)
    {
        bounds.Encapsulate(point->cachedGlobalPosition);
    }
    constexpr float margin = 0.1f; // m
    // Gives the box some extent in each direction even if there is a single point or all of them
    // lie at one height, and keeps the outermost points off its edge.
    bounds.size += {margin, margin, margin};
    trafficQuadTree = std::make_unique<TrafficQuadTree>(bounds);
    for (const Point& point : TrafficGPSPointsData)
    {
        trafficQuadTree->Insert(point);
    }
}

// The group number of a point is its lane's index in trafficGroups. The manager must exist and the
// number must be valid; neither is checked here. The result refers into that list and isn't a
// copy.
const TrafficGPS::Lane& TrafficGPS::LaneOf(const TrafficPointData& point) const
{
    return TrafficManager::Instance()->trafficGroups[static_cast<std::size_t>(point.groupId)];
}

void TrafficGPS::SetTargetPoint(const Point& point, const Vector3& position)
{
    // What an earlier GuideTo left behind has to go before LeadTo starts the search: preferred
    // lanes would still count as shorter, and IsTargetChosen would still say no.
    preferredLanes.clear();
    isHelpOnly = false;
    isBackedInto = false;
    // The way leaves the street at the target itself, so there are no corners and no lane for
    // coming back.
    LeadTo({point, position}, position);
}

void TrafficGPS::LeadTo(const StreetEnd& end, const Vector3& position)
{
    const Point& point = end.point;
    targetPoint = point;
    targetPosition = position;
    streetEnd = end;
    const bool hasTarget = point != nullptr && TrafficManager::Instance() != nullptr;
    for (const engine::Ref<GPSMarker>& marker : {destinationTargetMinimap, destinationTargetMap})
    {
        if (marker == nullptr)
        {
            continue;
        }
        marker->Object().SetActive(hasTarget);
        if (hasTarget)
        {
            marker->SetTargetPosition(position);
        }
    }
    // Must be set before BeginWay, whose FindWayOut compares the two directions of a street only
    // if there is a target lane.
    targetGroup = hasTarget ? LaneOf(*point) : nullptr;
    if (hasTarget)
    {
        BeginWay();
        return;
    }
    ForgetWay();
    // Without a target no path update follows, so the line is emptied and the listeners are told
    // here. With one, PathUpdate tells them once the new line is ready.
    pathPointsPositions.clear();
    onPatchChanged();
}

// If the mission's road leads to the position, the street is looked for along that road and reach
// isn't used; otherwise the nearest street serves, if it is within reach. The preferred lanes and
// both flags are set before LeadTo, which begins the new way at once.
void TrafficGPS::GuideTo(const Vector3& position, float reach)
{
    const engine::Ref<MissionRoad> road = engine::Find<MissionRoad>();
    const std::vector<Vector3> wayThere =
        road != nullptr ? road->WayTo(position) : std::vector<Vector3>();
    PreferLanesOn(wayThere);
    const StreetEnd end = wayThere.empty() ? EndBeside(position, reach) : EndOn(wayThere);
    isHelpOnly = true;
    isBackedInto = MissionRoad::EndsInReverse(wayThere);
    LeadTo(end, position);
    if (end.point == nullptr && destinationTargetMap != nullptr)
    {
        // LeadTo has just switched both markers off because no street leads there. The one on the
        // map comes back, so that the place can be seen without a way to it; this has to follow
        // LeadTo.
        destinationTargetMap->Object().SetActive(true);
        destinationTargetMap->SetTargetPosition(position);
    }
}

// Takes the point of the street nearest to the position as the place to leave it, and looks for
// the lane beside it 4.5 m to the left. For a lane that leads along +z, left is -x.
TrafficGPS::StreetEnd TrafficGPS::EndNear(const Section& street, const Vector3& position)
{
    const Vector3 place = TrafficUtils::ClosestPointBetween(
        street.from->cachedGlobalPosition, street.to->cachedGlobalPosition, position);
    const Vector3 way = WayOf(street);
    const Vector3 left{-way.z, 0.0f, way.x};
    return {street.from, place, FindClosestTrafficPoints(place + left * betweenLanes, false)};
}

TrafficGPS::StreetEnd TrafficGPS::EndBeside(const Vector3& position, float reach)
{
    const Section street = FindSection(position, false);
    const StreetEnd end = street ? EndNear(street, position) : StreetEnd();
    // The reach is measured to the spot on the street, not to the lane's point, which may lie much
    // further back.
    return end.point != nullptr && Distance(position, end.place) <= reach ? end : StreetEnd();
}

// Walks the road backwards in steps of 2 m until a lane runs along it within about 37 degrees. The
// road must not be empty, and a vehicle must be loaded. Two equal corners give a length of zero,
// so the inner loop is skipped and nothing is divided by it.
TrafficGPS::StreetEnd TrafficGPS::EndOn(const std::vector<Vector3>& road)
{
    // Back from the finish, but not past the player.
    constexpr float step = 2.0f;     // m
    constexpr float isThere = 12.0f; // m
    const Vector3 player = GameManager::Instance()->Vehicle()->Transform().Position();
    for (std::size_t corner = road.size() - 1; corner > 0; --corner)
    {
        const Vector3 way = road[corner] - road[corner - 1];
        const float length = way.Length();
        for (float back = 0.0f; back < length; back += step)
        {
            const Vector3 place = road[corner] - way * (back / length);
            if (const Section street = FindSectionAlong(place, way, parallel))
            {
                StreetEnd end = EndNear(street, place);
                // The last point of the road is the target, which is stored apart. With five
                // points and a street found between the third and the fourth, corner is 3 and the
                // fourth point alone is kept.
                end.corners.assign(road.begin() + static_cast<std::ptrdiff_t>(corner),
                                   road.end() - 1);
                return end;
            }
            if (Distance(place, player) < isThere)
            {
                return {};
            }
        }
    }
    return {};
}

// Samples the road every 10 m, from 5 m after each corner: a stretch of 25 m is tested at 5 and 15
// m, one of 4 m not at all. An empty road just clears the preference.
void TrafficGPS::PreferLanesOn(const std::vector<Vector3>& road)
{
    constexpr float step = 10.0f; // m
    preferredLanes.clear();
    for (std::size_t corner = 1; corner < road.size(); ++corner)
    {
        const Vector3 way = road[corner] - road[corner - 1];
        const float length = way.Length();
        for (float ahead = step * 0.5f; ahead < length; ahead += step)
        {
            const Vector3 place = road[corner - 1] + way * (ahead / length);
            if (const Section street = FindSectionAlong(place, way, parallel))
            {
                preferredLanes.insert(street.from->groupId);
            }
        }
    }
}

// A lane that the mission's road runs along counts as a quarter of its length. At 400 m it weighs
// as much as an ordinary lane of 100 m, so a detour over it can win.
float TrafficGPS::LengthOf(const TrafficLineGroup& lane) const
{
    constexpr float preference = 0.25f;
    return preferredLanes.contains(lane.GroupId()) ? lane.lineDistance * preference
                                                   : lane.lineDistance;
}

// Joins the rest of the lane points, the place where the street is left, the corners and the
// target into one line, then measures ahead from the player's place on it. Gives nothing if the
// target is more than a metre from the one being guided to, or has just been passed.
std::optional<Vector3> TrafficGPS::WayAhead(const Vector3& target, float distance) const
{
    constexpr float samePlace = 1.0f; // m
    if (targetPoint == nullptr || PathPoints.empty() ||
        Distance(target, targetPosition) > samePlace || HasJustPassedTarget())
    {
        return std::nullopt;
    }
    // What is left of the way, from the piece that the player is on.
    const auto isAt = [](const Point& wanted) {
        return [&wanted](const Point& point) {
            return wanted != nullptr && point->groupId == wanted->groupId &&
                   point->pointId == wanted->pointId;
        };
    };
    auto next = std::find_if(PathPoints.begin(), PathPoints.end(), isAt(section.from));
    // A player whose section isn't on the way is given the whole way from its start.
    next = next != PathPoints.end() ? next : PathPoints.begin();
    std::vector<Vector3> way;
    for (; next != PathPoints.end(); ++next)
    {
        way.push_back((*next)->cachedGlobalPosition);
        if (isAt(targetPoint)(*next))
        {
            break;
        }
    }
    way.push_back(streetEnd.place);
    way.insert(way.end(), streetEnd.corners.begin(), streetEnd.corners.end());
    way.push_back(target);

    constexpr float streetWidth = 10.0f; // m: it may come back on the other side
    const Vector3 player = GameManager::Instance()->Vehicle()->Transform().Position();
    return TrafficUtils::AheadOnWay(way, TrafficUtils::ClosestPlaceOnWay(way, player, streetWidth),
                                    distance);
}

// --- Where the player is

TrafficGPS::Point TrafficGPS::FindClosestTrafficPoints(const Vector3& position,
                                                       bool checkForLineWidth)
{
    return FindSection(position, checkForLineWidth).from;
}

// Each near point offers the piece that starts at it and the one that ends at it, so a piece is
// found if either end lies in the box. The nearest that passes the tests for width and direction
// wins. With the default arguments the product is 0 and the least cosine -1, so direction doesn't
// matter. Before the tree is built the result is empty.
TrafficGPS::Section TrafficGPS::FindSection(const Vector3& position, bool checkForLineWidth,
                                            const Vector3& way, float leastCosine)
{
    if (trafficQuadTree == nullptr)
    {
        return {};
    }
    nearPoints.clear();
    // The query takes the full side of the box: 50 m of search distance make a side of 100 m.
    const float side = 2.0f * closestPointSearchDistance;
    trafficQuadTree->QueryRange({position, {side, side, side}}, nearPoints);
    Section nearest;
    float nearestDistance = 100000.0f; // m²
    for (const Point& point : nearPoints)
    {
        const Lane& lane = LaneOf(*point);
        const auto index = static_cast<std::size_t>(point->pointId);
        // Compared with a squared distance. A width of 3 gives 3 + 9 = 12 m², which lets a place
        // lie about 3.5 m from the lane's line.
        const float limit = checkForLineWidth ? lane->lineWidth + lane->lineWidth * lane->lineWidth
                                              : std::numeric_limits<float>::infinity(); // m²
        const auto offer = [&](const Point& from, const Point& to) {
            const float distance = SquaredDistanceBeside(from->cachedGlobalPosition,
                                                         to->cachedGlobalPosition, position);
            const Section candidate{from, to};
            if (distance < nearestDistance && distance <= limit &&
                Dot(WayOf(candidate), way) >= leastCosine)
            {
                nearest = candidate;
                nearestDistance = distance;
            }
        };
        // The point's number is its index in the lane. The last point has no successor there, so
        // the pieces that start at it lead to the first points of the lanes that follow.
        if (index + 1 < lane->points.size())
        {
            offer(point, lane->points[index + 1]);
        }
        else
        {
            for (const GroupConnection& next : lane->NextGroups())
            {
                // Over a crossing the player follows the way, if there is one.
                if (path.size() < 2 || (next.group == path[1] && lane == path[0]))
                {
                    offer(point, next.group->points.front());
                }
            }
        }
        if (index > 0)
        {
            offer(lane->points[index - 1], point);
        }
    }
    return nearest;
}

TrafficGPS::Point TrafficGPS::FindClosestTrafficPoint(const Vector3& position,
                                                      float maxSearchDistance)
{
    // The list is a scratch buffer shared with FindSection. Cleared even without a tree, it is
    // then empty, and the result is null rather than a point from an earlier search.
    nearPoints.clear();
    if (trafficQuadTree != nullptr)
    {
        const float side = 2.0f * maxSearchDistance;
        trafficQuadTree->QueryRange({position, {side, side, side}}, nearPoints);
    }
    const auto distance = [&position](const Point& point) {
        return (point->cachedGlobalPosition - position).SquaredLength();
    };
    const auto nearest = std::ranges::min_element(nearPoints, {}, distance);
    return nearest != nearPoints.end() ? *nearest : nullptr;
}

void TrafficGPS::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || level->Vehicle() == nullptr || trafficQuadTree == nullptr || IsUpdating)
    {
        return;
    }
    // At a rate of 3 this runs when the counter is 0, 3 and 6, while the map's test below sees the
    // counter already raised and so falls on the frames between. The rate must not be 0. If
    // FollowPlayer starts an update, the rest of this frame still uses the old section, since the
    // routine waits a frame first.
    if (currentFrame++ % updatePlayerPositionRate == 0)
    {
        FollowPlayer();
    }
    if (!section)
    {
        return;
    }
    const Vector3& from = section.from->cachedGlobalPosition;
    const Vector3& to = section.to->cachedGlobalPosition;
    const Vector3 player = level->Vehicle()->Transform().Position();
    const Vector3 foot = TrafficUtils::ClosestPointBetween(from, to, player);
    // A piece of 20 m with the player 5 m along it gives 0.25. The lower bound avoids a division
    // by zero where two points coincide.
    TimeOnCurve = Distance(from, foot) / std::max(Distance(from, to), 0.01f);
    if (drawPath && !path.empty())
    {
        AreMarksUseful() ? PlaceArrows() : HideArrows();
    }
    // While the road is on show the line is renewed at this pace, as it shortens with the player.
    // Testing isRoadOnMap as well gives one more update after arrows appear, which puts the
    // streets back and clears that flag.
    const bool isRoadNext = isHelpOnly && !path.empty() && !IsWayMarked();
    if (useMap && (isRoadNext || isRoadOnMap) && currentFrame % updatePlayerPositionRate == 0)
    {
        UpdateMapPath();
        onPatchChanged();
    }
}

/// They mean nothing to a player who has left the street, above all for the target, and would lie
/// about when another camera shows the level.
bool TrafficGPS::AreMarksUseful() const
{
    // Who follows the mission's road across the land needs no street yet; who has left it does.
    constexpr float onRoad = 15.0f; // m
    const Vector3 player = GameManager::Instance()->Vehicle()->Transform().Position();
    const std::vector<Vector3> road = RoadLeft();
    const bool isOnRoad =
        !road.empty() && Distance(road.front(), {player.x, 0.0f, player.z}) <= onRoad;
    // At 12 m from the street the arrows still show for a player without a road, but are hidden
    // for one who is on it. OnFrame calls this with a valid section, which the distance below
    // relies on.
    const float besideWay = isOnRoad ? 8.0f : 20.0f; // m
    const auto distanceTo = [&player](const Vector3& from, const Vector3& to) {
        return Distance(TrafficUtils::ClosestPointBetween(from, to, player), player);
    };
    const float toStreet =
        distanceTo(section.from->cachedGlobalPosition, section.to->cachedGlobalPosition);
    return toStreet < besideWay && toStreet <= distanceTo(streetEnd.place, targetPosition) &&
           !IsNearTarget() && !HasJustPassedTarget() && !DoMarksLeaveRoad() &&
           Cameras::CameraSettingsManager::Instance().IsUsualView();
}

/// Who corrects how the vehicle stands there, or leaves the street for it, would be led round the
/// block; who has left it at another place, back to where the way does.
bool TrafficGPS::IsNearTarget() const
{
    constexpr float near = 8.0f;     // m
    constexpr float inSight = 25.0f; // m
    const Vector3 player = GameManager::Instance()->Vehicle()->Transform().Position();
    const float toTarget = Distance(targetPosition, player);
    // The last case is for a player who has left the street towards the target. If the target lies
    // 18 m from the street's end, 15 m from it counts as near and 20 m doesn't.
    return toTarget < near || Distance(streetEnd.place, player) < near ||
           (toTarget < inSight && toTarget < Distance(streetEnd.place, targetPosition));
}

/// As has who backs a trailer to it: the streets would lead both away from it, round the block.
bool TrafficGPS::HasJustPassedTarget() const
{
    const float justPassed = isBackedInto ? 45.0f : 22.0f; // m
    const engine::Transform& player = GameManager::Instance()->Vehicle()->Transform();
    const Vector3 wayBack = targetPosition - player.Position();
    // A negative product means that the target lies behind the vehicle's nose. A vehicle that
    // backs into a bay has it there all the time, hence the longer distance.
    return wayBack.Length() < justPassed && Dot(wayBack, player.Forward()) < 0.0f;
}

/// What is left of the mission's road to the target; nothing for a player who has left it.
std::vector<Vector3> TrafficGPS::RoadLeft() const
{
    const engine::Ref<MissionRoad> road = engine::Find<MissionRoad>();
    return isHelpOnly && road != nullptr
               ? MissionRoad::WayLeft(road->WayBetween(LastWaypoint(), targetPosition),
                                      GameManager::Instance()->Vehicle()->Transform().Position())
               : std::vector<Vector3>();
}

/// Where a mission leads past what blocks the lane, or off the street, or on where they lead back.
bool TrafficGPS::DoMarksLeaveRoad() const
{
    const engine::Ref<MissionRoad> road = engine::Find<MissionRoad>();
    if (!isHelpOnly || road == nullptr)
    {
        return false;
    }
    constexpr float view = 25.0f; // m
    const engine::Transform& player = GameManager::Instance()->Vehicle()->Transform();
    std::vector<Vector3> marks;
    // Judges the arrows within 25 m ahead, in their order along the way. A blocked one among them
    // decides at once. If the first of them already lies off the street, the arrows follow the
    // road and there is nothing to compare; otherwise those before that point are checked against
    // the road.
    for (int index = 0; index < arrowCount; ++index)
    {
        const GPSArrowData& arrow = arrows[static_cast<std::size_t>(index)];
        const Vector3 way = arrow.position - player.Position();
        const bool isWayBack = Dot(way, player.Forward()) < 0.0f;
        if (isWayBack || IsArrowPassed(arrow) || way.Length() > view)
        {
            continue;
        }
        if (arrow.groupId == offStreet) // from here on they follow the road
        {
            if (marks.empty())
            {
                return false;
            }
            break;
        }
        if (arrow.isBlocked)
        {
            return true;
        }
        marks.push_back(arrow.position);
    }
    return MissionRoad::RunsBeside(road->WayBetween(LastWaypoint(), targetPosition), player, marks);
}

void TrafficGPS::BeginWay()
{
    // The path has to be empty before the section is looked for: with an old one, FindSection
    // would accept just the crossing between its first two lanes.
    ForgetWay();
    if (const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle())
    {
        const Section own = FindOwnSection(vehicle->Transform());
        // The section may be empty if no lane is near; PathUpdate then sets no start lane. Without
        // a vehicle no search begins.
        StartPathUpdate(own ? own : FindWayOut(vehicle->Transform().Position()));
    }
}

/// Who comes onto a street from beside it may turn either way.
TrafficGPS::Section TrafficGPS::FindWayOut(const Vector3& place)
{
    const Section nearest = FindSection(place, false);
    // Searches again for a piece that runs against the first, within about 37 degrees, which is
    // normally the other side of the same street.
    const Section other =
        nearest ? FindSection(place, false, -WayOf(nearest), parallel) : Section();
    if (!other || targetGroup == nullptr)
    {
        return nearest;
    }
    const auto costFrom = [this](const Section& start) {
        // ChooseSide gets its start through the member, so this overwrites the player's section.
        // PathUpdate stores the chosen one a frame later, and IsUpdating keeps OnFrame away until
        // then. At equal cost the nearer side stays.
        section = start;
        return ChooseSide(LaneOf(*start.from));
    };
    const float cost = costFrom(nearest);
    return costFrom(other) < cost ? other : nearest;
}

// A new search starts when the player is on a piece with another first point. Without a piece of
// their own, off the street or across it, the last section and way are kept. On a crossing, one
// joining piece isn't exchanged for another while there is a way.
void TrafficGPS::FollowPlayer()
{
    const Section own = FindOwnSection(GameManager::Instance()->Vehicle()->Transform());
    const bool isStillBetweenLanes = !path.empty() && section.JoinsLanes() && own.JoinsLanes();
    if (own && own.from != section.from && !isStillBetweenLanes && IsOnWayOverCrossroad(own))
    {
        StartPathUpdate(own);
    }
}

TrafficGPS::Section TrafficGPS::FindOwnSection(const engine::Transform& player)
{
    constexpr float acrossTheStreet = 0.5f; // cosine of the angle; then the way stays as it is
    return FindSectionAlong(player.Position(), player.Forward(), acrossTheStreet);
}

TrafficGPS::Section TrafficGPS::FindSectionAlong(const Vector3& place, const Vector3& way,
                                                 float leastCosine)
{
    const Vector3 direction = way.Normalised();
    const Vector3 right{direction.z, 0.0f, -direction.x};
    // The player's own place comes first, then one 4.5 m to the right. Driving along +z at x =
    // -4.5, on the wrong side, the second search looks at x = 0 and finds the lane that leads the
    // same way.
    const Section own = FindSection(place, true, direction, leastCosine);
    return own ? own : FindSection(place + right * betweenLanes, true, direction, leastCosine);
}

Vector3 TrafficGPS::WayOf(const Section& candidate)
{
    return (candidate.to->cachedGlobalPosition - candidate.from->cachedGlobalPosition).Normalised();
}

/// Where the way does. That needs room, and behind that place another way would begin, on to the
/// next one.
bool TrafficGPS::IsTurningBack() const
{
    // The directions need the last two points of the first lane and the first two of the second,
    // so shorter lanes can't be judged.
    if (path.size() < 2 || path[0]->points.size() < 2 || path[1]->points.size() < 2)
    {
        return false;
    }
    constexpr float room = 20.0f;     // m
    constexpr float opposite = -0.5f; // cosine of the angle
    const Points& there = path[0]->points;
    const Points& back = path[1]->points;
    const Vector3 player = GameManager::Instance()->Vehicle()->Transform().Position();
    // Below -0.5 the second lane leads back by more than 120 degrees against the first.
    return Dot(WayOf({there[there.size() - 2], there.back()}), WayOf({back[0], back[1]})) <
               opposite &&
           Distance(there.back()->cachedGlobalPosition, player) < room;
}

// On a crossing or in a turn the vehicle sweeps over lanes that it won't take. Only the first lane
// of the way, the step to the second and the second itself are accepted there, so the others don't
// start a new search. Elsewhere, or without a way, any section will do.
bool TrafficGPS::IsOnWayOverCrossroad(const Section& candidate) const
{
    if (path.empty() || !(isPlayerOnCrossroad || IsTurningBack()))
    {
        return true;
    }
    const Lane& from = LaneOf(*candidate.from);
    const Lane& to = LaneOf(*candidate.to);
    return (from == path[0] && to == path[0]) ||
           (path.size() > 1 && to == path[1] && (from == path[0] || from == path[1]));
}

// --- Following the player

void TrafficGPS::StartPathUpdate(const Section& newSection)
{
    // An earlier update is dropped, so that its older section can't overwrite this one. IsUpdating
    // stays set until the new routine has finished the search and the arrows.
    StopRoutine(pathUpdate);
    IsUpdating = true;
    pathUpdate = StartRoutine(PathUpdate(newSection));
}

// The section is taken by value because the routine outlives the caller's local variable that it
// came from.
engine::Routine TrafficGPS::PathUpdate(Section newSection)
{
    // Spread over some frames, since a search takes time.
    co_await engine::NextFrame();
    section = newSection;
    SetStartGroup(section.from != nullptr ? LaneOf(*section.from) : nullptr);
    if (drawPath)
    {
        CalculateArrows();
    }
    // From here the section, path and arrows fit together again, so OnFrame may go on while the
    // map line follows over the next frames.
    IsUpdating = false;
    if (useMap)
    {
        co_await engine::NextFrame();
        UpdateMapPath();
        co_await engine::NextFrame();
        onPatchChanged();
    }
}

void TrafficGPS::UpdateMapPath()
{
    // The maps' cameras look at this height only.
    const auto onMap = [](const Vector3& place) { return Vector3{place.x, 10001.0f, place.z}; };

    pathPointsPositions.clear();
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    if (vehicle == nullptr)
    {
        return; // the next level is on its way
    }
    // The mission's own road where marks don't lead along it.
    const std::vector<Vector3> road =
        path.empty() || IsWayMarked() ? std::vector<Vector3>() : RoadLeft();
    // A line needs two points; with fewer the streets are drawn instead.
    isRoadOnMap = road.size() > 1;
    if (isRoadOnMap)
    {
        std::ranges::transform(road, std::back_inserter(pathPointsPositions), onMap);
        return;
    }
    for (std::size_t lane = 0; lane < path.size(); ++lane)
    {
        // A lane that is left for its neighbour straight away isn't drawn, as the line would run
        // along it and then jump back to the start of the next.
        const bool isLeftAtOnce = useTrafficPoints && lane + 1 < path.size() &&
                                  TrafficUtils::IsNeighbor(path[lane], path[lane + 1]);
        if (isLeftAtOnce)
        {
            continue;
        }
        // Leaves out what lies behind the player on the first lane. From point 7 the vehicle's
        // position takes the place of that point, and the line goes on with point 8.
        const std::size_t first = lane == 0 && section.from != nullptr
                                      ? static_cast<std::size_t>(section.from->pointId)
                                      : 0;
        for (std::size_t index = first; index < path[lane]->points.size(); ++index)
        {
            const TrafficPointData& point = *path[lane]->points[index];
            const bool isPlayer = pathPointsPositions.empty();
            pathPointsPositions.push_back(
                onMap(isPlayer ? vehicle->Transform().Position() : point.cachedGlobalPosition));
            // A way that loops back ends when it meets the target's lane again.
            if (targetPoint != nullptr && point.groupId == targetPoint->groupId &&
                point.pointId == targetPoint->pointId)
            {
                constexpr float clearly = 6.0f; // m, as wide as the line
                // A target closer to the street's end than the line is wide is joined directly.
                // After SetTargetPoint both are the same place, so the extra point drops out.
                if (Distance(streetEnd.place, targetPosition) > clearly)
                {
                    pathPointsPositions.push_back(onMap(streetEnd.place));
                }
                std::ranges::transform(streetEnd.corners, std::back_inserter(pathPointsPositions),
                                       onMap);
                pathPointsPositions.push_back(onMap(targetPosition));
                return;
            }
        }
    }
}

} // namespace VorurazIvoz::Traffic_v2
