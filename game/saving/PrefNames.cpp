/*
 * Tells the engine's type description the name of each PrefNames value, spelled like its
 * enumerator.
 */
#include "game/saving/PrefNames.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<PrefNames>& type)
{
    // This list is kept by hand: a value added to the enum needs its line here, or the description
    // lacks it. As the names are also the keys, a changed spelling no longer finds what was stored
    // under the old one.
    type.Value("Default", PrefNames::Default)
        .Value("CameraPosition", PrefNames::CameraPosition)
        .Value("GridSize", PrefNames::GridSize)
        .Value("SteeringSensitivity", PrefNames::SteeringSensitivity)
        .Value("LevelName", PrefNames::LevelName)
        .Value("Sound", PrefNames::Sound)
        .Value("Music", PrefNames::Music)
        .Value("CameraYaw", PrefNames::CameraYaw)
        .Value("CameraPitch", PrefNames::CameraPitch)
        .Value("CameraHeight", PrefNames::CameraHeight)
        .Value("CameraDistance", PrefNames::CameraDistance)
        .Value("LastCarSettingsName", PrefNames::LastCarSettingsName)
        .Value("AllLevelUnlockedThisVersion", PrefNames::AllLevelUnlockedThisVersion)
        .Value("AlwaysSkipVideoAdQuestion", PrefNames::AlwaysSkipVideoAdQuestion)
        .Value("LastRateMeDate", PrefNames::LastRateMeDate);
}
