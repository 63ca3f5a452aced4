#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <vector>

namespace VorurazIvoz::Pickups
{

class Pickup;

/// Knows what there is to take in the scene.
class PickupManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PickupManager>&) {}

    /// Null when the scene has none.
    static engine::Ref<PickupManager> Instance();

    void RegisterClient(Pickup& pickup);
    void RemoveClient(Pickup& pickup);
    const std::vector<engine::Ref<Pickup>>& Pickups() const { return pickups; }

    engine::Event<Pickup&> PickupEvent; ///< one was taken

private:
    void HandlePickedUp(Pickup& pickup) { PickupEvent(pickup); }

    std::vector<engine::Ref<Pickup>> pickups;
};

} // namespace VorurazIvoz::Pickups
