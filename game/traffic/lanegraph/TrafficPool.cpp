#include "game/traffic/lanegraph/TrafficPool.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/performance/DevicePerformance.h"

#include <optional>

namespace VorurazIvoz::Traffic_v2::Pool
{

void VehiclePool::Describe(engine::TypeBuilder<VehiclePool>& type)
{
    type.Field("devicePerformance", &VehiclePool::devicePerformance)
        .Field("vehiclePoolSize", &VehiclePool::vehiclePoolSize);
}

void TrafficVehiclePoolData::Describe(engine::TypeBuilder<TrafficVehiclePoolData>& type)
{
    type.Field("vehicleType", &TrafficVehiclePoolData::vehicleType)
        .Field("vehicleMoldin", &TrafficVehiclePoolData::vehicleMoldin)
        .Field("defaultVehiclePool", &TrafficVehiclePoolData::defaultVehiclePool)
        .Field("vehiclePool", &TrafficVehiclePoolData::vehiclePool);
}

void PedestrianPool::Describe(engine::TypeBuilder<PedestrianPool>& type)
{
    type.Field("devicePerformance", &PedestrianPool::devicePerformance)
        .Field("pedestrianPoolSize", &PedestrianPool::pedestrianPoolSize);
}

void PedestrianPoolData::Describe(engine::TypeBuilder<PedestrianPoolData>& type)
{
    type.Field("pedestrianMoldin", &PedestrianPoolData::pedestrianMoldin)
        .Field("defaultPedestrianPool", &PedestrianPoolData::defaultPedestrianPool)
        .Field("pedestrianPool", &PedestrianPoolData::pedestrianPool);
}

int SizeOnThisDevice(const TrafficVehiclePoolData& data,
                     const std::vector<TrafficVehiclePoolData>& all)
{
    using Performance::DevicePerformanceClass;
    const DevicePerformanceClass device =
        Performance::DevicePerformance::Instance().PerformanceClass();
    std::optional<DevicePerformanceClass> chosen;
    for (const TrafficVehiclePoolData& kind : all)
    {
        for (const VehiclePool& pool : kind.vehiclePool)
        {
            if (pool.devicePerformance >= device &&
                pool.devicePerformance <= chosen.value_or(pool.devicePerformance))
            {
                chosen = pool.devicePerformance;
            }
        }
    }
    int size = data.defaultVehiclePool;
    for (const VehiclePool& pool : data.vehiclePool)
    {
        size = pool.devicePerformance == chosen ? pool.vehiclePoolSize : size;
    }
    return size;
}

} // namespace VorurazIvoz::Traffic_v2::Pool
