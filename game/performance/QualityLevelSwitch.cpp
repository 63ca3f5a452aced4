/*
 * Sets the engine's quality level from a name in the parameters, and turns rows of devices into
 * such parameters. Both sides use the key in qualityParamName.
 */
#include "game/performance/QualityLevelSwitch.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/QualitySettings.h"

void QualityDeviceChange::Describe(engine::TypeBuilder<QualityDeviceChange>& type)
{
    type.Field("deviceType", &QualityDeviceChange::deviceType)
        .Field("qualitySettingName", &QualityDeviceChange::qualitySettingName);
}

void QualityLevelSwitch::Describe(engine::TypeBuilder<QualityLevelSwitch>& type)
{
    type.Base<ChangeParametersOnTargetPerformanceBaseClass>().Field(
        "qualityParamName", &QualityLevelSwitch::qualityParamName);
}

bool QualityLevelSwitch::SetParameters(const Parameters& parameters)
{
    const std::optional<std::string> level = Performance::GetParam(parameters, qualityParamName);
    // Only a missing key gives false.
    if (!level)
    {
        return false;
    }
    if (engine::QualitySettings::SetLevel(*level))
    {
        engine::LogInfo("[ VOSK ] >>> : Setting Quality to: " + *level);
    }
    else
    {
        engine::LogWarning("There is no quality level \"" + *level + "\"");
    }
    return true;
}

void QualityLevelSwitch::AddDevices(const std::vector<QualityDeviceChange>& devices)
{
    for (const QualityDeviceChange& row : devices)
    {
        // With the key "quality", a row naming "Good" becomes {"quality": "Good"}. The key is
        // copied now, so qualityParamName must have its final value before this call;
        // SetParameters wouldn't find rows stored under an older key.
        localParameters.Add(row.deviceType, {{qualityParamName, row.qualitySettingName}});
    }
}
