/*
 * Lets cars onto a crossroad in the order of their arrival: the first in the list drives, the
 * others wait. Cars talk to an entry collider, which passes requests on to its crossroad and
 * judges by its own orientation whether a car drives out. When a car is removed, the new first one
 * is told to go.
 */
#include "game/traffic/pointchain/TrafficCrossroad.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"

namespace VorurazIvoz::Traffic
{

void Describe(engine::TypeBuilder<TrafficCrossroad::DirectionOnCrossroad>& type)
{
    using Direction = TrafficCrossroad::DirectionOnCrossroad;
    type.Value("straight", Direction::straight)
        .Value("left", Direction::left)
        .Value("right", Direction::right);
}

void TrafficCrossroad::Describe(engine::TypeBuilder<TrafficCrossroad>& type)
{
    type.Base<NestedLevelElement>();
}

bool TrafficCrossroad::CanEnterOnCrossroads(TrafficCarBehaviour& car,
                                            DirectionOnCrossroad /*direction*/,
                                            const TrafficCrossroadCollider& /*entry*/)
{
    // Noted even when refused, since the list is also the queue. A arrives and may go; B makes it
    // two and waits until A is removed.
    carsOnCrossroad.push_back(&car);
    return carsOnCrossroad.size() == 1;
}

void TrafficCrossroad::RemoveCar(const TrafficCarBehaviour& car)
{
    // A car that is not listed wakes nobody, so repeated calls for the same car do no harm.
    if (std::erase(carsOnCrossroad, &car) > 0 && !carsOnCrossroad.empty())
    {
        carsOnCrossroad.front()->EnterOnCrossway();
    }
}

bool TrafficCrossroadCollider::IsExitFor(const engine::Vector3& direction) const
{
    // Entries with lights look away from the crossroad, so a car heading the same way is driving
    // out.
    return HasLights() && Dot(Transform().Forward(), direction) > 0.0f;
}

bool TrafficCrossroadCollider::IsPassed(const engine::Vector3& direction) const
{
    return !HasLights() || IsExitFor(direction);
}

bool TrafficCrossroadCollider::CanEnterOnCrossroads(
    TrafficCarBehaviour& car, TrafficCrossroad::DirectionOnCrossroad direction) const
{
    // An entry without a crossroad above it lets everyone in.
    return crossroad == nullptr || crossroad->CanEnterOnCrossroads(car, direction, *this);
}

void TrafficCrossroadCollider::RemoveCar(const TrafficCarBehaviour& car) const
{
    if (crossroad != nullptr)
    {
        crossroad->RemoveCar(car);
    }
}

std::vector<engine::Ref<TrafficCrossroadCollider>> TrafficCrossroadCollider::
    GetExitingCrossColliderList() const
{
    std::vector<engine::Ref<TrafficCrossroadCollider>> exits;
    if (crossroad != nullptr)
    {
        exits = crossroad->GetComponentsInChildren<TrafficCrossroadCollider>();
        if (crossroad->HasLights())
        {
            // With lights, the entry just used is no exit: four entries leave three. Without
            // lights all four count.
            std::erase(exits, this);
        }
    }
    return exits;
}

} // namespace VorurazIvoz::Traffic
