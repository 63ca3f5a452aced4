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

} // namespace

StoreDataManager& StoreDataManager::Instance()
{
    return engine::OnePerWorld([] { return new StoreDataManager; });
}

std::string StoreDataManager::SharePath() const
{
    return FilePath() + "@" + engine::Device::Current().identifier;
}

bool StoreDataManager::IsTravellingDamaged(const std::string& path)
{
    return !RemotePrefsAgent::GetTravelling(path).empty() &&
           LoadTravellingData<ShopData>(path) == nullptr;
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
    if (self.IsTravellingDamaged(self.SharePath()) || self.IsTravellingDamaged(self.FilePath()))
    {
        SaveStoreData(*LoadStoreData()); // one without the other would count coins wrongly
        return;
    }
    const ShopData knownShare = OrEmpty(self.LoadTravellingData<ShopData>(self.SharePath()));
    ShopData others = OrEmpty(self.LoadTravellingData<ShopData>(self.FilePath()));
    others.Subtract(knownShare);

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
    self.SaveData(self.OthersPath(), others);
    SaveStoreData(merged);
}

std::shared_ptr<ShopData> StoreDataManager::LoadStoreData()
{
    std::shared_ptr<ShopData> data = Instance().LoadData<ShopData>(Instance().FilePath());
    return data != nullptr ? data : std::make_shared<ShopData>();
}

} // namespace IAP
