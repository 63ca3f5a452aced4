#pragma once

#include "engine/core/Component.h"
#include "game/performance/SpecifiedDevices.h"

#include <optional>

/// Hides its object on some devices, and shows it again when the device's class rises. It must be
/// active in the saved scene. Mirrors come back by their own rule, see EnableInCabView.
class DestroyOnSpecifiedDevices final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DestroyOnSpecifiedDevices>& type);

    void OnFirstFrame() override;

    Performance::PerformanceFunctionality functionalityType =
        Performance::PerformanceFunctionality::NONE;
    Performance::DevicePerformanceClass performanceClass =
        Performance::DevicePerformanceClass::Slow;
    std::vector<Performance::iOSDeviceType> devices;

private:
    void CheckDestroy();

    std::optional<SpecifiedDevices> specifiedFunctionality;
};

/// Takes the clip player off its object on some devices, for good.
class DestroyAnimOnSpecifiedDevices final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DestroyAnimOnSpecifiedDevices>& type);

    void OnFirstFrame() override;

    Performance::PerformanceFunctionality functionalityType =
        Performance::PerformanceFunctionality::NONE;
    Performance::DevicePerformanceClass performanceClass =
        Performance::DevicePerformanceClass::Slow;
    std::vector<Performance::iOSDeviceType> devices;

private:
    void CheckDestroy();

    std::optional<SpecifiedDevices> specifiedFunctionality;
};

/// Gives the camera on its object a plain background instead of the sky on some devices.
class DisableSkyboxOnDevices final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisableSkyboxOnDevices>& type);

    void OnFirstFrame() override;

    Performance::DevicePerformanceClass disabledPerformanceClass =
        Performance::DevicePerformanceClass::Slow;
    std::vector<Performance::iOSDeviceType> disabledDevices;

private:
    void SetSkybox();

    std::optional<SpecifiedDevices> specifiedFunctionalityParams;
};

/// Shows its object only on slow devices, or only on fast ones. Decided once in a run.
class SetActiveBasedOnDevicePerformance final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetActiveBasedOnDevicePerformance>& type);

    void OnFirstFrame() override;

    Performance::DevicePerformanceClass performance = Performance::DevicePerformanceClass::Slow;
    bool SetTo = false; ///< whether it is there up to this class, or only above

private:
    void DecideIfActive();
};
