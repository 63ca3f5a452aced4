/*
 * Holds the player's balance, piece goods and owned items in memory, and writes changes through to
 * storage before telling listeners. Coins and piece goods live in storeData, owned items in a
 * separate list of names, and stars under a key of their own. InitInApps loads this at start-up;
 * MeetTravellingStore later merges it with the copy that follows the player. Steps that belong
 * together share one RemotePrefsAgent::OneWrite, and every new owned item gained by purchase or
 * progress passes through Own.
 */
#include "game/economy/StoreManager.h"

#include "device/GameServices.h"
#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreDataManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/saving/Serializer.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

namespace IAP
{

namespace
{

using engine::NameOf;

constexpr const char* unclaimedRewardKey = "UnclaimedReward";

std::string StarCountKey()
{
    return engine::NameOf(PrefNamesInt::StarCount);
}

using Names = std::vector<std::string>; ///< of what the player owns

Names OrNone(const std::shared_ptr<Names>& stored)
{
    return stored != nullptr ? *stored : Names();
}

} // namespace

StoreManager& StoreManager::Instance()
{
    return engine::OnePerWorld([] { return new StoreManager; });
}

StoreManager::StoreManager()
{
    // Called for its side effect: it fills currentStarCount, against which SetCurencyStarCount
    // later compares. Without it, old thresholds would seem newly crossed.
    GetCurencyStarCount();
    storeData = StoreDataManager::LoadStoreData();
    PluginManager::EarnPointsByOfferWallEvent.Add(this, &StoreManager::EarnCurrency);
    PluginManager::FailWhileShowingOfferWallEvent.Add(this, &StoreManager::HandleOfferWallFailure);
    PluginManager::GetAllOfferWallPointsEvent.Add(this, &StoreManager::EarnCurrency);
    RemotePrefsAgent::RemotePrefsLoadedHandler.Add(this, &StoreManager::MeetTravellingStore);
}

void StoreManager::InitInApps()
{
    storeData = StoreDataManager::LoadStoreData();
    // If the travelling store was met first, the list is loaded and the vehicles were already
    // checked there.
    if (!isPurchasedIAPsLoaded)
    {
        UnlockVehiclesByProgress();
        engine::LogInfo("Owned items: " + std::to_string(purchasedIAPs.size()));
    }
    if (const int coins = UnclaimedReward(); coins > 0)
    {
        PayReward(coins); // the program ended before the player could take them
    }
    PluginManager::GetOfferWallPoints(offerWallVariant);
}

void StoreManager::LoadStoreData()
{
    storeData = StoreDataManager::LoadStoreData();
    UnlockVehiclesByProgress();
    // Raised unconditionally, because a newly read document replaces the balance without going
    // through ChangeBalance.
    CurrencyCountChanged(CurrencyCount());
}

void StoreManager::Save() const
{
    StoreDataManager::SaveStoreData(*storeData);
}

int StoreManager::CurrencyCount() const
{
    return storeData->CurrencyCount;
}

// Stores and announces a balance that really differs, and does so in that order, so listeners find
// it saved. It does not raise CurrencyEarningSuccess, which is why purchases use it rather than
// SetCurrencyCount.
void StoreManager::ChangeBalance(int value)
{
    if (value != storeData->CurrencyCount)
    {
        storeData->CurrencyCount = value;
        Save();
        CurrencyCountChanged(value);
    }
}

void StoreManager::SetCurrencyCount(int value)
{
    ChangeBalance(value);
    Save();
    // Raised even when the balance stays the same, so callers should come here for earnings and
    // not for spending.
    CurrencyEarningSuccess();
}

int StoreManager::UnclaimedReward() const
{
    return engine::Preferences().GetInt(unclaimedRewardKey);
}

void StoreManager::SetUnclaimedReward(int coins)
{
    engine::Preferences().SetInt(unclaimedRewardKey, coins);
    RemotePrefsAgent::Save();
}

void StoreManager::PayReward(int coins)
{
    // Clearing the claim and paying it have to be stored as one. Apart, a program that ends in
    // between would lose the coins or pay them again at the next start. With a balance of 100 and
    // 20 unclaimed, PayReward(40) leaves 140 and nothing unclaimed.
    const RemotePrefsAgent::OneWrite together;
    SetUnclaimedReward(0);
    SetCurrencyCount(CurrencyCount() + coins);
}

bool StoreManager::CanPurchaseWithCurrency(IAPItemID itemID) const
{
    return IAPStoreData::iapCurrencyCost.Contains(itemID);
}

int StoreManager::GetItemCurrencyCost(IAPItemID itemID) const
{
    const int* price = IAPStoreData::iapCurrencyCost.Find(itemID);
    return price != nullptr ? *price : 0;
}

bool StoreManager::CanAffordCurrencyPurchase(IAPItemID itemID) const
{
    // The first check matters: GetItemCurrencyCost gives 0 for an item without a price, which any
    // balance of 0 or more would cover.
    return CanPurchaseWithCurrency(itemID) && CurrencyCount() >= GetItemCurrencyCost(itemID);
}

bool StoreManager::CanAffordCurrencyPurchase(GameItemID itemID, int count) const
{
    const int* price = IAPStoreData::gameItemCurrencyCost.Find(itemID);
    // The price is per piece: 3 pieces at 50 coins need a balance of 150. An item without a price
    // cannot be bought.
    return price != nullptr && CurrencyCount() >= count * *price;
}

bool StoreManager::TryCurrencyPurchase(IAPItemID itemID)
{
    const std::string name = NameOf(itemID);
    const bool isOwned = ItemPurchuaseCheck(name);
    if (!isOwned && !CanAffordCurrencyPurchase(itemID))
    {
        engine::LogInfo("Not enough coins for " + name);
        return false;
    }
    const RemotePrefsAgent::OneWrite together; // nobody pays for nothing
    if (!isOwned)
    {
        ChangeBalance(CurrencyCount() - GetItemCurrencyCost(itemID));
    }
    // Runs for an owned item too. No coins are taken then, but its levels are unlocked again and
    // InAppPurchuaseSuccess is raised.
    Own(name);
    return true;
}

bool StoreManager::TryCurrencyPurchase(GameItemID itemID, int count)
{
    if (!CanAffordCurrencyPurchase(itemID, count))
    {
        return false;
    }
    const RemotePrefsAgent::OneWrite together;
    // Find cannot return null here, since CanAffordCurrencyPurchase has just required a price.
    ChangeBalance(CurrencyCount() - count * *IAPStoreData::gameItemCurrencyCost.Find(itemID));
    AddGameItems(itemID, count);
    return true;
}

void StoreManager::AddGameItems(GameItemID itemID, int count)
{
    storeData->AddItems(itemID, count);
    Save();
    // Also raised for items given without payment, as AddGameItemCommand does; displays rely on it
    // to follow the stock.
    GameItemPurchased(itemID);
}

void StoreManager::UseGameItem(GameItemID itemID)
{
    // When the stock does not cover one piece, nothing is saved and no event is raised.
    if (storeData->ConsumeItems(itemID, 1))
    {
        Save();
        GameItemUsed(itemID);
    }
}

int StoreManager::GetGameItemCount(GameItemID itemID) const
{
    return storeData->GetItemCount(itemID);
}

bool StoreManager::ItemPurchuaseCheck(IAPItemID itemID) const
{
    return ItemPurchuaseCheck(NameOf(itemID));
}

bool StoreManager::ItemPurchuaseCheck(const std::string& name) const
{
    return std::find(purchasedIAPs.begin(), purchasedIAPs.end(), name) != purchasedIAPs.end();
}

bool StoreManager::OwnsVehicle(VehicleType vehicleType) const
{
    const IAPItemID* item = IAPStoreData::vehiclesToIAPsMap.Find(vehicleType);
    return item == nullptr || ItemPurchuaseCheck(*item);
}

bool StoreManager::ItemOrDependenciesPurchaseCheck(const std::string& name) const
{
    // The name must belong to a value of IAPItemID as well as be in the list, so an unknown name
    // gives false even if it was stored.
    return engine::TypeOf<IAPItemID>().ValueNumber(name).has_value() && ItemPurchuaseCheck(name);
}

IAPItemID StoreManager::GetCheapestVehicleThatPlayerCouldUnlock() const
{
    // No prices are compared; the order of the map decides.
    for (const auto& [vehicle, item] : IAPStoreData::vehiclesToIAPsMap)
    {
        if (!ItemPurchuaseCheck(item))
        {
            return item;
        }
    }
    return static_cast<IAPItemID>(-1);
}

// Merges the documents, scores, garage, stars and owned items in turn, and reloads the shop last,
// so that vehicles are unlocked from the merged scores and listeners hear the merged balance.
void StoreManager::MeetTravellingStore()
{
    const RemotePrefsAgent::OneWrite together; // half of it would count coins wrongly
    const bool isOtherPlayer =
        RemotePrefsAgent::ChangePlayer(device::GameServices::Current().PlayerId());
    if (isOtherPlayer)
    {
        // Makes LoadPurchasedIAPs below read the list again instead of keeping the one loaded for
        // the previous player.
        isPurchasedIAPsLoaded = false;
        LevelScoreDataManager::Instance().ClearScoresCache();
    }
    StoreDataManager::MeetTravellingData();
    LevelScoreDataManager::Instance().MeetTravellingScores();
    Garage::GarageConfigDataManager::Instance().MeetTravellingConfig();

    const std::string travellingStars = RemotePrefsAgent::GetTravelling(StarCountKey());
    // Stars are not added up; the larger count wins. With 12 on the device and "30" travelling the
    // result is 30, and missing or unreadable text counts as 0.
    const int stars =
        std::max(GetCurencyStarCount(), engine::ParseInt(travellingStars).value_or(0));
    SetCurencyStarCount(stars);

    // Has to come before the merge: names added to a list not yet loaded would be overwritten by a
    // later load, or saved over the stored ones.
    LoadPurchasedIAPs();
    for (const std::string& name :
         OrNone(DocsDataManager().LoadTravellingData<Names>(purchasedIAPsPrefsStateKey)))
    {
        if (!ItemPurchuaseCheck(name))
        {
            purchasedIAPs.push_back(name);
        }
    }
    SavePurchasedIAPs();
    LoadStoreData();
    if (isOtherPlayer)
    {
        LevelScoreDataManager::Instance().AllLevelsUnlocked(); // who holds records gets theirs
    }
}

void StoreManager::LoadPurchasedIAPs()
{
    // The flag is set in the same step as it is tested, so the stored list is read once, even if
    // there is none. A second read would drop names that are not saved yet.
    if (!std::exchange(isPurchasedIAPsLoaded, true))
    {
        purchasedIAPs = OrNone(DocsDataManager().LoadData<Names>(purchasedIAPsPrefsStateKey));
    }
}

void StoreManager::SavePurchasedIAPs() const
{
    const engine::Bytes bytes = Serializer::Serialize(purchasedIAPs);
    // An empty result is not written, so the stored list stays as it is.
    if (!bytes.empty())
    {
        RemotePrefsAgent::SetEverywhere(purchasedIAPsPrefsStateKey, engine::ToBase64(bytes));
    }
}

// Safe to repeat for an owned item: the name is not added twice, but the unlocking and the event
// happen each time. The list is saved before the event, so listeners already see the item as
// owned.
void StoreManager::Own(const std::string& name)
{
    if (!ItemPurchuaseCheck(name))
    {
        purchasedIAPs.push_back(name);
        SavePurchasedIAPs();
    }
    engine::LogInfo("Now owned: " + name);
    if (const std::optional<VehicleType> vehicle = IAPStoreData::VehicleOfItem(name))
    {
        LevelScoreDataManager::Instance().UnlockLevelsWithVehicleType(*vehicle);
    }
    InAppPurchuaseSuccess(name);
}

void StoreManager::UnlockVehiclesByProgress()
{
    // Own saves the whole list, so adding to one that was not loaded would replace the stored
    // names.
    LoadPurchasedIAPs(); // nothing that is stored may get lost
    const GameDifficulty difficulty = GameSettings::Instance().levelSettings.GameDifficulty();
    for (const auto& [vehicle, level] : IAPStoreData::vehiclesToLevelToCheck)
    {
        const IAPItemID* item = IAPStoreData::vehiclesToIAPsMap.Find(vehicle);
        if (item == nullptr || ItemPurchuaseCheck(*item))
        {
            continue;
        }
        const LevelScoreDataManager::Records records =
            LevelScoreDataManager::Instance().LoadModeScores(IAPStoreData::LevelsGameMode,
                                                             difficulty, vehicle);
        // The level is an index from zero: 10 means the eleventh record. A list too short to
        // contain it counts as not reached.
        const auto index = static_cast<std::size_t>(level);
        if (index < records.size() && records[index]->LevelState != LevelState::Locked)
        {
            Own(NameOf(*item));
        }
    }
}

void StoreManager::OpenOfferWall(const std::string& variant)
{
    PluginManager::ShowOfferWall(variant);
}

bool StoreManager::IsOfferWallAvailable() const
{
    return PluginManager::IsFunctionalityEnableInReview(PMFunctionality::offer_walls);
}

void StoreManager::EarnCurrency(int points)
{
    // SetCurrencyCount would announce a success even for 0 points, so those stop here.
    if (points > 0)
    {
        SetCurrencyCount(CurrencyCount() + points);
    }
}

void StoreManager::HandleOfferWallFailure()
{
    // Asks for the points again despite the failure, as InitInApps does at start-up, before
    // listeners hear of it.
    PluginManager::GetOfferWallPoints(offerWallVariant);
    CurrencyEarningFail();
}

// Reads the stored count anew and refreshes currentStarCount with it, so this getter changes
// state.
int StoreManager::GetCurencyStarCount()
{
    currentStarCount = RemotePrefsAgent::GetInt(StarCountKey());
    return currentStarCount;
}

void StoreManager::SetCurencyStarCount(int value)
{
    RemotePrefsAgent::SetEverywhere(StarCountKey(), value);
    const int previousStarCount = std::exchange(currentStarCount, value);
    for (const auto& [item, required] : IAPStoreData::starRequirements)
    {
        // Announces an item just when the count crosses its threshold. With 50 required, going
        // from 45 to 50 raises the event, while going from 50 to 60 does not; a falling count
        // raises none. Owned items are passed over.
        if (!ItemPurchuaseCheck(item) && previousStarCount < required &&
            required <= currentStarCount)
        {
            ItemUnlockedWithStars(item);
        }
    }
}

int StoreManager::GetCurrentStarCount(GameMode gameMode, GameDifficulty gameDifficulty,
                                      VehicleType vehicleType) const
{
    // Sums the stars in the level records of one mode, difficulty and vehicle; the count stored
    // under StarCountKey plays no part.
    int stars = 0;
    for (const auto& record :
         LevelScoreDataManager::Instance().LoadModeScores(gameMode, gameDifficulty, vehicleType))
    {
        stars += record->StarCount;
    }
    return stars;
}

int StoreManager::GetRequiredStarCount(IAPItemID itemID) const
{
    const int* required = IAPStoreData::starRequirements.Find(itemID);
    return required != nullptr ? *required : -1;
}

} // namespace IAP
