#pragma once

#include "engine/core/Ref.h"
#include "game/traffic/TrafficVehicleType.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficLineGroup;
struct TrafficPointData;

enum class SpawnType : std::int32_t
{
    Certain = 0, ///< once, as the level loads
    Optional = 1 ///< comes and goes around the player
};
void Describe(engine::TypeBuilder<SpawnType>& type);

/// Which car starts at a point.
enum class PreferedVehicle : std::int32_t
{
    Random = 0,
    Defined = 1
};
void Describe(engine::TypeBuilder<PreferedVehicle>& type);

/// How a car finds its way at a crossing.
enum class RouteType : std::int32_t
{
    Inteligent = 0, ///< where there are the fewest cars
    Predefined = 1  ///< along the lanes of its route
};
void Describe(engine::TypeBuilder<RouteType>& type);

/// What becomes of a car at the end of a predefined route.
enum class RoadEndAction : std::int32_t
{
    Despawn = 0,
    Stay = 1,
    Loop = 2 ///< it starts again
};
void Describe(engine::TypeBuilder<RoadEndAction>& type);

/// Where a car of a route starts. Part of the level data.
struct SpawnPoint
{
    static void Describe(engine::TypeBuilder<SpawnPoint>& type);

    int PointId = 0; ///< on the route's first lane
    Traffic_v2::SpawnType SpawnType = Traffic_v2::SpawnType::Certain;
    TrafficCommon::TrafficVehicleType VehicleType = TrafficCommon::TrafficVehicleType::Car0;
    Traffic_v2::PreferedVehicle PreferedVehicle = Traffic_v2::PreferedVehicle::Random;
    int RouteId = 0; ///< the route's place in its container, set when routes are resolved

    std::shared_ptr<TrafficPointData> data; ///< null while the route is not resolved
};

/// A way through the lanes, and where on its first lane cars start. Part of the level data.
struct TrafficRoute
{
    static void Describe(engine::TypeBuilder<TrafficRoute>& type);

    bool Triggered = false;                               ///< its cars wait for a trigger
    std::vector<std::string> GroupsGUIDS;                 ///< its lanes in the order of travel
    std::vector<std::shared_ptr<SpawnPoint>> SpawnPoints; ///< on the first lane
    Traffic_v2::RouteType RouteType = Traffic_v2::RouteType::Inteligent;
    Traffic_v2::RoadEndAction RoadEndAction = Traffic_v2::RoadEndAction::Despawn;

    std::vector<engine::Ref<TrafficLineGroup>> groups; ///< the lanes that the GUIDs name
};

} // namespace VorurazIvoz::Traffic_v2
