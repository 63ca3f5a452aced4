/*
 * Shows arrows at the player's vehicle that point to where the mission goes next. The first entry
 * of `arrows` belongs to the route and the finish, the others to points of interest; code tells
 * the first by its address, so entries are passed by reference and not copied. When the level has
 * loaded, the settings for the vehicle are selected and the arrows built. From then on OnLateFrame
 * asks Target for a place, lets PointTo set pose, size and colour, and decides whether the arrow
 * is visible.
 */
#include "game/traffic/guidance/WaypointArrow.h"

#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/boats/BoatTowing.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/NextGoal.h"
#include "game/mission/PointOfInterest.h"
#include "game/mission/PointsOfInterestManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/finishes/GameFinishMonitor.h"
#include "game/traffic/guidance/MissionRoad.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

#include <algorithm>
#include <cmath>

using engine::Quaternion;
using engine::Vector3;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Traffic_v2::MissionRoad;
using VorurazIvoz::Traffic_v2::TrafficGPS;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;

namespace
{

bool IsReversing()
{
    // False without a Drivetrain and in gears other than the first reverse. The level and its
    // vehicle must exist; OnLateFrame has checked both before this is reached.
    const auto drivetrain =
        GameManager::Instance()->Vehicle()->GetComponent<carphysics::Drivetrain>();
    return drivetrain != nullptr && drivetrain->gear == carphysics::Drivetrain::firstReverse;
}

} // namespace

void WaypointArrow::ArrowOffset::Describe(engine::TypeBuilder<ArrowOffset>& type)
{
    type.Field("car", &ArrowOffset::car)
        .Field("offset", &ArrowOffset::offset)
        .Field("arrowPitch", &ArrowOffset::arrowPitch)
        .Field("disableArrows", &ArrowOffset::disableArrows)
        .Field("disableWaypointArrow", &ArrowOffset::disableWaypointArrow)
        .Field("disablePOIArrows", &ArrowOffset::disablePOIArrows)
        .Field("disableFinishArrow", &ArrowOffset::disableFinishArrow);
}

void WaypointArrow::Describe(engine::TypeBuilder<WaypointArrow>& type)
{
    type.Field("gameplayArrowMoldin", &WaypointArrow::gameplayArrowMoldin)
        .Field("arrowLerpSpeed", &WaypointArrow::arrowLerpSpeed)
        .Field("fadeDistance", &WaypointArrow::fadeDistance)
        .Field("minScalingDistance", &WaypointArrow::minScalingDistance)
        .Field("targetVehicleForArrowPitching", &WaypointArrow::targetVehicleForArrowPitching)
        .Field("offsetOnModel", &WaypointArrow::offsetOnModel)
        .Field("arrowOffsets", &WaypointArrow::arrowOffsets)
        .Field("arrowDistanceColor", &WaypointArrow::arrowDistanceColor);
}

void WaypointArrow::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &WaypointArrow::HandleLevelLoaded);
        level->EndGameAnimationStarted.Add(this, &WaypointArrow::HandleDriveOver);
        level->LevelPreload.Add(this, &WaypointArrow::HandleDriveOver); // a talk may come first
    }
}

void WaypointArrow::HandleLevelLoaded()
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    // The order matters: RebuildArrows reads the selected settings, and HideArrows acts on the
    // arrows that it made.
    Select(selected.VehicleType());
    RebuildArrows();
    // Who roams freely goes nowhere in particular.
    HideArrows(selectedArrowOffset.disableArrows || selected.IsModeSandbox());
}

void WaypointArrow::RebuildArrows()
{
    std::vector<engine::Ref<PointOfInterest>> targets{nullptr}; // the route
    const engine::Ref<PointsOfInterestManager> points = PointsOfInterestManager::Instance();
    if (points != nullptr && !selectedArrowOffset.disablePOIArrows)
    {
        targets.insert(targets.end(), points->GetAllPoints().begin(), points->GetAllPoints().end());
    }
    // Existing models are used again, and only the difference is destroyed or created. With three
    // points of interest there are four arrows; if six exist, two go.
    while (arrows.size() > targets.size())
    {
        engine::Destroy(arrows.back().modelTransform->Object());
        arrows.pop_back();
    }
    while (arrows.size() < targets.size())
    {
        arrows.push_back(CreateArrow());
    }

    const engine::Transform& vehicle = GameManager::Instance()->Vehicle()->Transform();
    for (std::size_t index = 0; index < arrows.size(); ++index)
    {
        arrows[index].point = targets[index];
        arrows[index].modelTransform->SetPose(vehicle.Position(), vehicle.Rotation());
        // In this mode the offset is in the model itself, which is why PlaceAt then returns the
        // bare position of the vehicle.
        if (offsetOnModel)
        {
            arrows[index].modelRenderer->Transform().SetLocalPosition(selectedArrowOffset.offset);
        }
    }
}

