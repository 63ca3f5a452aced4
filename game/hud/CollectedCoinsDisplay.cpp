/*
 * Keeps the coin display in step with PickupCoinManager. A changed coin count and a loaded level
 * both lead to ShowCount, which reads the totals afresh instead of counting along. Nothing is
 * written at the first frame itself, so the scene's own text stands until one of these events
 * comes.
 */
#include "game/hud/CollectedCoinsDisplay.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameManager.h"
#include "game/level/pickups/PickupCoinManager.h"
#include "game/ui/displays/DisplayItemCount.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Pickups::Coins::PickupCoinManager;

void CollectedCoinsDisplay::Describe(engine::TypeBuilder<CollectedCoinsDisplay>& type)
{
    type.Field("displayCount", &CollectedCoinsDisplay::displayCount)
        .Field("finds", &CollectedCoinsDisplay::finds);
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
        // A new level can have a different set of coins, so the totals are read again even if no
        // coin has been picked up.
        level->LevelLoaded.Add(this, &CollectedCoinsDisplay::ShowCount);
    }
}

void CollectedCoinsDisplay::ShowCount()
{
    const PickupCoinManager& manager = PickupCoinManager::Instance();
    // The count display is required: it must be set or found among the children. The text for
    // finds is optional.
    displayCount->SetCount(manager.CoinsOfRun());
    if (finds != nullptr)
    {
        // Counts the coins marked as found, which is separate from the coins of the run. Two found
        // among five give "2 OF 5 FOUND".
        const auto found = std::count_if(manager.Coins().begin(), manager.Coins().end(),
                                         [](const auto& coin) { return coin->IsFound(); });
        finds->SetText(std::to_string(found) + " OF " + std::to_string(manager.Coins().size()) +
                       " FOUND");
    }
}
