#pragma once

#include "engine/files/PreferenceStore.h"
#include "engine/scene/World.h"

namespace engine
{

/// The running world's preferences.
inline PreferenceStore& Preferences()
{
    return *World::Current().Outside().preferences;
}

} // namespace engine
