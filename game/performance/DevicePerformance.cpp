#include "game/performance/DevicePerformance.h"

namespace Performance
{

DevicePerformance& DevicePerformance::Instance()
{
    static DevicePerformance instance;
    return instance;
}

void DevicePerformance::InitPerformance()
{
    isInitialized = true;
    PerformanceInitialized();
}

void DevicePerformance::SetPerformanceClass(DevicePerformanceClass newClass)
{
    if (performanceClass != newClass)
    {
        performanceClass = newClass;
        PerformanceClassChanged();
    }
}

} // namespace Performance
