#include "game/online/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/online/CloudControls.h"
#include "game/online/LocalNotifications.h"
#include "game/online/RemoteParamName.h"
#include "game/online/SocialAgent.h"
#include "game/online/Variants.h"

void RegisterOnlineTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<RemoteParamName>(module);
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
}
