/*
 * Checks the file functions on real temporary folders: replacing, listing, moving, deleting,
 * confining paths, and locking a folder against a second start. Failures are provoked with means
 * of the system, such as symbolic links, a file size limit and names that contain a process id.
 * Several tests change state of the whole process, namely signals, limits, the environment or the
 * clock, so their order can matter.
 */
#include "engine/files/Files.h"

#include "engine/files/FolderLock.h"
#include "engine/files/Folders.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

using namespace engine;

namespace
{

// Turns the FileError of an action into its reason for a comparison in one line. An action that
// succeeds ends in std::logic_error, and exceptions of other types pass through; both fail the
// test.
template <class Action>
FileError::Reason ReasonOf(Action action)
{
    try
    {
        action();
    }
    catch (const FileError& error)
    {
        return error.reason;
    }
    throw std::logic_error("It worked");
}

} // namespace

// A shorter text over a longer one must leave no remainder. Missing parent folders are created on
// the way, listings are sorted by name and keep files apart from folders, and MoveFile refuses a
// target that exists.
TEST(Files, AreReplacedAsAWholeAndListedByName)
{
    const TemporaryFolder folder;
    WriteFile(folder / "levels/b10", "old and longer");
    WriteFile(folder / "levels/b10", "new");
    WriteFile(folder / "levels/b1", "");
    CreateFolder(folder / "levels/sub");

    EXPECT_EQ(ReadTextFile(folder / "levels/b10"), "new");
    EXPECT_EQ(ReadTextFile(folder / "levels/b1"), "");
    EXPECT_EQ(ListFiles(folder / "levels"), (std::vector<std::string>{"b1", "b10"}));
    EXPECT_EQ(ListFolders(folder / "levels"), std::vector<std::string>{"sub"});
    EXPECT_GT(ReadTextFile("/proc/self/maps").size(), 100u); // a file that hides its size

    MoveFile(folder / "levels/b1", folder / "kept/b1");
    EXPECT_TRUE(FileExists(folder / "kept/b1"));
    EXPECT_THROW(MoveFile(folder / "kept/b1", folder / "levels/b10"), FileError);
}

// A path that runs through a plain file, such as file/below, counts as Missing like an absent one,
// while reading a folder is Other.
TEST(Files, FailuresAreToldApart)
{
    using enum FileError::Reason;
    const TemporaryFolder folder;
    WriteFile(folder / "file", "x");
    EXPECT_EQ(ReasonOf([&] { ReadFile(folder / "absent"); }), Missing);
    EXPECT_EQ(ReasonOf([&] { ListFiles(folder / "absent"); }), Missing);
    EXPECT_EQ(ReasonOf([&] { ReadFile(folder.Path()); }), Other);
    EXPECT_EQ(ReasonOf([&] { WriteFile(folder / "file/below", "x"); }), Missing);
}

// A limit of 10 bytes plays the full disk: the new text has 18, so it cannot be written whole.
// Neither a shortened score nor a partial file beside it may remain.
TEST(Files, AFullDiskLeavesTheOldFileAndNothingElse)
{
    const TemporaryFolder folder;
    WriteFile(folder / "score", "old");
    // Writing past the limit raises SIGXFSZ, which ends the process by default; when it is
    // ignored, the write returns an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered, as a process without privileges could not raise the hard one
    // again.
    const rlimit tenBytes{10, RLIM_INFINITY};
    const rlimit unlimited{RLIM_INFINITY, RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &tenBytes);

    EXPECT_EQ(ReasonOf([&] { WriteFile(folder / "score", "a new, longer text"); }),
              FileError::Reason::DiskFull);
    setrlimit(RLIMIT_FSIZE, &unlimited);

    EXPECT_EQ(ReadTextFile(folder / "score"), "old");
    EXPECT_EQ(ListFiles(folder.Path()), std::vector<std::string>{"score"});
}

// The process id in the name decides: 999999999 lies above the largest id Linux gives out, so that
// file is a leftover and goes. The one with our own id may be in use and stays, as does brand.new,
// which lacks the pattern.
TEST(Files, WhatAKilledRunHasLeftIsDeleted)
{
    const TemporaryFolder folder;
    const std::string running = std::to_string(getpid());
    for (const std::string& name : {std::string("a.json.999999999-3.new"),
                                    "a.json." + running + "-3.new", std::string("brand.new")})
    {
        std::ofstream(folder / name) << "x";
    }
    WriteFile(folder / "a.json", "x");
    EXPECT_THAT(ListFiles(folder.Path()),
                testing::ElementsAre("a.json", "a.json." + running + "-3.new", "brand.new"));
}

