#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Performance
{

/// What can be changed or left out on some devices. Each name is the key of the publisher's text
/// about it, see DisabledFunctionalityParams.
enum class PerformanceFunctionality : std::int32_t
{
    NONE = 0,
    MIRRORS = 1,
    LIGHTMAPS = 2,
    EVERYPLAY = 3,
    CAMERA_SETTINGS = 4,
    QUALITY_SETTINGS = 5,
    SKYBOX = 6,
    TRAFFIC = 7,
    LIGHTING = 8,
    VIDEO_ADS = 9
};
void Describe(engine::TypeBuilder<PerformanceFunctionality>& type);

} // namespace Performance
