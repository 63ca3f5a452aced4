/*
 * Watches the coin balance and offers the cheapest vehicle the player could unlock once the coins
 * suffice. OnFirstFrame subscribes to the store; each change then runs through
 * HandleBalanceChanged, which picks either the window or the notice. CanShowNextChapterAvailable
 * also stores the vehicle it found in vehicleType, so it must run before that field is read.
 */
#include "game/economy/InGameOfferManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/online/PluginManagerUtil.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

using IAP::StoreManager;

void InGameOfferManager::Describe(engine::TypeBuilder<InGameOfferManager>& type)
{
    type.Field("popupToShowNextChapterAvailable",
               &InGameOfferManager::popupToShowNextChapterAvailable)
        .Field("popupAsSmallNotif", &InGameOfferManager::popupAsSmallNotif);
}

void InGameOfferManager::OnFirstFrame()
{
    StoreManager& store = StoreManager::Instance();
    // Taken before subscribing, so that the first change is compared with a real balance and not
    // with 0.
    lastBalance = store.CurrencyCount();
    store.CurrencyCountChanged.Add(this, &InGameOfferManager::HandleBalanceChanged);
    if (popupAsSmallNotif != nullptr)
    {
        popupAsSmallNotif->Object().SetActive(false);
    }
    useAsNotif = PluginManagerUtil::GetRemoteParamBool("USE_OFFER_AS_NOTIF", false);
}

bool InGameOfferManager::CanShowNextChapterAvailable()
{
    const StoreManager& store = StoreManager::Instance();
    const IAP::IAPItemID item = store.GetCheapestVehicleThatPlayerCouldUnlock();
    const std::optional<VehicleType> vehicle =
        IAP::IAPStoreData::VehicleOfItem(engine::NameOf(item));
    // -1 marks that the item belongs to no vehicle; the offer is then not made.
    vehicleType = vehicle.value_or(static_cast<VehicleType>(-1));
    return vehicle.has_value() && store.CanAffordCurrencyPurchase(item);
}

void InGameOfferManager::HandleBalanceChanged(int balance)
{
    // Whoever spends coins is about to own something: perhaps the very vehicle of the offer.
    const bool isSpending = balance < std::exchange(lastBalance, balance);
    // A change from 500 to 800 coins gets past the first test, one from 800 to 300 does not.
    // lastBalance is already updated in both cases.
    if (isSpending || !CanShowNextChapterAvailable())
    {
        return;
    }
    if (useAsNotif)
    {
        if (popupAsSmallNotif != nullptr)
        {
            // An earlier notice may still be waiting to play in reverse, which would hide the new
            // one too soon.
            StopRoutine(notice);
            notice = StartRoutine(ShowNotice());
        }
    }
    else if (!popupToShowNextChapterAvailable.empty())
    {
        CurrencyMenus::vehicleType = vehicleType; // what the window is about
        MenuManager::Instance().OpenMenu(popupToShowNextChapterAvailable);
    }
}

engine::Routine InGameOfferManager::ShowNotice()
{
    constexpr double readingTime = 4.0; // s
    popupAsSmallNotif->Object().SetActive(true);
    popupAsSmallNotif->Stop();
    popupAsSmallNotif->Play();
    co_await engine::RealSeconds(readingTime);
    popupAsSmallNotif->PlayReverse();
}
