#pragma once

#include "game/performance/ChangeParametersOnTargetPerformanceBaseClass.h"

/// Switches off components of its object, a camera, that some devices are too slow for.
class ChangeEffectsTargetPerformance final : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct CameraClassEffects
    {
        Performance::DevicePerformanceClass devicePerformance =
            Performance::DevicePerformanceClass::Slow;
        std::vector<std::string> TurnOffEffects; ///< names of component classes

        static void Describe(engine::TypeBuilder<CameraClassEffects>& type);
    };

    struct CameraDeviceEffects
    {
        Performance::iOSDeviceType deviceType = Performance::iOSDeviceType::Undefined;

        static void Describe(engine::TypeBuilder<CameraDeviceEffects>& type);
    };

    static void Describe(engine::TypeBuilder<ChangeEffectsTargetPerformance>& type);

    void OnCreate() override;

    /// Switches all on again, and then the list off that a parameter names.
    bool SetParameters(const Parameters& parameters) override;

    /// Does without what a slow device does without, always and everywhere.
    bool forceSlowOnPhones = true;
    std::vector<CameraClassEffects> cameraClassEffects;
    std::vector<CameraDeviceEffects> cameraDeviceEffects; ///< those that keep everything

protected:
    void InitFunctionalityParams(PerformanceFunctionality func) override;

private:
    void TrunOffComponents(const std::string& className);

    std::string cameraClassEffectsName = "camEffectsName";
    std::string cameraDeviceEffectsName = "camDeviceName";
    std::vector<engine::Ref<engine::Component>> componetnList; ///< the game's own on this object
};
