#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/DateTime.h"

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// Files as wholes. Paths are texts with "/" between folders.
namespace engine
{

/// A file or folder that could not be read or written; the message names it and the reason.
struct FileError : std::runtime_error
{
    enum class Reason
    {
        Missing,
        AccessDenied,
        DiskFull,
        Outside, ///< the path leads out of the folder that it belongs to
        Other,
    };

    FileError(Reason reason, const std::string& message);

    Reason reason;
};

bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);

Bytes ReadFile(const std::string& path);
std::string ReadTextFile(const std::string& path);

/// Replaces the whole file, and makes its folder when there is none. After a crash the file is
/// either the old or the new one.
void WriteFile(const std::string& path, ByteView bytes);
void WriteFile(const std::string& path, std::string_view text);

/// Makes the folder and those above it; one that exists is fine.
void CreateFolder(const std::string& path);

/// Names of the files, or folders, directly in a folder, in alphabetical order.
std::vector<std::string> ListFiles(const std::string& folder);
std::vector<std::string> ListFolders(const std::string& folder);

/// Deletes a file, or a folder with all that is in it; what is absent is fine. A link goes itself,
/// never what it leads to.
void Delete(const std::string& path);

/// Fails when something stands at the new place.
void MoveFile(const std::string& from, const std::string& to);

/// Moves a file into the place of another, which goes; both are on the same disk. After a crash the
/// place holds either of them whole.
void ReplaceFile(const std::string& from, const std::string& to);

/// When the file was last read or marked as used, in UTC.
DateTime LastUse(const std::string& path);
void MarkUsed(const std::string& path);

/// The path of `relative` in `folder`; throws when it would lead out of the folder, be it by "..",
/// by an absolute path or through a link.
std::string PathInside(const std::string& folder, std::string_view relative);

/// For tests of full disks and sudden ends: asked before each step that changes the disk, on the
/// thread that does it. A number other than 0 makes the step fail with that system error.
void SetDiskFault(std::function<int()> fault);

} // namespace engine
