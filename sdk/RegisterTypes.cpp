#include "sdk/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/core/PluginManager.h"

void RegisterSdkTypes(engine::TypeRegistry& registry)
{
    constexpr const char* moduleName = "ZQSDK";

    registry.Add<PluginManager>(moduleName);
}
