/*
 * Dresses the level for a time of day: ambient light, sky and sun are set from one of three
 * TimeProperties. A ChangeDayTime element in the level decides which; without one the device's
 * clock does, except in a sub-step, which keeps what is set. The choice is made when the vehicle
 * is loaded, when the level is loaded and at a restart, and it overwrites the former values.
 * Darkness reads the result back from the sky material, so it reflects the time that was set last.
 */
#include "game/level/RealTimeManager.h"

#include "engine/core/DateTime.h"
#include "engine/core/Maths.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Find.h"
#include "game/level/GameManager.h"
#include "game/mission/weather/Mist.h"
#include "game/performance/DevicePerformance.h"

using VorurazIvoz::Gameplay::GameManager;

void Describe(engine::TypeBuilder<DayTime>& type)
{
    type.Value("day", DayTime::day)
        .Value("afternoon", DayTime::afternoon)
        .Value("night", DayTime::night);
}

void TimeProperties::Describe(engine::TypeBuilder<TimeProperties>& type)
{
    type.Field("timeName", &TimeProperties::timeName)
        .Field("grad1", &TimeProperties::grad1)
        .Field("grad2", &TimeProperties::grad2)
        .Field("grad3", &TimeProperties::grad3)
        .Field("fogCol", &TimeProperties::fogCol)
        .Field("lightColor", &TimeProperties::lightColor)
        .Field("skybox", &TimeProperties::skybox)
        .Field("skyboxExposure", &TimeProperties::skyboxExposure);
}

void ChangeDayTime::Describe(engine::TypeBuilder<ChangeDayTime>& type)
{
    type.Base<LevelElement>().Field("timeSet", &ChangeDayTime::timeSet);
}

void ChangeDayTime::ElementParametersSaving()
{
    // Stored as a plain number, so changing the values of DayTime's enumerators would change what
    // stored levels mean.
    elementParameters->Set("timeSet", static_cast<int>(timeSet));
}

void ChangeDayTime::ElementParametersLoaded()
{
    // Throws when the number is missing or isn't an int. The cast checks no range; for a number
    // that names no DayTime, SetPropertiesBasedOnEnum sets nothing.
    timeSet = static_cast<DayTime>(Parameter<int>("timeSet"));
}

void RealTimeManager::Describe(engine::TypeBuilder<RealTimeManager>& type)
{
    type.Field("Day", &RealTimeManager::Day)
        .Field("Afternoon", &RealTimeManager::Afternoon)
        .Field("Night", &RealTimeManager::Night)
        .Field("directionalLight", &RealTimeManager::directionalLight);
}

void RealTimeManager::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this,
                                 &RealTimeManager::HandleLevelLoaded); // before anybody speaks
        level->LevelLoaded.Add(this, &RealTimeManager::HandleLevelLoaded);
        level->GameRestart.Add(this, &RealTimeManager::HandleLevelLoaded);
    }
}

void RealTimeManager::HandleLevelLoaded()
{
    if (directionalLight == nullptr)
    {
        directionalLight = engine::Find<engine::Light>();
    }
    if (const engine::Ref<ChangeDayTime> chosen = engine::Find<ChangeDayTime>())
    {
        SetPropertiesBasedOnEnum(chosen->GetTimeToSet());
    }
    else if (!GameManager::Instance()->CurrentLevelIsSubStep())
    {
        SetPropertiesBasedOnEnum(TimeAt(engine::DateTime::Now().Hour()));
    }
}

// The afternoon's range includes the day, which has already been returned by then: hours 7 to 14
// are day, 3 to 6 and 15 to 18 afternoon, and 19 to 2 night.
DayTime RealTimeManager::TimeAt(int hour)
{
    if (hour >= 7 && hour < 15)
    {
        return DayTime::day;
    }
    return hour >= 3 && hour < 19 ? DayTime::afternoon : DayTime::night;
}

float RealTimeManager::Darkness()
{
    constexpr float darkest = 0.31f; // of the sky
    constexpr float brightest = 0.8f;
    const engine::Ref<engine::Material> sky = engine::RenderSettings::Current().skybox;
    const engine::Colour colour =
        sky != nullptr ? sky->Colour("_Tint") * sky->Float("_Exposure") : engine::Colour::White();
    // Tint times exposure, averaged over red, green and blue, is the brightness: 0.31 gives 1, 0.8
    // gives 0, and 0.555, halfway between, gives 0.5.
    return 1.0f - engine::InverseLerp(darkest, brightest, (colour.r + colour.g + colour.b) / 3.0f);
}

void RealTimeManager::SetPropertiesBasedOnEnum(DayTime time)
{
    const engine::Ref<TimeProperties> properties = time == DayTime::day         ? Day
                                                   : time == DayTime::afternoon ? Afternoon
                                                   : time == DayTime::night
                                                       ? Night
                                                       : engine::Ref<TimeProperties>();
    // A time whose properties the scene left empty changes nothing.
    if (properties != nullptr)
    {
        SetProperties(*properties);
    }
}

void RealTimeManager::SetProperties(const TimeProperties& properties)
{
    using Performance::DevicePerformance;
    using Performance::DevicePerformanceClass;
    // On slow devices more light comes from all around, and so much less from the sun that sand and
    // snow don't turn white.
    const bool isSlow =
        DevicePerformance::Instance().ClassSlowerEqual(DevicePerformanceClass::Medium_Slow);
    const float factor = isSlow ? 1.3f : 1.0f;
    const float sunFactor = isSlow ? 0.75f : 1.0f;
    engine::RenderSettings& settings = engine::RenderSettings::Current();
    const engine::Ref<Mist> mist = engine::Find<Mist>();
    // Colours pass through the mist, if the scene has one, before a factor is applied.
    const auto below = [&mist](const engine::Colour& light) {
        return mist != nullptr ? mist->Through(light) : light;
    };
    // Computed from the properties and not from the current settings, so repeated calls don't add
    // up. Without mist, on a slow device a component of 0.5 becomes 0.65 here, while the sun's 0.8
    // becomes 0.6.
    settings.ambientSky = below(properties.grad1) * factor;
    settings.ambientEquator = below(properties.grad2) * factor;
    settings.ambientGround = below(properties.grad3) * factor;
    settings.skybox = properties.skybox;
    if (settings.skybox != nullptr)
    {
        settings.skybox->SetFloat("_Exposure", properties.skyboxExposure);
        settings.skybox->SetColour("_Tint", below(properties.fogCol));
    }
    if (directionalLight != nullptr)
    {
        directionalLight->colour = below(properties.lightColor) * sunFactor;
    }
}
