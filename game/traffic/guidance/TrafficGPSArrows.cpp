/*
 * Lays arrows along the way in PathPoints and shows those just ahead of the player.
 * CalculateArrows steps along the way from the player's point to the target and writes place,
 * direction and obstacles into `arrows`; PlaceArrows then moves the small pool of models onto the
 * next of them, and RunHighlight sends a bright spot along these. The three share arrowCount,
 * firstShownArrow and highlightedArrow, which count or index entries of `arrows` and have to
 * change together with it. CreateArrows comes first, as it fills the pool and reads the two
 * colours between which the highlight fades.
 */
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/vehicles/Vehicle.h"

using engine::Physics;
using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

/// Whether a mission has put something on the lane there, such as a fallen rock or a barrel.
bool IsBlocked(const Vector3& from, const Vector3& to)
{
    // On a level lane the sphere's underside passes 1.2 - 0.9 = 0.3 m above the points, so the
    // road itself and low things on it don't count.
    constexpr Vector3 aboveRoad{0.0f, 1.2f, 0.0f}; // m
    constexpr float radius = 0.9f;                 // m
    return Physics::SphereCast({from + aboveRoad, (to - from).Normalised()}, radius,
                               {.length = Distance(from, to),
                                .layers = engine::LayerMask::Of({"Default", "NoSkidMarks"}),
                                .triggers = false})
        .has_value();
}

/// Ways hold copies of some points.
bool IsSamePoint(const TrafficPointData& a, const TrafficPointData& b)
{
    // Compared by ids, since a copy has another address than the point in its lane.
    return a.groupId == b.groupId && a.pointId == b.pointId;
}

} // namespace

void TrafficGPS::CreateArrows()
{
    // Without a model the pool stays empty: IsWayMarked is then false, and PlaceArrows has nothing
    // to move.
    if (arrowMoldin == nullptr)
    {
        return;
    }
    baseArrowColor = defaultArrowMaterial->Colour();
    highlightArrowColor = highlightArrowMaterial->Colour();
    for (int index = 0; index < gpsArrowPoosSize; ++index)
    {
        // The renderer sits on the first child. PlaceArrows gives the parent its place and
        // direction and the child its tilt.
        engine::SceneObject& arrow = engine::Instantiate(*arrowMoldin, &Transform());
        arrowPool.push_back(&arrow.Transform());
        arrowRenderers.push_back(arrow.Transform().Child(0).GetComponent<engine::Renderer>());
    }
    HideArrows();
}

// Turns off the models only; `arrows` keeps its entries, so the next way can take up their
// spacing.
void TrafficGPS::HideArrows()
{
    for (const engine::Ref<engine::Renderer>& renderer : arrowRenderers)
    {
        renderer->SetEnabled(false);
    }
}

bool TrafficGPS::IsWayMarked() const
{
    // The first model speaks for the whole pool: PlaceArrows leaves no gaps, so when the first is
    // off, the later ones are off too.
    return !arrowRenderers.empty() && arrowRenderers.front()->Enabled();
}

// --- Where they lie on the way

/// A mission's way leads on from the street, or the entrance there would be overlooked.
void TrafficGPS::AddWayOffStreet()
{
    // Searched from the back, since a way that leads once round can pass the target's point twice,
    // and the way off the street begins at the last pass.
    const auto last =
        std::find_if(PathPoints.rbegin(), PathPoints.rend(),
                     [this](const Point& point) { return IsSamePoint(*point, *targetPoint); });
    if (!isHelpOnly || isBackedInto || last == PathPoints.rend())
    {
        return;
    }
    // base() is the element after the one found: of A, T, B with the target T, only B goes.
    PathPoints.erase(last.base(), PathPoints.end());
    std::vector<Vector3> way = streetEnd.corners;
    way.insert(way.begin(), streetEnd.place);
    way.push_back(targetPosition);
    for (const Vector3& place : way)
    {
        // The group id offStreet marks these points. CalculateArrows goes on past the target
        // because of it, and TiltInTurn asks for no lane. The length is measured from the last
        // point added so far, so the order of `way` matters.
        const Point point = std::make_shared<TrafficPointData>();
        point->groupId = offStreet;
        point->cachedGlobalPosition = place;
        point->transitionLength = Distance(PathPoints.back()->cachedGlobalPosition, place);
        PathPoints.push_back(point);
    }
}

