#pragma once

#include "engine/core/DateTime.h"
#include "framework/utility/FileUtility.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Stavix::Assets
{

/// What the cache knows of a file, kept as JSON beside it.
struct AssetMetadata
{
    static void Describe(engine::TypeBuilder<AssetMetadata>& type);

    std::uint32_t fileVersion = 0;
    std::string mimeType;
    std::string fileExtension; ///< with its dot; empty when the file has none
};

/// Downloaded files with their versions, among what the player would miss.
///
/// A file goes by a path without extension: the entry "a/b" is "a/b.meta" and the file "a/b" with
/// the extension that stands in there. A file is always replaced before its description, so that a
/// sudden end can leave a newer file than described, never an older one.
class Cache
{
public:
    static constexpr TargetDirectory directory = TargetDirectory::PersistentDataPath;

    static bool ContainsFile(std::string_view path);

    /// Whether the file is there in the version that is asked for, or a later one.
    static bool IsCachedVersionUpToDate(std::string_view path, std::uint32_t requiredVersion);

    /// Where the file itself is; the path as it is when there is no entry.
    static std::string GetStoredFilePath(std::string_view path);

    /// Null when there is none that can be read.
    static std::shared_ptr<AssetMetadata> LoadFileMeta(std::string_view path);

    /// Takes a file into the cache, in place of the one that is there.
    /// @param source another file on the same disk, which moves
    /// @return false when the disk did not take it: then what is there can still be used
    static bool StoreFile(const std::string& source, std::string_view path,
                          const AssetMetadata& metadata);

    /// Moves an entry to another path, in place of the one that is there. Nothing happens without
    /// an entry.
    static void MoveFile(std::string_view oldPath, std::string_view newPath);

    /// @param deleteEmptyParentDirectories whether folders go that have become empty
    static void DeleteFile(std::string_view path, bool deleteEmptyParentDirectories);

    /// Deletes a file that never became an entry, and folders that have become empty.
    static void DiscardFile(std::string_view file);

    /// The paths of all entries below a folder.
    static std::vector<std::string> GetFilesInDirectory(std::string_view path);

    /// Deletes all files below a folder that belong to no entry: what a download or a sudden end
    /// has left. Not while anything is being downloaded.
    static void DeleteStrays(std::string_view path);

    /// In UTC.
    static engine::DateTime GetLastAccessTimeToFile(std::string_view path);
    static void MarkAccessed(std::string_view path);

private:
    static void RemoveEmptyParentDirectories(std::string path);
};

} // namespace Stavix::Assets
