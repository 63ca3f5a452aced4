/*
 * Keeps a count on screen in step with the coin manager. It subscribes in the first frame to
 * changes of the count and, where there is a level manager, to LevelLoaded; both lead to
 * ShowCount, which asks for the current number anew.
 */
#include "game/level/pickups/CollectedCoinsDisplay.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/level/pickups/PickupCoinManager.h"
#include "game/ui/displays/DisplayItemCount.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Pickups::Coins::PickupCoinManager;

void CollectedCoinsDisplay::Describe(engine::TypeBuilder<CollectedCoinsDisplay>& type)
{
    type.Field("displayCount", &CollectedCoinsDisplay::displayCount);
}

void CollectedCoinsDisplay::OnFirstFrame()
{
    if (displayCount == nullptr)
    {
        displayCount = GetComponentInChildren<DisplayItemCount>(true);
    }
    PickupCoinManager::Instance().CoinCountChangedEvent.Add(this,
                                                            &CollectedCoinsDisplay::ShowCount);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &CollectedCoinsDisplay::ShowCount);
    }
}

// Used without a check, displayCount has to be set or found in OnFirstFrame before either event
// comes.
void CollectedCoinsDisplay::ShowCount()
{
    displayCount->SetCount(PickupCoinManager::Instance().CurrentlyCollectedCoinsCount());
}
