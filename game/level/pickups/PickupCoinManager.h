#pragma once

#include "engine/core/Event.h"

#include <vector>

class MenuWindow;

namespace VorurazIvoz::Pickups::Coins
{

/// Something to collect that is worth money.
class ICoin
{
public:
    virtual ~ICoin() = default;

    virtual int Value() const = 0;
    virtual bool IsFound() const = 0; ///< now or in an earlier run

    engine::Event<ICoin&> CollectedEvent;
};

/// Counts the coins of the present run, and pays them into the player's balance when it ends, is
/// restarted or pauses.
class PickupCoinManager final : public engine::Referable
{
public:
    static PickupCoinManager& Instance();

    void RegisterClient(ICoin& coin);
    void RemoveClient(ICoin& coin);
    const std::vector<engine::Ref<ICoin>>& Coins() const { return coins; }

    /// Collected, and not yet paid.
    int CurrentlyCollectedCoinsCount() const { return currentlyCollectedCoinsCount; }

    /// In the present run, paid or not.
    int CoinsOfRun() const { return paidInRun + currentlyCollectedCoinsCount; }

    void PayIn();

    /// A rewind puts a coin back to its place. False when it was paid: then it is the player's.
    bool TakeBack(ICoin& coin);

    engine::Event<> CoinCountChangedEvent;

private:
    PickupCoinManager();

    void HookLevel();
    void EndRun();
    void HandleMenuOpened(MenuWindow& window);
    void HandleCollected(ICoin& coin);

    std::vector<engine::Ref<ICoin>> coins;
    std::vector<engine::Ref<ICoin>> unpaid;
    int currentlyCollectedCoinsCount = 0;
    int paidInRun = 0;
};

} // namespace VorurazIvoz::Pickups::Coins