Vector3 TrafficGPS::PlaceOnWay(std::size_t start, float time) const
{
    // A piece of the way is described by the point where it ends: curve, kind and length are those
    // of start + 1, which must exist. `time` runs from 0 at the start to 1 at the end.
    const Vector3& from = PathPoints[start]->cachedGlobalPosition;
    const TrafficPointData& to = *PathPoints[start + 1];
    switch (to.transitionType)
    {
    case TransitionType::CurveBezier2:
        return TrafficUtils::Bezier2(from, to.cachedGlobalPosition, to.curvePoint1, time);
    case TransitionType::CurveBezier3:
        return TrafficUtils::Bezier3(from, to.cachedGlobalPosition, to.curvePoint1, to.curvePoint2,
                                     time);
    case TransitionType::Line:
        break;
    }
    return Lerp(from, to.cachedGlobalPosition, time);
}

void TrafficGPS::TiltInTurn(GPSArrowData& arrow, std::size_t start) const
{
    // Has to come before LaneOf, as a point off the street carries no lane's id.
    if (PathPoints[start + 1]->groupId == offStreet)
    {
        return;
    }
    const Lane& from = LaneOf(*PathPoints[start]);
    const Lane& to = LaneOf(*PathPoints[start + 1]);
    if (from == to)
    {
        return;
    }
    for (const GroupConnection& connection : from->NextGroups())
    {
        if (connection.group != to ||
            (connection.direction != Direction::Left && connection.direction != Direction::Right))
        {
            continue;
        }
        // Steepest in the middle of the turn, where it also stands highest.
        constexpr float steepest = 45.0f; // degrees
        // The share is 0 at both ends of the turn and 1 in its middle. At time 0.25 it is 1 - |0.5
        // - 1| = 0.5, which gives a tilt of 22.5 degrees and lifts the arrow by 0.5 m.
        const float share = engine::Clamp01(1.0f - std::abs(2.0f * arrow.time - 1.0f));
        arrow.childRotation.z =
            connection.direction == Direction::Left ? share * steepest : -share * steepest;
        arrow.position.y += share;
        return;
    }
}

/// Of the piece of the way that begins at a point, m.
float TrafficGPS::LengthAfter(std::size_t start) const
{
    // Two points may coincide; the lower limit keeps CalculateArrows from dividing by zero.
    return std::max(PathPoints[start + 1]->transitionLength, 0.01f);
}

/// From a point of the way on, m. Arrows stay where those of the last way lay.
float TrafficGPS::WayToFirstArrow(std::size_t start) const
{
    // Looks for a point after which an arrow of the last way lay and counts back from it in whole
    // steps. With arrows 10 m apart, a point 4 m on and its arrow 9 m after that, the old arrow is
    // 13 m away, so the first new one goes 3 m from the start.
    float way = 0.0f;
    for (; start + 1 < PathPoints.size() && way < distanceBetweenArrows; ++start)
    {
        const auto end = arrows.begin() + arrowCount;
        const auto last = std::find_if(arrows.begin(), end, [&](const GPSArrowData& arrow) {
            return arrow.groupId == PathPoints[start]->groupId &&
                   arrow.pointId == PathPoints[start]->pointId;
        });
        if (last != end)
        {
            return std::fmod(way + last->distance, distanceBetweenArrows);
        }
        way += LengthAfter(start);
    }
    return 0.0f;
}