// Covers a link inside a deleted folder and a link named directly. The slash after the latter
// would make the system resolve it to its target. Deleting something absent is no error.
TEST(Files, DeletingNeverFollowsLinks)
{
    const TemporaryFolder folder;
    WriteFile(folder / "precious/file", "x");
    CreateFolder(folder / "old/sub");
    std::filesystem::create_directory_symlink(folder / "precious", folder / "old/link");
    std::filesystem::create_directory_symlink(folder / "precious", folder / "link");

    Delete(folder / "old");
    Delete(folder / "link/");
    Delete(folder / "absent");

    EXPECT_FALSE(FolderExists(folder / "old"));
    EXPECT_FALSE(FolderExists(folder / "link"));
    EXPECT_TRUE(FileExists(folder / "precious/file"));
}

// Files that do not exist yet and links that stay inside are accepted. Refused are links that lead
// out or nowhere, and also sub/../../home/a, which ends inside again but leaves the folder on its
// way.
TEST(Files, APathCannotLeaveItsFolder)
{
    const TemporaryFolder folder;
    const std::string home = folder / "home";
    CreateFolder(home + "/sub");
    // Its path begins with that of home, so a bare comparison of prefixes would let ../home2/a
    // pass.
    CreateFolder(folder / "home2");
    std::filesystem::create_symlink("/etc", home + "/out");
    std::filesystem::create_symlink("/absent/place", home + "/nowhere");
    std::filesystem::create_symlink("sub", home + "/in");

    for (const char* path : {"", "a.txt", "new/a.txt", "sub/../a.txt", "in/a.txt", "..a", "a/.."})
    {
        EXPECT_NO_THROW(PathInside(home, path)) << path;
    }
    EXPECT_EQ(PathInside(home, "sub/a"), home + "/sub/a");
    for (const char* path : {"..", "../home2/a", "sub/../../home/a", "/etc/passwd", "out/passwd",
                             "sub/../out/passwd", "nowhere", "nowhere/a"})
    {
        EXPECT_EQ(ReasonOf([&] { PathInside(home, path); }), FileError::Reason::Outside) << path;
    }
    // The length is given because the text would otherwise end at the zero byte.
    EXPECT_THROW(PathInside(home, std::string_view("a\0b", 3)), FileError);
}

TEST(Files, RememberWhenTheyWereUsed)
{
    const TemporaryFolder folder;
    WriteFile(folder / "picture", "x");
    DateTime::SetClock([] { return DateTime::Of(2021, 3, 7, 9, 5, 1); });
    MarkUsed(folder / "picture");
    EXPECT_EQ(LastUse(folder / "picture"), DateTime::Of(2021, 3, 7, 9, 5, 1));
}

// The first check holds only while nothing in this process has set the folders. A set XDG variable
// wins over HOME, and an unset XDG_DATA_HOME falls back to .local/share below it.
TEST(Folders, FollowTheDesktopsConventions)
{
    EXPECT_THROW(Folders::Current(), std::logic_error);
    setenv("HOME", "/home/me", 1);
    setenv("XDG_CACHE_HOME", "/fast", 1);
    unsetenv("XDG_DATA_HOME");
    Folders::SetCurrent(Folders::Standard("drive", "/usr/share/drive"));
    EXPECT_EQ(Folders::Current().persistent, "/home/me/.local/share/drive");
    EXPECT_EQ(Folders::Current().cache, "/fast/drive");
}

// The lock lasts as long as its object and concerns only its own path, so the inner scope decides
// when it is free again.
TEST(FolderLock, KeepsASecondStartAwayUntilTheFirstHasEnded)
{
    const TemporaryFolder folder;
    {
        const FolderLock first(folder / "new/progress");
        EXPECT_THROW(FolderLock(folder / "new/progress"), std::runtime_error);
        EXPECT_NO_THROW(FolderLock(folder / "other"));
    }
    EXPECT_NO_THROW(FolderLock(folder / "new/progress"));
}
