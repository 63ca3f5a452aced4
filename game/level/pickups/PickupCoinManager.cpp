/*
 * Counts collected coins that are not yet paid and moves their worth into the store's currency
 * when a run ends, restarts or the pause menu opens. A registered coin's CollectedEvent puts it in
 * the unpaid list and adds its value; TakeBack reverses exactly that, and PayIn empties both,
 * after which a coin can no longer be taken back.
 */
#include "game/level/pickups/PickupCoinManager.h"

#include "engine/core/OnePerWorld.h"
#include "game/economy/StoreManager.h"
#include "game/level/GameManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <algorithm>
#include <utility>

namespace VorurazIvoz::Pickups::Coins
{

using Gameplay::GameManager;

PickupCoinManager& PickupCoinManager::Instance()
{
    return engine::OnePerWorld([] { return new PickupCoinManager; });
}

PickupCoinManager::PickupCoinManager()
{
    GameManager::InstanceInit.Add(this, &PickupCoinManager::HookLevel);
    MenuManager::Instance().MenuOpened.Add(this, &PickupCoinManager::HandleMenuOpened);
    // Subscribing covers only levels announced later, so a level that exists already is hooked
    // here directly.
    HookLevel();
}

void PickupCoinManager::HookLevel()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &PickupCoinManager::EndRun);
        level->GameFinished.Add(this, &PickupCoinManager::PayIn);
        level->GameRestart.Add(this, &PickupCoinManager::EndRun);
    }
}

void PickupCoinManager::HandleMenuOpened(MenuWindow& window)
{
    if (window.Name() == "PauseMenu")
    {
        PayIn();
    }
}

void PickupCoinManager::RegisterClient(ICoin& coin)
{
    coins.emplace_back(&coin);
    coin.CollectedEvent.Add(this, &PickupCoinManager::HandleCollected);
}

void PickupCoinManager::RemoveClient(ICoin& coin)
{
    coin.CollectedEvent.Remove(this, &PickupCoinManager::HandleCollected);
    // Also sweeps out entries that have become null. The unpaid count is left alone, so a
    // collected coin is still paid after its removal.
    std::erase_if(
        coins, [&](const engine::Ref<ICoin>& entry) { return entry == nullptr || entry == &coin; });
}

void PickupCoinManager::HandleCollected(ICoin& coin)
{
    unpaid.emplace_back(&coin);
    currentlyCollectedCoinsCount += coin.Value();
    CoinCountChangedEvent();
}

bool PickupCoinManager::TakeBack(ICoin& coin)
{
    const auto found = std::find(unpaid.begin(), unpaid.end(), &coin);
    if (found == unpaid.end())
    {
        return false;
    }
    unpaid.erase(found);
    currentlyCollectedCoinsCount -= coin.Value();
    CoinCountChangedEvent();
    return true;
}

void PickupCoinManager::EndRun()
{
    PayIn();
    // Must follow PayIn, which adds to paidInRun; the other way round the next run would start
    // with this run's last coins.
    paidInRun = 0;
    CoinCountChangedEvent();
}

void PickupCoinManager::PayIn()
{
    unpaid.clear();
    // The count is zeroed as it is read: with 5 collected, the first call pays 5 and a second
    // finds 0 and leaves the store alone.
    if (const int coinsToPay = std::exchange(currentlyCollectedCoinsCount, 0))
    {
        IAP::StoreManager& store = IAP::StoreManager::Instance();
        store.SetCurrencyCount(store.CurrencyCount() + coinsToPay);
        paidInRun += coinsToPay;
    }
    CoinCountChangedEvent();
}

} // namespace VorurazIvoz::Pickups::Coins
