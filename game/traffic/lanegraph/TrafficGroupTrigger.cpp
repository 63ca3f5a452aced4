/*
 * Fires once when something on the Vehicle layer enters, and passes the same number to both
 * traffic managers, either of which may be absent. The number is stored with the level's element
 * parameters, and a reset of the object state arms the trigger again.
 */
#include "game/traffic/lanegraph/TrafficGroupTrigger.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/traffic/pointchain/TrafficManager.h"

namespace VorurazIvoz::Traffic_v2
{

void TrafficGroupTrigger::Describe(engine::TypeBuilder<TrafficGroupTrigger>& type)
{
    type.Base<LevelElement>().Field("trafficGroupID", &TrafficGroupTrigger::trafficGroupID);
}

void TrafficGroupTrigger::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("trafficGroupId", trafficGroupID);
}

void TrafficGroupTrigger::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    // A level saved without this parameter leaves the number that the field already has.
    if (const int* route = FindParameter<int>("trafficGroupId"))
    {
        trafficGroupID = *route;
    }
}

void TrafficGroupTrigger::ResetObjectState()
{
    LevelElement::ResetObjectState();
    wasVisited = false;
}

void TrafficGroupTrigger::OnFirstFrame()
{
    vehicleLayer = engine::Layers::Number("Vehicle");
}

void TrafficGroupTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (wasVisited || other.Object().Layer() != vehicleLayer)
    {
        return;
    }
    // Set before the managers are told, so a further collider that enters can't start the group a
    // second time.
    wasVisited = true;
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->GroupTriggered(trafficGroupID);
    }
    if (const engine::Ref<Traffic::TrafficManager> manager = Traffic::TrafficManager::Instance())
    {
        manager->OnGroupTriggered(trafficGroupID);
    }
}

} // namespace VorurazIvoz::Traffic_v2