WaypointArrow::ArrowTarget WaypointArrow::CreateArrow()
{
    // The outer transform takes place and direction, the renderer below it tilt and size, so the
    // two don't disturb each other.
    engine::SceneObject& arrow = engine::Instantiate(*gameplayArrowMoldin, &Transform());
    return {&arrow.Transform(), arrow.GetComponentInChildren<engine::Renderer>(), nullptr};
}

void WaypointArrow::Select(VehicleType vehicle)
{
    const auto found =
        std::find_if(arrowOffsets.begin(), arrowOffsets.end(),
                     [vehicle](const ArrowOffset& known) { return known.car == vehicle; });
    // A vehicle that isn't in the table gets the defaults of ArrowOffset.
    selectedArrowOffset = found != arrowOffsets.end() ? *found : ArrowOffset();
    if (VehicleSettingsManager::Instance().IsFlying())
    {
        constexpr float above = 0.5f; // m
        const float height = GameManager::Instance()->VehicleSize().cabBounds.Max().y;
        // Replaces the whole entry, its switches included. The arrow stands half a metre above the
        // top of the cab: at 3.7 m for a height of 3.2 m.
        selectedArrowOffset = {.offset = {0.0f, height + above, 0.0f}};
    }
}

void WaypointArrow::HideArrows(bool hide)
{
    // While this is set, OnLateFrame returns early and can't turn the renderers on again.
    arrowsHidden = hide;
    for (const ArrowTarget& arrow : arrows)
    {
        arrow.modelRenderer->SetEnabled(!hide);
    }
}

std::optional<Vector3> WaypointArrow::Target(const ArrowTarget& arrow) const
{
    // Compares addresses, so this works for an element of `arrows` but not for a copy of one.
    if (&arrow == &arrows.front())
    {
        return RouteTarget();
    }
    if (arrow.point == nullptr || arrow.point->IsVisited())
    {
        return std::nullopt;
    }
    // In one place they would hide each other: there only what comes next has one.
    const Vector3 place = arrow.point->Transform().Position();
    return offsetOnModel || NextGoal() == place ? std::optional(place) : std::nullopt;
}

std::optional<Vector3> WaypointArrow::RouteTarget() const
{
    if (selectedArrowOffset.disableWaypointArrow)
    {
        return std::nullopt;
    }
    // A waypoint comes first. The finish gets the arrow after the last one, and not while points
    // of interest are still to be visited or once it has been reached itself.
    if (const auto waypoint = NextWaypoint())
    {
        return waypoint;
    }
    const engine::Ref<PointsOfInterestManager> points = PointsOfInterestManager::Instance();
    const bool hasPoints = points != nullptr && points->POIAvalable();
    const auto finish = GameManager::Instance()->FinishMonitor();
    return selectedArrowOffset.disableFinishArrow || hasPoints || finish == nullptr ||
                   finish->WasVisited()
               ? std::nullopt
               : std::optional(finish->Transform().Position());
}

void WaypointArrow::OnLateFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (arrowsHidden || level == nullptr || level->Vehicle() == nullptr)
    {
        return;
    }
    const bool isDriverView = CameraSettingsManager::Instance().IsUsualView();
    for (const ArrowTarget& arrow : arrows)
    {
        const std::optional<Vector3> target = Target(arrow);
        if (target.has_value())
        {
            // Must come before SetEnabled, because PointTo reads from the renderer whether the
            // arrow was visible until now. It also runs for arrows that stay hidden, so they point
            // the right way when they appear.
            PointTo(arrow, *target, level->Vehicle()->Transform());
        }
        const bool isNeeded = target.has_value() && !IsOnCourse(*target);
        arrow.modelRenderer->SetEnabled(isNeeded && isDriverView);
    }
}

