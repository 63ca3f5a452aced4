/*
 * Keeps an arrow at the player's vehicle and turns it towards the next goal. When a level has
 * loaded, the arrow is made if need be, and the settings for the type of vehicle are chosen. In
 * each late frame Target picks the goal, and PointTo places, turns, scales and colours the arrow.
 * Nothing is shown until the first level has loaded, because arrowsHidden starts out true; the end
 * animation hides the arrow again.
 */
#include "game/mission/WaypointArrow.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameFinishMonitor.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using engine::Quaternion;
using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

void WaypointArrow::ArrowOffset::Describe(engine::TypeBuilder<ArrowOffset>& type)
{
    type.Field("car", &ArrowOffset::car)
        .Field("offset", &ArrowOffset::offset)
        .Field("disableArrows", &ArrowOffset::disableArrows)
        .Field("disableWaypointArrow", &ArrowOffset::disableWaypointArrow)
        .Field("disableFinishArrow", &ArrowOffset::disableFinishArrow);
}

void WaypointArrow::Describe(engine::TypeBuilder<WaypointArrow>& type)
{
    type.Field("gameplayArrowMoldin", &WaypointArrow::gameplayArrowMoldin)
        .Field("arrowLerpSpeed", &WaypointArrow::arrowLerpSpeed)
        .Field("fadeDistance", &WaypointArrow::fadeDistance)
        .Field("minScalingDistance", &WaypointArrow::minScalingDistance)
        .Field("offsetOnModel", &WaypointArrow::offsetOnModel)
        .Field("arrowOffsets", &WaypointArrow::arrowOffsets)
        .Field("arrowDistanceColor", &WaypointArrow::arrowDistanceColor);
}

void WaypointArrow::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &WaypointArrow::HandleLevelLoaded);
        level->EndGameAnimationStarted.Add(this, &WaypointArrow::HandleEndAnimationStarted);
    }
}

void WaypointArrow::HandleLevelLoaded()
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    // Comes first, since the offset and the hiding below use the chosen entry.
    Select(selected.VehicleType());
    // The arrow is made once and serves all later levels.
    if (arrow == nullptr)
    {
        arrow = &engine::Instantiate(*gameplayArrowMoldin, &Transform()).Transform();
        model = arrow->GetComponentInChildren<engine::Renderer>();
    }
    const engine::Transform& vehicle = GameManager::Instance()->Vehicle()->Transform();
    // Jumps to the vehicle, so that the arrow does not swing over from where the last level left
    // it.
    arrow->SetPose(vehicle.Position(), vehicle.Rotation());
    if (offsetOnModel)
    {
        model->Transform().SetLocalPosition(selectedArrowOffset.offset);
    }
    // Who roams freely goes nowhere in particular.
    HideArrows(selectedArrowOffset.disableArrows || selected.IsModeSandbox());
}

void WaypointArrow::Select(VehicleType vehicle)
{
    const auto found =
        std::find_if(arrowOffsets.begin(), arrowOffsets.end(),
                     [vehicle](const ArrowOffset& known) { return known.car == vehicle; });
    // The first entry for the vehicle wins. A vehicle without an entry gets no offset and both
    // arrows. It is a copy, so a change in the list takes effect when the next level has loaded.
    selectedArrowOffset = found != arrowOffsets.end() ? *found : ArrowOffset();
}

void WaypointArrow::HideArrows(bool hide)
{
    // Kept even while there is no model, but HandleLevelLoaded decides anew for each level.
    arrowsHidden = hide;
    if (model != nullptr)
    {
        model->SetEnabled(!hide);
    }
}

std::optional<Vector3> WaypointArrow::Target() const
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    if (route != nullptr && !route->VisitedAll() && route->ActiveWaypoint() != nullptr)
    {
        // When the arrow to waypoints is switched off there is no target at all; it does not point
        // to the finish early.
        return selectedArrowOffset.disableWaypointArrow
                   ? std::nullopt
                   : std::optional(route->ActiveWaypoint()->Transform().Position());
    }
    // Reached when the route is done, and also when there is no manager or no active waypoint. The
    // game manager is not checked here because OnLateFrame has done so.
    const auto finish = GameManager::Instance()->FinishMonitor();
    return selectedArrowOffset.disableFinishArrow || finish == nullptr
               ? std::nullopt
               : std::optional(finish->Transform().Position());
}

void WaypointArrow::OnLateFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // The model is used unchecked below. It exists once a level has loaded, so HideArrows(false)
    // must not be called before that.
    if (arrowsHidden || level == nullptr || level->Vehicle() == nullptr)
    {
        return;
    }
    const std::optional<Vector3> target = Target();
    // Set again in each frame, as a target can come and go during a level.
    model->SetEnabled(target.has_value());
    if (target.has_value())
    {
        PointTo(*target, level->Vehicle()->Transform());
    }
}

void WaypointArrow::PointTo(const Vector3& target, const engine::Transform& vehicle)
{
    constexpr float smallest = 0.25f;
    constexpr float largest = 1.5f;
    const Vector3 way = target - vehicle.Position();
    const float distance = way.Length();
    // 1 at three times minScalingDistance, and more the nearer the target is. With 40 m that is 1
    // at 120 m, 0.5 at 240 m and 3 at 40 m. The lower limit of 0.1 avoids a division by zero.
    const float closeness = 3.0f * minScalingDistance / std::max(distance, 0.1f);

    // Level, whichever way the ground slopes.
    const Quaternion towards = Quaternion::LookRotation({way.x, 0.0f, way.z});
    // With offsetOnModel the offset already sits on the model, and adding it here would count it
    // twice.
    const Vector3 place =
        offsetOnModel ? vehicle.Position()
                      : vehicle.Position() + vehicle.Rotation() * selectedArrowOffset.offset;
    // The place follows the vehicle at once; just the turn is smoothed.
    arrow->SetPose(place,
                   Lerp(arrow->Rotation(), towards, engine::Time::StepLength() * arrowLerpSpeed));
    // With the 40 m of above, full size is reached at 80 m and the smallest at 480 m.
    model->Transform().SetLocalScale(Vector3::One() * std::clamp(closeness, smallest, largest));

    // Cut off at 1, so the colour stays at the near end of the gradient from 120 m on, while the
    // arrow still grows.
    engine::Colour colour = arrowDistanceColor.Evaluate(std::min(closeness, 1.0f));
    // A sudden step, not a gradual fade: the model stays enabled and merely gets an alpha of 0.
    if (distance < fadeDistance)
    {
        colour.a = 0.0f;
    }
    model->OwnMaterial().SetColour(colour);
}
