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

    /// The store that follows the player has loaded: brings its copy and the device's together, in
    /// both. What was earned and spent on either side counts, once.
    static void MeetTravellingData();

    std::string FilePath() const { return relativeFilePath + fileName; }

private:
    /// Where the store that follows the player keeps what it knows of this device: the copy that
    /// the two had in common last.
    std::string CommonPath() const;

    std::string relativeFilePath = "Store/";
    std::string fileName = "StoreData";
};

} // namespace IAP
