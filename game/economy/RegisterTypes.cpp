/*
 * Enters the types of the economy code in the type registry: stored data, enums, and the
 * components of the garage, the adverts and the shop. RegisterEconomyTypes holds only the list;
 * which fields or values a type exposes is decided in its own Describe, so a new field is added
 * there and not here. All entries share one module name. A new type needs its header among the
 * includes and a line in the list.
 */
#include "game/economy/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/economy/AdManager.h"
#include "game/economy/AdvertIconManager.h"
#include "game/economy/AutoAdvertMenu.h"
#include "game/economy/ClaimDoubleReward.h"
#include "game/economy/CurrencyOnlyCondition.h"
#include "game/economy/DailyReward.h"
#include "game/economy/FinishCounters.h"
#include "game/economy/GameItemCondition.h"
#include "game/economy/GarageColorsList.h"
#include "game/economy/GarageConfig.h"
#include "game/economy/GarageManager.h"
#include "game/economy/GarageRotation.h"
#include "game/economy/GarageUpgradesPanel.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehicleSelectionButton.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/economy/InGameOfferManager.h"
#include "game/economy/InfoPanel.h"
#include "game/economy/MenuWindowTimer.h"
#include "game/economy/ShopData.h"
#include "game/economy/ShowInMode.h"
#include "game/economy/StarsCountDisplay.h"
#include "game/economy/StoreCommands.h"
#include "game/economy/StoreDisplays.h"
#include "game/economy/VehicleUpgradeManager.h"
#include "game/economy/VideoAdRequest.h"
#include "game/economy/VideoUnlockMenus.h"
#include "game/economy/WatchVideoAdCondition.h"

void RegisterEconomyTypes(engine::TypeRegistry& types)
{
    // The view refers to a string literal, which lives as long as the program, so it stays valid
    // after this function returns.
    constexpr std::string_view module = "Game";
    // The two enums of the coin shop cannot have member functions, so their Describe functions
    // stand free in namespace IAP.
    types.Add<IAP::IAPItemID>(module);
    types.Add<IAP::GameItemID>(module);
    types.Add<IAP::ShopData>(module);
    // This nested type has an entry of its own besides that of ShopData. Its Describe sets the
    // name explicitly, as IAP.ShopData+ItemPurchaseHistory.
    types.Add<IAP::ShopData::ItemPurchaseHistory>(module);
    types.Add<Garage::GarageConfig>(module);
    types.Add<Garage::GarageVehicleSerializableParameters>(module);
    types.Add<VideoAdRequest::VideoAdVariant>(module);
    types.Add<AdIconScreenVariant>(module);
    types.Add<RegisterVideoAdMenuWindow>(module);
    types.Add<AdManager::FullScreenVariant>(module);
    types.Add<IconPlacementVariant>(module);
    types.Add<AdvertIconPlacement>(module);
    types.Add<ModeObject>(module);
    types.Add<ShowInMode>(module);
    types.Add<SkipLevel>(module);
    types.Add<UnlockLevel>(module);
    types.Add<OpenUnlockLevelMenu>(module);
    types.Add<ClaimDoubleReward>(module);
    types.Add<CountFinishesSuccess>(module);
    types.Add<CountFinishesFail>(module);
    types.Add<DailyReward>(module);
    types.Add<InGameOfferManager>(module);

    types.Add<GarageVehicle>(module);
    // The Describe of this type is empty, so the entry adds the type without any fields.
    types.Add<GarageVehiclesList>(module);
    types.Add<GarageManager>(module);
    types.Add<SetGarageVehicleType>(module);
    types.Add<GarageRotation::RotableObjects>(module);
    types.Add<GarageRotation>(module);
    types.Add<GarageColor>(module);
    types.Add<GarageColorsList>(module);
    types.Add<GarageVehicleSelectionButton>(module);
    types.Add<OpenGarageOfferCommand>(module);
    types.Add<GarageUpgradesPanel>(module);
    types.Add<InfoPanel>(module);

    using namespace VorurazIvoz::VehicleModifications;
    // The upgrade types are found through the using directive above, which holds to the end of the
    // function. A global type with the same name as one in that namespace would make the
    // unqualified name ambiguous from here on.
    types.Add<VehicleUpgrade>(module);
    types.Add<VantorCarGearUpgrade>(module);
    types.Add<VantorCarSpeedUpgrade>(module);
    types.Add<VantorCarSteerUpgrade>(module);
    types.Add<VantorCarGripUpgrade>(module);
    types.Add<VantorCarBrakesUpgrade>(module);
    types.Add<VehicleUpgrades>(module);
    types.Add<VantorCarUpgrades>(module);
    types.Add<UpgradeState>(module);
    types.Add<UpgradesState>(module);

    types.Add<AutoAdvertMenu>(module);
    types.Add<CurrencyOnlyCondition>(module);
    types.Add<CurrencyIAPCondition>(module);
    types.Add<GameItemCondition>(module);
    types.Add<MenuWindowTimer>(module);
    types.Add<StarsCountDisplay>(module);
    types.Add<StarsPurchaseMenu>(module);
    types.Add<AddCurrencyCommand>(module);
    types.Add<AddGameItemCommand>(module);
    types.Add<UseGameItemCommand>(module);
    types.Add<OpenOfferWall>(module);
    types.Add<OpenOfferWall::OfferWallVariant>(module);
    types.Add<DisplayCurrencyCount>(module);
    types.Add<DisplayCurrencyRewardCount>(module);
    types.Add<DisplayGameItemCount>(module);
    types.Add<DisplayIAPCurrencyCost>(module);
    types.Add<DisplayRemoteParamInt>(module);
    types.Add<WatchVideoAdCondition>(module);
}
