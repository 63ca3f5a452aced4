/*
 * Sells vehicles for coins, through a pair of windows or directly from a button. The static
 * openers store the vehicle in the shared vehicleType and then open a window by name; the
 * component that owns this window fills it in when MenuOpen arrives. While a window is open its
 * owner listens to the store, either for the purchase or for a balance that has grown enough to
 * swap windows. A purchase ends in the same steps on both paths: the unlock sound,
 * SpecificGarageVehicleBought and the unlocking of the next level.
 */
#include "game/frontend/CurrencyMenus.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/economy/CurrencyOnlyCondition.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreDisplays.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/ChapterOpenButtonCommand.h"
#include "game/frontend/ChaptersManager.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/ShowCurrencyPopupAtEndScreen.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelPrefsManager.h"
#include "game/sound/AudioManager.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/commands/MenuCommands.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

using IAP::IAPStoreData;
using IAP::StoreManager;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

void PlayUnlockSound()
{
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        audio->Play(Sound::Chapter_unlock);
    }
}

/// A vehicle bought at the end of a level opens the way to the next one.
void UnlockNextLevel()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr)
    {
        return;
    }
    // An empty name means that no level follows, so there is nothing to unlock.
    const std::string next = level->GetNextLevelName();
    if (!next.empty())
    {
        LevelPrefsManager::UnlockLevel(
            next, engine::NameOf(GameSettings::Instance().levelSettings.GameDifficulty()));
    }
}

/// Whoever has earned the missing coins in this very level need not claim them first.
void ClaimRewardThatPaysFor(VehicleType vehicle)
{
    StoreManager& store = StoreManager::Instance();
    const IAP::IAPItemID* item = IAPStoreData::vehiclesToIAPsMap.Find(vehicle);
    const int reward = store.UnclaimedReward();
    // The null test comes first because the later terms read the item. With a cost of 500, a
    // balance of 400 and a reward of 150, 550 covers the cost and the reward is paid out; with a
    // balance of 300 the sum is 450 and the reward stays unclaimed.
    if (item != nullptr && reward > 0 && !store.CanAffordCurrencyPurchase(*item) &&
        store.CurrencyCount() + reward >= store.GetItemCurrencyCost(*item))
    {
        store.PayReward(reward);
    }
}

} // namespace

void CurrencyMenus::Describe(engine::TypeBuilder<CurrencyMenus>& type)
{
    type.Field("chapterOpenAfterCongratsPopup", &CurrencyMenus::chapterOpenAfterCongratsPopup)
        .Field("unlockContent", &CurrencyMenus::unlockContent)
        .Field("congratulationsContent", &CurrencyMenus::congratulationsContent)
        .Field("EnoughCurrencyMenu", &CurrencyMenus::EnoughCurrencyMenu)
        .Field("NotEnoughCurrencyMenu", &CurrencyMenus::NotEnoughCurrencyMenu)
        .Field("notEnoughCurrencyIAPCurrencyCount",
               &CurrencyMenus::notEnoughCurrencyIAPCurrencyCount)
        .Field("unlockCarDisplayIAPCurrencyCount", &CurrencyMenus::unlockCarDisplayIAPCurrencyCount)
        .Field("unlockCarCurrencyCondition", &CurrencyMenus::unlockCarCurrencyCondition)
        .Field("imagesParent", &CurrencyMenus::imagesParent);
}

void CurrencyMenus::Open(VehicleType vehicle, const char* enoughMenu, const char* notEnoughMenu)
{
    if (const IAP::IAPItemID* item = IAPStoreData::vehiclesToIAPsMap.Find(vehicle))
    {
        // Must be set before OpenMenu, as HandleMenuOpen reads it to fill the window. For a
        // vehicle without a store item it keeps its former value.
        vehicleType = vehicle;
        const bool isAffordable = StoreManager::Instance().CanAffordCurrencyPurchase(*item);
        MenuManager::Instance().OpenMenu(std::string(isAffordable ? enoughMenu : notEnoughMenu));
    }
}

void CurrencyMenus::OpenCommon(VehicleType vehicle)
{
    Open(vehicle, CommonEnoughCurrencyMenuName, CommonNotEnoughCurrencyMenuName);
}

void CurrencyMenus::OpenEndScreen(VehicleType vehicle)
{
    Open(vehicle, EndScreenEnoughCurrencyMenuName, EndScreenNotEnoughCurrencyMenuName);
}

void CurrencyMenus::CloseAll()
{
    // Goes through both pairs, so the caller need not know which of the windows is open.
    for (const char* name : {CommonEnoughCurrencyMenuName, CommonNotEnoughCurrencyMenuName,
                             EndScreenEnoughCurrencyMenuName, EndScreenNotEnoughCurrencyMenuName})
    {
        MenuManager::Instance().CloseMenu(std::string(name));
    }
}

void CurrencyMenus::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &CurrencyMenus::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &CurrencyMenus::HandleMenuClose);
    for (const auto& command : GetComponentsInChildren<CloseMenuCommand>(true))
    {
        if (command->button != nullptr)
        {
            // NothingBought hangs on the close buttons and not on MenuClose, so the swap of
            // windows in HandleBalanceChanged does not raise it.
            command->button->ButtonUp.Add(this, &CurrencyMenus::HandleCloseButton);
        }
    }
}

void CurrencyMenus::HandleCloseButton(Button&)
{
    NothingBought();
}

