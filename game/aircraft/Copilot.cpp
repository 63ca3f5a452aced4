/*
 * Watches the flight frame by frame, tells the pilot what to do and sends the plane back when it
 * has gone wrong. OnFrame first looks whether the plane is too far away, then whether a ring has
 * been passed by, and last gives hints for take-off or landing. The route comes from
 * WaypointManager, plane and respawn from the FlightManager on the same object, and penalties go
 * to GameManager.
 */
#include "game/aircraft/Copilot.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/ThrottleController.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"

#include <cmath>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

void Say(const std::string& text)
{
    MessageDisplayManager::Instance()->Warn(text);
}

} // namespace

void Copilot::Describe(engine::TypeBuilder<Copilot>& type)
{
    type.Field("penalty", &Copilot::penalty).Field("farthest", &Copilot::farthest);
}

void Copilot::OnFirstFrame()
{
    flight = GetComponent<FlightManager>();
}

void Copilot::OnFrame()
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    if (!GameManager::Instance()->IsBeingDriven() || flight->flightSim->IsHeld())
    {
        return;
    }
    if (IsLost())
    {
        Say("Too far away!\nOnce more from the last ring");
        flight->AnotherGo_airplane();
        // The plane has just been sent back, so this frame must not add a penalty or a hint for
        // where it was.
        return;
    }
    if (!route->VisitedAll())
    {
        WatchRing(*route);
    }
    flight->IsComingDown() ? HelpToLand(*route) : HelpToTakeOff();
}

bool Copilot::IsLost() const
{
    // Target() is the active ring and, once all are visited, the runway, so the limit holds on the
    // way to the landing too.
    return Distance(flight->flightSim->Transform().Position(), flight->Target()) > farthest;
}

void Copilot::WatchRing(WaypointManager& route)
{
    Waypoint& next = *route.ActiveWaypoint();
    if (IsPast(next, route))
    {
        Say(engine::Format("Missed the ring: -{0} sec", static_cast<int>(penalty)));
        GameManager::Instance()->ApplyTimePenalty(penalty);
        route.CountVisit(next, false);
    }
}

bool Copilot::IsPast(const Waypoint& next, const WaypointManager& route) const
{
    constexpr float near = 2.5f;   // rings
    constexpr float behind = 0.5f; // rings: past its edge, whichever way it faces
    const Airplane& plane = *flight->flightSim;
    // The ring's width is the measure for both limits: with 40 m, near means within 100 m, and
    // behind means more than 20 m back along the plane's own axis.
    const float size = next.Box()->Size().x;
    const auto isNear = [&plane, size](const Waypoint& waypoint) {
        return Distance(plane.Transform().Position(), waypoint.Center()) < near * size;
    };
    if (isNear(next) && plane.Transform().ToLocalPoint(next.Center()).z < -behind * size)
    {
        return true;
    }
    const int after = next.Index() + 1;
    // Coming near the following ring gives up this one too. The last ring is given up by touching
    // the ground, unless it is the only one, as the plane may then still be standing before its
    // take-off.
    return after < route.Count() ? isNear(*route.Waypoints()[static_cast<std::size_t>(after)])
                                 : next.Index() > 0 && plane.IsOnLand();
}

void Copilot::HelpToTakeOff()
{
    if (flight->flightSim->CanTakeOff())
    {
        takeOff.Show("Pull the stick (down key)!");
    }
}

void Copilot::HelpToLand(const WaypointManager& route)
{
    constexpr float patience = 1.5f; // s
    const Airplane& plane = *flight->flightSim;
    if (plane.IsOnLand())
    {
        speed.Hide();
        nose.Hide();
        if (flight->IsBesideRunway())
        {
            Say("This is no runway.\nOnce more from the last ring!");
            flight->AnotherGo_airplane();
        }
        else if (BreakButton::IsShown())
        {
            brake.Show("Brake (space bar)!");
        }
        return;
    }
    // Beyond the marker along its forward axis, a plane still in the air has missed the landing.
    if (flight->landingPlaceMarker->ToLocalPoint(plane.Transform().Position()).z > 0.0f)
    {
        Say("The runway ends here.\nOnce more from the last ring!");
        flight->AnotherGo_airplane();
        return;
    }
    const bool isSlow = !plane.IsTooFastToLand();
    // Starts from zero again whenever the plane is too fast or rings are left, so the nose hint
    // needs more than 1.5 s of slow flight in one go.
    timeOverRunway = isSlow && route.VisitedAll() ? timeOverRunway + engine::Time::Delta() : 0.0f;
    const engine::Ref<ThrottleController> lever = ThrottleController::Instance();
    if (lever != nullptr && lever->CheckDeadZone())
    {
        speed.Hide();
    }
    else if (!isSlow)
    {
        speed.Show("Too fast to land:\nlever down (S key)!");
    }
    if (timeOverRunway > patience)
    {
        nose.Show("Nose down, gently (up key)!");
    }
}
