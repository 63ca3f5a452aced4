/*
 * Enters the online part's components, button commands and enumerations in the engine's type
 * registry, all under one module name. Types are not found by themselves here: each has its own
 * line, next to the Describe that a component or command brings with it. ConnectionManager,
 * LeaderboardManager and CustomPluginAgent are reached through Instance and are not entered.
 */
#include "game/online/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/online/CloudControls.h"
#include "game/online/LinkCommands.h"
#include "game/online/LocalNotifications.h"
#include "game/online/RemoteParamName.h"
#include "game/online/ShowElementWithService.h"
#include "game/online/SocialAgent.h"
#include "game/online/Variants.h"

void RegisterOnlineTypes(engine::TypeRegistry& types)
{
    // One constant for all the lines below, so that no type lands in another module through a slip
    // in the text.
    constexpr std::string_view module = "Game";
    types.Add<RemoteParamName>(module);
    // The class has no members of its own, but scenes still contain it, so its entry has to stay.
    types.Add<LocalNotifications>(module);
    types.Add<RetryConnectionButton>(module);
    types.Add<ShowWithInternetReady>(module);
    types.Add<ShowElementWithCloudAvailable>(module);
    types.Add<SaveToCloudCommand>(module);
    types.Add<OpenCloudPopupAfterFirstPurchase>(module);
    types.Add<PluginAgents::FacebookLikeCommand>(module);
    types.Add<PluginAgents::TwitterFollowCommand>(module);
    types.Add<PluginAgents::ShowElementWithFacebookLiked>(module);
    types.Add<PluginAgents::ShowElementWithTwitterFollowed>(module);
    types.Add<SceneType>(module);
    types.Add<Variants>(module);
    types.Add<VariantsManager>(module);
    types.Add<VariantsData>(module);

    // From here come the ten commands of LinkCommands. A new one needs a line here as well as its
    // class.
    types.Add<OpenURLCommand>(module);
    types.Add<OpenFacebookCommand>(module);
    types.Add<OpenTwitterCommand>(module);
    types.Add<RodoCommandButton>(module);
    types.Add<RateThisAppCommand>(module);
    types.Add<OpenAppStorePageCommand>(module);
    types.Add<SocialShareCommand>(module);
    types.Add<ShowMoreGamesCommand>(module);
    types.Add<OpenLeaderbordsCommand>(module);
    types.Add<OpenCurrentLeaderbordsCommand>(module);
    types.Add<ShowElementInReview>(module);
    types.Add<ShowElementWithAdIconsAvailable>(module);
    types.Add<ShowElementWithAds>(module);
    types.Add<ShowElementWithGameCenterAvailable>(module);
    types.Add<ShowElementWithMoreGamesAvailable>(module);
    types.Add<ShowElementWithRateThisAppAvailable>(module);
    types.Add<ShowElementWithGameItemCount>(module);
    types.Add<ShowElementWithOfferWall>(module);
    types.Add<ShowElementWithVideoAdAvailable>(module);
    types.Add<ShowElementWithRemoteParameterValue>(module);
}
