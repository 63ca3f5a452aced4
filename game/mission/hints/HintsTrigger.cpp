/*
 * Asks HintsManager for one hint when something on the "Vehicle" layer is inside a sphere. Number
 * and radius come from the level's parameters. lockHint keeps the hint from coming again until the
 * element is reset or its parameters are loaded anew.
 */
#include "game/mission/hints/HintsTrigger.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/hints/HintsManager.h"

namespace Hints
{

void HintsTrigger::Describe(engine::TypeBuilder<HintsTrigger>& type)
{
    type.Base<LevelElement>().Needs<engine::SphereCollider>();
}

void HintsTrigger::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    hintNumber = Parameter<int>("hintNumber");
    ReadParameter("isForArrival", isForArrival);
    engine::SphereCollider& sphere = *GetComponent<engine::SphereCollider>();
    sphere.SetTrigger(true);
    sphere.SetRadius(Parameter<float>("triggerRadius"));
    lockHint = false;
}

void HintsTrigger::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("hintNumber", hintNumber);
    elementParameters->Set("isForArrival", isForArrival);
    elementParameters->Set("triggerRadius", GetComponent<engine::SphereCollider>()->Radius());
}

void HintsTrigger::ResetObjectState()
{
    LevelElement::ResetObjectState();
    lockHint = false;
}

void HintsTrigger::OnTriggerStay(engine::Collider& other)
{
    const engine::Ref<HintsManager> hints = HintsManager::Instance();
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    // Without a WaypointManager there is nothing to wait for. The check is repeated while the
    // vehicle stays inside, so the hint can still come once the last waypoint has been visited.
    const bool isTooEarly = isForArrival && route != nullptr && !route->VisitedAll();
    if (!lockHint && !isTooEarly && hints != nullptr &&
        other.Object().Layer() == engine::Layers::Number("Vehicle"))
    {
        // Locked only when every condition holds, so a visit that is too early does not use the
        // hint up.
        lockHint = true;
        hints->ShowHint(hintNumber);
    }
}

} // namespace Hints
