#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Value.h"
#include "game/level/VehicleType.h"

#include <string>

/// Keys of the parameters that a level file may set for the whole level.
enum class LevelSettingsParameters : std::int32_t
{
    DefaultTimeLimit = 0 ///< float, s
};
void Describe(engine::TypeBuilder<LevelSettingsParameters>& type);

namespace VorurazIvoz::Levels
{

/// What a level file says of the level itself.
struct LevelSettings
{
    std::string LevelName;
    float TargetTime = 0.0f; ///< s; below 0 the time is unlimited
    int StepNumber = 0;
    bool IsStep = false;
    ::VehicleType VehicleType = static_cast<::VehicleType>(0); ///< the level was made for
    engine::Dictionary<engine::Value, engine::Value> LevelParameters;
    engine::Dictionary<int, std::string> LevelSteps; ///< the level files of the steps, by number

    static void Describe(engine::TypeBuilder<LevelSettings>& type);
};

} // namespace VorurazIvoz::Levels
