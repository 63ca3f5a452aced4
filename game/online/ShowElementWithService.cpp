/*
 * Switches scene objects on or off by what adverts, the store, leaderboards and remote parameters
 * report. Most rules derive from ShowElement and only answer IsShown, comparing a fact with a flag
 * set in the scene. Rules whose fact can change during play also listen to an event: the item
 * count evaluates itself again, while the video rule sets its object directly from the event. The
 * remote parameter rule stands apart from ShowElement and does its own listening and switching.
 */
#include "game/online/ShowElementWithService.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/AdManager.h"
#include "game/economy/StoreManager.h"
#include "game/online/LeaderboardManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/startup/ApplicationInitialization.h"
#include "sdk/core/PluginManager.h"

void ShowElementInReview::Describe(engine::TypeBuilder<ShowElementInReview>& type)
{
    type.Base<ShowElement>().Field("stateInReview", &ShowElementInReview::stateInReview);
}

bool ShowElementInReview::IsShown()
{
    // Comparing with the flag instead of returning the fact lets one class serve both ways: with
    // stateInReview false the object shows outside a review, with true only during one. The other
    // rules here use the same comparison.
    return PluginManager::IsInReview() == stateInReview;
}

void ShowElementWithAdIconsAvailable::Describe(
    engine::TypeBuilder<ShowElementWithAdIconsAvailable>& type)
{
    type.Base<ShowElement>()
        .Field("stateWithMoreGames", &ShowElementWithAdIconsAvailable::stateWithMoreGames)
        .Field("adScreenVariant", &ShowElementWithAdIconsAvailable::adScreenVariant);
}

bool ShowElementWithAdIconsAvailable::IsShown()
{
    // The flag turns the whole condition round, not each half. With stateWithMoreGames false, the
    // object shows when there are no icons or when the screen variant does not match; icons on a
    // screen that does not match give false == false, so it shows.
    return (AdvertIconManager::IconsAvailable() &&
            AdvertIconManager::ScreenVariantMatch(adScreenVariant)) == stateWithMoreGames;
}

void ShowElementWithAds::Describe(engine::TypeBuilder<ShowElementWithAds>& type)
{
    type.Base<ShowElement>().Field("stateWithAds", &ShowElementWithAds::stateWithAds);
}

bool ShowElementWithAds::IsShown()
{
    return AdManager::ShowAdsCheck() == stateWithAds;
}

void ShowElementWithGameCenterAvailable::Describe(
    engine::TypeBuilder<ShowElementWithGameCenterAvailable>& type)
{
    type.Base<ShowElement>().Field("stateWithGameCenter",
                                   &ShowElementWithGameCenterAvailable::stateWithGameCenter);
}

bool ShowElementWithGameCenterAvailable::IsShown()
{
    return LeaderboardManager::Instance().IsLeaderboardsAvailable() == stateWithGameCenter;
}

void ShowElementWithMoreGamesAvailable::Describe(
    engine::TypeBuilder<ShowElementWithMoreGamesAvailable>& type)
{
    type.Base<ShowElement>().Field("stateWithMoreGames",
                                   &ShowElementWithMoreGamesAvailable::stateWithMoreGames);
}

bool ShowElementWithMoreGamesAvailable::IsShown()
{
    return AdManager::IsMoreGamesAvailable() == stateWithMoreGames;
}

void ShowElementWithRateThisAppAvailable::Describe(
    engine::TypeBuilder<ShowElementWithRateThisAppAvailable>& type)
{
    type.Base<ShowElement>().Field("stateWithRateThisApp",
                                   &ShowElementWithRateThisAppAvailable::stateWithRateThisApp);
}

bool ShowElementWithRateThisAppAvailable::IsShown()
{
    // No service is asked: the fact is a constant false, and false == stateWithRateThisApp comes
    // to this negation. With the default of true the object stays hidden; false marks what should
    // stand in its place.
    return !stateWithRateThisApp;
}

void ShowElementWithGameItemCount::Describe(engine::TypeBuilder<ShowElementWithGameItemCount>& type)
{
    type.Base<ShowElement>()
        .Field("itemID", &ShowElementWithGameItemCount::itemID)
        .Field("requiredCount", &ShowElementWithGameItemCount::requiredCount)
        .Field("stateWithRequiredCount", &ShowElementWithGameItemCount::stateWithRequiredCount);
}