void TrafficGPS::CalculateArrows()
{
    if (startGroup == nullptr || targetPoint == nullptr || section.from == nullptr)
    {
        return;
    }
    // They begin at the player.
    std::size_t from = 0;
    // If the player's point isn't on the way, this ends at the last point; no piece follows, and
    // the arrow count becomes 0.
    while (from + 1 < PathPoints.size() && !IsSamePoint(*PathPoints[from], *section.from))
    {
        ++from;
    }
    // Reads the old arrows, so it must run before they are overwritten and arrowCount is reset.
    // The highlight's old place is kept for the same reason: its index will mean another arrow.
    float distance = WayToFirstArrow(from);
    const Vector3 highlighted =
        arrows.empty() ? Vector3() : arrows[static_cast<std::size_t>(highlightedArrow)].position;
    for (GPSArrowData& arrow : arrows)
    {
        arrow.state = ArrowState::Default;
    }

    int newHighlight = -1;
    arrowCount = 0;
    for (std::size_t index = 0; index < arrows.size(); ++index)
    {
        // The target's point ends the row unless the way goes on off the street.
        const auto hasNext = [&] {
            return from + 1 < PathPoints.size() && (!IsSamePoint(*PathPoints[from], *targetPoint) ||
                                                    PathPoints[from + 1]->groupId == offStreet);
        };
        // `distance` counts from the point `from`, so what a piece takes up is subtracted on
        // leaving it. With pieces of 4 m and 10 m, an arrow at 6 m lies 2 m into the second, at
        // time 0.2.
        while (hasNext() && LengthAfter(from) <= distance)
        {
            distance -= LengthAfter(from);
            ++from;
        }
        if (!hasNext())
        {
            break;
        }
        GPSArrowData& arrow = arrows[index];
        arrow = {.groupId = PathPoints[from]->groupId, .pointId = PathPoints[from]->pointId};
        arrow.distance = distance;
        arrow.time = distance / LengthAfter(from);
        arrow.position = PlaceOnWay(from, arrow.time);
        TiltInTurn(arrow, from);
        // An arrow's direction is known once the next one has its place. The last one keeps the
        // direction of the one before it, and an obstacle is noted on the arrow in front of it.
        if (index > 0)
        {
            GPSArrowData& before = arrows[index - 1];
            before.rotation = engine::Quaternion::LookRotation(arrow.position - before.position);
            arrow.rotation = before.rotation;
            before.isBlocked = IsBlocked(before.position, arrow.position);
        }
        constexpr float samePlace = 0.1f; // m
        // Where the old spacing was taken up, an arrow lies at the highlight's old place, and the
        // highlight runs on from there. Otherwise it starts at the first arrow.
        if (newHighlight < 0 && Distance(arrow.position, highlighted) < samePlace)
        {
            newHighlight = static_cast<int>(index);
        }
        distance += distanceBetweenArrows;
        ++arrowCount;
    }
    MoveHighlight(std::max(newHighlight, 0));
}

// --- What the player sees of them

bool TrafficGPS::IsArrowPassed(const GPSArrowData& arrow) const
{
    // Arrows on the player's own lane are compared by point, and between the same two points by
    // the share of the piece already driven.
    return arrow.groupId == startGroup->GroupId() &&
           (arrow.pointId < section.from->pointId ||
            (arrow.pointId == section.from->pointId && arrow.time < TimeOnCurve));
}

void TrafficGPS::PlaceArrows()
{
    if (startGroup == nullptr)
    {
        return;
    }
    // The first one ahead is almost below the car, and left out.
    firstShownArrow = 0;
    while (firstShownArrow < arrowCount &&
           IsArrowPassed(arrows[static_cast<std::size_t>(firstShownArrow)]))
    {
        ++firstShownArrow;
    }
    // With arrows 0 to 2 passed, 3 is the nearest and 4 the first shown. If all are passed, this
    // lies beyond arrowCount and no model is shown.
    ++firstShownArrow;

    // Where one has to turn, those of the way back would lie among those of the way there.
    const auto turnsBack = [this](std::size_t index) {
        // Below -0.5 means more than 120 degrees apart. The comparison reaches two arrows back, as
        // a turn may be spread over two steps that are each less sharp.
        constexpr float opposite = -0.5f; // cosine of the angle
        return Dot(arrows[index].rotation * Vector3::Forward(),
                   arrows[index - 2].rotation * Vector3::Forward()) < opposite;
    };
    // Once false it stays false, so the row ends at the first blocked arrow or turn back, and the
    // remaining models are switched off.
    bool isUsed = true;
    for (std::size_t shown = 0; shown < arrowPool.size(); ++shown)
    {
        const std::size_t index = static_cast<std::size_t>(firstShownArrow) + shown;
        isUsed = isUsed && index < static_cast<std::size_t>(arrowCount) &&
                 !arrows[index].isBlocked && (shown < 2 || !turnsBack(index));
        arrowRenderers[shown]->SetEnabled(isUsed);
        if (isUsed)
        {
            constexpr float aboveRoad = 0.2f; // m
            const GPSArrowData& arrow = arrows[index];
            arrowPool[shown]->SetPose(arrow.position + Vector3::Up() * aboveRoad, arrow.rotation);
            arrowPool[shown]->Child(0).SetLocalEulerAngles(arrow.childRotation);
        }
    }
    // The models now stand for other arrows than before, so their materials have to follow.
    ShowStates();
}

