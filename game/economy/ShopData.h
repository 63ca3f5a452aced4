#pragma once

#include "engine/core/Dictionary.h"
#include "game/economy/IAPStoreData.h"

#include <memory>
#include <string>

namespace IAP
{

/// The player's coins and what they have bought by the piece, as it is stored.
struct ShopData
{
    struct ItemPurchaseHistory
    {
        int PurchaseCount = 0;

        static void Describe(engine::TypeBuilder<ItemPurchaseHistory>& type);
    };

    int CurrencyCount = 0;
    engine::Dictionary<GameItemID, int> ItemCount;
    engine::Dictionary<std::string, std::shared_ptr<ItemPurchaseHistory>> ItemsPurchaseHistory;

    int GetItemCount(GameItemID itemID) const;
    void AddItems(GameItemID itemID, int toAdd);

    /// False, and nothing is taken, when there are fewer.
    bool ConsumeItems(GameItemID itemID, int toConsume);

    void IncreaseItemPurchaseCountHistory(const std::string& itemID);

    /// Adds the coins and items of another copy, or takes them away; counts may fall below 0. Of
    /// what was ever bought, the larger number holds.
    void Add(const ShopData& other);
    void Subtract(const ShopData& other);

    /// Lets no count stay below 0.
    void ForgiveDebts();

    /// An empty record for an item that was never bought.
    const ItemPurchaseHistory& GetItemPurchaseHistory(const std::string& itemID) const;

    static void Describe(engine::TypeBuilder<ShopData>& type);

private:
    void Add(const ShopData& other, int times);
};

} // namespace IAP
