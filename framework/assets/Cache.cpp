#include "framework/assets/Cache.h"

#include "engine/files/Files.h"
#include "framework/json/Json.h"
#include "framework/log/Log.h"
#include "framework/utility/FileUtility.h"

namespace Stavix::Assets
{
namespace
{

constexpr TargetDirectory directory = TargetDirectory::PersistentDataPath;
constexpr std::string_view metaExtension = ".meta";

std::string MetaPathOf(std::string_view path)
{
    return std::string(path) + std::string(metaExtension);
}

void CollectFiles(const std::string& path, std::vector<std::string>& files)
{
    const std::string folder = FileUtility::GetGlobalPathToFile(path, directory);
    for (const std::string& name : engine::ListFiles(folder))
    {
        if (name.ends_with(metaExtension))
        {
            const std::string entry = name.substr(0, name.size() - metaExtension.size());
            files.push_back(FileUtility::CombinePath({path, entry}));
        }
    }
    for (const std::string& name : engine::ListFolders(folder))
    {
        CollectFiles(FileUtility::CombinePath({path, name}), files);
    }
}

/// Whether the file is gone. The next start tries again.
bool TryDelete(const std::string& path)
{
    try
    {
        return FileUtility::DeleteFile(path, directory);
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
        return FileUtility::WriteBinaryFile(path, content, directory);
    }
    catch (const engine::FileError& error)
    {
        Log::Error(error.what());
        return false;
    }
}

bool Replace(std::string_view source, const std::string& path)
{
    const std::optional<engine::Bytes> content = FileUtility::ReadBinaryFile(source, directory);
    return content && TryWrite(path, *content);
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

bool Cache::StoreFile(std::string_view source, std::string_view path, const AssetMetadata& metadata)
{
    const std::string oldFile = GetStoredFilePath(path);
    const std::string newFile = std::string(path) + metadata.fileExtension;
    if (Replace(source, newFile) &&
        TryWrite(MetaPathOf(path), engine::AsBytes(Json::SerializeToString(metadata))))
    {
        TryDelete(std::string(source));
        if (oldFile != newFile)
        {
            TryDelete(oldFile);
        }
        return true;
    }
    if (oldFile != newFile || !ContainsFile(path))
    {
        TryDelete(newFile); // nobody would find it again
    }
    return false;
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
    std::vector<std::string> files;
    if (FileUtility::DirectoryExists(path, directory))
    {
        CollectFiles(std::string(path), files);
    }
    return files;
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
