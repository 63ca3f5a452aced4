#pragma once

#include <string>

namespace engine
{

/// Keeps a folder for this process as long as it lives, however the process ends.
class FolderLock
{
public:
    /// Throws when another process has the folder. Where folders cannot be kept, nobody is held up.
    explicit FolderLock(const std::string& folder);
    ~FolderLock();

    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int file = -1;
};

} // namespace engine
