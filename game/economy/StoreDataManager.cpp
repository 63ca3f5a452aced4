#include "game/economy/StoreDataManager.h"

#include "engine/core/Device.h"

namespace IAP
{

StoreDataManager& StoreDataManager::Instance()
{
    static StoreDataManager instance;
    return instance;
}

std::string StoreDataManager::CommonPath() const
{
    return FilePath() + "@" + engine::Device::Current().identifier;
}

void StoreDataManager::SaveStoreData(const ShopData& data)
{
    // Both travel together, so that neither is there without the other.
    StoreDataManager& self = Instance();
    self.SetTravellingData(self.CommonPath(), data);
    self.SaveData(self.FilePath(), data);
}

void StoreDataManager::MeetTravellingData()
{
    StoreDataManager& self = Instance();
    const std::shared_ptr<ShopData> travelling = self.LoadTravellingData<ShopData>(self.FilePath());
    const std::shared_ptr<ShopData> common = self.LoadTravellingData<ShopData>(self.CommonPath());
    ShopData merged = travelling != nullptr ? *travelling : ShopData();
    merged.AddChanges(*LoadStoreData(), common != nullptr ? *common : ShopData());
    SaveStoreData(merged);
}

std::shared_ptr<ShopData> StoreDataManager::LoadStoreData()
{
    std::shared_ptr<ShopData> data = Instance().LoadData<ShopData>(Instance().FilePath());
    return data != nullptr ? data : std::make_shared<ShopData>();
}

} // namespace IAP
