#pragma once

#include "engine/core/Event.h"
#include "game/performance/DevicePerformanceClass.h"

namespace Performance
{

/// Knows how much this device can be asked to do. A desktop computer counts as fast.
class DevicePerformance
{
public:
    static DevicePerformance& Instance();

    /// Establishes the class; whoever waits for it is told.
    void InitPerformance();
    bool IsInitialized() const { return isInitialized; }

    DevicePerformanceClass PerformanceClass() const { return performanceClass; }
    void SetPerformanceClass(DevicePerformanceClass newClass);

    /// Whether the device is of this class or a slower one.
    bool ClassSlowerEqual(DevicePerformanceClass other) const { return performanceClass <= other; }

    engine::Event<> PerformanceInitialized;
    engine::Event<> PerformanceClassChanged;

private:
    bool isInitialized = false;
    DevicePerformanceClass performanceClass = DevicePerformanceClass::Fast;
};

} // namespace Performance
