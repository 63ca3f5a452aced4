/*
 * Registers the members of the level settings and the parameter key under fixed names. Each name
 * is a string of its own, so renaming a member in the code leaves the described name as it was.
 */
#include "game/level/LevelSettings.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<LevelSettingsParameters>& type)
{
    type.Value("DefaultTimeLimit", LevelSettingsParameters::DefaultTimeLimit);
}

namespace VorurazIvoz::Levels
{

void LevelSettings::Describe(engine::TypeBuilder<LevelSettings>& type)
{
    type.Property("LevelName", &LevelSettings::LevelName)
        .Property("TargetTime", &LevelSettings::TargetTime)
        .Property("StepNumber", &LevelSettings::StepNumber)
        .Property("IsStep", &LevelSettings::IsStep)
        .Property("VehicleType", &LevelSettings::VehicleType)
        .Property("LevelParameters", &LevelSettings::LevelParameters)
        .Property("LevelSteps", &LevelSettings::LevelSteps);
}

} // namespace VorurazIvoz::Levels
