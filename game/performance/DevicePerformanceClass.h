#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Performance
{

/// How much a device can be asked to do.
enum class DevicePerformanceClass : std::int32_t
{
    None = -1,
    Slow = 0,
    Medium_Slow = 1,
    Medium = 2,
    Medium_Fast = 3,
    Fast = 4
};

void Describe(engine::TypeBuilder<DevicePerformanceClass>& type);

} // namespace Performance
