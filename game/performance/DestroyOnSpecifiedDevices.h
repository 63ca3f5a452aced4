#pragma once

#include "engine/core/Component.h"
#include "game/performance/SpecifiedDevices.h"

#include <optional>

/// Base of what is left out on some devices.
class LeftOutOnSpecifiedDevices : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LeftOutOnSpecifiedDevices>& type);

    void OnFirstFrame() override;

    Performance::PerformanceFunctionality functionalityType =
        Performance::PerformanceFunctionality::NONE;
    Performance::DevicePerformanceClass performanceClass =
        Performance::DevicePerformanceClass::Slow;
    std::vector<Performance::iOSDeviceType> devices;

protected:
    /// As soon as the device's class is known.
    virtual void CheckDestroy() = 0;

    bool IsOff() { return specifiedFunctionality->ContainsCurrent(); }

private:
    std::optional<SpecifiedDevices> specifiedFunctionality;
};

/// Hides its object on some devices, and shows it again when the device's class rises. It must be
/// active in the saved scene. Mirrors come back by their own rule, see EnableInCabView.
class DestroyOnSpecifiedDevices final : public LeftOutOnSpecifiedDevices
{
public:
    static void Describe(engine::TypeBuilder<DestroyOnSpecifiedDevices>& type);

    void OnFirstFrame() override;

private:
    void CheckDestroy() override;
};

/// Takes the clip player off its object on some devices, for good.
class DestroyAnimOnSpecifiedDevices final : public LeftOutOnSpecifiedDevices
{
public:
    static void Describe(engine::TypeBuilder<DestroyAnimOnSpecifiedDevices>& type);

private:
    void CheckDestroy() override;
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