void CurrencyMenus::HandleMenuOpen(MenuWindow& menu)
{
    // Null while no vehicle has been chosen or when it is not for sale; the window then opens
    // without new item data.
    const IAP::IAPItemID* item = IAPStoreData::vehiclesToIAPsMap.Find(vehicleType);
    if (EnoughCurrencyMenu == &menu)
    {
        // Added on opening and removed in HandleMenuClose, so purchases made while this window is
        // closed do not reach it.
        StoreManager::Instance().InAppPurchuaseSuccess.Add(this,
                                                           &CurrencyMenus::HandleItemObtained);
        // An earlier purchase leaves the congratulations showing, so each opening starts again
        // from the offer.
        congratulationsContent->SetActive(false);
        unlockContent->SetActive(true);
        if (item != nullptr)
        {
            // Kept because HandleItemObtained later compares the name of the bought item with it.
            currentIAP = *item;
            unlockCarCurrencyCondition->itemID = *item;
            unlockCarDisplayIAPCurrencyCount->SetItemID(*item);
            ShowCurrencyPopupAtEndScreen::ShowPictureOf(vehicleType, *imagesParent);
        }
        if (chapterOpenAfterCongratsPopup != nullptr)
        {
            chapterOpenAfterCongratsPopup->GetChapterIndex(vehicleType);
        }
    }
    else if (NotEnoughCurrencyMenu == &menu)
    {
        StoreManager::Instance().CurrencyCountChanged.Add(this,
                                                          &CurrencyMenus::HandleBalanceChanged);
        if (item != nullptr)
        {
            currentIAP = *item;
            notEnoughCurrencyIAPCurrencyCount->SetItemID(*item);
        }
    }
}

void CurrencyMenus::HandleMenuClose(MenuWindow& menu)
{
    StoreManager& store = StoreManager::Instance();
    if (EnoughCurrencyMenu == &menu)
    {
        store.InAppPurchuaseSuccess.Remove(this, &CurrencyMenus::HandleItemObtained);
    }
    else if (NotEnoughCurrencyMenu == &menu)
    {
        store.CurrencyCountChanged.Remove(this, &CurrencyMenus::HandleBalanceChanged);
    }
}

void CurrencyMenus::HandleBalanceChanged(int)
{
    // Runs at each change of the balance while the window for too few coins is open. At a cost of
    // 500, a rise from 300 to 450 changes nothing, and a rise to 520 brings up the other window.
    if (StoreManager::Instance().CanAffordCurrencyPurchase(currentIAP))
    {
        MenuManager::Instance().CloseMenu(NotEnoughCurrencyMenu);
        // vehicleType is still the same, so the new window offers the vehicle that the closed one
        // was about.
        MenuManager::Instance().OpenMenu(EnoughCurrencyMenu);
    }
}

void CurrencyMenus::HandleItemObtained(const std::string& name)
{
    // The store reports purchases by item name; one that is not the item on offer must not bring
    // up the congratulations.
    if (name != engine::NameOf(currentIAP))
    {
        return;
    }
    congratulationsContent->SetActive(true);
    unlockContent->SetActive(false);
    PlayUnlockSound();
    if (const engine::Ref<ChaptersManager> chapters = ChaptersManager::Instance())
    {
        // The chapters screen takes this index when it closes, so the player comes back to the
        // chapter of the new vehicle.
        chapters->chapterIndexToReturn = IAPStoreData::GetVehicleIndex(vehicleType);
    }
    TellVehicleBought();
}

void CurrencyMenus::TellVehicleBought()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // The bought vehicle becomes the current one in the menus or on the end screen. During a run
    // the current vehicle is left alone.
    if (level == nullptr || level->GameState() == GameState::EndGameScreen)
    {
        Garage::CurrentConfig().SetCurrentVehicleType(vehicleType);
    }
    // Raised after the vehicle is set, so listeners that ask the garage already find the new one.
    SpecificGarageVehicleBought();
    UnlockNextLevel();
}

void OpenCurrencyCommonMenu::Describe(engine::TypeBuilder<OpenCurrencyCommonMenu>& type)
{
    type.Base<ButtonCommand>().Field("vehicleType", &OpenCurrencyCommonMenu::vehicleType);
}

void OpenCurrencyCommonMenu::HandleButtonUp(Button&)
{
    BuyOutside();
}

// Tries the purchase without opening an offer first, and leaves the static
// CurrencyMenus::vehicleType untouched; the vehicle comes from this command's own field.
void OpenCurrencyCommonMenu::BuyOutside()
{
    const IAP::IAPItemID* item = IAPStoreData::vehiclesToIAPsMap.Find(vehicleType);
    if (item == nullptr)
    {
        return;
    }
    if (StoreManager::Instance().TryCurrencyPurchase(*item))
    {
        Garage::CurrentConfig().SetCurrentVehicleType(vehicleType);
        PlayUnlockSound();
        CurrencyMenus::SpecificGarageVehicleBought();
        UnlockNextLevel();
        return;
    }
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        // The chapter is selected before the window opens, so whoever reacts to the opening finds
        // the right selection.
        map->SetSelectedChapterIndex(IAPStoreData::GetVehicleIndex(vehicleType));
    }
    MenuManager::Instance().OpenMenu("Chapters");
}

void OpenCurrencyEndScreenMenu::Describe(engine::TypeBuilder<OpenCurrencyEndScreenMenu>& type)
{
    type.Base<ButtonCommand>();
}

// Does nothing when no vehicle follows the current one.
void OpenCurrencyEndScreenMenu::HandlePressed(Button&)
{
    const VehicleType current = Garage::CurrentConfig().CurrentVehicleType();
    if (const auto next = ShowCurrencyPopupAtEndScreen::TryGetNextVehicle(current))
    {
        // Has to come before OpenEndScreen, which picks the window by the balance: with the reward
        // paid in first, a player who can now afford the vehicle gets the window for enough coins.
        ClaimRewardThatPaysFor(*next);
        CurrencyMenus::OpenEndScreen(*next);
    }
}
