#pragma once

#include "game/level/NestedLevelElement.h"

#include <cstdint>
#include <vector>

namespace VorurazIvoz::Traffic
{

class TrafficCarBehaviour;
class TrafficCrossroadCollider;

/// A crossroad that cars drive into one by one. Derived ones let them in otherwise. Cars meet its
/// entries, each a collider.
class TrafficCrossroad : public NestedLevelElement
{
public:
    /// The way that a car takes.
    enum class DirectionOnCrossroad : std::int32_t
    {
        straight = 0,
        left = 1,
        right = 2
    };

    static void Describe(engine::TypeBuilder<TrafficCrossroad>& type);

    /// Whether a car may drive in now. It is noted either way, and told when it may.
    virtual bool CanEnterOnCrossroads(TrafficCarBehaviour& car, DirectionOnCrossroad direction,
                                      const TrafficCrossroadCollider& entry);

    /// A car has left, or waits no more.
    virtual void RemoveCar(const TrafficCarBehaviour& car);

    /// Its entries look away from it, and cars leave by another one than they came.
    virtual bool HasLights() const { return false; }

    void ResetObjectState() override { carsOnCrossroad.clear(); }

    // --- Running state, which rewinds restore

    std::vector<engine::Ref<TrafficCarBehaviour>> carsOnCrossroad; ///< in the order of arrival
};
void Describe(engine::TypeBuilder<TrafficCrossroad::DirectionOnCrossroad>& type);

/// An entry of a crossroad. Cars that look back see by it that they have left.
class TrafficCrossroadCollider final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficCrossroadCollider>&) {}

    bool HasLights() const { return crossroad != nullptr && crossroad->HasLights(); }
    /// Whether who drives in this direction leaves the crossroad here.
    bool IsExitFor(const engine::Vector3& direction) const;

    /// Whether who drives in this direction, and sees it behind, has left.
    bool IsPassed(const engine::Vector3& direction) const;

    bool CanEnterOnCrossroads(TrafficCarBehaviour& car,
                              TrafficCrossroad::DirectionOnCrossroad direction) const;
    void RemoveCar(const TrafficCarBehaviour& car) const;

    /// Where a car can leave that has entered here.
    std::vector<engine::Ref<TrafficCrossroadCollider>> GetExitingCrossColliderList() const;

    void OnCreate() override { crossroad = GetComponentInParent<TrafficCrossroad>(); }

private:
    engine::Ref<TrafficCrossroad> crossroad;
};

} // namespace VorurazIvoz::Traffic
