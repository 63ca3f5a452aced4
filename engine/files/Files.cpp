/*
 * Reads, writes, lists, moves and deletes files through Linux system calls and the standard
 * filesystem library, and sorts system error numbers into the reasons of `FileError`. Writing goes
 * by way of a temporary file in the same folder, which is flushed and then renamed over the
 * target. Filling, renaming and deleting first ask a hook that all threads share, and which
 * reports through `errno` as a system call would. A value in `errno` lasts only until the next
 * call, so it has to be fetched or saved first.
 */
#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <regex>
#include <set>
#include <system_error>

namespace engine
{
namespace
{

namespace fs = std::filesystem;

FileError::Reason ReasonOf(int error)
{
    switch (error)
    {
    case ENOENT:
    // A step of the path is a file, so nothing can exist below it.
    case ENOTDIR:
        return FileError::Reason::Missing;
    case EACCES:
    case EPERM:
    case EROFS:
        return FileError::Reason::AccessDenied;
    case ENOSPC:
    case EDQUOT:
    case EFBIG:
        return FileError::Reason::DiskFull;
    default:
        return FileError::Reason::Other;
    }
}

// The error number is a parameter because building the message may itself change `errno`.
[[noreturn]] void Fail(std::string_view action, const std::string& path, int error)
{
    throw FileError(ReasonOf(error), "Cannot " + std::string(action) + " " + path + ": " +
                                         std::generic_category().message(error));
}

void Check(const std::error_code& error, std::string_view action, const std::string& path)
{
    if (error)
    {
        Fail(action, path, error.value());
    }
}

struct DiskFault
{
    std::mutex mutex; ///< preferences are written in the background
    std::function<int()> ask;
};

DiskFault& TheDiskFault()
{
    // Never destroyed, so a background thread can still use it while the program's static objects
    // go away.
    static DiskFault& fault = *new DiskFault;
    return fault;
}

/// Whether the next step may change the disk; else `errno` says why not.
bool MayChangeDisk()
{
    DiskFault& fault = TheDiskFault();
    const std::lock_guard lock(fault.mutex);
    // Without a hook every step may go on. The hook runs with the mutex held, so it must not call
    // `SetDiskFault` or change files through these functions: one thread cannot lock the mutex
    // twice.
    const int error = fault.ask ? fault.ask() : 0;
    if (error != 0)
    {
        errno = error;
    }
    return error == 0;
}

/// An open file or folder that closes itself.
class Descriptor
{
public:
    // O_CLOEXEC keeps programs started by this one from inheriting the descriptor. The mode
    // matters only when the call creates the file.
    Descriptor(const std::string& path, int flags)
        : number(open(path.c_str(), flags | O_CLOEXEC, 0666))
    {
    }

    ~Descriptor() { Close(); }

    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    bool IsOpen() const { return number >= 0; }

    /// False with `errno` set when the last data could not be stored.
    bool Close()
    {
        // The number is forgotten before closing, so the destructor does nothing after an explicit
        // `Close`. A second close could hit a descriptor that another thread has opened since.
        const int closed = number;
        number = -1;
        return closed < 0 || close(closed) == 0;
    }

