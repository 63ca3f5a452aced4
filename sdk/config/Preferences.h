/*
 * Shortens the way to the current world's preference store, looked up afresh at each call.
 */
#pragma once

#include "engine/files/PreferenceStore.h"
#include "engine/scene/World.h"

/// The running world's preferences.
inline engine::PreferenceStore& Preferences()
{
    return *engine::World::Current().Outside().preferences;
}
