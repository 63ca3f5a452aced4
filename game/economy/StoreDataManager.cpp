#include "game/economy/StoreDataManager.h"

namespace IAP
{

StoreDataManager& StoreDataManager::Instance()
{
    static StoreDataManager instance;
    return instance;
}

void StoreDataManager::SaveStoreData(const ShopData& data)
{
    Instance().SaveData(Instance().FilePath(), data);
}

std::shared_ptr<ShopData> StoreDataManager::LoadStoreData()
{
    std::shared_ptr<ShopData> data = Instance().LoadData<ShopData>(Instance().FilePath());
    return data != nullptr ? data : std::make_shared<ShopData>();
}

} // namespace IAP
