#pragma once

#include "engine/core/Bytes.h"

#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

namespace Stavix
{

/// The places that files are kept in.
enum class TargetDirectory
{
    Global,             ///< none: paths are used as they are
    DataPath,           ///< what comes with the program
    PersistentDataPath, ///< what the player would miss
    Cache,              ///< what can be made or loaded again
    StreamingAssets     ///< loose files that come with the program, read-only
};

/// Files by place and path. A path that would lead out of its place is refused.
///
/// Where the disk is full, a file is missing or access is denied, the call says so by its result;
/// other errors of the disk are thrown as engine::FileError.
class FileUtility
{
public:
    static std::string GetGlobalPathToFile(std::string_view relativeFilePath,
                                           TargetDirectory targetDirectory);

    static bool FileExists(std::string_view relativePath, TargetDirectory targetDirectory);
    static bool DirectoryExists(std::string_view relativeDirectory,
                                TargetDirectory targetDirectory);

    /// None when there is no such file.
    static std::optional<std::string> ReadTextFile(std::string_view relativePath,
                                                   TargetDirectory targetDirectory);
    static std::optional<engine::Bytes> ReadBinaryFile(std::string_view relativePath,
                                                       TargetDirectory targetDirectory);

    /// Replaces the whole file, and makes its folder when there is none. False when the old file
    /// is still there.
    static bool WriteTextFile(std::string_view relativePath, std::string_view data,
                              TargetDirectory targetDirectory);
    static bool WriteBinaryFile(std::string_view relativePath, engine::ByteView data,
                                TargetDirectory targetDirectory);

    /// The same on another thread, where the callback is then told the result.
    static void WriteBinaryFileAsync(std::string relativePath, engine::Bytes data,
                                     TargetDirectory targetDirectory,
                                     std::function<void(bool isWritten)> callback);
    static void WriteTextFileAsync(std::string relativePath, std::string_view data,
                                   TargetDirectory targetDirectory,
                                   std::function<void(bool isWritten)> callback)
    {
        WriteBinaryFileAsync(std::move(relativePath), engine::Bytes(data.begin(), data.end()),
                             targetDirectory, std::move(callback));
    }

    /// What is absent counts as deleted.
    static bool DeleteFile(std::string_view relativePath, TargetDirectory targetDirectory);
    static bool DeleteDirectory(std::string_view relativePath, TargetDirectory targetDirectory);

    /// False when there is no such file, or when something stands at the new place.
    static bool MoveFile(std::string_view oldRelativePath, std::string_view newRelativePath,
                         TargetDirectory targetDirectory);

    static bool CreateDirectory(std::string_view relativePath, TargetDirectory targetDirectory);

    /// Joins the parts that are not empty with one "/" between them.
    static std::string CombinePath(std::initializer_list<std::string_view> paths);

    /// "/data/x" as the address "file:///data/x"; an address stays as it is.
    static std::string FixPathFileProtocol(std::string_view filePath);
};

} // namespace Stavix
