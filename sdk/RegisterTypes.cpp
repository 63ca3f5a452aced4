#include "sdk/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/android/AndroidPauseCollector.h"
#include "sdk/core/android/AndroidPluginManager.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"
#include "sdk/core/editor/EditorPluginManager.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/mediation/RegisterTypes.h"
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
    RegisterMediationTypes(registry);
    RegisterSdkUiTypes(registry);
}
