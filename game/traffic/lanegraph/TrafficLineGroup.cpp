/*
 * Prepares a lane for its users and finds the lanes that can follow it. On creation a lane for
 * cars looks up its neighbours on the same road. From the first frame a routine waits for the game
 * manager, checks the crossing, enters the lane in a manager's list and stamps its points with ids
 * and world positions. The connections to following lanes are filtered at the first request and
 * then reused.
 */
#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameManager.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficManager.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

void Describe(engine::TypeBuilder<PointType>& type)
{
    type.Value("Control", PointType::Control)
        .Value("Traffic", PointType::Traffic)
        .Value("GPS", PointType::GPS)
        .Value("Pavement", PointType::Pavement)
        .Value("PavementConnector", PointType::PavementConnector);
}

void Describe(engine::TypeBuilder<TrafficLine>& type)
{
    type.Value("Left", TrafficLine::Left).Value("Right", TrafficLine::Right);
}

void Describe(engine::TypeBuilder<Direction>& type)
{
    type.Value("Left", Direction::Left)
        .Value("Right", Direction::Right)
        .Value("Straight", Direction::Straight)
        .Value("None", Direction::None);
}

void Describe(engine::TypeBuilder<CrossroadSide>& type)
{
    type.Value("Bottom", CrossroadSide::Bottom)
        .Value("Right", CrossroadSide::Right)
        .Value("Top", CrossroadSide::Top)
        .Value("Left", CrossroadSide::Left);
}

void GroupConnection::Describe(engine::TypeBuilder<GroupConnection>& type)
{
    type.Field("group", &GroupConnection::group)
        .Field("direction", &GroupConnection::direction)
        .Field("transitionType", &GroupConnection::transitionType)
        .Field("curvePoint", &GroupConnection::curvePoint)
        .Field("curvePoint2", &GroupConnection::curvePoint2)
        .Field("transitionLength", &GroupConnection::transitionLength)
        .With(engine::MainMember{"group"});
}

void TrafficLineGroup::Describe(engine::TypeBuilder<TrafficLineGroup>& type)
{
    type.Field("GUID", &TrafficLineGroup::GUID)
        .Field("pointType", &TrafficLineGroup::pointType)
        .Field("points", &TrafficLineGroup::points)
        .Field("nextGroups", &TrafficLineGroup::nextGroups)
        .Field("trafficLine", &TrafficLineGroup::trafficLine)
        .Field("lineWidth", &TrafficLineGroup::lineWidth)
        .Field("lineDistance", &TrafficLineGroup::lineDistance)
        .Field("maxAllowedSpeed", &TrafficLineGroup::maxAllowedSpeed)
        .Field("speedLimitSign", &TrafficLineGroup::speedLimitSign)
        .Field("stopSign", &TrafficLineGroup::stopSign)
        .Field("crossing", &TrafficLineGroup::crossing)
        .Field("incomingSide", &TrafficLineGroup::incomingSide)
        .Field("outgoingSide", &TrafficLineGroup::outgoingSide)
        .Field("groupType", &TrafficLineGroup::groupType);
}

// Neighbours are the other lanes under the same parent with an equal trafficLine: of two Right
// lanes and one Left, each Right lane lists the other and the Left one lists none. A lane without
// a parent has no neighbours.
void TrafficLineGroup::OnCreate()
{
    SetSpeedOnSign();
    if (pointType != PointType::Traffic)
    {
        return;
    }
    if (const engine::Ref<engine::Transform> road = Transform().Parent())
    {
        for (const auto& lane : road->GetComponentsInChildren<TrafficLineGroup>())
        {
            if (lane != this && lane->trafficLine == trafficLine)
            {
                sideLines.push_back(lane);
            }
        }
    }
}

// The sign and the text below it are both optional; the limit is written as a bare number, without
// a unit.
void TrafficLineGroup::SetSpeedOnSign()
{
    if (speedLimitSign == nullptr)
    {
        return;
    }
    if (const auto text = speedLimitSign->GetComponentInChildren<engine::SpriteFont>())
    {
        text->SetText(engine::ToText(maxAllowedSpeed));
    }
}

void TrafficLineGroup::OnFirstFrame()
{
    StartRoutine(RegisterWithManager());
}

