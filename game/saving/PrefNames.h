#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// Preferences that are fractions or texts. The names are the keys.
enum class PrefNames : std::int32_t
{
    Default = 0,
    CameraPosition = 1,
    GridSize = 2,
    SteeringSensitivity = 3,
    LevelName = 4,
    Sound = 5,
    Music = 6,
    CameraYaw = 7,
    CameraPitch = 8,
    CameraHeight = 9,
    CameraDistance = 10,
    LastCarSettingsName = 11,
    AllLevelUnlockedThisVersion = 12,
    AlwaysSkipVideoAdQuestion = 13,
    LastRateMeDate = 14
};

void Describe(engine::TypeBuilder<PrefNames>& type);