    int number;
};

// `write` may take only part of the bytes: if it takes 4 of 10, the next round offers the other 6.
// An interrupted call returns -1, which counts as 0 here, so the same bytes are tried again.
bool WriteAll(int file, ByteView bytes)
{
    while (!bytes.empty())
    {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR)
        {
            return false;
        }
        bytes = bytes.subspan(std::max<ssize_t>(written, 0));
    }
    return true;
}

std::string FolderOf(const std::string& path)
{
    const fs::path folder = fs::path(path).parent_path();
    // A bare name such as `a.txt` has no parent, and an empty path cannot be opened.
    return folder.empty() ? "." : folder.string();
}

std::vector<std::string> List(const std::string& folder, fs::file_type wanted)
{
    std::vector<std::string> names;
    std::error_code error;
    fs::directory_iterator entry(folder, error);
    while (!error && entry != fs::directory_iterator())
    {
        std::error_code noType; // a link to nothing is neither file nor folder
        // `status` follows links, so a link to a file is listed as a file.
        if (entry->status(noType).type() == wanted)
        {
            names.push_back(entry->path().filename().string());
        }
        entry.increment(error);
    }
    // An error while stepping ends the loop as well, so it is reported here and no partial list is
    // returned.
    Check(error, "list", folder);
    std::sort(names.begin(), names.end());
    return names;
}

template <class Content>
Content Read(const std::string& path)
{
    const Descriptor file(path, O_RDONLY);
    struct stat status
    {
    };
    if (!file.IsOpen() || fstat(file.number, &status) != 0)
    {
        Fail("read", path, errno);
    }
    Content content;
    // The reported size is only a first guess; the end is where `read` returns 0. For 100 bytes
    // the buffer is filled, grows to 4196, and is cut back to 100 after the empty read.
    content.resize(static_cast<size_t>(std::max<off_t>(status.st_size, 0)));
    size_t filled = 0;
    while (true)
    {
        if (filled == content.size())
        {
            content.resize(filled + 4096); // it grows, or does not know its size
        }
        const ssize_t count = read(file.number, content.data() + filled, content.size() - filled);
        if (count < 0 && errno != EINTR)
        {
            Fail("read", path, errno);
        }
        if (count == 0)
        {
            content.resize(filled);
            return content;
        }
        filled += std::max<ssize_t>(count, 0);
    }
}

// Compares step by step and not as text, so `/a/bc` is not within `/a/b`. A folder is within
// itself.
bool IsWithin(const fs::path& path, const fs::path& folder)
{
    return std::mismatch(folder.begin(), folder.end(), path.begin(), path.end()).first ==
           folder.end();
}

/// What earlier runs that were killed in the middle of `WriteFile` have left in a folder goes when
/// this run first writes there.
void DeleteUnfinishedFiles(const std::string& folder)
{
    static std::mutex mutex; // preferences are written in the background
    static std::set<std::string>& cleaned = *new std::set<std::string>;
    const std::lock_guard lock(mutex);
    if (!cleaned.insert(folder).second)
    {
        return;
    }
    // Matches the names that `WriteFile` makes: `save.json.1234-0.new` gives 1234, the process
    // whose entry in `/proc` shows that it still runs.
    static const std::regex& unfinished = *new std::regex(R"(.*\.([0-9]+)-[0-9]+\.new)");
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error))
    {
        const std::string name = entry->path().filename().string();
        std::smatch parts;
        std::error_code ignored;
        // Another process may be writing just now.
        if (name.ends_with(".new") && std::regex_match(name, parts, unfinished) &&
            !fs::exists("/proc/" + parts[1].str(), ignored))
        {
            fs::remove(entry->path(), ignored);
        }
    }
}

} // namespace

FileError::FileError(Reason errorReason, const std::string& message)
    : std::runtime_error(message),
      reason(errorReason)
{
}

bool FileExists(const std::string& path)
{
    std::error_code error;
    // Follows links; any error, such as a folder that may not be searched, counts as no file.
    return fs::is_regular_file(path, error);
}

bool FolderExists(const std::string& path)
{
    std::error_code error;
    return fs::is_directory(path, error);
}

Bytes ReadFile(const std::string& path)
{
    return Read<Bytes>(path);
}

std::string ReadTextFile(const std::string& path)
{
    return Read<std::string>(path);
}

void WriteFile(const std::string& path, ByteView bytes)
{
    // Together with the process id this keeps the names of two threads or two processes apart.
    static std::atomic<unsigned> count = 0;
    const std::string folder = FolderOf(path);
    CreateFolder(folder);
    DeleteUnfinishedFiles(folder);

    // Fill a file beside the old one, make sure that it is on the disk, then put it in its place.
    const std::string fresh =
        path + "." + std::to_string(getpid()) + "-" + std::to_string(count++) + ".new";
    // Where the name is already a link, O_NOFOLLOW makes the call fail instead of writing to what
    // the link leads to.
    Descriptor file(fresh, O_WRONLY | O_CREAT | O_TRUNC | O_NOFOLLOW);
    if (!file.IsOpen())
    {
        Fail("write", path, errno);
    }
    // The order is what makes a crash harmless to the old file: the data must be on the disk
    // before the rename shows it under the real name. The hook is asked before filling and again
    // before the rename, so a test can stop at either point.
    if (!MayChangeDisk() || !WriteAll(file.number, bytes) || fsync(file.number) != 0 ||
        !file.Close() || !MayChangeDisk() || rename(fresh.c_str(), path.c_str()) != 0)
    {
        // Saved first, because `unlink` may change `errno`.
        const int error = errno;
        unlink(fresh.c_str());
        Fail("write", path, error);
    }
    // The rename is a change to the folder, which needs its own flush to outlast a crash.
    const Descriptor directory(folder, O_RDONLY | O_DIRECTORY);
    fsync(directory.number);
}

