#pragma once

#include "game/level/GameDifficulty.h"
#include "game/level/LevelSettings.h"

#include <memory>

/// Gives easier difficulties more time.
class LevelSettingsModifierManager
{
public:
    static LevelSettingsModifierManager& Instance();

    /// A copy of a level's settings with its target time scaled; the original stays as it is.
    std::shared_ptr<VorurazIvoz::Levels::LevelSettings> ModifySettings(
        const VorurazIvoz::Levels::LevelSettings& settings, GameDifficulty mode);

private:
    float MultiplierOf(GameDifficulty mode) const;

    float kidsTimeMultiplier = 2.0f;
    float funTimeMultiplier = 1.25f;
    float babyTimeMultiplier = -4.0f; ///< turns a limit into unlimited time
    float modeTimeMultiplier = 0.0f;  ///< of the difficulty handled last
};
