#include "game/traffic/lanegraph/TrafficPool.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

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

} // namespace VorurazIvoz::Traffic_v2::Pool
