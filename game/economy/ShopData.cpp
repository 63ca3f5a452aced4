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

void ShopData::AddChanges(const ShopData& now, const ShopData& before)
{
    CurrencyCount = std::max(0, CurrencyCount + now.CurrencyCount - before.CurrencyCount);
    for (const auto& [item, count] : now.ItemCount)
    {
        ItemCount[item] = std::max(0, GetItemCount(item) + count - before.GetItemCount(item));
    }
    for (const auto& [name, history] : now.ItemsPurchaseHistory)
    {
        const int bought = std::max(now.GetItemPurchaseHistory(name).PurchaseCount,
                                    GetItemPurchaseHistory(name).PurchaseCount);
        ItemsPurchaseHistory[name] =
            std::make_shared<ItemPurchaseHistory>(ItemPurchaseHistory{bought});
    }
}

void ShopData::IncreaseItemPurchaseCountHistory(const std::string& itemID)
{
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
    static const ItemPurchaseHistory emptyHistory;
    const std::shared_ptr<ItemPurchaseHistory>* history = ItemsPurchaseHistory.Find(itemID);
    return history != nullptr && *history != nullptr ? **history : emptyHistory;
}

} // namespace IAP
