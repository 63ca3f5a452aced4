#pragma once

#include "engine/files/Resources.h"
#include "engine/physics/LayerSettings.h"
#include "tests/support/BuiltContent.h"

/// Gives a test all that the game ships with: resources, and the layers with their names.
inline void UseGameContent()
{
    engine::Resources::SetFolders({BuiltContentFolder(), RepositoryFolder() + "/content"});
    engine::LoadLayerSettings();
}
