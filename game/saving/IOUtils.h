#pragma once

#include <string>

/// Where the game keeps its files.
class IOUtils
{
public:
    static constexpr const char* directorySeparator = "/";

    /// The folder of what the player would miss; ends in "/".
    static std::string DataPath();

    static void CreateDirectory(const std::string& directory);
    static void CreateDirectoryInDataPath(const std::string& directory);

    /// Paths need no mending on this platform.
    static std::string FixPaths(std::string directory) { return directory; }
};
