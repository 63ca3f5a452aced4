#pragma once

#include "engine/core/Colour.h"
#include "game/level/LevelElement.h"

#include <cstdint>
#include <string>

namespace engine
{
class Light;
class Material;
} // namespace engine

enum class DayTime : std::int32_t
{
    day = 0,
    afternoon = 1,
    night = 2
};
void Describe(engine::TypeBuilder<DayTime>& type);

/// How the light is at one time of day.
class TimeProperties final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TimeProperties>& type);

    std::string timeName;
    engine::Colour grad1;  ///< light from above
    engine::Colour grad2;  ///< from the sides
    engine::Colour grad3;  ///< from below
    engine::Colour fogCol; ///< tints the sky
    engine::Colour lightColor;
    engine::Ref<engine::Material> skybox;
    float skyboxExposure = 1.0f;
};

/// Lets a level choose its time of day.
class ChangeDayTime final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<ChangeDayTime>& type);

    DayTime GetTimeToSet() const { return timeSet; }

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    DayTime timeSet = DayTime::day;
};

/// Lights a scenery by the time of day: the level's, or that where the player is.
class RealTimeManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RealTimeManager>& type);

    static inline engine::Ref<RealTimeManager> instance;

    void SetPropertiesBasedOnEnum(DayTime time);
    void SetProperties(const TimeProperties& properties);

    /// What time of day an hour belongs to, 0..23.
    static DayTime TimeAt(int hour);

    /// How dark it is: 0 by day and in the evening, 1 at night.
    static float Darkness();

    void OnCreate() override { instance = this; }
    void OnFirstFrame() override;

private:
    void HandleLevelLoaded();

    engine::Ref<TimeProperties> Day;
    engine::Ref<TimeProperties> Afternoon;
    engine::Ref<TimeProperties> Night;
    engine::Ref<engine::Light> directionalLight; ///< the first one of the scenes when none is set
};
