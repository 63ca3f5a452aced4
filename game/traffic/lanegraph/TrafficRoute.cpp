/*
 * Gives the engine the names of the route enumerations' values and of the properties of spawn
 * points and routes. The names are plain text, so renaming a member in the code does not change
 * them.
 */
#include "game/traffic/lanegraph/TrafficRoute.h"

#include "engine/core/TypeBuilder.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

namespace VorurazIvoz::Traffic_v2
{

void Describe(engine::TypeBuilder<SpawnType>& type)
{
    type.Value("Certain", SpawnType::Certain).Value("Optional", SpawnType::Optional);
}

void Describe(engine::TypeBuilder<PreferedVehicle>& type)
{
    type.Value("Random", PreferedVehicle::Random).Value("Defined", PreferedVehicle::Defined);
}

void Describe(engine::TypeBuilder<RouteType>& type)
{
    type.Value("Inteligent", RouteType::Inteligent).Value("Predefined", RouteType::Predefined);
}

void Describe(engine::TypeBuilder<RoadEndAction>& type)
{
    type.Value("Despawn", RoadEndAction::Despawn)
        .Value("Stay", RoadEndAction::Stay)
        .Value("Loop", RoadEndAction::Loop);
}

// `data` is left out, because TrafficRouteContainer::CacheRoutes looks it up from PointId. RouteId
// is listed, but that method overwrites it with the route's index.
void SpawnPoint::Describe(engine::TypeBuilder<SpawnPoint>& type)
{
    type.Property("PointId", &SpawnPoint::PointId)
        .Property("SpawnType", &SpawnPoint::SpawnType)
        .Property("VehicleType", &SpawnPoint::VehicleType)
        .Property("PreferedVehicle", &SpawnPoint::PreferedVehicle)
        .Property("RouteId", &SpawnPoint::RouteId);
}

// Only the GUIDs of the lanes are listed; `groups` is filled from them by CacheRoutes.
void TrafficRoute::Describe(engine::TypeBuilder<TrafficRoute>& type)
{
    type.Property("Triggered", &TrafficRoute::Triggered)
        .Property("GroupsGUIDS", &TrafficRoute::GroupsGUIDS)
        .Property("SpawnPoints", &TrafficRoute::SpawnPoints)
        .Property("RouteType", &TrafficRoute::RouteType)
        .Property("RoadEndAction", &TrafficRoute::RoadEndAction);
}

} // namespace VorurazIvoz::Traffic_v2
