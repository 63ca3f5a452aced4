/*
 * Holds an exclusive `flock` on the folder through an open descriptor, which the system closes,
 * and so unlocks, when the process ends.
 */
#include "engine/files/FolderLock.h"

#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>

namespace engine
{

FolderLock::FolderLock(const std::string& folder)
{
    try
    {
        CreateFolder(folder);
    }
    catch (const FileError&)
    {
        return; // whoever stores something there will say so
    }
    file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Only EWOULDBLOCK means that the lock is held elsewhere; after other failures the program
    // goes on without one.
    if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
    {
        // No destructor runs when a constructor throws.
        close(file);
        throw std::runtime_error("The game runs already: two at once would overwrite each other's "
                                 "progress in " +
                                 folder);
    }
}

FolderLock::~FolderLock()
{
    if (file >= 0)
    {
        close(file);
    }
}

} // namespace engine
