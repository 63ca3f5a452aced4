#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Quaternion.h"
#include "game/traffic/guidance/PriorityQueue.h"
#include "game/traffic/guidance/TrafficQuadTree.h"

#include <memory>
#include <optional>
#include <set>
#include <vector>

namespace engine
{
class Material;
class Renderer;
} // namespace engine

namespace VorurazIvoz::Traffic_v2
{

class GPSMarker;
class GPSMiniMap;
class TrafficLineGroup;
struct TrafficPointData;

/// Guides the player along the lanes to a target: finds the lane that the car is on, searches the
/// shortest way from there, shows it by arrows on the road, and gives its line to the maps.
class TrafficGPS final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficGPS>& type);

    /// Null in a scenery without guidance.
    static engine::Ref<TrafficGPS> Instance();

    using Point = std::shared_ptr<TrafficPointData>;
    using Points = std::vector<Point>;
    using Lane = engine::Ref<TrafficLineGroup>;

    /// A lane offers itself; it is taken if it is of the kind that guidance runs on.
    void RegisterLane(const TrafficLineGroup& lane);

    /// Guides to a position beside a lane's point. No point: guidance ends.
    void SetTargetPoint(const Point& point, const engine::Vector3& position);

    /// Marks a place on the maps, and guides there on the mission's own road if a street is so
    /// near, m. The player may choose another target.
    void GuideTo(const engine::Vector3& position, float reach);

    /// From where the player is now: to a new target, or after a rewind.
    void BeginWay();

    /// The first point of the nearest piece of lane; null when none is near. With the check only
    /// pieces count on whose lane the position lies.
    Point FindClosestTrafficPoints(const engine::Vector3& position, bool checkForLineWidth);

    /// The nearest point of any lane; null when none is so near, m.
    Point FindClosestTrafficPoint(const engine::Vector3& position, float maxSearchDistance);

    /// Where the way lies so far ahead of the player, m. Nothing unless it leads to that target.
    std::optional<engine::Vector3> WayAhead(const engine::Vector3& target, float distance) const;

    /// Whether arrows on the road ahead show it.
    bool IsWayMarked() const;

    const Point& ClosestPoint() const { return section.from; } ///< that the player has passed last
    const Point& TargetPoint() const { return targetPoint; }

    /// Whether the level or the player has chosen the target.
    bool IsTargetChosen() const { return targetPoint != nullptr && !isHelpOnly; }

    /// Whether it leads to what GuideTo was told last.
    bool IsHelping() const { return isHelpOnly; }
    const Lane& StartGroup() const { return startGroup; } ///< the lane that the player is on

    /// There is a new way, or none any more.
    engine::Event<> onPatchChanged;

    void OnCreate() override;
    void OnFrame() override;

    // --- Settings

    bool drawPath = true;                     ///< by arrows on the road
    bool useMap = false;                      ///< there are maps that show the way
    bool firstMatchEnds = false;              ///< the search takes the first way that it finds
    float closestPointSearchDistance = 50.0f; ///< m
    bool useTrafficPoints = false;            ///< guides along the cars' lanes, not its own
    int updatePlayerPositionRate = 3;         ///< frames
    engine::Ref<GPSMarker> destinationTargetMinimap;
    engine::Ref<GPSMarker> destinationTargetMap;
    engine::Ref<engine::Camera> minimapCamera;

    engine::Ref<engine::SceneObject> arrowMoldin; ///< its first child is what one sees
    engine::Ref<engine::Material> defaultArrowMaterial;
    engine::Ref<engine::Material> lightArrowMaterial;     ///< behind the highlight
    engine::Ref<engine::Material> lightArrowMaterial2;    ///< before it
    engine::Ref<engine::Material> highlightArrowMaterial; ///< runs along the arrows
    int gpsArrowPoosSize = 10;
    float distanceBetweenArrows = 1.0f; ///< m

    // --- Running state

    std::vector<Lane> path; ///< from the player's lane to the target's
    Points PathPoints;      ///< in the order of travel
    std::vector<engine::Vector3>
        pathPointsPositions; ///< the line for the maps, high above the land
    bool isPlayerOnCrossroad = false;
    engine::Ref<GPSMiniMap> Minimap;

