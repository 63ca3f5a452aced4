/*
 * Button conditions that are met by owning an item, and that try to buy it with coins when they
 * aren't. TryFulfilling subscribes to the store's two answers and asks for the purchase; either
 * answer ends the wait. Success is reported a frame later, failure at once.
 */
#include "game/economy/CurrencyOnlyCondition.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/StoreManager.h"
#include "game/scenes/FibrelHost.h"

using IAP::StoreManager;

void CurrencyOnlyCondition::Describe(engine::TypeBuilder<CurrencyOnlyCondition>& type)
{
    type.Base<ButtonConditionAsync>().Field("itemID", &CurrencyOnlyCondition::itemID);
}

bool CurrencyOnlyCondition::IsFullfiled()
{
    return StoreManager::Instance().ItemOrDependenciesPurchaseCheck(itemID);
}

void CurrencyOnlyCondition::TryFulfilling()
{
    StoreManager& store = StoreManager::Instance();
    // Without enough coins nothing happens here, not even a failure report; CurrencyIAPCondition
    // handles that case.
    if (store.CanAffordCurrencyPurchase(itemID))
    {
        engine::LogInfo("TryCurrencyPurchase");
        StopWaiting(); // a second tap while the first is being answered
        // Subscribed before the request, so an answer given during the call is heard.
        store.InAppPurchuaseSuccess.Add(this, &CurrencyOnlyCondition::HandlePurchaseSuccess);
        store.InAppPurchuaseFail.Add(this, &CurrencyOnlyCondition::HandlePurchaseFailure);
        store.TryCurrencyPurchase(itemID);
    }
}

void CurrencyOnlyCondition::StopWaiting()
{
    StoreManager& store = StoreManager::Instance();
    store.InAppPurchuaseSuccess.Remove(this, &CurrencyOnlyCondition::HandlePurchaseSuccess);
    store.InAppPurchuaseFail.Remove(this, &CurrencyOnlyCondition::HandlePurchaseFailure);
}

void CurrencyOnlyCondition::HandlePurchaseSuccess(const std::string&)
{
    StopWaiting();
    StartReport();
}

void CurrencyOnlyCondition::StartReport()
{
    // On the host: the purchase may have hidden this very button.
    FibrelHost::HostFibrel(ReportLater());
}

engine::Routine CurrencyOnlyCondition::ReportLater()
{
    // The routine can outlive the component when the host runs it, so the reference is tested
    // after the wait before anything is called through it.
    const engine::Ref<CurrencyOnlyCondition> self = this;
    co_await engine::NextFrame();
    if (self != nullptr)
    {
        self->OnConditionFullfilled();
    }
}

void CurrencyOnlyCondition::HandlePurchaseFailure(const std::string&)
{
    StopWaiting();
    OnConditionFailedEvent();
}

void CurrencyIAPCondition::Describe(engine::TypeBuilder<CurrencyIAPCondition>& type)
{
    type.Base<CurrencyOnlyCondition>();
}

void CurrencyIAPCondition::TryFulfilling()
{
    // Asked here first because the base method would silently do nothing when the coins are short.
    if (StoreManager::Instance().CanAffordCurrencyPurchase(itemID))
    {
        CurrencyOnlyCondition::TryFulfilling();
    }
    else
    {
        StoreManager::Instance().TryEarnCurrency();
    }
}
