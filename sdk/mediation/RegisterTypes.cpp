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
#include "sdk/mediation/ironsource/IronSourceProvider.h"
#include "sdk/mediation/push/IOSPushProvider.h"
#include "sdk/mediation/revenue/AdImpressionTracker.h"

void RegisterMediationTypes(engine::TypeRegistry& registry)
{
    constexpr const char* moduleName = "ZQSDK";

    registry.Add<PMActivityTracker>(moduleName);
    registry.Add<PMAdTracker>(moduleName);
    registry.Add<PMBannersMechanism>(moduleName);
    registry.Add<PMFreePointsEarning>(moduleName);
    registry.Add<AdImpressionTracker>(moduleName);

    registry.Add<EmptyAdProvider>(moduleName);
    registry.Add<InteractiveIconsProvider>(moduleName);
    registry.Add<AppsFlyerProvider>(moduleName);
    registry.Add<ExponeaProvider>(moduleName);
    registry.Add<GameAnalyticsProvider>(moduleName);
    registry.Add<IronSourceProvider>(moduleName);
    registry.Add<IOSPushProvider>(moduleName);
    registry.Add<PushNotificationsIOS>(moduleName);
}
