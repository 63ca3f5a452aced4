#pragma once

#include "engine/core/Event.h"
#include "game/economy/IAPStoreData.h"
#include "game/level/GameDifficulty.h"

#include <memory>
#include <string>
#include <vector>

namespace IAP
{

struct ShopData;

/// The coin shop: the balance, what the player owns, and what it costs.
class StoreManager final : public engine::Referable
{
public:
    static StoreManager& Instance();

    /// Once at start-up: loads what the player owns, and asks for points earned elsewhere.
    void InitInApps();

    /// Reads the stored document anew.
    void LoadStoreData();

    // --- Coins

    int CurrencyCount() const;

    /// Sets and stores the balance; everybody hears that coins were earned.
    void SetCurrencyCount(int value);

    /// Coins that a level has paid out and that the player has yet to claim. They outlive the
    /// program: the next start pays them.
    int UnclaimedReward() const;
    void SetUnclaimedReward(int coins);

    /// Pays so many coins in place of the unclaimed ones.
    void PayReward(int coins);

    // --- Buying

    /// Takes the price, and gives the item for good. False when the coins do not suffice.
    /// What is owned already costs nothing more.
    bool TryCurrencyPurchase(IAPItemID itemID);
    bool TryCurrencyPurchase(GameItemID itemID, int count = 1);
    bool CanAffordCurrencyPurchase(IAPItemID itemID) const;
    bool CanAffordCurrencyPurchase(GameItemID itemID, int count = 1) const;
    int GetItemCurrencyCost(IAPItemID itemID) const; ///< 0 for an item without a price
    bool CanPurchaseWithCurrency(IAPItemID itemID) const;

    // --- What is bought by the piece

    void AddGameItems(GameItemID itemID, int count);
    void UseGameItem(GameItemID itemID);
    int GetGameItemCount(GameItemID itemID) const;

    // --- What the player owns for good

    bool ItemPurchuaseCheck(IAPItemID itemID) const;
    bool ItemPurchuaseCheck(const std::string& name) const;

    /// Vehicles that are not for sale belong to everybody.
    bool OwnsVehicle(VehicleType vehicleType) const;

    /// The same: no item comes with another one.
    bool ItemOrDependenciesPurchaseCheck(IAPItemID itemID) const
    {
        return ItemPurchuaseCheck(itemID);
    }
    bool ItemOrDependenciesPurchaseCheck(const std::string& name) const;
    bool ItemDependencyCheck(IAPItemID /*itemID*/, IAPItemID /*dependencyID*/) const
    {
        return false;
    }

    /// The next vehicle in the order of the chapters; -1 when the player owns them all.
    IAPItemID GetCheapestVehicleThatPlayerCouldUnlock() const;

    // --- Earning coins elsewhere

    void OpenOfferWall() { OpenOfferWall(offerWallVariant); }
    void OpenOfferWall(const std::string& variant);
    void TryEarnCurrency() { OpenOfferWall(); }
    bool IsOfferWallAvailable() const;

    // --- Stars

    int GetCurencyStarCount();
    void SetCurencyStarCount(int value);
    int GetCurrentStarCount(GameMode gameMode, GameDifficulty gameDifficulty,
                            VehicleType vehicleType) const;
    int GetRequiredStarCount(IAPItemID itemID) const; ///< -1 when it needs none

    void OnInAppPurchaseSuccess(const std::string& name) { InAppPurchuaseSuccess(name); }

    engine::Event<int> CurrencyCountChanged; ///< the new balance
    engine::Event<> CurrencyEarningSuccess;
    engine::Event<> CurrencyEarningFail;
    engine::Event<GameItemID> GameItemPurchased;
    engine::Event<GameItemID> GameItemUsed;
    engine::Event<IAPItemID> ItemUnlockedWithStars;
    engine::Event<const std::string&> InAppPurchuaseSuccess; ///< the name of an item now owned
    engine::Event<const std::string&> InAppPurchuaseFail;

private:
    StoreManager();

    void ChangeBalance(int value);
    void Save() const;
    /// The store that follows the player has loaded: nothing that was earned or bought there or on
    /// this device gets lost.
    void MeetTravellingStore();

    void LoadPurchasedIAPs();
    void SavePurchasedIAPs() const;

    /// Makes an item the player's, opens what comes with it and tells everybody.
    void Own(const std::string& name);

    /// A vehicle whose chapter the player has reached belongs to them.
    void UnlockVehiclesByProgress();

    void EarnCurrency(int points);
    void HandleOfferWallFailure();

    static constexpr const char* purchasedIAPsPrefsStateKey = "purchasedIAPsStateList";

    std::string offerWallVariant = "DEFAULT_WALL";
    std::vector<std::string> purchasedIAPs; ///< names, in the order of buying
    bool isPurchasedIAPsLoaded = false;
    std::shared_ptr<ShopData> storeData; ///< never null
    int currentStarCount = 0;
};

} // namespace IAP