void WriteFile(const std::string& path, std::string_view text)
{
    WriteFile(path, AsBytes(text));
}

void CreateFolder(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    Check(error, "create", path);
}

std::vector<std::string> ListFiles(const std::string& folder)
{
    return List(folder, fs::file_type::regular);
}

std::vector<std::string> ListFolders(const std::string& folder)
{
    return List(folder, fs::file_type::directory);
}

void Delete(const std::string& path)
{
    std::string plain = path;
    while (plain.size() > 1 && plain.back() == '/')
    {
        plain.pop_back(); // "link/" would mean what the link leads to
    }
    if (!MayChangeDisk())
    {
        Fail("delete", path, errno);
    }
    std::error_code error;
    fs::remove_all(plain, error);
    Check(error, "delete", path);
}

// RENAME_NOREPLACE makes the check and the move one step, so no other process can put a file there
// in between. An occupied place ends up as `Other`.
void MoveFile(const std::string& from, const std::string& to)
{
    CreateFolder(FolderOf(to));
    if (!MayChangeDisk() ||
        renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) != 0)
    {
        Fail("move to " + to + " the file", from, errno);
    }
}

void ReplaceFile(const std::string& from, const std::string& to)
{
    CreateFolder(FolderOf(to));
    if (!MayChangeDisk() || rename(from.c_str(), to.c_str()) != 0)
    {
        Fail("move to " + to + " the file", from, errno);
    }
}

DateTime LastUse(const std::string& path)
{
    struct stat status
    {
    };
    if (stat(path.c_str(), &status) != 0)
    {
        Fail("read", path, errno);
    }
    // A tick is 100 nanoseconds, so 1500 ns become 15 ticks. How far plain reading updates this
    // time depends on how the disk is mounted; `MarkUsed` sets it outright.
    return DateTime::Of(1970, 1, 1) + TimeSpan{status.st_atim.tv_sec * TimeSpan::ticksPerSecond +
                                               status.st_atim.tv_nsec / 100};
}

void MarkUsed(const std::string& path)
{
    const std::int64_t ticks = (DateTime::UtcNow() - DateTime::Of(1970, 1, 1)).ticks;
    // `%` and `*` run from left to right: first the ticks left over from whole seconds, then their
    // nanoseconds.
    const timespec now{ticks / TimeSpan::ticksPerSecond, ticks % TimeSpan::ticksPerSecond * 100};
    const timespec times[] = {now, {0, UTIME_OMIT}}; // last use, last change
    if (utimensat(AT_FDCWD, path.c_str(), times, 0) != 0)
    {
        Fail("mark", path, errno);
    }
}

std::string PathInside(const std::string& folder, std::string_view relative)
{
    const auto refuse = [&] {
        return FileError(FileError::Reason::Outside,
                         "The path " + std::string(relative) + " leads out of " + folder);
    };
    // System calls would end the path at a zero byte and so open another path than the one
    // checked.
    if (relative.starts_with('/') || relative.find('\0') != relative.npos)
    {
        throw refuse();
    }

    // Walk along the path as the system would, following links, and never leave the folder.
    std::error_code error;
    // Links are resolved here too, because `place` is compared with `root` after its own links are
    // resolved. The folder need not exist yet.
    const fs::path root = fs::weakly_canonical(fs::absolute(folder), error);
    Check(error, "find", folder);
    fs::path place = root;
    for (const fs::path& step : fs::path(relative))
    {
        // A ".." applies to where a link has led: with `a` a link to `b/c`, the path `a/..` means
        // `b`.
        place = (place / step).lexically_normal();
        if (fs::is_symlink(place, error))
        {
            place = fs::canonical(place, error);
            if (error)
            {
                throw refuse(); // a link to nothing might lead anywhere later
            }
        }
        // Tested after each step, so for the folder `/g/data` the path `../data/x` is refused
        // although it would come back.
        if (!IsWithin(place, root))
        {
            throw refuse();
        }
    }
    return relative.empty() ? folder : folder + "/" + std::string(relative);
}

void SetDiskFault(std::function<int()> fault)
{
    const std::lock_guard lock(TheDiskFault().mutex);
    TheDiskFault().ask = std::move(fault);
}

} // namespace engine
