/*
 * Declares the lighting types and the component that switches between them. Two tables say which
 * type a class or a device gets, and a third says which object belongs to which type. The base
 * class selects a row, and SetParameters applies it to the objects.
 */
#pragma once

#include "game/performance/ChangeParametersOnTargetPerformanceBaseClass.h"

enum class LightingType : std::int32_t
{
    NONE = 0,
    STATIC = 1,
    DYNAMIC = 2
};
void Describe(engine::TypeBuilder<LightingType>& type);

/// Switches between sets of objects that light a place: lamps that shine, or only glow.
class ChangeLightingOnTargetPerformance final : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct PerClassLighting
    {
        Performance::DevicePerformanceClass devicePerformanceClass =
            Performance::DevicePerformanceClass::Slow;
        // A row left at this default asks for darkness: it switches off every object in
        // lightingObjects.
        LightingType lightingType = LightingType::NONE;

        static void Describe(engine::TypeBuilder<PerClassLighting>& type);
    };

    struct PerDeviceLighting
    {
        Performance::iOSDeviceType deviceType = Performance::iOSDeviceType::Undefined;
        LightingType lightingType = LightingType::NONE;

        static void Describe(engine::TypeBuilder<PerDeviceLighting>& type);
    };

    struct LightingHelperClass
    {
        // An entry left at NONE is switched off whichever type is chosen.
        LightingType lightingType = LightingType::NONE;
        // May be empty; such an entry is passed over.
        engine::Ref<engine::SceneObject> lightingObject;

        static void Describe(engine::TypeBuilder<LightingHelperClass>& type);
    };

    static void Describe(engine::TypeBuilder<ChangeLightingOnTargetPerformance>& type);

    bool SetParameters(const Parameters& parameters) override;

    std::vector<PerClassLighting> perClassParams;
    // Comes before perClassParams when both have a row that fits.
    std::vector<PerDeviceLighting> perDeviceParams;
    std::vector<LightingHelperClass> lightingObjects;

protected:
    void InitFunctionalityParams(PerformanceFunctionality func) override;

private:
    /// The key of its parameter: "lighting", as a rule.
    static std::string KeyOf(PerformanceFunctionality func);
};
