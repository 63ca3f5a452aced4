/*
 * Gives the type system a text name for each performance class, so that a class written in a text
 * can be turned back into its value, as ReadClass does.
 */
#include "game/performance/DevicePerformanceClass.h"

#include "engine/core/TypeBuilder.h"

namespace Performance
{

void Describe(engine::TypeBuilder<DevicePerformanceClass>& type)
{
    type.Value("None", DevicePerformanceClass::None)
        .Value("Slow", DevicePerformanceClass::Slow)
        .Value("Medium_Slow", DevicePerformanceClass::Medium_Slow)
        .Value("Medium", DevicePerformanceClass::Medium)
        .Value("Medium_Fast", DevicePerformanceClass::Medium_Fast)
        .Value("Fast", DevicePerformanceClass::Fast);
}

} // namespace Performance
