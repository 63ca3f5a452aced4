#pragma once

#include "game/economy/ShopData.h"
#include "game/saving/DocsDataManager.h"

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
    /// Where the store that follows the player keeps this device's share of the coins and items.
    /// Each device writes only its own, so that nothing counts twice, wherever a save breaks off.
    std::string SharePath() const;

    /// Where the device notes the shares of all others, as far as its own copy holds them. There
    /// is no such note before it has met the store.
    std::string OthersPath() const { return SharePath() + "/others"; }

    std::string relativeFilePath = "Store/";
    std::string fileName = "StoreData";
};

} // namespace IAP
