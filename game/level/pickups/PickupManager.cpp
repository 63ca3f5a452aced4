/*
 * Lists the pickups registered in the scene and forwards each one's PickedUpEvent to the manager's
 * own PickupEvent, so that listeners need only one subscription.
 */
#include "game/level/pickups/PickupManager.h"

#include "game/level/pickups/Pickup.h"
#include "game/scenes/SceneSingleton.h"

namespace VorurazIvoz::Pickups
{

engine::Ref<PickupManager> PickupManager::Instance()
{
    return SceneSingleton<PickupManager>::Find();
}

void PickupManager::RegisterClient(Pickup& pickup)
{
    pickups.emplace_back(&pickup);
    pickup.PickedUpEvent.Add(this, &PickupManager::HandlePickedUp);
}

void PickupManager::RemoveClient(Pickup& pickup)
{
    pickup.PickedUpEvent.Remove(this, &PickupManager::HandlePickedUp);
    // Null entries are dropped along with the pickup itself.
    std::erase_if(pickups, [&](const engine::Ref<Pickup>& entry) {
        return entry == nullptr || entry == &pickup;
    });
}

} // namespace VorurazIvoz::Pickups
