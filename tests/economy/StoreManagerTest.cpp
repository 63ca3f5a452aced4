#include "game/economy/StoreManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/files/Folders.h"
#include "game/RegisterTypes.h"
#include "game/app/RemotePrefsAgent.h"
#include "sdk/core/PluginManager.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace IAP;

namespace
{

class Store : public testing::Test
{
protected:
    Store()
    {
        RegisterGameTypes();
        engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
    }

    TemporaryFolder folder;
    TestWorld test;
};

} // namespace

TEST_F(Store, SellsAVehicleOnceItIsAffordableAndRemembersIt)
{
    StoreManager& store = StoreManager::Instance();
    const IAPItemID boat = *IAPStoreData::vehiclesToIAPsMap.Find(VehicleType::RIB);
    const int price = store.GetItemCurrencyCost(boat);
    ASSERT_GT(price, 0);

    store.SetCurrencyCount(price - 1);
    EXPECT_FALSE(store.TryCurrencyPurchase(boat));
    EXPECT_EQ(store.CurrencyCount(), price - 1) << "nothing is taken";
    EXPECT_FALSE(store.ItemPurchuaseCheck(boat));

    store.SetCurrencyCount(price + 10);
    EXPECT_TRUE(store.TryCurrencyPurchase(boat));
    EXPECT_EQ(store.CurrencyCount(), 10);

    store.LoadStoreData(); // as the next start would
    EXPECT_EQ(store.CurrencyCount(), 10);
    EXPECT_TRUE(store.ItemPurchuaseCheck(boat));
}

TEST_F(Store, TakesThePriceOfEachPiece)
{
    StoreManager& store = StoreManager::Instance();
    const int price = *IAPStoreData::gameItemCurrencyCost.Find(GameItemID::continue_level);
    store.SetCurrencyCount(2 * price);

    EXPECT_FALSE(store.TryCurrencyPurchase(GameItemID::continue_level, 3));
    EXPECT_TRUE(store.TryCurrencyPurchase(GameItemID::continue_level, 2));
    EXPECT_EQ(store.CurrencyCount(), 0);
    store.UseGameItem(GameItemID::continue_level);
    EXPECT_EQ(store.GetGameItemCount(GameItemID::continue_level), 1);
}

TEST_F(Store, AddsPointsEarnedElsewhereToTheBalance)
{
    StoreManager& store = StoreManager::Instance();
    store.SetCurrencyCount(1000);
    PluginManager::EarnPointsByOfferWallEvent(50);
    PluginManager::GetAllOfferWallPointsEvent(0); // the answer at each start
    EXPECT_EQ(store.CurrencyCount(), 1050);
    EXPECT_EQ(store.GetGameItemCount(GameItemID::continue_level), 0);
}

TEST_F(Store, KeepsWhatIsOwnedWhenPreferencesLoadBeforeTheGameHasStarted)
{
    constexpr const char* key = "purchasedIAPsStateList";
    StoreManager& store = StoreManager::Instance();
    store.SetCurrencyCount(1300);
    ASSERT_TRUE(store.TryCurrencyPurchase(IAPItemID::iap_unlock_car_500));
    const std::string stored = RemotePrefsAgent::GetString(key);
    EXPECT_FALSE(stored.empty());

    RemotePrefsAgent::PrefsLoaded();
    store.InitInApps();
    EXPECT_TRUE(store.ItemPurchuaseCheck(IAPItemID::iap_unlock_car_500));
    ASSERT_TRUE(store.TryCurrencyPurchase(IAPItemID::iap_unlock_car_800));
    EXPECT_EQ(store.GetCheapestVehicleThatPlayerCouldUnlock(), IAPItemID::iap_unlock_car_2800);
    EXPECT_GT(RemotePrefsAgent::GetString(key).size(), stored.size());
}
