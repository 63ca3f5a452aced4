#pragma once

#include "engine/scene/Find.h"
#include "engine/scene/World.h"

/// Finds the one component of its kind in the loaded scenes, and again once that has died.
///
///     static engine::Ref<AudioManager> Instance() { return SceneSingleton<AudioManager>::Find(); }
template <class T>
class SceneSingleton
{
public:
    static engine::Ref<T> Find()
    {
        if (found == nullptr && engine::World::Exists())
        {
            found = engine::Find<T>();
        }
        return found;
    }

private:
    static inline engine::Ref<T> found;
};
