#pragma once

#include "game/performance/ChangeParametersOnTargetPerformanceBaseClass.h"

/// The name of the engine's quality level on one model of devices.
struct QualityDeviceChange
{
    Performance::iOSDeviceType deviceType = Performance::iOSDeviceType::Undefined;
    std::string qualitySettingName;

    static void Describe(engine::TypeBuilder<QualityDeviceChange>& type);
};

/// Base of what chooses one of the engine's quality levels by its name.
class QualityLevelSwitch : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    static void Describe(engine::TypeBuilder<QualityLevelSwitch>& type);

    /// A name that no level has is logged, changes nothing, and counts as brought into force.
    bool SetParameters(const Parameters& parameters) final;

protected:
    void AddDevices(const std::vector<QualityDeviceChange>& devices);

    std::string qualityParamName = "quality"; ///< the key of the level's name
};