/// A pilot needs no arrow before a ring that the aeroplane flies into, nor on the way to or from
/// the ground to what can be seen.
bool WaypointArrow::IsOnCourse(const Vector3& target)
{
    const engine::Ref<engine::Camera> camera = CameraSettingsManager::Instance().GetCurrentCamera();
    const engine::Ref<FlightManager> flight = FlightManager::Instance();
    // Outside of flight nothing counts as on course, so the arrow stays.
    if (camera == nullptr || flight == nullptr || flight->flightSim == nullptr)
    {
        return false;
    }
    const Airplane& plane = *flight->flightSim;
    const Vector3 place = camera->WorldToScreen(target);
    // A point behind the camera can also fall inside the picture; z tells the two apart.
    const bool isSeen = place.z > 0.0f && camera->PixelRect().Contains({place.x, place.y});
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    // On the ground, or with no ring left to fly through, seeing the target is enough.
    if (plane.IsOnLand() || route == nullptr || route->VisitedAll())
    {
        return isSeen;
    }
    const Vector3 way = FromPath(plane, target);
    // z runs along the flight path, so x and y are the distance by which the aeroplane would miss
    // the centre. For a ring 40 m wide that has to be less than 20 m.
    return isSeen && std::hypot(way.x, way.y) < route->ActiveWaypoint()->Box()->Size().x / 2.0f;
}

/// Where something lies for who looks the way that the aeroplane flies: the camera looks down on
/// it, and it seems to fly lower than it does.
Vector3 WaypointArrow::FromPath(const Vehicle& plane, const Vector3& target)
{
    const Vector3 velocity = plane.Rigidbody()->Velocity();
    // Below 1 m/s the velocity gives no steady direction, or none at all, so the nose is taken
    // instead.
    const Quaternion path = Quaternion::LookRotation(
        velocity.SquaredLength() > 1.0f ? velocity : plane.Transform().Forward());
    // Turns the offset into the frame of the path: x to the right, y up, z ahead.
    return path.Inverse() * (target - plane.Transform().Position());
}

/// So far ahead that one can react, and through a gate towards what comes after it.
Vector3 WaypointArrow::WayAhead(const ArrowTarget& arrow, const Vector3& target,
                                const Vector3& player) const
{
    // With a boat in tow one needs 40 m to turn.
    const engine::Ref<BoatTowing> towing = engine::Find<BoatTowing>();
    const float nearest = towing != nullptr && towing->IsConnected() ? 36.0f : 18.0f; // m
    constexpr float reaction = 1.5f; // s; with more it would cut corners
    // At 20 m/s this is 30 m. The lower limit holds below 12 m/s, or below 24 m/s with a boat in
    // tow.
    const float lookAhead =
        std::max(nearest, GameManager::Instance()->Vehicle()->Velocity() * reaction);
    const Vector3 ahead = WayToTarget(arrow, target, player, lookAhead);
    const engine::Ref<MissionRoad> road = engine::Find<MissionRoad>();
    // Tells whether the way ahead already ends at the target. Height is left out of the
    // comparison.
    const bool isTarget = ahead.x == target.x && ahead.z == target.z;
    // The place inside a gate matters only when the target is the next waypoint and within reach.
    // Points of interest and the finish are pointed at directly.
    if (road == nullptr || !isTarget || NextWaypoint() != target)
    {
        return ahead;
    }
    const Waypoint& gate = *WaypointManager::Instance()->ActiveWaypoint();
    // Where one must stop, the arrow leads to the gate itself; elsewhere PlaceInGate is given the
    // gate's width, to lead through it.
    return gate.MustStop()
               ? target
               : road->PlaceInGate(gate.Transform(), gate.Box()->Size().x, player, lookAhead);
}

