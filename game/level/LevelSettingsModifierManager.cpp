/*
 * Derives the settings a level is played with from its own settings and the difficulty: a
 * multiplier scales the target time, and the result goes into a new object.
 */
#include "game/level/LevelSettingsModifierManager.h"

#include "engine/core/OnePerWorld.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"

#include <cmath>

using VorurazIvoz::Levels::LevelSettings;

LevelSettingsModifierManager& LevelSettingsModifierManager::Instance()
{
    return engine::OnePerWorld([] { return new LevelSettingsModifierManager; });
}

float LevelSettingsModifierManager::MultiplierOf(GameDifficulty mode) const
{
    switch (mode)
    {
    case GameDifficulty::Normal:
        return 1.0f;
    case GameDifficulty::Kids:
        return kidsTimeMultiplier;
    case GameDifficulty::Fun:
        return funTimeMultiplier;
    case GameDifficulty::Baby:
        return babyTimeMultiplier;
    }
    // Reached only by a value without a case above. It gets the multiplier of the previous call,
    // or 0 before the first.
    return modeTimeMultiplier;
}

std::shared_ptr<LevelSettings> LevelSettingsModifierManager::ModifySettings(
    const LevelSettings& settings, GameDifficulty mode)
{
    modeTimeMultiplier = MultiplierOf(mode);
    const float scaled = settings.TargetTime * modeTimeMultiplier;
    const float increase = 1.0f + PluginManagerUtil::GetRemoteParameterFloat(
                                      RemoteParamName::MORE_TIME_IAP_INCREASE, 0.5f);

    auto modified = std::make_shared<LevelSettings>();
    modified->LevelName = settings.LevelName;
    modified->LevelParameters = settings.LevelParameters;
    modified->LevelSteps = settings.LevelSteps;
    // Under its name as text; the level's own value stands under the enumeration value itself.
    modified->LevelParameters.Set("DefaultTimeLimit", std::abs(std::ceil(scaled)));
    // The sign survives, so a negative multiplier gives a time below 0, which means unlimited.
    // With an increase of 0.5, 50 s on Fun becomes 62.5, so the limit is 63 and the target 1.5 *
    // 62 = 93.
    modified->TargetTime = std::ceil(increase * std::trunc(scaled));
    return modified;
}
