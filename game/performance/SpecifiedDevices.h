#pragma once

#include "game/performance/DisabledFunctionalityParams.h"

#include <vector>

/// Devices on which something is left out: a class and all below it, and single models. The
/// publisher can name others.
class SpecifiedDevices
{
public:
    /// @param newClass the fastest class that does without
    SpecifiedDevices(Performance::PerformanceFunctionality functionality,
                     Performance::DevicePerformanceClass newClass,
                     const std::vector<Performance::iOSDeviceType>& devices);

    /// Whether this device does without.
    bool ContainsCurrent();

private:
    void TakeRemoteSettings();

    Performance::DevicePerformanceClass performanceClass;
    Performance::DisabledFunctionalityParams params;
};
