#include "game/saving/IOUtils.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"

const std::string& IOUtils::DataPath()
{
    static const std::string dataPath = engine::Folders::Current().persistent + directorySeparator;
    return dataPath;
}

void IOUtils::CreateDirectory(const std::string& directory)
{
    engine::CreateFolder(directory);
}

void IOUtils::CreateDirectoryInDataPath(const std::string& directory)
{
    CreateDirectory(DataPath() + directory);
}
