#include "sdk/core/android/AndroidPauseCollector.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/core/PluginEvents.h"

void AndroidPauseCollector::Describe(engine::TypeBuilder<AndroidPauseCollector>& type)
{
    type.Method("CollectPause", &AndroidPauseCollector::CollectPause);
}

void AndroidPauseCollector::CollectPause()
{
    PluginEvents::PluginManagerMakePauseEvent();
}
