/*
 * Keeps the counts of coins, items and purchases, and merges two copies of them. Add and Subtract
 * share one private function that takes a sign, and may leave debts that ForgiveDebts clears.
 * Missing entries read as 0 or as an empty record.
 */
#include "game/economy/ShopData.h"

#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace IAP
{

void ShopData::ItemPurchaseHistory::Describe(engine::TypeBuilder<ItemPurchaseHistory>& type)
{
    type.Name("IAP.ShopData+ItemPurchaseHistory")
        .Property("PurchaseCount", &ItemPurchaseHistory::PurchaseCount);
}

void ShopData::Describe(engine::TypeBuilder<ShopData>& type)
{
    type.Property("CurrencyCount", &ShopData::CurrencyCount)
        .Property("ItemCount", &ShopData::ItemCount)
        .Property("ItemsPurchaseHistory", &ShopData::ItemsPurchaseHistory);
}

int ShopData::GetItemCount(GameItemID itemID) const
{
    // Looks the item up without creating an entry for it.
    const int* count = ItemCount.Find(itemID);
    return count != nullptr ? *count : 0;
}

void ShopData::AddItems(GameItemID itemID, int toAdd)
{
    ItemCount[itemID] = GetItemCount(itemID) + toAdd;
}

bool ShopData::ConsumeItems(GameItemID itemID, int toConsume)
{
    if (GetItemCount(itemID) < toConsume)
    {
        return false;
    }
    AddItems(itemID, -toConsume);
    return true;
}

void ShopData::Add(const ShopData& other)
{
    Add(other, 1);
}

void ShopData::Subtract(const ShopData& other)
{
    Add(other, -1);
}

void ShopData::Add(const ShopData& other, int times)
{
    CurrencyCount += times * other.CurrencyCount;
    for (const auto& [item, count] : other.ItemCount)
    {
        AddItems(item, times * count);
    }
    for (const auto& [name, history] : other.ItemsPurchaseHistory)
    {
        // Purchase counts ignore the sign: 3 here and 5 in the other copy give 5, even when
        // subtracting.
        const int bought = std::max(other.GetItemPurchaseHistory(name).PurchaseCount,
                                    GetItemPurchaseHistory(name).PurchaseCount);
        // A fresh record keeps the two copies from sharing one through the pointer.
        ItemsPurchaseHistory[name] =
            std::make_shared<ItemPurchaseHistory>(ItemPurchaseHistory{bought});
    }
}

void ShopData::ForgiveDebts()
{
    // 3 coins less 5 leave -2, which becomes 0 here.
    CurrencyCount = std::max(0, CurrencyCount);
    for (auto& [item, count] : ItemCount)
    {
        count = std::max(0, count);
    }
}

void ShopData::IncreaseItemPurchaseCountHistory(const std::string& itemID)
{
    // A name not yet in the dictionary gets a null pointer, so its record is made before counting.
    std::shared_ptr<ItemPurchaseHistory>& history = ItemsPurchaseHistory[itemID];
    if (history == nullptr)
    {
        history = std::make_shared<ItemPurchaseHistory>();
    }
    ++history->PurchaseCount;
}

const ShopData::ItemPurchaseHistory& ShopData::GetItemPurchaseHistory(
    const std::string& itemID) const
{
    // Static, because the function returns a reference that must outlive the call.
    static const ItemPurchaseHistory emptyHistory;
    const std::shared_ptr<ItemPurchaseHistory>* history = ItemsPurchaseHistory.Find(itemID);
    return history != nullptr && *history != nullptr ? **history : emptyHistory;
}

} // namespace IAP