engine::Routine TrafficLineGroup::RegisterWithManager()
{
    // The game manager may appear later than this lane, so the routine looks again each frame and
    // does nothing else until then.
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager::Instance()->VehicleLoaded.Add(this, &TrafficLineGroup::HandleLevelLoaded);

    // Leaves before the lane joins a list, so a broken lane is given no id there, and the loop
    // below can rely on every point being present.
    if (IsBroken())
    {
        engine::LogWarning("The lane \"" + Name() + "\" has no points, and is left out", Name());
        co_return;
    }
    const bool isForCars = pointType == PointType::Traffic;
    // Only lanes for cars are looked up at their crossing; lanes of other types keep the reference
    // unchecked.
    if (isForCars && crossing != nullptr && !crossing->LeadsHere(*this))
    {
        engine::LogWarning("The crossing \"" + crossing->Name() + "\" doesn't know the lane \"" +
                               Name() + "\", which goes on without it",
                           Name());
        crossing = nullptr;
    }
    // Has to come before the loop, which copies the groupId found here into each point.
    JoinList();
    const engine::Vector3 origin = Transform().Position();
    const engine::Vector3 heading = Transform().EulerAngles();
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        TrafficPointData& point = *points[index];
        point.groupId = groupId;
        point.pointId = static_cast<int>(index);
        // The offset is added along the world axes, neither turned nor scaled: a lane at (100, 0,
        // 20) puts its point (5, 0, 3) at (105, 0, 23), whatever its heading.
        point.cachedGlobalPosition = origin + point.position;
        // The angles are summed axis by axis and not wrapped, so 350 and 20 give 370.
        point.cachedGlobalRotation = heading + point.rotation;
    }
    if (const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance())
    {
        guidance->RegisterLane(*this);
    }
}

// The id is the list's size before the lane is added, and so its index there: the fourth lane gets
// 3. Removing or reordering entries would break that. Traffic and GPS lanes share one list while
// pavements have their own, so a lane in each may carry the same id. Other types, and lanes whose
// manager is absent, keep the groupId they had.
void TrafficLineGroup::JoinList()
{
    const engine::Ref<TrafficManager> traffic = TrafficManager::Instance();
    const engine::Ref<PedestrianManager> pedestrians = PedestrianManager::Instance();
    if ((pointType == PointType::Traffic || pointType == PointType::GPS) && traffic != nullptr)
    {
        groupId = static_cast<int>(traffic->trafficGroups.size());
        traffic->trafficGroups.push_back(this);
    }
    else if (pointType == PointType::Pavement && pedestrians != nullptr)
    {
        groupId = static_cast<int>(pedestrians->TrafficGroups.size());
        pedestrians->TrafficGroups.push_back(this);
    }
}

bool TrafficLineGroup::IsBroken() const
{
    return points.empty() || std::any_of(points.begin(), points.end(),
                                         [](const auto& point) { return point == nullptr; });
}

// Drops connections to missing, disabled or broken lanes; of three, one null and one disabled, a
// single one is returned, with a warning for the null. While the cached flag stands, the result
// doesn't follow later changes, such as a lane being disabled. An empty result means that no
// usable lane follows.
const std::vector<GroupConnection>& TrafficLineGroup::NextGroups()
{
    if (!isNextGroupsCached)
    {
        nextGroupsCached.clear();
        for (const GroupConnection& connection : nextGroups)
        {
            if (connection.group == nullptr)
            {
                engine::LogWarning("The lane \"" + Name() + "\" leads to a lane that is missing",
                                   Name());
            }
            else if (!connection.group->Disabled() && !connection.group->IsBroken())
            {
                nextGroupsCached.push_back(connection);
            }
        }
        isNextGroupsCached = true;
    }
    return nextGroupsCached;
}

// The target lane alone decides what counts as a duplicate: a second connection to it is dropped
// even if its direction or curve differs, and the first one stays. Connections must be added
// before the first call of NextGroups to be among its results.
void TrafficLineGroup::AddNextGroupConnection(GroupConnection connection)
{
    const bool isThere =
        std::any_of(nextGroups.begin(), nextGroups.end(), [&](const GroupConnection& present) {
            return present.group == connection.group;
        });
    if (!isThere)
    {
        nextGroups.push_back(std::move(connection));
    }
}

} // namespace VorurazIvoz::Traffic_v2
