#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace VorurazIvoz::Traffic
{

class TrafficVehicle;

/// Lets the simple traffic cars look ahead in turns, since that takes time.
class TrafficRaycastManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficRaycastManager>& type);

    /// Null where cars look by themselves.
    static engine::Ref<TrafficRaycastManager> Instance();

    /// Takes the cars that are on the road now.
    void InitArray();

    // To see what cars cost: their colliders go, or come back; their bodies go for good.
    void DisableColliders();
    void DisableRigids();

    void OnCreate() override;
    void OnFrame() override;

    float rayUpdateFactor = 1.0f; ///< share of the cars that look in one frame

private:
    std::vector<engine::Ref<TrafficVehicle>> cars;
    std::size_t index = 0;
};

} // namespace VorurazIvoz::Traffic
