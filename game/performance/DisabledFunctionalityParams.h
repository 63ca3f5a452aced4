#pragma once

#include "game/performance/DevicePerformanceClass.h"
#include "game/performance/PerformanceFunctionality.h"
#include "game/performance/iOSDeviceType.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Performance
{

/// What an entry says beside its class or device: "distance" is "300", and the like.
using Parameters = std::map<std::string, std::string>;

/// None when there is no such key.
std::optional<std::string> GetParam(const Parameters& parameters, const std::string& name);

struct DisabledClassParam
{
    DevicePerformanceClass performanceClass = DevicePerformanceClass::None;
    Parameters parameters;
};

struct DisabledDeviceParam
{
    std::string deviceIdentifier;
    Parameters parameters;
};

/// What one functionality does on which classes of devices, and on which single models. It comes
/// from the publisher as a text, or from a table in a scene.
///
///     classes=Slow@distance:300;Fast@distance:600|devices=iPhone4@distance:200
///
/// White space doesn't count. "clear" in place of entries says that there are to be none, whatever
/// the scene has.
struct DisabledFunctionalityParams
{
    /// Logs and leaves out what it can't read; none when nothing is left.
    static std::optional<DisabledFunctionalityParams> ParseFromString(std::string_view text);

    /// Whether it speaks of classes, or devices, at all.
    bool ClassDefined() const { return clearClassSettings || !classParams.empty(); }
    bool DevicesDefined() const { return clearDeviceSettings || !deviceParams.empty(); }

    /// The first entry for this very device; null when there is none.
    const DisabledDeviceParam* GetParamsForCurrentDevice() const;

    void Add(DevicePerformanceClass performanceClass, Parameters parameters = {});
    void Add(iOSDeviceType device, Parameters parameters = {});

    bool clearDeviceSettings = false;
    bool clearClassSettings = false;
    std::vector<DisabledDeviceParam> deviceParams;
    std::vector<DisabledClassParam> classParams;
    PerformanceFunctionality functionalityType = PerformanceFunctionality::NONE;
};

/// Puts single models into classes: "Slow=iPhone4;iPod4|Medium=iPad2".
struct PerformanceClassConfig
{
    struct PerformanceClassRecord
    {
        DevicePerformanceClass performanceClass = DevicePerformanceClass::None;
        std::vector<std::string> deviceTypes;
    };

    /// Logs and leaves out what it can't read; none when nothing is left.
    static std::optional<PerformanceClassConfig> ParseFromString(std::string_view text);

    /// The class of a device; the last mention counts.
    std::optional<DevicePerformanceClass> ClassOf(const std::string& device) const;

    std::vector<PerformanceClassRecord> performanceClassDefinition;
};

} // namespace Performance
