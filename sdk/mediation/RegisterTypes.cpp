/*
 * Enters the trackers, mechanisms and service providers of the mediation module in the registry
 * that the caller passes, all under one module name. The includes above the function are needed
 * because each type is a template argument of Add.
 */
#include "sdk/mediation/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/mediation/PMActivityTracker.h"
#include "sdk/mediation/PMAdTracker.h"
#include "sdk/mediation/PMBannersMechanism.h"
#include "sdk/mediation/PMFreePointsEarning.h"
#include "sdk/mediation/analytics/ExponeaProvider.h"
#include "sdk/mediation/analytics/GameAnalyticsProvider.h"
#include "sdk/mediation/attribution/AppsFlyerProvider.h"
#include "sdk/mediation/empty/EmptyAdProvider.h"
#include "sdk/mediation/empty/InteractiveIconsProvider.h"
#include "sdk/mediation/facebook/FacebookProvider.h"
#include "sdk/mediation/games/AndroidGameCenterProvider.h"
#include "sdk/mediation/house/AndroidLinkPopupProvider.h"
#include "sdk/mediation/house/AndroidRerududozProvider.h"
#include "sdk/mediation/house/PellorAdsProvider.h"
#include "sdk/mediation/ironsource/IronSourceProvider.h"
#include "sdk/mediation/networks/AndroidAdbuddizProvider.h"
#include "sdk/mediation/networks/AndroidLeadboltProvider.h"
#include "sdk/mediation/networks/AndroidMdotMProvider.h"
#include "sdk/mediation/networks/CrossPromotionProvider.h"
#include "sdk/mediation/popup/EditorPopupWithIcon.h"
#include "sdk/mediation/push/IOSPushProvider.h"
#include "sdk/mediation/revenue/AdImpressionTracker.h"
#include "sdk/mediation/sharing/AndroidSharingProvider.h"
#include "sdk/mediation/webtags/IOSPMWKTagsProvider.h"
#include "sdk/mediation/webtags/PMWKTagsManager.h"

void RegisterMediationTypes(engine::TypeRegistry& registry)
{
    // Shared by all the calls below, so that a change here moves the whole list to another module
    // name.
    constexpr const char* moduleName = "ZQSDK";

    registry.Add<PMActivityTracker>(moduleName);
    registry.Add<PMAdTracker>(moduleName);
    registry.Add<PMBannersMechanism>(moduleName);
    registry.Add<PMFreePointsEarning>(moduleName);
    registry.Add<AdImpressionTracker>(moduleName);

    registry.Add<EmptyAdProvider>(moduleName);
    registry.Add<InteractiveIconsProvider>(moduleName);
    registry.Add<AppsFlyerProvider>(moduleName);
    // The class adds no behaviour of its own to IProvider, but records that still name it rely on
    // the type being known.
    registry.Add<ExponeaProvider>(moduleName);
    registry.Add<GameAnalyticsProvider>(moduleName);
    // AppsFlyerProvider looks this type up by name in TypeRegistry::Instance(). If that registry
    // lacks the entry, the version text it sends ends in " AL" instead of " IS".
    registry.Add<IronSourceProvider>(moduleName);
    registry.Add<IOSPushProvider>(moduleName);
    // Has no include under its own name above, so its declaration comes in through one of the
    // other headers.
    registry.Add<PushNotificationsIOS>(moduleName);

    // No platform check surrounds the Android and IOS names here, so a build that contains this
    // function has to compile and link them all.
    registry.Add<FacebookProvider>(moduleName);
    registry.Add<AndroidGameCenterProvider>(moduleName);
    registry.Add<AndroidSharingProvider>(moduleName);
    registry.Add<AndroidLeadboltProvider>(moduleName);
    registry.Add<AndroidMdotMProvider>(moduleName);
    registry.Add<AndroidAdbuddizProvider>(moduleName);
    registry.Add<CrossPromotionProvider>(moduleName);
    registry.Add<PellorAdsProvider>(moduleName);
    registry.Add<AndroidLinkPopupProvider>(moduleName);
    registry.Add<AndroidRerududozProvider>(moduleName);
    registry.Add<IOSPMWKTagsProvider>(moduleName);
    registry.Add<PMWKTagsManager>(moduleName);
    registry.Add<EditorPopupWithIcon>(moduleName);
}
