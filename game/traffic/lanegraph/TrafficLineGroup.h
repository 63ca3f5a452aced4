#pragma once

#include "engine/core/Component.h"
#include "game/traffic/lanegraph/TrafficPointData.h"

#include <string>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficLineGroup;

/// What moves along a lane.
enum class PointType : std::int32_t
{
    Control = 0, ///< nothing: it only serves authors
    Traffic = 1,
    GPS = 2,
    Pavement = 3,
    PavementConnector = 4 ///< takes pedestrians over a crossing
};
void Describe(engine::TypeBuilder<PointType>& type);

/// The side of its road that a lane belongs to.
enum class TrafficLine : std::int32_t
{
    Left = 0,
    Right = 1
};
void Describe(engine::TypeBuilder<TrafficLine>& type);

/// A turn.
enum class Direction : std::int32_t
{
    Left = 0,
    Right = 1,
    Straight = 2,
    None = 3
};
void Describe(engine::TypeBuilder<Direction>& type);

/// The sides of a crossing, anticlockwise as seen from above.
enum class CrossroadSide : std::int32_t
{
    Bottom = 0,
    Right = 1,
    Top = 2,
    Left = 3
};
void Describe(engine::TypeBuilder<CrossroadSide>& type);

/// The way from the last point of a lane to the first point of another. Scene files may write the
/// target alone: "nextGroups": ["/Lanes/HighStreetNorth"].
struct GroupConnection
{
    static void Describe(engine::TypeBuilder<GroupConnection>& type);

    engine::Ref<TrafficLineGroup> group; ///< the lane that it leads to
    Direction direction = Direction::Left;
    TransitionType transitionType = TransitionType::Line;
    engine::Vector3 curvePoint; ///< from the lane that the way leaves, m
    engine::Vector3 curvePoint2;
    float transitionLength = 0.0f; ///< m
};

/// A lane of a street, a pavement or a path of the guidance: its points in the order of travel, and
/// the lanes that follow. It registers with the manager of its kind; a broken one is named in the
/// log and left out.
class TrafficLineGroup final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficLineGroup>& type);

    /// The ways on, without those to disabled and broken lanes.
    const std::vector<GroupConnection>& NextGroups();

    /// Adds a way on unless there is one to the same lane.
    void AddNextGroupConnection(GroupConnection connection);

    /// The lane's place in its manager's list; not the same from one start to the next.
    int GroupId() const { return groupId; }

    /// How many cars or pedestrians are on it. Whoever follows it counts itself in and out.
    int ObjectsOnGroup() const { return objectsOnGroup; }
    void CountIn() { ++objectsOnGroup; }
    void CountOut() { objectsOnGroup = objectsOnGroup > 0 ? objectsOnGroup - 1 : 0; }

    /// Switched off by the level.
    bool Disabled() const { return disabled; }
    void SetDisabled(bool isOff) { disabled = isOff; }

    /// The other driving lanes of the same road and side.
    const std::vector<engine::Ref<TrafficLineGroup>>& SideLines() const { return sideLines; }

    const TrafficPointData& Point(int index) const
    {
        return *points.at(static_cast<std::size_t>(index));
    }
    int PointCount() const { return static_cast<int>(points.size()); }

    /// Writes the speed limit on the lane's sign, if it has one.
    void SetSpeedOnSign();

    void OnCreate() override;
    void OnFirstFrame() override;

    // --- Settings

    std::string GUID; ///< by which levels name the lane; unique in its scene
    PointType pointType = PointType::Traffic;
    std::vector<std::shared_ptr<TrafficPointData>> points; ///< in the order of travel
    std::vector<GroupConnection> nextGroups;
    TrafficLine trafficLine = TrafficLine::Right;
    float lineWidth = 4.0f;                          ///< m
    float lineDistance = 0.0f;                       ///< length of the lane, m
    float maxAllowedSpeed = 60.0f;                   ///< as on the sign, km/h
    engine::Ref<engine::SceneObject> speedLimitSign; ///< shows the limit; may be absent
    bool stopSign = false;                           ///< at its end everybody stops first

    // For lanes that lead to a crossing.
    engine::Ref<TrafficCrossing> crossing;
    CrossroadSide incomingSide = CrossroadSide::Top;    ///< at which it reaches the crossing
    CrossroadSide outgoingSide = CrossroadSide::Bottom; ///< by which it left the last one
    int groupType = 0; ///< its place among the lanes of that side, from the kerb

    // --- Notes of the route guidance while it searches

    float AStarCost = 0.0f;                         ///< length of the way here, m
    engine::Ref<TrafficLineGroup> AStarParent;      ///< the lane before it
    engine::Ref<TrafficLineGroup> FinalAStarParent; ///< the same on the way that was found

private:
    engine::Routine RegisterWithManager();
    void JoinList();
    bool IsBroken() const;
    void HandleLevelLoaded() { isNextGroupsCached = false; }

    int groupId = 0;
    int objectsOnGroup = 0;
    bool disabled = false;
    std::vector<engine::Ref<TrafficLineGroup>> sideLines;
    std::vector<GroupConnection> nextGroupsCached; ///< for the level being played
    bool isNextGroupsCached = false;
};

} // namespace VorurazIvoz::Traffic_v2
