/*
 * Turns a distance per device or per class into the far distance of the camera on the same object.
 * The scene's rows are written into localParameters as text, so they take the same way through
 * SetParameters as the publisher's. The base class picks the entry and calls SetParameters; a
 * false result for a device's entry lets the class's entry have its turn.
 */
#include "game/performance/ChangeCameraParamsOnTargetPerformance.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

void ChangeCameraParamsOnTargetPerformance::CameraClassParameters::Describe(
    engine::TypeBuilder<CameraClassParameters>& type)
{
    type.Field("devicePerformance", &CameraClassParameters::devicePerformance)
        .Field("distance", &CameraClassParameters::distance);
}

void ChangeCameraParamsOnTargetPerformance::CameraDeviceParameters::Describe(
    engine::TypeBuilder<CameraDeviceParameters>& type)
{
    type.Field("deviceType", &CameraDeviceParameters::deviceType)
        .Field("distance", &CameraDeviceParameters::distance);
}

void ChangeCameraParamsOnTargetPerformance::Describe(
    engine::TypeBuilder<ChangeCameraParamsOnTargetPerformance>& type)
{
    type.Base<ChangeParametersOnTargetPerformanceBaseClass>()
        .Field("cameraClassParameters",
               &ChangeCameraParamsOnTargetPerformance::cameraClassParameters)
        .Field("cameraDeviceParameters",
               &ChangeCameraParamsOnTargetPerformance::cameraDeviceParameters);
}

void ChangeCameraParamsOnTargetPerformance::OnCreate()
{
    // Has to come before the base's OnCreate, which may look up the parameters for this
    // functionality at once.
    functionality = PerformanceFunctionality::CAMERA_SETTINGS;
    ChangeParametersOnTargetPerformanceBaseClass::OnCreate();
}

bool ChangeCameraParamsOnTargetPerformance::SetParameters(const Parameters& parameters)
{
    const std::optional<std::string> text = Performance::GetParam(parameters, distanceParamName);
    if (!text)
    {
        return false;
    }
    const std::optional<float> distance = engine::ParseFloat(*text);
    const engine::Ref<engine::Camera> camera = GetComponent<engine::Camera>();
    // A text that is no number, a distance of zero or less and an object without a camera all end
    // here, and the camera keeps its distance.
    if (!distance || *distance <= 0.0f || camera == nullptr)
    {
        engine::LogWarning("No distance for a camera: \"" + *text + "\"", Name());
        return false;
    }
    camera->farDistance = *distance;
    return true;
}

void ChangeCameraParamsOnTargetPerformance::InitFunctionalityParams(PerformanceFunctionality)
{
    for (const CameraClassParameters& row : cameraClassParameters)
    {
        // Two decimals are kept: 450 becomes "450.00". A row left at 0 becomes "0.00", which
        // SetParameters turns down.
        localParameters.Add(row.devicePerformance,
                            {{distanceParamName, engine::ToFixedText(row.distance, 2)}});
    }
    for (const CameraDeviceParameters& row : cameraDeviceParameters)
    {
        localParameters.Add(row.deviceType,
                            {{distanceParamName, engine::ToFixedText(row.distance, 2)}});
    }
}
