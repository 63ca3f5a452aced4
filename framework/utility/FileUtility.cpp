/*
 * Reads, writes, moves and deletes files that are named by a place and a relative path.
 * GetGlobalPathToFile turns such a pair into a full path, and the actions on the disk run inside
 * Try, which sorts errors into logged ones and thrown ones. Calls that change something first pass
 * IsReadOnly, which turns down the streaming assets before the disk is touched. The text variants
 * convert their data and go through the binary ones, and the asynchronous write runs the ordinary
 * one on a detached thread.
 */
#include "framework/utility/FileUtility.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "framework/log/Log.h"
#include "framework/utility/ThreadUtility.h"

#include <stdexcept>

namespace Stavix
{
namespace
{

constexpr std::string_view fileProtocol = "file://";

// Global has no folder and ends in the exception, so GetGlobalPathToFile handles it before calling
// this.
const std::string& FolderOf(TargetDirectory targetDirectory)
{
    const engine::Folders& folders = engine::Folders::Current();
    switch (targetDirectory)
    {
    case TargetDirectory::DataPath:
        return folders.data;
    case TargetDirectory::PersistentDataPath:
        return folders.persistent;
    case TargetDirectory::Cache:
        return folders.cache;
    case TargetDirectory::StreamingAssets:
        return folders.streamingAssets;
    default:
        throw std::out_of_range("targetDirectory");
    }
}

/// Whether an action worked; errors that can happen to anybody are logged, others thrown.
template <class Action>
bool Try(Action action)
{
    try
    {
        action();
        return true;
    }
    catch (const engine::FileError& error)
    {
        // Reason::Other marks the errors that callers must see. The bare throw passes on the same
        // exception object, while the other reasons become a warning and false.
        if (error.reason == engine::FileError::Reason::Other)
        {
            throw;
        }
        Log::Warning(error.what());
        return false;
    }
}

// Logs the complaint as well as answering, so callers ask once and before anything else. With &&
// behind it, the action is not even started for a read-only place.
bool IsReadOnly(TargetDirectory targetDirectory, std::string_view complaint)
{
    if (targetDirectory == TargetDirectory::StreamingAssets)
    {
        Log::Error(complaint);
        return true;
    }
    return false;
}

constexpr std::string_view noWriting = "You can't write to Streaming assets in runtime!";
constexpr std::string_view noChanging = "You can't modify Streaming Assets in runtime!";

} // namespace

// With Global the path comes back unchanged; with Cache, "a/b.txt" is resolved inside the cache
// folder.
std::string FileUtility::GetGlobalPathToFile(std::string_view relativeFilePath,
                                             TargetDirectory targetDirectory)
{
    return targetDirectory == TargetDirectory::Global
               ? std::string(relativeFilePath)
               : engine::PathInside(FolderOf(targetDirectory), relativeFilePath);
}

bool FileUtility::FileExists(std::string_view relativePath, TargetDirectory targetDirectory)
{
    // Keeps its false when Try has logged an error, so a file that could not be looked up reads as
    // absent.
    bool exists = false;
    Try([&] { exists = engine::FileExists(GetGlobalPathToFile(relativePath, targetDirectory)); });
    return exists;
}

bool FileUtility::DirectoryExists(std::string_view relativeDirectory,
                                  TargetDirectory targetDirectory)
{
    bool exists = false;
    Try([&] {
        exists = engine::FolderExists(GetGlobalPathToFile(relativeDirectory, targetDirectory));
    });
    return exists;
}

std::optional<std::string> FileUtility::ReadTextFile(std::string_view relativePath,
                                                     TargetDirectory targetDirectory)
{
    const std::optional<engine::Bytes> bytes = ReadBinaryFile(relativePath, targetDirectory);
    // The test is on the optional and not on its length: an empty file gives an empty string, a
    // missing one gives none.
    return bytes ? std::optional(std::string(engine::AsText(*bytes))) : std::nullopt;
}

std::optional<engine::Bytes> FileUtility::ReadBinaryFile(std::string_view relativePath,
                                                         TargetDirectory targetDirectory)
{
    std::optional<engine::Bytes> content;
    // The path is built inside the action too, so a FileError from that step is sorted by Try like
    // one from reading. The result of Try is not needed, because content stays empty unless
    // ReadFile has returned.
    Try([&] {
        const std::string path = GetGlobalPathToFile(relativePath, targetDirectory);
        if (engine::FileExists(path))
        {
            content = engine::ReadFile(path);
        }
    });
    return content;
}

bool FileUtility::WriteTextFile(std::string_view relativePath, std::string_view data,
                                TargetDirectory targetDirectory)
{
    return WriteBinaryFile(relativePath, engine::AsBytes(data), targetDirectory);
}

bool FileUtility::WriteBinaryFile(std::string_view relativePath, engine::ByteView data,
                                  TargetDirectory targetDirectory)
{
    return !IsReadOnly(targetDirectory, noWriting) && Try([&] {
        engine::WriteFile(GetGlobalPathToFile(relativePath, targetDirectory), data);
    });
}

void FileUtility::WriteBinaryFileAsync(std::string relativePath, engine::Bytes data,
                                       TargetDirectory targetDirectory,
                                       std::function<void(bool isWritten)> callback)
{
    // The closure owns the path, the data and the callback, since the caller's call has long
    // returned when the thread uses them.
    const auto write = [path = std::move(relativePath), content = std::move(data), targetDirectory,
                        callback = std::move(callback)] {
        bool isWritten = false;
        // WriteBinaryFile throws on errors of the kind Other. They are caught here so that the
        // callback still hears false; further out, they would end the closure before it is called.
        try
        {
            isWritten = WriteBinaryFile(path, content, targetDirectory);
        }
        catch (const engine::FileError& error)
        {
            Log::Error(error.what());
        }
        if (callback)
        {
            callback(isWritten);
        }
    };
    // A std::thread that is destroyed while joinable ends the program, hence detach. Nobody can
    // join this thread afterwards, so the callback is the one sign that writing is over.
    ThreadUtility::RunMethodInThread("WriteFile", write).detach();
}

bool FileUtility::DeleteFile(std::string_view relativePath, TargetDirectory targetDirectory)
{
    return !IsReadOnly(targetDirectory, noChanging) && Try([&] {
        const std::string path = GetGlobalPathToFile(relativePath, targetDirectory);
        // For an absent file the action does nothing and Try returns true, which is how absence
        // counts as deleted.
        if (engine::FileExists(path))
        {
            engine::Delete(path);
        }
    });
}

bool FileUtility::DeleteDirectory(std::string_view relativePath, TargetDirectory targetDirectory)
{
    return !IsReadOnly(targetDirectory, noChanging) && Try([&] {
        const std::string path = GetGlobalPathToFile(relativePath, targetDirectory);
        // Both delete methods end in the same engine::Delete; this check is what ties the call to
        // folders.
        if (engine::FolderExists(path))
        {
            engine::Delete(path);
        }
    });
}

bool FileUtility::MoveFile(std::string_view oldRelativePath, std::string_view newRelativePath,
                           TargetDirectory targetDirectory)
{
    // A missing source gives false without an error in the log, unlike the occupied target below.
    if (IsReadOnly(targetDirectory, noChanging) || !FileExists(oldRelativePath, targetDirectory))
    {
        return false;
    }
    if (FileExists(newRelativePath, targetDirectory))
    {
        Log::Error("Cannot move file to the occupied path.");
        return false;
    }
    return Try([&] {
        engine::MoveFile(GetGlobalPathToFile(oldRelativePath, targetDirectory),
                         GetGlobalPathToFile(newRelativePath, targetDirectory));
    });
}

bool FileUtility::CreateDirectory(std::string_view relativePath, TargetDirectory targetDirectory)
{
    return !IsReadOnly(targetDirectory, noChanging) &&
           Try([&] { engine::CreateFolder(GetGlobalPathToFile(relativePath, targetDirectory)); });
}

std::string FileUtility::CombinePath(std::initializer_list<std::string_view> paths)
{
    std::string combined;
    for (const std::string_view part : paths)
    {
        // Both sides must have text before a separator is added: "a", "", "b" gives "a/b", and
        // "a/", "b" gives "a/b" as well, because the slash is already there.
        if (!part.empty() && !combined.empty() && !combined.ends_with('/'))
        {
            combined += '/';
        }
        combined += part;
    }
    return combined;
}

std::string FileUtility::FixPathFileProtocol(std::string_view filePath)
{
    // Whatever contains "://" counts as an address, so other protocols than file pass through
    // untouched.
    return filePath.find("://") != filePath.npos
               ? std::string(filePath)
               : std::string(fileProtocol) + std::string(filePath);
}

} // namespace Stavix
