/*
 * Shares out the forward looks of the simple traffic cars over the frames. When the TrafficManager
 * reports its waypoints loaded, the list of cars is filled from its active ones, and each frame
 * then lets the next few of them call UpdateRay. The index is kept between frames, so that the
 * round goes on where it stopped.
 */
#include "game/traffic/pointchain/TrafficRaycastManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "game/scenes/SceneSingleton.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"
#include "game/traffic/pointchain/TrafficManager.h"

#include <cmath>

namespace VorurazIvoz::Traffic
{

void TrafficRaycastManager::Describe(engine::TypeBuilder<TrafficRaycastManager>& type)
{
    type.Field("rayUpdateFactor", &TrafficRaycastManager::rayUpdateFactor);
}

engine::Ref<TrafficRaycastManager> TrafficRaycastManager::Instance()
{
    return SceneSingleton<TrafficRaycastManager>::Find();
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

void TrafficRaycastManager::DisableColliders()
{
    // Each collider is switched by its own state, so a mixture of enabled and disabled ones is
    // inverted, not made equal.
    for (const engine::Ref<TrafficVehicle>& car : cars)
    {
        if (const auto collider = car->GetComponent<engine::Collider>())
        {
            collider->SetEnabled(!collider->Enabled());
        }
    }
}

void TrafficRaycastManager::DisableRigids()
{
    for (const engine::Ref<TrafficVehicle>& car : cars)
    {
        engine::Destroy(car->GetComponent<engine::Rigidbody>());
    }
}

void TrafficRaycastManager::OnFrame()
{
    // Rounding up lets at least one car look for any share above 0: 10 cars at 0.25 give 3 turns.
    // Without cars there are no turns, which also keeps the modulo below from dividing by zero.
    const auto turns =
        static_cast<std::size_t>(std::ceil(rayUpdateFactor * static_cast<float>(cars.size())));
    for (std::size_t turn = 0; turn < turns; ++turn)
    {
        // Steps on before looking, so after InitArray car 1 comes first and car 0 closes the
        // round.
        index = (index + 1) % cars.size();
        cars[index]->UpdateRay();
    }
}

} // namespace VorurazIvoz::Traffic
