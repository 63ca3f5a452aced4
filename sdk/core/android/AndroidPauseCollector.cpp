/*
 * Registers CollectPause under its name, so it can be found by text.
 */
#include "sdk/core/android/AndroidPauseCollector.h"

#include "engine/core/TypeBuilder.h"

void AndroidPauseCollector::Describe(engine::TypeBuilder<AndroidPauseCollector>& type)
{
    type.Method("CollectPause", &AndroidPauseCollector::CollectPause);
}
