/*
 * Settles how many cars of a kind this device gets, and lists the fields of the pool data for the
 * engine's type descriptions. SizeOnThisDevice is the way in: remote settings that define classes
 * are handed to RemoteSize and have the last word. Otherwise one device class is chosen from the
 * lists of all the kinds, and the number for it is read from the list of the kind asked about.
 */
#include "game/traffic/lanegraph/TrafficPool.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/performance/DevicePerformance.h"

namespace VorurazIvoz::Traffic_v2::Pool
{

namespace
{

/// What the publisher says about a kind of cars on this device; none for nothing about this device.
std::optional<int> RemoteSize(const TrafficVehiclePoolData& data,
                              Performance::DisabledFunctionalityParams& remote)
{
    // Without an entry for this class, or with an empty one, the answer is none rather than the
    // default.
    const Performance::DisabledClassParam* const entry =
        Performance::DevicePerformance::Instance().GetValueForCurrentClass(remote);
    if (entry == nullptr || entry->parameters.empty())
    {
        return {};
    }
    // A kind that the entry does not name keeps its default. If names match more than once, the
    // last one counts.
    int size = data.defaultVehiclePool;
    for (const auto& [name, text] : entry->parameters)
    {
        if (engine::EqualIgnoringCase(name, engine::NameOf(data.vehicleType)))
        {
            const std::optional<int> number = engine::ParseInt(text);
            // Text that is no number also gives the default, even after an earlier match.
            size = number.value_or(data.defaultVehiclePool);
            if (!number)
            {
                engine::LogWarningOnce("No number of cars " + name + ": \"" + text + "\"");
            }
        }
    }
    return size;
}

} // namespace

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

std::optional<int> SizeOnThisDevice(const TrafficVehiclePoolData& data,
                                    const std::vector<TrafficVehiclePoolData>& all)
{
    using Performance::DevicePerformanceClass;
    Performance::DisabledFunctionalityParams* const remote =
        Performance::DevicePerformance::Instance().GetRemoteSettings(
            Performance::PerformanceFunctionality::TRAFFIC);
    if (remote != nullptr && remote->ClassDefined())
    {
        // The lists are not consulted after this, even if the answer is none.
        return RemoteSize(data, *remote);
    }
    const DevicePerformanceClass device =
        Performance::DevicePerformance::Instance().PerformanceClass();
    std::optional<DevicePerformanceClass> chosen;
    // The class is sought over all the kinds, so that each of them is sized for the same one. With
    // numbers for classes 1, 3 and 4 on a device of class 2, class 3 is chosen.
    for (const TrafficVehiclePoolData& kind : all)
    {
        for (const VehiclePool& pool : kind.vehiclePool)
        {
            // While nothing is chosen, the pool is compared with itself, so the first class that
            // is high enough passes.
            if (pool.devicePerformance >= device &&
                pool.devicePerformance <= chosen.value_or(pool.devicePerformance))
            {
                chosen = pool.devicePerformance;
            }
        }
    }
    if (!chosen)
    {
        return {};
    }
    int size = data.defaultVehiclePool;
    for (const VehiclePool& pool : data.vehiclePool)
    {
        // A kind without a number for the chosen class keeps its default; of several, the last
        // counts.
        size = pool.devicePerformance == chosen ? pool.vehiclePoolSize : size;
    }
    return size;
}

} // namespace VorurazIvoz::Traffic_v2::Pool
