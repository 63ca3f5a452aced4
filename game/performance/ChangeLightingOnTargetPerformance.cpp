/*
 * Activates the set of lighting objects that fits the device and deactivates the others. The
 * scene's rows become entries in localParameters with the lighting type as text; the base class
 * chooses an entry, and SetParameters turns the text back into a LightingType and goes through
 * lightingObjects. There is no OnCreate here, so the functionality is the one set in the field
 * that the base describes.
 */
#include "game/performance/ChangeLightingOnTargetPerformance.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void Describe(engine::TypeBuilder<LightingType>& type)
{
    // SetParameters looks up a parameter's text among these names, so a publisher's value has to
    // match one of them.
    type.Value("NONE", LightingType::NONE)
        .Value("STATIC", LightingType::STATIC)
        .Value("DYNAMIC", LightingType::DYNAMIC);
}

void ChangeLightingOnTargetPerformance::PerClassLighting::Describe(
    engine::TypeBuilder<PerClassLighting>& type)
{
    type.Field("devicePerformanceClass", &PerClassLighting::devicePerformanceClass)
        .Field("lightingType", &PerClassLighting::lightingType);
}

void ChangeLightingOnTargetPerformance::PerDeviceLighting::Describe(
    engine::TypeBuilder<PerDeviceLighting>& type)
{
    type.Field("deviceType", &PerDeviceLighting::deviceType)
        .Field("lightingType", &PerDeviceLighting::lightingType);
}

void ChangeLightingOnTargetPerformance::LightingHelperClass::Describe(
    engine::TypeBuilder<LightingHelperClass>& type)
{
    type.Field("lightingType", &LightingHelperClass::lightingType)
        .Field("lightingObject", &LightingHelperClass::lightingObject);
}

void ChangeLightingOnTargetPerformance::Describe(
    engine::TypeBuilder<ChangeLightingOnTargetPerformance>& type)
{
    type.Base<ChangeParametersOnTargetPerformanceBaseClass>()
        .Field("perClassParams", &ChangeLightingOnTargetPerformance::perClassParams)
        .Field("perDeviceParams", &ChangeLightingOnTargetPerformance::perDeviceParams)
        .Field("lightingObjects", &ChangeLightingOnTargetPerformance::lightingObjects);
}

std::string ChangeLightingOnTargetPerformance::KeyOf(PerformanceFunctionality func)
{
    // Reading and writing both take their key from here. They agree only if ChangeParameters is
    // called with the object's own functionality, as the base's handlers do.
    return engine::ToLower(engine::NameOf(func));
}

bool ChangeLightingOnTargetPerformance::SetParameters(const Parameters& parameters)
{
    if (parameters.empty())
    {
        return false;
    }
    engine::LogInfo("LightingParameters.Count : " + engine::ToText(parameters.size()));
    const std::string wanted = Performance::GetParam(parameters, KeyOf(functionality)).value_or("");
    const auto number = engine::TypeOf<LightingType>().ValueNumber(wanted);
    // An unknown name changes no object, and the false result lets the base go on from a device's
    // entry to that of the class.
    if (!number)
    {
        engine::LogWarning("There is no lighting \"" + wanted + "\"", Name());
        return false;
    }
    const auto type = static_cast<LightingType>(*number);
    for (const LightingHelperClass& entry : lightingObjects)
    {
        if (entry.lightingObject != nullptr)
        {
            // With STATIC wanted, STATIC entries go on, and DYNAMIC and NONE entries go off. With
            // NONE wanted all go off, even entries marked NONE, which the comparison alone would
            // switch on.
            entry.lightingObject->SetActive(type != LightingType::NONE &&
                                            entry.lightingType == type);
        }
    }
    // True even if no object has the wanted type: the choice counts as made, and the class's entry
    // is not tried after a device's.
    return true;
}

void ChangeLightingOnTargetPerformance::InitFunctionalityParams(PerformanceFunctionality func)
{
    for (const PerClassLighting& row : perClassParams)
    {
        localParameters.Add(row.devicePerformanceClass,
                            {{KeyOf(func), engine::NameOf(row.lightingType)}});
    }
    for (const PerDeviceLighting& row : perDeviceParams)
    {
        localParameters.Add(row.deviceType, {{KeyOf(func), engine::NameOf(row.lightingType)}});
    }
}