private:
    /// A piece of a lane, or the way from one lane to the next; false where there is none.
    struct Section
    {
        Point from;
        Point to;

        explicit operator bool() const { return from != nullptr; }
        bool JoinsLanes() const;
    };

    /// Where a way leaves the streets for its target.
    struct StreetEnd
    {
        Point point; ///< the last one before it; null: no street leads there
        engine::Vector3 place;
        Point comingBack; ///< on the lane beside, for those who come from the other side
        std::vector<engine::Vector3> corners; ///< between there and the target
    };

    enum class ArrowState
    {
        Default,
        Midlight,
        Highlight,
        MidlightAfter
    };

    static constexpr int offStreet = -1; ///< instead of a lane's group

    /// Where an arrow lies on the way.
    struct GPSArrowData
    {
        int groupId = offStreet; ///< of the point behind it
        int pointId = -1;
        engine::Vector3 position;
        engine::Quaternion rotation;
        engine::Vector3 childRotation; ///< degrees
        float time = 0.0f;             ///< share of the section, 0 to 1
        float distance = 0.0f;         ///< from the section's start, m
        ArrowState state = ArrowState::Default;
        bool isBlocked = false; ///< something stands before the next one
    };

    // The player's place (TrafficGPS.cpp)
    engine::Routine FollowLevel();
    void HandleVehicleLoaded();
    void BuildTree();
    const Lane& LaneOf(const TrafficPointData& point) const;

    /// @param way only pieces count that lead there, within an angle of that cosine
    Section FindSection(const engine::Vector3& position, bool checkForLineWidth,
                        const engine::Vector3& way = {}, float leastCosine = -1.0f);

    /// On the lane there that leads so, also for who drives on the wrong side of the street.
    Section FindSectionAlong(const engine::Vector3& place, const engine::Vector3& way,
                             float leastCosine);
    Section FindOwnSection(const engine::Transform& player);
    Section FindWayOut(const engine::Vector3& place);
    static engine::Vector3 WayOf(const Section& candidate);

    bool AreMarksUseful() const;
    bool IsNearTarget() const;
    bool HasJustPassedTarget() const;
    std::vector<engine::Vector3> RoadLeft() const;
    bool DoMarksLeaveRoad() const;

    /// Finds the piece of lane that the player is on now.
    void FollowPlayer();
    void ForgetWay();
    bool IsTurningBack() const;
    bool IsOnWayOverCrossroad(const Section& candidate) const;
    void StartPathUpdate(const Section& newSection);
    engine::Routine PathUpdate(Section newSection);
    void UpdateMapPath();

    void LeadTo(const StreetEnd& end, const engine::Vector3& position);

    // Where a mission leads
    StreetEnd EndNear(const Section& street, const engine::Vector3& position);
    StreetEnd EndBeside(const engine::Vector3& position, float reach);
    StreetEnd EndOn(const std::vector<engine::Vector3>& road);
    void PreferLanesOn(const std::vector<engine::Vector3>& road);

    // The way to the target (TrafficGPSSearch.cpp)
    float LengthOf(const TrafficLineGroup& lane) const; ///< m; less where a mission leads
    void SetStartGroup(const Lane& lane);
    Lane FindRoute(const Lane& start);
    Lane GetPathToTarget(const Lane& start, float additionalCost);
    float ChooseSide(const Lane& start);
    bool Offer(const Lane& lane, float cost, const Lane& parent);
    static void KeepParents(const Lane& end);
    void BuildPath(Lane lane);
    void AddWayOffStreet();
    Points PointsOn(const TrafficLineGroup& lane, const Lane& next) const;
    static void ShapeUTurnStart(Points& way, float range);
    static void ShapeUTurnEnd(Points& way, float range);

    // The arrows (TrafficGPSArrows.cpp)
    void CreateArrows();
    float LengthAfter(std::size_t start) const;
    float WayToFirstArrow(std::size_t start) const;
    void CalculateArrows();
    engine::Vector3 PlaceOnWay(std::size_t start, float time) const;
    void TiltInTurn(GPSArrowData& arrow, std::size_t start) const;
    void MoveHighlight(int arrow);
    bool IsArrowPassed(const GPSArrowData& arrow) const;
    void PlaceArrows();
    void HideArrows();
    void ShowStates();
    engine::Routine RunHighlight();

    Points TrafficGPSPointsData; ///< of all lanes that guidance runs on
    int MaxSinlePathPoints = 0;  ///< of the lane that has most
    std::unique_ptr<TrafficQuadTree> trafficQuadTree;
    Points nearPoints;

    Section section;          ///< that the player is on
    float TimeOnCurve = 0.0f; ///< share of the section behind the player, 0 to 1
    int currentFrame = 0;
    bool IsUpdating = false;
    engine::RoutineHandle pathUpdate;

    Lane startGroup;
    Lane targetGroup;
    Point targetPoint;
    engine::Vector3 targetPosition;
    StreetEnd streetEnd;
    std::set<int> preferredLanes; ///< by group
    bool isHelpOnly = false;
    bool isBackedInto = false; ///< the target is a bay to reverse into
    bool isRoadOnMap = false;  ///< the maps show the mission's road, not the streets
    PriorityQueue openSet;
    std::vector<Lane> closedSet;

    std::vector<engine::Ref<engine::Transform>> arrowPool;
    std::vector<engine::Ref<engine::Renderer>> arrowRenderers;
    engine::Colour baseArrowColor;
    engine::Colour highlightArrowColor;
    std::vector<GPSArrowData> arrows; ///< along the way, from its start
    int arrowCount = 0;               ///< that are in use
    int highlightedArrow = 0;
    int firstShownArrow = 0;
};

} // namespace VorurazIvoz::Traffic_v2
