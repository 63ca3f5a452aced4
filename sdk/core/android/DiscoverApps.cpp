#include "sdk/core/android/DiscoverApps.h"

#include "device/Java.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

void DiscoverApps::Describe(engine::TypeBuilder<DiscoverApps>& type)
{
    type.Method("installedApps", &DiscoverApps::installedApps);
}

void DiscoverApps::OnFirstFrame()
{
    if (engine::Application::Current().isEditor)
    {
        return;
    }
    engine::LogInfo("DiscoverApps before getting instance");
    device::JavaClass("com.kwel.discoveringapponphone.DiscoverApps")
        .CallForObject("instance")
        ->Call("init");
}

void DiscoverApps::installedApps(const std::string& apps)
{
    engine::LogInfo("Received appData: " + apps);
}
