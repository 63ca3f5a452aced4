#pragma once

#include "game/app/DocsDataManager.h"
#include "game/economy/ShopData.h"

namespace IAP
{

/// Stores the player's coins and items.
class StoreDataManager final : public DocsDataManager
{
public:
    static StoreDataManager& Instance();

    static void SaveStoreData(const ShopData& data);

    /// A new document when there is none; never null.
    static std::shared_ptr<ShopData> LoadStoreData();

    std::string FilePath() const { return relativeFilePath + fileName; }

private:
    std::string relativeFilePath = "Store/";
    std::string fileName = "StoreData";
};

} // namespace IAP
