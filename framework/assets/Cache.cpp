#include "framework/assets/Cache.h"

#include "engine/files/Files.h"
#include "framework/json/Json.h"
#include "framework/log/Log.h"
#include "framework/utility/FileUtility.h"

#include <set>

namespace Stavix::Assets
{
namespace
{

constexpr std::string_view metaExtension = ".meta";

std::string MetaPathOf(std::string_view path)
{
    return std::string(path) + std::string(metaExtension);
}

std::vector<std::string> AllFilesBelow(const std::string& path)
{
    std::vector<std::string> files;
    const std::string folder = FileUtility::GetGlobalPathToFile(path, Cache::directory);
    for (const std::string& name : engine::ListFiles(folder))
    {
        files.push_back(FileUtility::CombinePath({path, name}));
    }
    for (const std::string& name : engine::ListFolders(folder))
    {
        const std::vector<std::string> below =
            AllFilesBelow(FileUtility::CombinePath({path, name}));
        files.insert(files.end(), below.begin(), below.end());
    }
    return files;
}

/// Whether the file is gone. The next start tries again.
bool TryDelete(const std::string& path)
{
    try
    {
        return FileUtility::DeleteFile(path, Cache::directory);
    }
    catch (const engine::FileError&)
    {
        Log::WarningFormat("Error while deleting file '{0}', because of I/O Exception.", path);
        return false;
    }
}

/// Whether the disk took the whole file; else the old one is still there.
bool TryWrite(const std::string& path, engine::ByteView content)
{
    try
    {
        return FileUtility::WriteBinaryFile(path, content, Cache::directory);
    }
    catch (const engine::FileError& error)
    {
        Log::Error(error.what());
        return false;
    }
}

/// Whether the file has moved, in place of the one that is there. However large it is, this takes
/// no time.
bool TryMove(const std::string& source, const std::string& path)
{
    try
    {
        engine::ReplaceFile(FileUtility::GetGlobalPathToFile(source, Cache::directory),
                            FileUtility::GetGlobalPathToFile(path, Cache::directory));
        return true;
    }
    catch (const engine::FileError& error)
    {
        Log::Error(error.what());
        return false;
    }
}

} // namespace

void AssetMetadata::Describe(engine::TypeBuilder<AssetMetadata>& type)
{
    type.Field("fileVersion", &AssetMetadata::fileVersion)
        .Field("mimeType", &AssetMetadata::mimeType)
        .Field("fileExtension", &AssetMetadata::fileExtension);
}

bool Cache::ContainsFile(std::string_view path)
{
    return FileUtility::FileExists(MetaPathOf(path), directory) &&
           FileUtility::FileExists(GetStoredFilePath(path), directory);
}

bool Cache::IsCachedVersionUpToDate(std::string_view path, std::uint32_t requiredVersion)
{
    if (!ContainsFile(path))
    {
        return false;
    }
    const std::shared_ptr<AssetMetadata> metadata = LoadFileMeta(path);
    if (metadata == nullptr)
    {
        Log::WarningFormat("Checking version of file {0}, but it does not exist!", path);
        return false;
    }
    if (metadata->fileVersion > requiredVersion)
    {
        Log::WarningFormat("Cached resource '{0}' version is higher than required. It can cause "
                           "unexpected error in future updates.",
                           path);
    }
    return metadata->fileVersion >= requiredVersion;
}

std::string Cache::GetStoredFilePath(std::string_view path)
{
    const std::shared_ptr<AssetMetadata> metadata = LoadFileMeta(path);
    return std::string(path) + (metadata != nullptr ? metadata->fileExtension : "");
}

std::shared_ptr<AssetMetadata> Cache::LoadFileMeta(std::string_view path)
{
    const std::optional<std::string> text = FileUtility::ReadTextFile(MetaPathOf(path), directory);
    if (!text || text->empty())
    {
        return nullptr;
    }
    try
    {
        return Json::DeserializeFromString<AssetMetadata>(*text);
    }
    catch (const InvalidJsonFormatException& error)
    {
        Log::Warning(error.what());
        return nullptr;
    }
}

bool Cache::StoreFile(const std::string& source, std::string_view path,
                      const AssetMetadata& metadata)
{
    const std::string oldFile = GetStoredFilePath(path);
    const std::string newFile = std::string(path) + metadata.fileExtension;
    if (!TryMove(source, newFile))
    {
        return false;
    }
    if (!TryWrite(MetaPathOf(path), engine::AsBytes(Json::SerializeToString(metadata))))
    {
        if (oldFile != newFile || !ContainsFile(path))
        {
            TryMove(newFile, source); // nobody would find it there
        }
        return false;
    }
    if (oldFile != newFile)
    {
        TryDelete(oldFile);
    }
    return true;
}

void Cache::MoveFile(std::string_view oldPath, std::string_view newPath)
{
    const std::shared_ptr<AssetMetadata> metadata = LoadFileMeta(oldPath);
    if (oldPath != newPath && metadata != nullptr && ContainsFile(oldPath) &&
        StoreFile(GetStoredFilePath(oldPath), newPath, *metadata))
    {
        TryDelete(MetaPathOf(oldPath));
    }
}

void Cache::DeleteFile(std::string_view path, bool deleteEmptyParentDirectories)
{
    // The file first: without its description nobody would find it again.
    if (TryDelete(GetStoredFilePath(path)))
    {
        TryDelete(MetaPathOf(path));
    }
    if (deleteEmptyParentDirectories)
    {
        RemoveEmptyParentDirectories(std::string(path));
    }
}

void Cache::DiscardFile(std::string_view file)
{
    TryDelete(std::string(file));
    RemoveEmptyParentDirectories(std::string(file));
}

void Cache::RemoveEmptyParentDirectories(std::string path)
{
    for (std::size_t end = path.rfind('/'); end != path.npos; end = path.rfind('/'))
    {
        path.resize(end);
        if (!FileUtility::DirectoryExists(path, directory))
        {
            continue;
        }
        const std::string folder = FileUtility::GetGlobalPathToFile(path, directory);
        if (!engine::ListFiles(folder).empty() || !engine::ListFolders(folder).empty() ||
            !FileUtility::DeleteDirectory(path, directory))
        {
            return;
        }
    }
}

std::vector<std::string> Cache::GetFilesInDirectory(std::string_view path)
{
    std::vector<std::string> entries;
    if (FileUtility::DirectoryExists(path, directory))
    {
        for (const std::string& file : AllFilesBelow(std::string(path)))
        {
            if (file.ends_with(metaExtension))
            {
                entries.push_back(file.substr(0, file.size() - metaExtension.size()));
            }
        }
    }
    return entries;
}

void Cache::DeleteStrays(std::string_view path)
{
    if (!FileUtility::DirectoryExists(path, directory))
    {
        return;
    }
    std::set<std::string> known;
    for (const std::string& entry : GetFilesInDirectory(path))
    {
        known.insert({MetaPathOf(entry), GetStoredFilePath(entry)});
    }
    for (const std::string& file : AllFilesBelow(std::string(path)))
    {
        if (!known.contains(file))
        {
            DiscardFile(file);
        }
    }
}

engine::DateTime Cache::GetLastAccessTimeToFile(std::string_view path)
{
    return engine::LastUse(FileUtility::GetGlobalPathToFile(GetStoredFilePath(path), directory));
}

void Cache::MarkAccessed(std::string_view path)
{
    try
    {
        engine::MarkUsed(FileUtility::GetGlobalPathToFile(GetStoredFilePath(path), directory));
    }
    catch (const engine::FileError& error)
    {
        Log::Warning(error.what());
    }
}

} // namespace Stavix::Assets
