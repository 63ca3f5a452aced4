/*
 * Exercises the store's balance, its vehicles and its countable items: buying, reloading, earning
 * points elsewhere and merging with a cloud save. The Store fixture gives each test a folder of
 * its own, a world and local parameters before the test asks for the StoreManager singleton. State
 * travels from the store through preferences, and in the cloud test through the online dictionary
 * as well. Reloading the store stands for a new start of the game.
 */
#include "game/economy/StoreManager.h"

#include "engine/core/Encoding.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Folders.h"
#include "game/RegisterTypes.h"
#include "game/economy/ShopData.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/saving/Serializer.h"
#include "sdk/config/storage/AndroidNativeDataStorageData.h"
#include "sdk/config/storage/NativeDataStorage.h"
#include "sdk/core/PluginManager.h"
#include "tests/support/LocalParameters.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace IAP;

namespace
{

class Store : public testing::Test
{
protected:
    // The members are built before this body runs, so the folder exists by the time the game's
    // folders are set below it.
    Store()
    {
        RegisterGameTypes();
        engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
        ProvideLocalParameters();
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

    // One coin short: the purchase must be refused as a whole, without touching the balance.
    store.SetCurrencyCount(price - 1);
    EXPECT_FALSE(store.TryCurrencyPurchase(boat));
    EXPECT_EQ(store.CurrencyCount(), price - 1) << "nothing is taken";
    EXPECT_FALSE(store.ItemPurchuaseCheck(boat));

    store.SetCurrencyCount(price + 10);
    EXPECT_TRUE(store.TryCurrencyPurchase(boat));
    EXPECT_EQ(store.CurrencyCount(), 10);

    // Buying an owned vehicle again reports success but takes nothing. The balance then goes back
    // to 10, to be recognised after the reload.
    store.SetCurrencyCount(price + 10);
    EXPECT_TRUE(store.TryCurrencyPurchase(boat));
    EXPECT_EQ(store.CurrencyCount(), price + 10) << "nobody pays for it again";
    store.SetCurrencyCount(10);

    store.LoadStoreData(); // as the next start would
    EXPECT_EQ(store.CurrencyCount(), 10);
    EXPECT_TRUE(store.ItemPurchuaseCheck(boat));
}

TEST(StoreWrites, KeepThePriceAndWhatItBuysTogether)
{
    /// Counts the moments at which the player's device could be switched off.
    class CountedPreferences : public engine::PreferenceStore
    {
    public:
        void Flush() override
        {
            // Looks at the flag before the base class does its work, and does not count a flush
            // that has nothing new to write.
            writes += isChanged ? 1 : 0;
            PreferenceStore::Flush();
        }
        int writes = 0;
    };
    const TemporaryFolder folder;
    RegisterGameTypes();
    engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
    const auto preferences = std::make_shared<CountedPreferences>();
    engine::Platform platform;
    // The preferences must be in place before the world is built from this platform.
    platform.preferences = preferences;
    const TestWorld test(platform);

    StoreManager& store = StoreManager::Instance();
    store.SetCurrencyCount(2000);
    // Setting the balance may have written already; counting starts with the purchase.
    preferences->writes = 0;
    ASSERT_TRUE(store.TryCurrencyPurchase(IAPItemID::iap_unlock_car_500));
    // Price and vehicle go out in one write. With two, a switch-off in between could keep one
    // without the other.
    EXPECT_EQ(preferences->writes, 1);
    ASSERT_TRUE(store.TryCurrencyPurchase(GameItemID::continue_level, 3));
    EXPECT_EQ(preferences->writes, 2);
    store.PayReward(50);
    EXPECT_EQ(preferences->writes, 3);
}

TEST_F(Store, TakesThePriceOfEachPiece)
{
    StoreManager& store = StoreManager::Instance();
    const int price = *IAPStoreData::gameItemCurrencyCost.Find(GameItemID::continue_level);
    store.SetCurrencyCount(2 * price);

    // Two pieces are affordable but three are wanted. The refusal must not hand out two of them,
    // as the next purchase needs the full balance of 2 * price.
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
    // An answer of 0 must leave the 50 points just earned in place: 1000 + 50 = 1050.
    PluginManager::GetAllOfferWallPointsEvent(0); // the answer at each start
    EXPECT_EQ(store.CurrencyCount(), 1050);
    EXPECT_EQ(store.GetGameItemCount(GameItemID::continue_level), 0);
}

TEST_F(Store, KeepsWhatIsOwnedWhenPreferencesLoadBeforeTheGameHasStarted)
{
    constexpr const char* key = "purchasedIAPsStateList";
    StoreManager& store = StoreManager::Instance();
    // Enough for both vehicles bought below, so neither purchase can fail for lack of coins.
    store.SetCurrencyCount(1300);
    ASSERT_TRUE(store.TryCurrencyPurchase(IAPItemID::iap_unlock_car_500));
    const std::string stored = RemotePrefsAgent::GetString(key);
    EXPECT_FALSE(stored.empty());

    // Reports loaded preferences before InitInApps has run. An empty list in memory must not
    // replace the stored one in this order.
    RemotePrefsAgent::PrefsLoaded();
    store.InitInApps();
    EXPECT_TRUE(store.ItemPurchuaseCheck(IAPItemID::iap_unlock_car_500));
    ASSERT_TRUE(store.TryCurrencyPurchase(IAPItemID::iap_unlock_car_800));
    EXPECT_EQ(store.GetCheapestVehicleThatPlayerCouldUnlock(), IAPItemID::iap_unlock_car_2800);
    // The list has grown, so the second vehicle was added to the first and did not take its place.
    EXPECT_GT(RemotePrefsAgent::GetString(key).size(), stored.size());
}

TEST_F(Store, LosesNothingWhenThePlayersCloudSaveArrivesLate)
{
    using Cloud = AndroidNativeDataStorageData;
    using SystemState = NativeDataStorage::SystemState;

    // Brings a document into the form used for the dictionary's entries: serialised, then Base64.
    const auto stored = [](const auto& document) {
        return engine::ToBase64(Serializer::Serialize(document));
    };
    ShopData elsewhere;
    elsewhere.CurrencyCount = 1000;
    elsewhere.AddItems(GameItemID::continue_level, 2);

    StoreManager& store = StoreManager::Instance();
    // The player already plays and buys on the device before the cloud is ready, so both sides
    // hold something the other lacks.
    store.InitInApps();
    store.SetCurrencyCount(800);
    ASSERT_TRUE(store.TryCurrencyPurchase(IAPItemID::iap_unlock_car_500));
    const int left = store.CurrencyCount();

    Cloud::OnlineDictionary().Set("Store/StoreData", stored(elsewhere));
    Cloud::OnlineDictionary().Set("purchasedIAPsStateList",
                                  stored(std::vector<std::string>{"iap_unlock_car_800"}));
    Cloud::OnlineDictionary().Set("StarCount", 7);
    // The dictionary is filled first, because the change to Ready is what brings it into the
    // store.
    NativeDataStorage::SetState(SystemState::Ready);
    // Coins are added up and vehicles are united: the one bought here stays, and the one from the
    // cloud joins it.
    EXPECT_EQ(store.CurrencyCount(), left + 1000);
    EXPECT_EQ(store.GetGameItemCount(GameItemID::continue_level), 2);
    EXPECT_TRUE(store.ItemPurchuaseCheck(IAPItemID::iap_unlock_car_500));
    EXPECT_TRUE(store.ItemPurchuaseCheck(IAPItemID::iap_unlock_car_800));
    EXPECT_EQ(store.GetCurencyStarCount(), 7);

    store.SetCurrencyCount(store.CurrencyCount() + 10);
    // A copy of what the cloud knows at left + 1010, kept aside while the device goes on offline
    // to left + 1060.
    const NativeData uploaded = Cloud::OnlineDictionary();
    NativeDataStorage::SetState(SystemState::OfflineMode);
    store.LoadStoreData();
    EXPECT_EQ(store.CurrencyCount(), left + 1010) << "the device has it all too";
    store.SetCurrencyCount(left + 1060);

    // The older copy returns. Simply adding the two balances would count the shared left + 1010
    // twice; just the 50 coins earned since then may be new.
    Cloud::OverrideOnlineDictionary(uploaded);
    NativeDataStorage::SetState(SystemState::Ready);
    EXPECT_EQ(store.CurrencyCount(), left + 1060) << "what both know counts once";
}
