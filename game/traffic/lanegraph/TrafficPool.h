#pragma once

#include "engine/core/Ref.h"
#include "game/performance/DevicePerformanceClass.h"
#include "game/traffic/TrafficVehicleType.h"

#include <optional>
#include <vector>

namespace engine
{
class SceneObject;
}

/// How many cars and pedestrians of each kind a scenery keeps ready.
namespace VorurazIvoz::Traffic_v2::Pool
{

struct VehiclePool
{
    static void Describe(engine::TypeBuilder<VehiclePool>& type);

    Performance::DevicePerformanceClass devicePerformance =
        Performance::DevicePerformanceClass::Slow;
    int vehiclePoolSize = 10;
};

struct TrafficVehiclePoolData
{
    static void Describe(engine::TypeBuilder<TrafficVehiclePoolData>& type);

    TrafficCommon::TrafficVehicleType vehicleType = TrafficCommon::TrafficVehicleType::Car0;
    engine::Ref<engine::SceneObject> vehicleMoldin; ///< the car's template
    int defaultVehiclePool = 0;
    std::vector<VehiclePool> vehiclePool; ///< other numbers for some devices
};

/// How many cars of a kind this device gets: of the classes that numbers are given for, those of
/// the lowest one that is not below its own. The publisher's numbers count before the list's. None
/// when nothing is said about such a device.
std::optional<int> SizeOnThisDevice(const TrafficVehiclePoolData& data,
                                    const std::vector<TrafficVehiclePoolData>& all);

struct PedestrianPool
{
    static void Describe(engine::TypeBuilder<PedestrianPool>& type);

    Performance::DevicePerformanceClass devicePerformance =
        Performance::DevicePerformanceClass::Slow;
    int pedestrianPoolSize = 10;
};

struct PedestrianPoolData
{
    static void Describe(engine::TypeBuilder<PedestrianPoolData>& type);

    engine::Ref<engine::SceneObject> pedestrianMoldin; ///< the figure's template
    int defaultPedestrianPool = 0;
    std::vector<PedestrianPool> pedestrianPool; ///< other numbers for some devices
};

} // namespace VorurazIvoz::Traffic_v2::Pool
