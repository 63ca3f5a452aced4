/*
 * Holds the base class's OnCreate back until InitializedEvent is raised, then sets the frame rate
 * target and lets the base class start. The rows filled in on the object are turned into
 * localParameters, by device class and by single device. HookBehaviour overrides no OnCreate, so
 * it starts at the base class's own time, and has rows for devices alone.
 */
#include "game/performance/ChangeQualitySettings.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/QualitySettings.h"
#include "game/startup/ApplicationInitialization.h"

void ChangeQualitySettings::QualityClassChange::Describe(
    engine::TypeBuilder<QualityClassChange>& type)
{
    type.Field("devicePerformance", &QualityClassChange::devicePerformance)
        .Field("qualitySettingName", &QualityClassChange::qualitySettingName);
}

void ChangeQualitySettings::Describe(engine::TypeBuilder<ChangeQualitySettings>& type)
{
    type.Base<QualityLevelSwitch>()
        .Field("qualityClass", &ChangeQualitySettings::qualityClass)
        .Field("qualityDevices", &ChangeQualitySettings::qualityDevices);
}

void ChangeQualitySettings::OnCreate()
{
    ApplicationInitialization::InitializedEvent.Add(this, &ChangeQualitySettings::InitQuality);
}

void ChangeQualitySettings::InitQuality()
{
    // Leaves the event first, so that raising it again can't run the base class's OnCreate a
    // second time.
    ApplicationInitialization::InitializedEvent.Remove(this, &ChangeQualitySettings::InitQuality);
    functionality = PerformanceFunctionality::QUALITY_SETTINGS;
    engine::QualitySettings::frameRateTarget = 60;
    QualityLevelSwitch::OnCreate();
}

void ChangeQualitySettings::InitFunctionalityParams(PerformanceFunctionality)
{
    for (const QualityClassChange& row : qualityClass)
    {
        // A row of Slow and "Low" is filed under Slow as qualityParamName = "Low".
        localParameters.Add(row.devicePerformance, {{qualityParamName, row.qualitySettingName}});
    }
    AddDevices(qualityDevices);
}

namespace VorurazIvoz::HUDScaler
{

void HookBehaviour::Describe(engine::TypeBuilder<HookBehaviour>& type)
{
    type.Base<QualityLevelSwitch>().Field("DevicesClass", &HookBehaviour::DevicesClass);
}

void HookBehaviour::InitFunctionalityParams(PerformanceFunctionality)
{
    AddDevices(DevicesClass);
}

} // namespace VorurazIvoz::HUDScaler
