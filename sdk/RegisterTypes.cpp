/*
 * Enters the SDK's classes in the registry that the caller passes in, so that they are known by
 * name. Managers, helpers and testing tools are listed here under one module name, while the
 * mediation, cross-promotion and user interface classes are entered by functions of their own.
 * Nothing is kept here between calls; the registry holds the result.
 */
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
#include "sdk/core/android/DiscoverApps.h"
#include "sdk/core/editor/EditorPluginManager.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/crosspromo/RegisterTypes.h"
#include "sdk/mediation/RegisterTypes.h"
#include "sdk/ui/RegisterTypes.h"

void RegisterSdkTypes(engine::TypeRegistry& registry)
{
    // Shared by the calls below, so that no class ends up under a differently spelt module.
    constexpr const char* moduleName = "ZQSDK";

    // A new class needs its header above and a line in this list; including the header alone does
    // not register it.
    registry.Add<PluginManager>(moduleName);
    registry.Add<XmlLoader>(moduleName);
    // There is no test of the platform here: the Android and the editor plugin managers are both
    // registered.
    registry.Add<AndroidPluginManager>(moduleName);
    registry.Add<EditorPluginManager>(moduleName);
    registry.Add<PMProvidersManager>(moduleName);
    registry.Add<AndroidPauseCollector>(moduleName);
    registry.Add<AndroidUtilitiesManager>(moduleName);
    registry.Add<DiscoverApps>(moduleName);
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
    // These functions get only the registry, so a change of moduleName does not reach their
    // classes.
    RegisterMediationTypes(registry);
    RegisterSdkCrossPromoTypes(registry);
    RegisterSdkUiTypes(registry);
}
