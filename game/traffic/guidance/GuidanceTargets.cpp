#include "game/traffic/guidance/GuidanceTargets.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/WaypointManager.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

void SetTargetOnVehicleLoaded::Describe(engine::TypeBuilder<SetTargetOnVehicleLoaded>&) {}

void SetTargetOnVehicleLoaded::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &SetTargetOnVehicleLoaded::HandleLevelLoaded);
    }
}

void SetTargetOnVehicleLoaded::HandleLevelLoaded()
{
    if (const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance())
    {
        const engine::Vector3 place = Transform().Position();
        guidance->SetTargetPoint(guidance->FindClosestTrafficPoints(place, false), place);
    }
}

void SetTargetOnWaypointsFinish::Describe(engine::TypeBuilder<SetTargetOnWaypointsFinish>&) {}

void SetTargetOnWaypointsFinish::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &SetTargetOnWaypointsFinish::HandleLevelLoaded);
    }
    if (const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance())
    {
        waypoints->allWaypointsVisited.Add(this,
                                           &SetTargetOnWaypointsFinish::HandleWaypointsFinished);
    }
}

void SetTargetOnWaypointsFinish::HandleLevelLoaded()
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance != nullptr && targetTrafficPoint == nullptr)
    {
        targetTrafficPoint = guidance->FindClosestTrafficPoints(Transform().Position(), false);
    }
}

void SetTargetOnWaypointsFinish::HandleWaypointsFinished()
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance != nullptr && targetTrafficPoint != nullptr)
    {
        guidance->SetTargetPoint(targetTrafficPoint, Transform().Position());
    }
}

} // namespace VorurazIvoz::Traffic_v2
