/*
 * Works out where the program keeps its files, from the environment or else the user's account,
 * and holds one set for the whole process, which `SetCurrent` must fill before `Current` is
 * called.
 */
#include "engine/files/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <optional>
#include <stdexcept>

namespace engine
{
namespace
{

std::string FromEnvironment(const char* name, const std::string& otherwise)
{
    const char* value = std::getenv(name);
    // Unset, empty and relative values all give way to the fallback, so the result does not hang
    // on the working directory.
    return value && value[0] == '/' ? value : otherwise;
}

std::optional<Folders>& CurrentFolders()
{
    static std::optional<Folders> folders;
    return folders;
}

} // namespace

Folders Folders::Standard(const std::string& application, const std::string& data)
{
    // Null when the user has no account entry; "/" then stands in for the home folder.
    const passwd* user = getpwuid(getuid());
    const std::string home = FromEnvironment("HOME", user ? user->pw_dir : "/");
    Folders folders;
    folders.data = data;
    folders.streamingAssets = data + "/streaming";
    folders.persistent =
        FromEnvironment("XDG_DATA_HOME", home + "/.local/share") + "/" + application;
    folders.cache = FromEnvironment("XDG_CACHE_HOME", home + "/.cache") + "/" + application;
    return folders;
}

Folders Folders::Below(const std::string& folder)
{
    return {folder + "/data", folder + "/streaming", folder + "/persistent", folder + "/cache"};
}

const Folders& Folders::Current()
{
    if (!CurrentFolders())
    {
        throw std::logic_error("The program's folders are not set yet");
    }
    return *CurrentFolders();
}

void Folders::SetCurrent(Folders folders)
{
    // References that `Current` gave out earlier show the new folders from here on.
    CurrentFolders() = std::move(folders);
}

} // namespace engine
