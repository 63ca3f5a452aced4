#pragma once

#include "engine/core/Event.h"
#include "game/performance/DisabledFunctionalityParams.h"

#include <map>
#include <optional>
#include <string>

namespace Performance
{

/// Knows how much this device can be asked to do, and what the publisher wants done about it. The
/// class is lowered by FPSQualityChanger, and chosen by the player.
class DevicePerformance
{
public:
    static DevicePerformance& Instance();

    /// Reads the publisher's texts and begins with the fastest class; whoever waits for it is told.
    void InitPerformance();
    bool IsInitialized() const { return isInitialized; }

    /// The publisher's texts have changed. A class that they newly name for this device counts in a
    /// player's first session; later the device has one of its own.
    void UpdateParameters();

    DevicePerformanceClass PerformanceClass() const { return performanceClass; }
    void SetPerformanceClass(DevicePerformanceClass newClass);

    /// Whether the device is of this class or a slower one. Where the publisher names a class, that
    /// one counts instead.
    bool ClassSlowerEqual(DevicePerformanceClass other) const { return performanceClass <= other; }
    bool ClassSlowerEqual(const DisabledFunctionalityParams* functionality,
                          DevicePerformanceClass other) const;
    bool ClassSlowerEqual(PerformanceFunctionality functionality,
                          DevicePerformanceClass other) const;

    /// What the publisher says about a functionality; null for nothing.
    DisabledFunctionalityParams* GetRemoteSettings(PerformanceFunctionality functionality);
    const DisabledFunctionalityParams* GetRemoteSettings(
        PerformanceFunctionality functionality) const;

    /// The class that the settings begin with, None where they clear all classes.
    DevicePerformanceClass GetDefaultFunctionalityClass(
        const DisabledFunctionalityParams* functionality,
        DevicePerformanceClass defaultClass) const;
    DevicePerformanceClass GetDefaultFunctionalityClass(PerformanceFunctionality functionality,
                                                        DevicePerformanceClass defaultClass) const
    {
        return GetDefaultFunctionalityClass(GetRemoteSettings(functionality), defaultClass);
    }

    /// The entry of the slowest class that covers this device; null when all are slower. Sorts the
    /// entries.
    const DisabledClassParam* GetValueForCurrentClass(DisabledFunctionalityParams& settings) const;
    const DisabledClassParam* GetValueForCurrentClass(PerformanceFunctionality functionality);

    /// Whether the settings name this very device.
    bool ContainsCurrentDevice(const DisabledFunctionalityParams* functionality) const;
    bool IsFunctionalityDisabledOnDevice(PerformanceFunctionality functionality) const;

    /// What the publisher's texts call this device: its model where that is one of the known ones.
    std::string GetCurrentStringIdentifier() const;
    iOSDeviceType DeviceType() const { return deviceType; }
    void SetDeviceType(iOSDeviceType type);

    /// The name of any other model.
    std::string DeviceIndentifier = "Undefined";

    /// Whether the device only knows the oldest way of drawing; none does any more.
    static constexpr bool IsOpenGL1() { return false; }

    engine::Event<> PerformanceInitialized;
    engine::Event<> PerformanceClassChanged;

private:
    void ReadRemoteSettings();

    bool isInitialized = false;
    std::optional<DevicePerformanceClass> namedClass; ///< by the publisher, for this device
    DevicePerformanceClass performanceClass = DevicePerformanceClass::Slow;
    iOSDeviceType deviceType = iOSDeviceType::Undefined;
    std::map<PerformanceFunctionality, DisabledFunctionalityParams> remotePerformanceSettings;
};

} // namespace Performance
