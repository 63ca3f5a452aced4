#pragma once

#include "engine/core/Ref.h"
#include "game/performance/DevicePerformanceClass.h"
#include "game/traffic/TrafficVehicleType.h"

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

/// How many cars of each kind this device is to have, in the order of the list. What the publisher
/// says about the device's class counts before the list.
std::vector<int> GetVehiclePoolSizes(const std::vector<TrafficVehiclePoolData>& vehicleData);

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
