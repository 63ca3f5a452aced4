#pragma once

#include "game/performance/QualityLevelSwitch.h"

/// Chooses the engine's quality level by the device's class, from the moment that the game's
/// services are there. It must exist before that.
class ChangeQualitySettings final : public QualityLevelSwitch
{
public:
    struct QualityClassChange
    {
        Performance::DevicePerformanceClass devicePerformance =
            Performance::DevicePerformanceClass::Slow;
        std::string qualitySettingName;

        static void Describe(engine::TypeBuilder<QualityClassChange>& type);
    };

    static void Describe(engine::TypeBuilder<ChangeQualitySettings>& type);

    void OnCreate() override;

    std::vector<QualityClassChange> qualityClass;
    std::vector<QualityDeviceChange> qualityDevices;

protected:
    void InitFunctionalityParams(PerformanceFunctionality func) override;

private:
    void InitQuality();
};

namespace VorurazIvoz::HUDScaler
{

/// Chooses the engine's quality level on single models of devices.
class HookBehaviour final : public QualityLevelSwitch
{
public:
    static void Describe(engine::TypeBuilder<HookBehaviour>& type);

    std::vector<QualityDeviceChange> DevicesClass;

protected:
    void InitFunctionalityParams(PerformanceFunctionality func) override;
};

} // namespace VorurazIvoz::HUDScaler
