#include "game/traffic/lanegraph/TrafficPool.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/performance/DevicePerformance.h"

#include <map>

using Performance::DevicePerformance;
using Performance::DisabledFunctionalityParams;

namespace VorurazIvoz::Traffic_v2::Pool
{

namespace
{

/// The list's own numbers, by device class.
DisabledFunctionalityParams LocalTrafficParams(
    const std::vector<TrafficVehiclePoolData>& vehicleData)
{
    std::map<Performance::DevicePerformanceClass, Performance::Parameters> sizes;
    for (const TrafficVehiclePoolData& data : vehicleData)
    {
        for (const VehiclePool& pool : data.vehiclePool)
        {
            sizes[pool.devicePerformance][engine::NameOf(data.vehicleType)] =
                engine::ToText(pool.vehiclePoolSize);
        }
    }
    DisabledFunctionalityParams params;
    for (const auto& [performanceClass, parameters] : sizes)
    {
        params.Add(performanceClass, parameters);
    }
    return params;
}

/// None when the parameters say nothing about the type.
std::optional<int> FindSize(const Performance::Parameters& parameters, const std::string& type)
{
    std::optional<int> size;
    for (const auto& [name, text] : parameters)
    {
        if (engine::EqualIgnoringCase(name, type))
        {
            size = engine::ParseInt(text);
            if (!size)
            {
                engine::LogWarning(engine::Format("No number of cars {0}: \"{1}\"", name, text));
            }
        }
    }
    return size;
}

} // namespace

std::vector<int> GetVehiclePoolSizes(const std::vector<TrafficVehiclePoolData>& vehicleData)
{
    DevicePerformance& device = DevicePerformance::Instance();
    DisabledFunctionalityParams local = LocalTrafficParams(vehicleData);
    DisabledFunctionalityParams* const remote =
        device.GetRemoteSettings(Performance::PerformanceFunctionality::TRAFFIC);
    const Performance::DisabledClassParam* const entry = device.GetValueForCurrentClass(
        remote != nullptr && remote->ClassDefined() ? *remote : local);
    const Performance::Parameters parameters =
        entry != nullptr ? entry->parameters : Performance::Parameters();

    std::vector<int> sizes;
    for (const TrafficVehiclePoolData& data : vehicleData)
    {
        sizes.push_back(FindSize(parameters, engine::NameOf(data.vehicleType))
                            .value_or(data.defaultVehiclePool));
    }
    return sizes;
}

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