/// Where marks on the street lead, and else along the mission's road. Who has left that is led
/// along the streets, or straight to the target.
Vector3 WaypointArrow::WayToTarget(const ArrowTarget& arrow, const Vector3& target,
                                   const Vector3& player, float lookAhead) const
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    // Followed only while its arrows are visible, so that this arrow and the marks on the street
    // agree.
    if (guidance != nullptr && guidance->IsWayMarked())
    {
        if (const auto onStreet = guidance->WayAhead(target, lookAhead))
        {
            return *onStreet;
        }
    }
    const engine::Ref<MissionRoad> road = engine::Find<MissionRoad>();
    // The road is followed from the last waypoint to the target, which makes sense for the route's
    // arrow alone.
    if (road == nullptr || &arrow != &arrows.front())
    {
        return target;
    }
    const std::vector<Vector3> way = road->WayBetween(LastWaypoint(), target);
    // Boats turn in wide bends; on land houses and trees stand beside the way.
    const bool isBoat = IsBoat(GameSettings::Instance().levelSettings.VehicleType());
    const float slant = isBoat ? 3.0f : 1.5f;
    return MissionRoad::WayAhead(way, player, IsReversing(), lookAhead, slant).value_or(target);
}

void WaypointArrow::PointTo(const ArrowTarget& arrow, const Vector3& target,
                            const engine::Transform& vehicle)
{
    constexpr float smallest = 0.25f;
    constexpr float largest = 1.5f;
    const Vector3 way = target - vehicle.Position();
    const float distance = way.Length();
    // With a minScalingDistance of 50 m this is 150 / distance: the arrow has its largest size up
    // to 100 m, size 1 at 150 m and its smallest from 600 m on. The lower limit on distance avoids
    // a division by zero at the target.
    const float closeness = 3.0f * minScalingDistance / std::max(distance, 0.1f);

    const Quaternion towards = Towards(arrow, target, vehicle);
    engine::Transform& arrowTransform = *arrow.modelTransform;
    // A material of its own, as colour and fading depend on this arrow's distance.
    engine::Material& material = arrow.modelRenderer->OwnMaterial();
    // Else it appears as it has to point.
    const bool wasSeen = arrow.modelRenderer->Enabled() && material.Colour().a > 0.0f;
    // A visible arrow turns smoothly. One that was off or faded out takes its new direction at
    // once, as after a target reached within fadeDistance.
    const float share =
        wasSeen ? engine::Time::ShareAt60(engine::Time::StepLength() * arrowLerpSpeed) : 1.0f;
    // The place follows the vehicle directly and only the direction is smoothed. Tilt and
    // SizeOnScreen read this new pose, so they have to come after it.
    arrowTransform.SetPose(PlaceAt(vehicle), Lerp(arrowTransform.Rotation(), towards, share));
    engine::Transform& model = arrow.modelRenderer->Transform();
    model.SetLocalRotation(Tilt(arrow, vehicle));
    model.SetLocalScale(Vector3::One() * SizeOnScreen(arrowTransform.Position()) *
                        std::clamp(closeness, smallest, largest));

    engine::Colour colour = arrowDistanceColor.Evaluate(std::min(closeness, 1.0f));
    // Near the target the arrow is made transparent while its renderer stays on; this overrides
    // the alpha from the gradient.
    if (distance < fadeDistance)
    {
        colour.a = 0.0f;
    }
    material.SetColour(colour);
}

Quaternion WaypointArrow::Towards(const ArrowTarget& arrow, const Vector3& target,
                                  const engine::Transform& vehicle) const
{
    const engine::Ref<engine::Camera> camera = CameraSettingsManager::Instance().GetCurrentCamera();
    if (camera != nullptr && VehicleSettingsManager::Instance().IsFlying())
    {
        // As one has to steer: to a side for what is behind.
        const engine::Transform& eye = camera->Transform();
        Vector3 way = FromPath(*GameManager::Instance()->Vehicle(), target);
        // A target at (30, 10, 200) gives (30, 10, 0), right and up; one at (30, 10, -200) gives
        // (30, 0, 0), plainly right.
        way = way.z > 0.0f ? Vector3{way.x, way.y, 0.0f} : Vector3{way.x, 0.0f, 0.0f};
        // The direction is taken in the camera's axes and the arrow's upper side faces the camera,
        // so it lies flat in the picture.
        return Quaternion::LookRotation(eye.ToWorldDirection(way), -eye.Forward());
    }
    // Level, whichever way the ground slopes.
    const Vector3 next = WayAhead(arrow, target, vehicle.Position()) - vehicle.Position();
    return Quaternion::LookRotation({next.x, 0.0f, next.z});
}

