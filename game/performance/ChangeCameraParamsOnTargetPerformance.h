/*
 * Declares a component that gives its camera a far distance from two tables, one by class and one
 * by device type. The base class runs the selection; this class fills in the tables and applies
 * the result.
 */
#pragma once

#include "game/performance/ChangeParametersOnTargetPerformanceBaseClass.h"

/// Sets how far the camera on its object sees.
class ChangeCameraParamsOnTargetPerformance final
    : public ChangeParametersOnTargetPerformanceBaseClass
{
public:
    struct CameraClassParameters
    {
        Performance::DevicePerformanceClass devicePerformance =
            Performance::DevicePerformanceClass::Slow;
        float distance = 0.0f; ///< m

        static void Describe(engine::TypeBuilder<CameraClassParameters>& type);
    };

    struct CameraDeviceParameters
    {
        Performance::iOSDeviceType deviceType = Performance::iOSDeviceType::Undefined;
        float distance = 0.0f; ///< m

        static void Describe(engine::TypeBuilder<CameraDeviceParameters>& type);
    };

    static void Describe(engine::TypeBuilder<ChangeCameraParamsOnTargetPerformance>& type);

    void OnCreate() override;
    bool SetParameters(const Parameters& parameters) override;

    std::vector<CameraClassParameters> cameraClassParameters;
    // Tried before the rows by class; those count when no device row fits or its distance is
    // refused.
    std::vector<CameraDeviceParameters> cameraDeviceParameters;

protected:
    void InitFunctionalityParams(PerformanceFunctionality func) override;

private:
    // Key under which the rows are stored and read again, and under which a publisher's entry must
    // carry its distance.
    std::string distanceParamName = "distance";
};