void TrafficGPS::ShowStates()
{
    for (std::size_t shown = 0; shown < arrowRenderers.size(); ++shown)
    {
        const std::size_t index = static_cast<std::size_t>(firstShownArrow) + shown;
        if (index >= static_cast<std::size_t>(arrowCount))
        {
            return;
        }
        // The materials are shared, so the colours that RunHighlight sets reach the models without
        // assigning them again.
        engine::Ref<engine::Material> material = defaultArrowMaterial;
        switch (arrows[index].state)
        {
        case ArrowState::Default:
            break;
        case ArrowState::Midlight:
            material = lightArrowMaterial;
            break;
        case ArrowState::Highlight:
            material = highlightArrowMaterial;
            break;
        case ArrowState::MidlightAfter:
            material = lightArrowMaterial2;
            break;
        }
        arrowRenderers[shown]->SetSharedMaterial(material);
    }
}

void TrafficGPS::MoveHighlight(int arrow)
{
    // Changes states only, so ShowStates has to follow before it can be seen. Indices outside the
    // row are ignored, which lets the highlight stand at either end.
    const auto mark = [&](int index, ArrowState state) {
        if (index >= 0 && index < arrowCount)
        {
            arrows[static_cast<std::size_t>(index)].state = state;
        }
    };
    // The old marks go first, because old and new overlap: from 4 to 5, arrows 3 to 5 are cleared
    // and 4 to 6 marked.
    for (const int beside : {-1, 0, 1})
    {
        mark(highlightedArrow + beside, ArrowState::Default);
    }
    highlightedArrow = arrow;
    mark(arrow - 1, ArrowState::Midlight);
    mark(arrow, ArrowState::Highlight);
    mark(arrow + 1, ArrowState::MidlightAfter);
}

engine::Routine TrafficGPS::RunHighlight()
{
    for (;;)
    {
        // The wait comes before the checks, or `continue` would spin without giving up the frame.
        co_await engine::NextFrame();
        if (arrowCount == 0 || startGroup == nullptr || arrowPool.empty())
        {
            continue;
        }
        // The faster the car, the faster runs the highlight: almost an arrow a frame at last.
        constexpr float slowest = 0.2f;   // s
        constexpr float topSpeed = 45.0f; // m/s
        const engine::Ref<Vehicle> vehicle = Gameplay::GameManager::Instance()->Vehicle();
        const float speed = vehicle != nullptr ? std::min(vehicle->Velocity(), topSpeed) : 0.0f;
        // Gives 0.2 s at a standstill, about 0.1 s at 22.5 m/s and about 0.002 s at 45 m/s. The
        // limit on speed keeps it above zero; from about 45.5 m/s on it would not be.
        const float duration = slowest - speed * topSpeed / 2560.0f * 0.25f;
        for (float faded = 0.0f; faded < 1.0f;)
        {
            // The arrow behind the highlight fades out while the one ahead brightens, so that one
            // nearly has the highlight's colour when the mark moves on to it.
            lightArrowMaterial->SetColour(Lerp(highlightArrowColor, baseArrowColor, faded));
            lightArrowMaterial2->SetColour(Lerp(baseArrowColor, highlightArrowColor, faded));
            co_await engine::NextFrame();
            faded += engine::Time::Delta() / duration;
        }
        const int next = highlightedArrow + 1;
        // Worked out after the waits, during which the row may have changed. A highlight that
        // leaves the shown arrows at either end begins again at the first of them.
        const int end = std::min(firstShownArrow + gpsArrowPoosSize, arrowCount);
        MoveHighlight(next < end && next >= firstShownArrow ? next : firstShownArrow);
        ShowStates();
    }
}

} // namespace VorurazIvoz::Traffic_v2
