#include "game/traffic/pointchain/TrafficRaycastManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"
#include "game/traffic/pointchain/TrafficManager.h"

#include <cmath>

namespace VorurazIvoz::Traffic
{

void TrafficRaycastManager::Describe(engine::TypeBuilder<TrafficRaycastManager>& type)
{
    type.Field("rayUpdateFactor", &TrafficRaycastManager::rayUpdateFactor);
}

void TrafficRaycastManager::OnCreate()
{
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->WaypointsLoaded.Add(this, &TrafficRaycastManager::InitArray);
    }
}

void TrafficRaycastManager::InitArray()
{
    cars.clear();
    index = 0;
    for (const engine::Ref<engine::SceneObject>& vehicle : TrafficManager::Instance()->ActiveCars)
    {
        // Cars of the lane graph look by themselves.
        if (const auto car = vehicle->GetComponentInChildren<TrafficVehicle>(true))
        {
            cars.push_back(car);
        }
    }
}

void TrafficRaycastManager::OnFrame()
{
    const auto turns =
        static_cast<std::size_t>(std::ceil(rayUpdateFactor * static_cast<float>(cars.size())));
    for (std::size_t turn = 0; turn < turns; ++turn)
    {
        index = (index + 1) % cars.size();
        cars[index]->UpdateRay();
    }
}

} // namespace VorurazIvoz::Traffic
