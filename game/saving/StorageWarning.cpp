/*
 * Checks on each frame whether the preferences have failed to store, and raises its flag before
 * the popup, so that later frames stay silent.
 */
#include "game/saving/StorageWarning.h"

#include "engine/scene/Preferences.h"
#include "sdk/core/PluginManager.h"

void StorageWarning::OnFrame()
{
    if (!*hasTold && engine::Preferences().HasFailed())
    {
        hasTold = true;
        PluginManager::ShowPopup("Nothing is saved",
                                 "Your progress can't be stored on this device: the disk is full, "
                                 "or the game may not write there.",
                                 "OK");
    }
}