Vector3 WaypointArrow::PlaceAt(const engine::Transform& vehicle) const
{
    if (offsetOnModel)
    {
        return vehicle.Position();
    }
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // The cabin camera has its own place for the arrow, 7 m ahead of the eyes and 1.3 m up,
    // whatever the vehicle's offset.
    if (cameras.CurrentCamType() == CameraType::Cabin && cameras.CabCamera() != nullptr)
    {
        constexpr Vector3 beforeEyes{0.0f, 1.3f, 7.0f}; // m
        return cameras.CabCamera()->Transform().ToWorldPoint(beforeEyes);
    }
    const engine::Ref<engine::Camera> camera = cameras.GetCurrentCamera();
    if (camera == nullptr)
    {
        // With no camera to go by, the offset is taken in the vehicle's own axes.
        return vehicle.ToWorldPoint(selectedArrowOffset.offset);
    }
    // Farther up on the screen than the vehicle and its trailers: behind them for who sees them
    // from the front, as one does in reverse.
    const Vector3 up = vehicle.Up();
    // The sum gives a direction up the screen at any angle from level to straight down: forward
    // alone would vanish looking down, up alone looking level. Removing the share along the
    // vehicle's up axis then lays it in the plane of the vehicle.
    const Vector3 view = camera->Transform().Forward() + camera->Transform().Up();
    const Vector3 ahead = (view - up * Dot(view, up)).Normalised();
    const auto& trailers = GameManager::Instance()->Trailers();
    const Vector3 toLast =
        trailers.empty() ? Vector3() : trailers.back()->Transform().Position() - vehicle.Position();
    // Who looks down on the vehicle sees it on the bonnet: a hint covers what is farther up.
    const float steepness = -Dot(camera->Transform().Forward(), up);
    Vector3 offset = selectedArrowOffset.offset;
    // Looking down more steeply, from about 53 to 72 degrees, draws the arrow in to half its
    // distance; at a steepness of 0.875 it is three quarters.
    offset.z *= engine::Lerp(1.0f, 0.5f, engine::InverseLerp(0.8f, 0.95f, steepness));
    // A last trailer 12 m behind moves the arrow 12 m farther if the camera looks from the front.
    // Seen from behind, the product is -12 and the limit makes it 0.
    return vehicle.Position() + ahead * std::max(Dot(toLast, ahead), 0.0f) +
           Quaternion::LookRotation(ahead, up) * offset;
}

/// Larger for ships and trailers, which are seen from farther away, and in the cabin, whose camera
/// sees more at once.
float WaypointArrow::SizeOnScreen(const Vector3& place)
{
    constexpr float usualHeight = 14.9f; // m, of the picture where the arrow is
    const engine::Ref<engine::Camera> camera = CameraSettingsManager::Instance().GetCurrentCamera();
    if (camera == nullptr)
    {
        return 1.0f;
    }
    const float halfAngle = 0.5f * camera->fieldOfView * engine::degreesToRadians;
    const float distance = Distance(camera->Transform().Position(), place);
    // The height of the picture at that distance, divided by the usual one. Twice the distance
    // gives twice the size, so the arrow looks equally large; with a field of view of 60 degrees
    // the result is 1 at about 12.9 m.
    return 2.0f * distance * std::tan(halfAngle) / usualHeight;
}

Quaternion WaypointArrow::Tilt(const ArrowTarget& arrow, const engine::Transform& vehicle) const
{
    const engine::Ref<engine::Camera> camera = CameraSettingsManager::Instance().GetCurrentCamera();
    if (selectedArrowOffset.arrowPitch == 0.0f || camera == nullptr)
    {
        return Quaternion::Identity();
    }
    // PointTo must have set the arrow's direction already, as its axes are read here and below.
    const Vector3 view =
        targetVehicleForArrowPitching ? vehicle.Forward() : -arrow.modelTransform->Forward();
    // It shows the camera its upper side, whichever way it points.
    const Vector3 look = camera->Transform().Forward() * selectedArrowOffset.arrowPitch;
    // Pitch and roll share the tilt according to how the arrow lies to the view. With an
    // arrowPitch of 20, a level camera and the arrow's own direction as `view`, one that points
    // away is pitched by -20 and not rolled, and one that points across is rolled by 20 to one
    // side and not pitched.
    return Quaternion::Euler(Dot(view, look), 0.0f, Dot(arrow.modelTransform->Right(), look));
}
