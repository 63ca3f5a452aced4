/*
 * Tells whether the present device does without something, by lists given in code that remote
 * settings can replace. ContainsCurrent fetches those settings at each call before it asks, so
 * ones that arrive late still count. A match in the lists is enough, and so is the class test with
 * the limit from the constructor.
 */
#include "game/performance/SpecifiedDevices.h"

#include "game/performance/DevicePerformance.h"

using Performance::DevicePerformance;
using Performance::PerformanceFunctionality;

SpecifiedDevices::SpecifiedDevices(PerformanceFunctionality functionality,
                                   Performance::DevicePerformanceClass newClass,
                                   const std::vector<Performance::iOSDeviceType>& devices)
    : performanceClass(newClass)
{
    params.functionalityType = functionality;
    params.Add(newClass);
    for (const Performance::iOSDeviceType device : devices)
    {
        params.Add(device);
    }
}

void SpecifiedDevices::TakeRemoteSettings()
{
    // NONE stands for no functionality that could be looked up, so the lists from the code stay.
    const Performance::DisabledFunctionalityParams* const remote =
        params.functionalityType != PerformanceFunctionality::NONE
            ? DevicePerformance::Instance().GetRemoteSettings(params.functionalityType)
            : nullptr;
    if (remote == nullptr || !remote->DevicesDefined())
    {
        return; // classes alone are not enough
    }
    // Replaces the devices instead of adding to them. The classes from the constructor stay unless
    // the remote settings define some too.
    params.deviceParams = remote->deviceParams;
    if (remote->ClassDefined())
    {
        params.classParams = remote->classParams;
    }
}

bool SpecifiedDevices::ContainsCurrent()
{
    TakeRemoteSettings();
    const DevicePerformance& performance = DevicePerformance::Instance();
    return performance.ContainsCurrentDevice(&params) ||
           performance.ClassSlowerEqual(&params, performanceClass);
}