void ShowElementWithGameItemCount::OnCreate()
{
    using Self = ShowElementWithGameItemCount;
    // Buying and using both change the count, so both events lead to the same handler.
    IAP::StoreManager::Instance().GameItemPurchased.Add(this, &Self::HandleCountChanged);
    IAP::StoreManager::Instance().GameItemUsed.Add(this, &Self::HandleCountChanged);
    ShowElement::OnCreate();
}

void ShowElementWithGameItemCount::HandleCountChanged(IAP::GameItemID changed)
{
    // The events tell of every item, and a change to another one cannot alter this rule's answer.
    if (changed == itemID)
    {
        Evaluate();
    }
}

bool ShowElementWithGameItemCount::IsShown()
{
    const int count = IAP::StoreManager::Instance().GetGameItemCount(itemID);
    // Having more than enough counts as enough. With requiredCount 3 and 2 items held, the
    // comparison gives false, so the object shows only if stateWithRequiredCount is false.
    return (count >= requiredCount) == stateWithRequiredCount;
}

void ShowElementWithOfferWall::Describe(engine::TypeBuilder<ShowElementWithOfferWall>& type)
{
    type.Base<ShowElement>().Field("stateWithOfferWall",
                                   &ShowElementWithOfferWall::stateWithOfferWall);
}

bool ShowElementWithOfferWall::IsShown()
{
    return IAP::StoreManager::Instance().IsOfferWallAvailable() == stateWithOfferWall;
}

void ShowElementWithVideoAdAvailable::Describe(
    engine::TypeBuilder<ShowElementWithVideoAdAvailable>& type)
{
    type.Base<ShowElement>()
        .Field("stateWithVideoAdSupport", &ShowElementWithVideoAdAvailable::stateWithVideoAdSupport)
        .Field("videoAdVariant", &ShowElementWithVideoAdAvailable::videoAdVariant);
}

void ShowElementWithVideoAdAvailable::OnCreate()
{
    // Availability can change while the scene is open, so the rule listens besides answering
    // IsShown.
    VideoAdRequest::VideoAdAvailabilityChange.Add(
        this, &ShowElementWithVideoAdAvailable::HandleAvailabilityChange);
    ShowElement::OnCreate();
}

void ShowElementWithVideoAdAvailable::HandleAvailabilityChange(
    bool isAvailable, VideoAdRequest::VideoAdVariant variant)
{
    // Each variant has its own availability, so news of another one must not switch this object.
    if (variant == videoAdVariant)
    {
        // Uses the value the event brings instead of asking again. It must stay the same
        // comparison as in IsShown, or the object would differ between its first look and later
        // changes.
        Object().SetActive(isAvailable == stateWithVideoAdSupport);
    }
}

bool ShowElementWithVideoAdAvailable::IsShown()
{
    return VideoAdRequest::IsVideoAdAvailable(videoAdVariant) == stateWithVideoAdSupport;
}

void ShowElementWithRemoteParameterValue::Describe(
    engine::TypeBuilder<ShowElementWithRemoteParameterValue>& type)
{
    // There is no Base call here, because this class derives from engine::Component directly.
    type.Field("stateWithValue", &ShowElementWithRemoteParameterValue::stateWithValue)
        .Field("paramName", &ShowElementWithRemoteParameterValue::paramName)
        .Field("targetValue", &ShowElementWithRemoteParameterValue::targetValue);
}

void ShowElementWithRemoteParameterValue::OnCreate()
{
    using Self = ShowElementWithRemoteParameterValue;
    // OnEnable may evaluate before the parameters have arrived. These two events repeat the
    // evaluation once initialization is done and after a refresh.
    ApplicationInitialization::InitializedEvent.Add(this, &Self::Evaluate);
    ApplicationInitialization::Refresh.Add(this, &Self::Evaluate);
}

void ShowElementWithRemoteParameterValue::Evaluate()
{
    // The values are compared as they are written, not as numbers: a target of "1" does not match
    // "1.0".
    const bool hasValue = PluginManagerUtil::GetRemoteParameter(paramName) == targetValue;
    Object().SetActive(hasValue == stateWithValue);
}
