/*
 * Small menu components around the internet connection and the cloud save. RetryConnectionButton
 * hides itself, starts a check and comes back with one of three answers; two others show or hide
 * their object once, on the first frame; SaveToCloudCommand saves on a press.
 * OpenCloudPopupAfterFirstPurchase watches the currency balance and opens an information menu when
 * it first falls, with a flag in the remote preferences to remember it.
 */
#include "game/online/CloudControls.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/StoreManager.h"
#include "game/online/ConnectionManager.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/ui/menu/MenuManager.h"
#include "sdk/core/PluginManager.h"

using IAP::StoreManager;
using VorurazIvoz::ConnectionManager;

void RetryConnectionButton::Describe(engine::TypeBuilder<RetryConnectionButton>& type)
{
    type.Base<ButtonCommand>()
        .Field("menuName", &RetryConnectionButton::menuName)
        .Field("closeMenuOnInternetReady", &RetryConnectionButton::closeMenuOnInternetReady);
}

void RetryConnectionButton::HandlePressed(Button&)
{
    constexpr int patience = 2; // s
    ConnectionManager& connection = ConnectionManager::Instance();
    StopWaiting(); // after a check that was cancelled
    connection.InternetConnectionPresent.Add(this, &RetryConnectionButton::HandlePresent);
    connection.InternetConnectionApsent.Add(this, &RetryConnectionButton::HandleAbsent);
    connection.InternetConnectionCanceled.Add(this, &RetryConnectionButton::HandleCanceled);
    // Subscribed and hidden before the check starts: an answer that came within CheckConnection
    // would otherwise be missed, or leave the button hidden.
    Object().SetActive(false);
    connection.CheckConnection(patience);
}

void RetryConnectionButton::StopWaiting()
{
    ConnectionManager& connection = ConnectionManager::Instance();
    connection.InternetConnectionPresent.Remove(this, &RetryConnectionButton::HandlePresent);
    connection.InternetConnectionApsent.Remove(this, &RetryConnectionButton::HandleAbsent);
    connection.InternetConnectionCanceled.Remove(this, &RetryConnectionButton::HandleCanceled);
}

void RetryConnectionButton::HandlePresent()
{
    Object().SetActive(true);
    StopWaiting();
    if (closeMenuOnInternetReady)
    {
        MenuManager::Instance().CloseMenu(menuName);
    }
}

void RetryConnectionButton::HandleAbsent()
{
    Object().SetActive(true);
    StopWaiting();
}

void RetryConnectionButton::HandleCanceled()
{
    // The subscriptions stay; the next press drops them before it adds new ones, so no answer is
    // handled twice.
    Object().SetActive(true);
}

void ShowWithInternetReady::Describe(engine::TypeBuilder<ShowWithInternetReady>& type)
{
    type.Field("showWithInternetReady", &ShowWithInternetReady::showWithInternetReady);
}

void ShowWithInternetReady::OnFirstFrame()
{
    Object().SetActive(showWithInternetReady);
}

void ShowElementWithCloudAvailable::Describe(
    engine::TypeBuilder<ShowElementWithCloudAvailable>& type)
{
    type.Field("stateWithCloudAvailable", &ShowElementWithCloudAvailable::stateWithCloudAvailable);
}

void ShowElementWithCloudAvailable::OnFirstFrame()
{
    // With the flag false, the object shows just where the cloud is not available.
    Object().SetActive(RemotePrefsAgent::IsRemotePrefsAvailable() == stateWithCloudAvailable);
}

void SaveToCloudCommand::Describe(engine::TypeBuilder<SaveToCloudCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SaveToCloudCommand::HandlePressed(Button&)
{
    RemotePrefsAgent::Save();
}

void OpenCloudPopupAfterFirstPurchase::Describe(
    engine::TypeBuilder<OpenCloudPopupAfterFirstPurchase>& type)
{
    type.Field("infoMenuName", &OpenCloudPopupAfterFirstPurchase::infoMenuName);
}

void OpenCloudPopupAfterFirstPurchase::OnCreate()
{
    const std::string key = engine::NameOf(PrefNamesInt::WasCloudInfoDisplayed);
    if (RemotePrefsAgent::GetInt(key) == 0 && PluginManager::IsInReview())
    {
        // The starting balance is needed so that the very first change can be judged.
        lastCurrencyCount = StoreManager::Instance().CurrencyCount();
        StoreManager::Instance().CurrencyCountChanged.Add(
            this, &OpenCloudPopupAfterFirstPurchase::HandleBalanceChanged);
    }
}

void OpenCloudPopupAfterFirstPurchase::HandleBalanceChanged(int balance)
{
    // Stores the new balance and compares it with the old one, so gains move the mark up too: 500
    // to 700 opens nothing, then 700 to 650 does, though 650 is above the first 500.
    if (balance < std::exchange(lastCurrencyCount, balance))
    {
        // Unsubscribed first, so that a later purchase does not open the menu again; the flag
        // keeps OnCreate from subscribing another time.
        StoreManager::Instance().CurrencyCountChanged.Remove(
            this, &OpenCloudPopupAfterFirstPurchase::HandleBalanceChanged);
        RemotePrefsAgent::SetInt(engine::NameOf(PrefNamesInt::WasCloudInfoDisplayed), 1);
        MenuManager::Instance().OpenMenu(infoMenuName);
    }
}
