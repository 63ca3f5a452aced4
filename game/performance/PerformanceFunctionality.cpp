/*
 * Gives the type system a text name for each functionality, spelled just like its enumerator.
 * These names double as keys of the publisher's texts, so a string here can be changed only
 * together with the key it stands for.
 */
#include "game/performance/PerformanceFunctionality.h"

#include "engine/core/TypeBuilder.h"

namespace Performance
{

void Describe(engine::TypeBuilder<PerformanceFunctionality>& type)
{
    type.Value("NONE", PerformanceFunctionality::NONE)
        .Value("MIRRORS", PerformanceFunctionality::MIRRORS)
        .Value("LIGHTMAPS", PerformanceFunctionality::LIGHTMAPS)
        .Value("EVERYPLAY", PerformanceFunctionality::EVERYPLAY)
        .Value("CAMERA_SETTINGS", PerformanceFunctionality::CAMERA_SETTINGS)
        .Value("QUALITY_SETTINGS", PerformanceFunctionality::QUALITY_SETTINGS)
        .Value("SKYBOX", PerformanceFunctionality::SKYBOX)
        .Value("TRAFFIC", PerformanceFunctionality::TRAFFIC)
        .Value("LIGHTING", PerformanceFunctionality::LIGHTING)
        .Value("VIDEO_ADS", PerformanceFunctionality::VIDEO_ADS);
}

} // namespace Performance
