#pragma once

#include "engine/core/Component.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// The ears of the world. They are where the main camera is, or where this component is, if one is
/// switched on. What is set here holds for everything that is heard.
class AudioListener final : public Component
{
public:
    /// 0 to 1; what is set is kept within that.
    static float Volume();
    static void SetVolume(float volume);

    /// While it is paused, sounds stand still, except for sources that ignore it.
    static bool IsPaused();
    static void SetPaused(bool paused);

    /// Seconds that have passed without a pause, on the clock on the wall.
    static double UnpausedTime();

    static void Describe(TypeBuilder<AudioListener>& type);
};

} // namespace engine
