/*
 * Builds paths below the engine's persistent folder, asked for anew at each call, and creates
 * folders there or elsewhere.
 */
#include "game/saving/IOUtils.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"

std::string IOUtils::DataPath()
{
    return engine::Folders::Current().persistent + directorySeparator;
}

void IOUtils::CreateDirectory(const std::string& directory)
{
    engine::CreateFolder(directory);
}

void IOUtils::CreateDirectoryInDataPath(const std::string& directory)
{
    CreateDirectory(DataPath() + directory);
}
