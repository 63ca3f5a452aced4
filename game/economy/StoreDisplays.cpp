/*
 * Keeps labels in step with StoreManager and with remote parameters. Most displays here subscribe
 * at their first frame, fill themselves once, and read the current value again when an event
 * arrives. Values that depend on start-up wait for ApplicationInitialization. The price label is
 * the exception: it is rewritten when it is created and when its item changes.
 */
#include "game/economy/StoreDisplays.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/StoreCommands.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/ShowCurrencyPopupAtEndScreen.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/startup/ApplicationInitialization.h"
#include "game/ui/displays/DisplayItemCount.h"
#include "game/ui/displays/Label.h"

using IAP::StoreManager;

void DisplayCurrencyCount::Describe(engine::TypeBuilder<DisplayCurrencyCount>& type)
{
    type.Field("countDisplay", &DisplayCurrencyCount::countDisplay);
}

void DisplayCurrencyCount::OnFirstFrame()
{
    StoreManager::Instance().CurrencyCountChanged.Add(
        this, &DisplayCurrencyCount::HandleCurrencyCountChanged);
    ApplicationInitialization::WhenInitialized(this, &DisplayCurrencyCount::Refresh);
}

void DisplayCurrencyCount::HandleCurrencyCountChanged(int)
{
    // A change during start-up is skipped without loss, since the refresh queued in OnFirstFrame
    // reads the balance later. The new balance in the event is not needed for the same reason.
    if (ApplicationInitialization::IsInitialized())
    {
        Refresh();
    }
}

void DisplayCurrencyCount::Refresh()
{
    if (countDisplay != nullptr)
    {
        countDisplay->SetCount(StoreManager::Instance().CurrencyCount());
    }
}

void DisplayCurrencyRewardCount::Describe(engine::TypeBuilder<DisplayCurrencyRewardCount>& type)
{
    type.Field("currencyReward", &DisplayCurrencyRewardCount::currencyReward)
        .Field("itemCountDisplay", &DisplayCurrencyRewardCount::itemCountDisplay)
        .Field("addCurrencyCommand", &DisplayCurrencyRewardCount::addCurrencyCommand);
}

void DisplayCurrencyRewardCount::OnFirstFrame()
{
    StoreManager::Instance().InAppPurchuaseSuccess.Add(
        this, &DisplayCurrencyRewardCount::HandleItemObtained);
    // Shows the amount from the preset reward at once; ReadCurrencyReward corrects it after
    // initialization.
    Refresh();
    ApplicationInitialization::WhenInitialized(this,
                                               &DisplayCurrencyRewardCount::ReadCurrencyReward);
}

void DisplayCurrencyRewardCount::HandleItemObtained(const std::string&)
{
    // The item may be a vehicle, which can raise the multiplier, so the amount is worked out again
    // whatever the name is.
    Refresh();
}

void DisplayCurrencyRewardCount::ReadCurrencyReward()
{
    // The present value serves as the fallback, so a missing parameter leaves the reward as it was
    // set.
    currencyReward = PluginManagerUtil::GetRemoteParameterInt(
        RemoteParamName::VIDEO_AD_CURRENCY_REWARD, currencyReward);
    Refresh();
}

void DisplayCurrencyRewardCount::Refresh()
{
    // The index counts from zero, hence the + 1: a reward of 20 and a latest index of 2 give 20 *
    // 3 = 60 coins.
    const int amount =
        currencyReward * (ShowCurrencyPopupAtEndScreen::LatestUnlockedVehicleIndex() + 1);
    // The button gets the same amount as the labels, so both must be updated together. Unlike the
    // entries of itemCountDisplay, the command has to be set.
    addCurrencyCommand->currencyCount = amount;
    for (const engine::Ref<DisplayItemCount>& display : itemCountDisplay)
    {
        if (display != nullptr)
        {
            display->SetCount(amount);
        }
    }
}

void DisplayGameItemCount::Describe(engine::TypeBuilder<DisplayGameItemCount>& type)
{
    type.Field("itemID", &DisplayGameItemCount::itemID)
        .Field("itemCountDisplay", &DisplayGameItemCount::itemCountDisplay);
}

void DisplayGameItemCount::OnFirstFrame()
{
    StoreManager& store = StoreManager::Instance();
    store.GameItemPurchased.Add(this, &DisplayGameItemCount::HandleCountChanged);
    store.GameItemUsed.Add(this, &DisplayGameItemCount::HandleCountChanged);
    // Passing its own ID gets the first fill through the filter that drops events about other
    // items.
    HandleCountChanged(itemID);
}

void DisplayGameItemCount::HandleCountChanged(IAP::GameItemID changed)
{
    if (changed == itemID)
    {
        itemCountDisplay->SetCount(StoreManager::Instance().GetGameItemCount(itemID));
    }
}

void DisplayIAPCurrencyCost::Describe(engine::TypeBuilder<DisplayIAPCurrencyCost>& type)
{
    type.Field("label", &DisplayIAPCurrencyCost::label)
        .Field("itemID", &DisplayIAPCurrencyCost::itemID);
}

void DisplayIAPCurrencyCost::SetItemID(IAP::IAPItemID value)
{
    itemID = value;
    Refresh();
}

void DisplayIAPCurrencyCost::Refresh()
{
    // The label is looked up on demand because SetItemID can lead here as well as OnCreate.
    if (label == nullptr)
    {
        label = GetComponent<::Label>();
    }
    label->SetText(std::to_string(StoreManager::Instance().GetItemCurrencyCost(itemID)));
}

void DisplayRemoteParamInt::Describe(engine::TypeBuilder<DisplayRemoteParamInt>& type)
{
    type.Field("countDisplay", &DisplayRemoteParamInt::countDisplay)
        .Field("paramName", &DisplayRemoteParamInt::paramName);
}

void DisplayRemoteParamInt::OnFirstFrame()
{
    // The event brings later updates of the parameters, while WhenInitialized covers the first
    // fill. Refresh checks the state itself, since the event might come before initialization.
    ApplicationInitialization::Refresh.Add(this, &DisplayRemoteParamInt::Refresh);
    ApplicationInitialization::WhenInitialized(this, &DisplayRemoteParamInt::Refresh);
}

void DisplayRemoteParamInt::Refresh()
{
    if (countDisplay != nullptr && ApplicationInitialization::IsInitialized())
    {
        countDisplay->SetCount(PluginManagerUtil::GetRemoteParameterInt(paramName, 0));
    }
}
