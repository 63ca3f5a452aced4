#include "sdk/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/PMRewardForCode.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/config/storage/PMNewResourceManager.h"
#include "sdk/config/storage/PMPopupManager.h"
#include "sdk/config/storage/PMResourcesManager.h"
#include "sdk/config/testing/ConfigDownloader.h"
#include "sdk/config/testing/ConfigEditorGUI.h"
#include "sdk/config/testing/Console.h"
#include "sdk/config/testing/FPSCounter.h"
#include "sdk/config/testing/MemoryCounter.h"
#include "sdk/config/testing/ProvidersGUI.h"
#include "sdk/config/testing/TesterGUI.h"
#include "sdk/config/testing/TextDisplayGUI.h"
#include "sdk/config/testing/TouchArea.h"
#include "sdk/config/testing/XmlDisplayGUI.h"
#include "sdk/config/testing/XmlDownloader.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/android/AndroidPauseCollector.h"
#include "sdk/core/android/AndroidPluginManager.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"
#include "sdk/core/editor/EditorPluginManager.h"
#include "sdk/core/providers/PMProvidersManager.h"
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
#include "sdk/ui/RegisterTypes.h"

void RegisterSdkTypes(engine::TypeRegistry& registry)
{
    constexpr const char* moduleName = "ZQSDK";

    registry.Add<PluginManager>(moduleName);
    registry.Add<XmlLoader>(moduleName);
    registry.Add<AndroidPluginManager>(moduleName);
    registry.Add<EditorPluginManager>(moduleName);
    registry.Add<PMProvidersManager>(moduleName);
    registry.Add<AndroidPauseCollector>(moduleName);
    registry.Add<AndroidUtilitiesManager>(moduleName);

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
    registry.Add<PMNativeUtils>(moduleName);
    registry.Add<PMPopupManager>(moduleName);
    registry.Add<PMRewardForCode>(moduleName);
    registry.Add<PMNewResourceManager>(moduleName);
    registry.Add<PMResourcesManager>(moduleName);
    registry.Add<FPSCounter>(moduleName);
    registry.Add<MemoryCounter>(moduleName);
    registry.Add<TouchArea>(moduleName);
    registry.Add<Console>(moduleName);
    registry.Add<TesterGUI>(moduleName);
    registry.Add<ConfigEditorGUI>(moduleName);
    registry.Add<ConfigDownloader>(moduleName);
    registry.Add<XmlDownloader>(moduleName);
    registry.Add<ProvidersGUI>(moduleName);
    registry.Add<TextDisplayGUI>(moduleName);
    registry.Add<XmlDisplayGUI>(moduleName);
    RegisterSdkUiTypes(registry);
}
