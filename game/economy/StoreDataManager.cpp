/*
 * Saves the shop document and merges the device's copy with the one that travels with the player.
 * Each save also publishes this device's share, which is the whole document less what the other
 * devices are noted to have contributed. MeetTravellingData uses those shares to replace the old
 * contribution of the others with their current one, then saves through the same path.
 */
#include "game/economy/StoreDataManager.h"

#include "engine/core/Device.h"
#include "engine/core/OnePerWorld.h"

namespace IAP
{

namespace
{

ShopData OrEmpty(const std::shared_ptr<ShopData>& data)
{
    return data != nullptr ? *data : ShopData();
}

/// @param data what could be read there
bool IsTravellingDamaged(const std::string& path, const std::shared_ptr<ShopData>& data)
{
    // Nothing stored is a normal first meeting; text that is there but yields no document counts
    // as damage.
    return data == nullptr && !RemotePrefsAgent::GetTravelling(path).empty();
}

} // namespace

StoreDataManager& StoreDataManager::Instance()
{
    return engine::OnePerWorld([] { return new StoreDataManager; });
}

std::string StoreDataManager::SharePath() const
{
    return FilePath() + "@" + engine::Device::Current().identifier;
}

void StoreDataManager::SaveStoreData(const ShopData& data)
{
    StoreDataManager& self = Instance();
    ShopData share = data;
    share.Subtract(OrEmpty(self.LoadData<ShopData>(self.OthersPath())));
    // Both travel together, so that neither is there without the other.
    self.SetTravellingData(self.SharePath(), share);
    self.SaveData(self.FilePath(), data);
}

void StoreDataManager::MeetTravellingData()
{
    StoreDataManager& self = Instance();
    const auto share = self.LoadTravellingData<ShopData>(self.SharePath());
    const auto everything = self.LoadTravellingData<ShopData>(self.FilePath());
    if (IsTravellingDamaged(self.SharePath(), share) ||
        IsTravellingDamaged(self.FilePath(), everything))
    {
        SaveStoreData(*LoadStoreData()); // one without the other would count coins wrongly
        return;
    }
    const ShopData knownShare = OrEmpty(share);
    ShopData others = OrEmpty(everything);
    others.Subtract(knownShare);

    // Suppose the device holds 100 coins, 30 of them noted as from others, while the travelling
    // copy holds 110 with a share of 60 for this device. The others now account for 50, so the
    // result is 100 - 30 + 50 = 120.
    ShopData merged = *LoadStoreData();
    if (const std::shared_ptr<ShopData> earlierOthers = self.LoadData<ShopData>(self.OthersPath()))
    {
        merged.Subtract(*earlierOthers);
    }
    else
    {
        merged.Add(knownShare); // the game was installed anew
    }
    merged.Add(others);
    merged.ForgiveDebts();
    // The note must be stored first, because SaveStoreData reads it to work out the share. In the
    // example above it gets 120 - 50 = 70; with the old note, 20 coins of the others would count
    // as this device's own.
    self.SaveData(self.OthersPath(), others);
    SaveStoreData(merged);
}

std::shared_ptr<ShopData> StoreDataManager::LoadStoreData()
{
    std::shared_ptr<ShopData> data = Instance().LoadData<ShopData>(Instance().FilePath());
    return data != nullptr ? data : std::make_shared<ShopData>();
}

} // namespace IAP
