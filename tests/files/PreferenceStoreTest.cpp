/*
 * Checks the preference store in memory and the file that makes it last. Setters change the
 * memory, Flush requests a write, and WaitUntilStored tells whether it succeeded. Where a test
 * must show what the file holds, it opens the same path with a second object. Failures come from a
 * file size limit or from damaged content, and LogCapture counts the errors reported.
 */
#include "engine/files/PreferenceStore.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <cfloat>
#include <cmath>
#include <csignal>

using namespace engine;

// A getter of another type returns the caller's default and converts nothing: GetFloat on the
// integer 3 gives 1.5. An empty text is a value, not an absence, and setting a key again may
// change its type.
TEST(PreferenceStore, AKeyHoldsOneValueOfOneType)
{
    PreferenceStore store;
    store.SetInt("stars", 3);
    store.SetText("name", "");

    EXPECT_EQ(store.GetInt("stars"), 3);
    EXPECT_EQ(store.GetFloat("stars", 1.5f), 1.5f);
    EXPECT_EQ(store.GetText("stars", "none"), "none");
    EXPECT_EQ(store.GetText("name", "absent"), "");
    EXPECT_EQ(store.GetText("other", "absent"), "absent");

    store.SetText("stars", "three");
    EXPECT_EQ(store.GetInt("stars", -1), -1);
    store.Delete("stars");
    EXPECT_FALSE(store.Has("stars"));
    EXPECT_TRUE(store.Has("name"));
    store.DeleteAll();
    EXPECT_FALSE(store.Has("name"));
}

TEST(PreferenceFile, EveryValueSurvivesARestart)
{
    const TemporaryFolder folder;
    const std::string text = "tab\t \"quotes\" żółw \x01";
    {
        PreferenceFile store(folder / "new/preferences.json");
        // Written as a subtraction because 2147483648 does not fit an int, and the minus sign
        // would be applied only afterwards.
        store.SetInt("int", -2147483647 - 1);
        store.SetFloat("largest", FLT_MAX);
        // Has to come back as a float: read as an integer, it would make GetFloat return its
        // default.
        store.SetFloat("whole", 2);
        // JSON has no number for infinity, yet the value must survive.
        store.SetFloat("endless", -INFINITY);
        store.SetText("text", text);
        store.Flush();
        // No Flush follows, so the destructor at the end of the scope has to store it.
        store.SetInt("after the last flush", 1);
    }
    const PreferenceFile store(folder / "new/preferences.json");
    EXPECT_EQ(store.GetInt("int"), -2147483647 - 1);
    EXPECT_EQ(store.GetFloat("largest"), FLT_MAX);
    EXPECT_EQ(store.GetFloat("whole"), 2);
    EXPECT_EQ(store.GetFloat("endless"), -INFINITY);
    EXPECT_EQ(store.GetText("text"), text);
    EXPECT_EQ(store.GetInt("after the last flush"), 1);
}

TEST(PreferenceFile, AFailedWriteKeepsTheOldStateAndIsTriedAgain)
{
    const TemporaryFolder folder;
    const std::string path = folder / "preferences.json";
    PreferenceFile store(path);
    store.SetText("level", "old");
    store.Flush();
    ASSERT_TRUE(store.WaitUntilStored());
    const std::string oldFile = ReadTextFile(path);
    SetLogOutput(LogOutput::Nothing);
    std::signal(SIGXFSZ, SIG_IGN);

    // The disk has room for 0, 1, 2 … bytes of the new file.
    store.SetText("level", "new");
    const rlimit unlimited{RLIM_INFINITY, RLIM_INFINITY};
    // Both texts have three letters, so the new file is as long as the old one and each of these
    // limits is too small for it. After each failure the file is still the old one while memory
    // holds the new value, and the next Flush tries again without another SetText.
    for (rlim_t room = 0; room < oldFile.size(); ++room)
    {
        const rlimit limit{room, RLIM_INFINITY};
        setrlimit(RLIMIT_FSIZE, &limit);
        LogCapture log;
        store.Flush();
        // Waits for the write to end before the limit is lifted, as it might otherwise still
        // succeed.
        const bool isStored = store.WaitUntilStored();
        setrlimit(RLIMIT_FSIZE, &unlimited);

        ASSERT_FALSE(isStored) << room;
        EXPECT_EQ(log.Texts(LogKind::Error).size(), 1u);
        EXPECT_EQ(ReadTextFile(path), oldFile);
        EXPECT_EQ(store.GetText("level"), "new");
    }

    store.Flush();
    EXPECT_TRUE(store.WaitUntilStored());
    EXPECT_EQ(PreferenceFile(path).GetText("level"), "new");
}

// An empty file, a cut object and a list instead of an object all count as damage. Three rounds
// leave four files: the current one and three kept under numbered names, where number 2 is the cut
// object.
TEST(PreferenceFile, ADamagedFileIsKeptBesideTheNewOne)
{
    const TemporaryFolder folder;
    const std::string path = folder / "preferences.json";
    for (const char* damaged : {"", "{\"a\": 1", "[1]"})
    {
        WriteFile(path, damaged);
        LogCapture log;
        PreferenceFile store(path);
        EXPECT_EQ(log.Texts(LogKind::Error).size(), 1u) << damaged;
        EXPECT_FALSE(store.Has("a"));
        // Lets the destructor write a proper file, which the next round then damages.
        store.SetInt("b", 1);
    }
    EXPECT_EQ(PreferenceFile(path).GetInt("b"), 1);
    EXPECT_EQ(ReadTextFile(path + ".damaged2"), "{\"a\": 1");
    EXPECT_EQ(ListFiles(folder.Path()).size(), 4u);
}

// Seven odd values but six errors: d is too large for an integer and is kept as a fraction, so
// only GetInt misses it. 1e999 exceeds even that range and is dropped.
TEST(PreferenceFile, AnOddValueCostsNoOther)
{
    const TemporaryFolder folder;
    const std::string path = folder / "preferences.json";
    WriteFile(path,
              R"({"a": null, "b": [1], "c": 99999999999, "d": 99999999999999999999, "e": 1e999,
                        "f": true, "g": {}, "stars": 3})");
    LogCapture log;
    const PreferenceFile store(path);
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 6u);
    EXPECT_EQ(store.GetInt("d", -1), -1) << "it is a fraction";
    EXPECT_FALSE(store.Has("e"));
    EXPECT_EQ(store.GetInt("stars"), 3);
}

// The flushes do not wait for each other. Values in between may be skipped, but 999 must be in the
// file once WaitUntilStored agrees.
TEST(PreferenceFile, OfManyQuickSavesTheLastOneIsStored)
{
    const TemporaryFolder folder;
    PreferenceFile store(folder / "preferences.json");
    for (int i = 0; i < 1000; ++i)
    {
        store.SetInt("coins", i);
        store.Flush();
    }
    EXPECT_TRUE(store.WaitUntilStored());
    EXPECT_EQ(PreferenceFile(folder / "preferences.json").GetInt("coins"), 999);
}
