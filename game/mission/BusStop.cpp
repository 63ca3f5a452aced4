/*
 * Keeps the rules of a bus stop on the route: when the doors may be opened, when the stop counts,
 * and what driving off with open doors costs. The trigger calls keep a count of the vehicle's
 * colliders in the stop and show or hide the object of the ChangeDoorCommand by the vehicle's
 * speed. That command reports opened doors through DoorsChanged, which OnFirstFrame subscribes to.
 * Only the active, unvisited stop offers the doors or lets itself be counted.
 */
#include "game/mission/BusStop.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/VehicleCommands.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/mission/WaypointManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Scoring::ComfortPoints;

void BusStop::Describe(engine::TypeBuilder<BusStop>& type)
{
    type.Base<Waypoint>()
        .Field("busOutsideCameraPich", &BusStop::busOutsideCameraPich)
        .Field("busOutsideCameraYaw", &BusStop::busOutsideCameraYaw)
        .Field("busOutsideCameraDistance", &BusStop::busOutsideCameraDistance);
}

void BusStop::ElementParametersLoaded()
{
    Waypoint::ElementParametersLoaded();
    timeToGetThere = Parameter<float>("time");
}

void BusStop::ElementParametersSaving()
{
    Waypoint::ElementParametersSaving();
    elementParameters->Set("time", timeToGetThere);
}

void BusStop::OnFirstFrame()
{
    Waypoint::OnFirstFrame();
    if (const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance())
    {
        doors->DoorsChanged.Add(this, &BusStop::HandleDoorsChanged);
    }
}

engine::Ref<engine::Transform> BusStop::CamPos() const
{
    return Transform().FindChild("CamPos");
}

void BusStop::ResetTargeTime()
{
    if (const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance())
    {
        // The limit is a point on the level's clock, not a duration: at 40 s elapsed with 5 s
        // allowed it becomes 45.
        comfort->NextBusStopTime = GameManager::Instance()->ElapsedTime() + timeToGetThere;
    }
}

bool BusStop::IsActiveStop() const
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    return route != nullptr && !IsVisited() && route->ActiveWaypoint() == this;
}

void BusStop::ResetObjectState()
{
    Waypoint::ResetObjectState();
    collidersInside = 0;
}

void BusStop::OnTriggerEnter(engine::Collider& other)
{
    collidersInside += IsVehicle(other) ? 1 : 0;
}

void BusStop::OnTriggerExit(engine::Collider& other)
{
    // The order matters: other objects return before the count is touched. With two vehicle
    // colliders inside, the first exit leaves 1 and returns, and only the second goes on to hide
    // the command.
    if (!IsVehicle(other) || --collidersInside > 0)
    {
        return;
    }
    const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance();
    if (doors != nullptr && !doors->DoorsOpened)
    {
        doors->Object().SetActive(false);
    }
}

void BusStop::OnTriggerStay(engine::Collider& other)
{
    constexpr float standstill = 0.2f; // m/s
    constexpr float drivingOff = 2.0f; // m/s
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance();
    if (!IsVehicle(other) || vehicle == nullptr || doors == nullptr)
    {
        return;
    }
    // Closed doors are offered only below 0.2 m/s. Open doors are left alone up to 2 m/s, so a
    // slight roll costs nothing; beyond that they are shut here and points are taken. Clearing
    // DoorsOpened first keeps the next call from taking them again.
    if (!doors->DoorsOpened && IsActiveStop())
    {
        doors->Object().SetActive(vehicle->Velocity() < standstill);
    }
    else if (doors->DoorsOpened && vehicle->Velocity() > drivingOff)
    {
        doors->DoorsOpened = false;
        doors->Object().SetActive(false);
        if (const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance())
        {
            comfort->DecreasePoints(ComfortPoints::ComfortPointsType::Doors, 1.0f);
        }
    }
}

void BusStop::HandleDoorsChanged(bool areOpen)
{
    // Where comfort counts, the passengers take their time first.
    const bool countsAtOnce = ComfortPoints::Instance() == nullptr;
    if (countsAtOnce && areOpen && collidersInside > 0 && IsActiveStop())
    {
        ActivateNextBusStop();
        ChangeDoorCommand::Instance()->Object().SetActive(true); // to close them again
    }
}
