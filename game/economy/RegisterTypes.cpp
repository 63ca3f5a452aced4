#include "game/economy/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/economy/AdvertIconManager.h"
#include "game/economy/GarageConfig.h"
#include "game/economy/ShopData.h"
#include "game/economy/VideoAdRequest.h"

void RegisterEconomyTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<IAP::IAPItemID>(module);
    types.Add<IAP::GameItemID>(module);
    types.Add<IAP::ShopData>(module);
    types.Add<IAP::ShopData::ItemPurchaseHistory>(module);
    types.Add<Garage::GarageConfig>(module);
    types.Add<Garage::GarageVehicleSerializableParameters>(module);
    types.Add<VideoAdRequest::VideoAdVariant>(module);
    types.Add<AdIconScreenVariant>(module);
}
