/*
 * Checks helpers for threads, files and text. Work from another thread is queued and run later by
 * the main thread, files are resolved below a temporary folder that stands for the application's
 * directories, and text is changed by character rather than by byte. Log captures confirm that
 * failures are reported and not thrown.
 */
#include "engine/core/Log.h"
#include "engine/core/MainThreadQueue.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "framework/utility/FileUtility.h"
#include "framework/utility/TextUtility.h"
#include "framework/utility/ThreadUtility.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace Stavix;

TEST(ThreadUtility, WorkComesBackToTheMainThreadInOrder)
{
    engine::LogCapture log;
    std::string order;
    // On the main thread the work runs at once and is not queued.
    ThreadUtility::ExecuteOnMainThread([&] { order += "now "; });
    // An empty function is accepted and does nothing.
    ThreadUtility::ExecuteOnMainThread({});
    ThreadUtility::RunMethodInThread(
        "worker",
        [&] {
            EXPECT_FALSE(ThreadUtility::IsMainThread());
            ThreadUtility::ExecuteOnMainThread([&] { order += "first "; });
            // The exception stays inside the worker: it is logged, and the closing callback still
            // runs, which is why "last" appears below.
            throw std::runtime_error("tired");
        },
        [&] { ThreadUtility::ExecuteOnMainThread([&] { order += "last "; }); })
        .join();
    // The thread has been joined, so both pieces of work are waiting, but neither runs before the
    // main thread asks for it. Only the main thread therefore writes to the string.
    EXPECT_EQ(order, "now ");
    ThreadUtility::InvokeAwaitingCallbacks();
    EXPECT_EQ(order, "now first last ");
    EXPECT_TRUE(log.Has(engine::LogKind::Error, "Exception while executing thread:\ntired"));
    EXPECT_TRUE(log.Has(engine::LogKind::Log, "[Thread / worker] Result: Unexpected error"));
}

TEST(FileUtility, FilesStayInTheirPlace)
{
    using enum TargetDirectory;
    const TemporaryFolder folder;
    engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
    engine::LogCapture log;

    EXPECT_TRUE(FileUtility::WriteTextFile("a/b.txt", "text", PersistentDataPath));
    EXPECT_EQ(FileUtility::ReadTextFile("a/b.txt", PersistentDataPath), "text");
    // The directories are separate places, so the same relative path finds nothing in the cache.
    EXPECT_EQ(FileUtility::ReadTextFile("a/b.txt", Cache), std::nullopt);
    // Global takes the path as it stands, which also shows where the persistent directory lies.
    EXPECT_EQ(FileUtility::ReadTextFile(folder / "persistent/a/b.txt", Global), "text");

    EXPECT_FALSE(FileUtility::WriteTextFile("../b.txt", "text", PersistentDataPath));
    EXPECT_FALSE(engine::FileExists(folder / "b.txt"));
    // This path leaves the directory, comes back and leaves again. It resolves to b.txt beside
    // "persistent", so checking only its beginning would not be enough.
    EXPECT_FALSE(FileUtility::FileExists("../persistent/a/../../b.txt", PersistentDataPath));
    EXPECT_FALSE(FileUtility::WriteTextFile("b.txt", "text", StreamingAssets));
    EXPECT_TRUE(log.Has(engine::LogKind::Error, "You can't write to Streaming assets in runtime!"));

    EXPECT_TRUE(FileUtility::WriteTextFile("c.txt", "other", PersistentDataPath));
    // A move does not overwrite: it fails while the target exists and works once that is deleted.
    EXPECT_FALSE(FileUtility::MoveFile("c.txt", "a/b.txt", PersistentDataPath));
    EXPECT_TRUE(FileUtility::DeleteFile("a/b.txt", PersistentDataPath));
    EXPECT_TRUE(FileUtility::MoveFile("c.txt", "a/b.txt", PersistentDataPath));
    EXPECT_EQ(FileUtility::ReadTextFile("a/b.txt", PersistentDataPath), "other");
}

TEST(FileUtility, PathsAreJoinedWithOneSlash)
{
    // Empty parts are skipped, and the slash that ends "a/" is not doubled.
    EXPECT_EQ(FileUtility::CombinePath({"a/", "", "b", "c"}), "a/b/c");
    EXPECT_EQ(FileUtility::FixPathFileProtocol("/data/x"), "file:///data/x");
    EXPECT_EQ(FileUtility::FixPathFileProtocol("https://x"), "https://x");
}

TEST(TextUtility, ChangesLetterCase)
{
    EXPECT_EQ(TextUtility::ToSentenceCase("  hello. wORLD "), "Hello. World");
    EXPECT_EQ(TextUtility::ToSentenceCase("a.b."), "A.B.");
    // Spaces between two full stops are dropped, and the letter right after the second one still
    // becomes a capital.
    EXPECT_EQ(TextUtility::ToSentenceCase("one.  .two"), "One..Two");
    EXPECT_EQ(TextUtility::ToSentenceCase("   "), "");
    // Title case keeps the double space, which sentence case would trim only at the ends, and
    // handles the accented first letter as one character.
    EXPECT_EQ(TextUtility::ToCase("élan  VITAL x", TextCaseFormat::TitleCase), "Élan  Vital X");
    // An apostrophe inside a word does not start a new one, so the t of "don't" stays small, while
    // a quote before a word does not hide its first letter. A hyphen starts a new word; a digit
    // uses up the start, so "1st" stays.
    EXPECT_EQ(TextUtility::ToTitleCase("\"don't\" (say \u201Cstraße\u201D) 'twice' 1st well-known"),
              "\"Don't\" (Say \u201CStraße\u201D) 'Twice' 1st Well-Known");
    EXPECT_THROW(TextUtility::ToCase("x", static_cast<TextCaseFormat>(7)), std::out_of_range);
}

TEST(TextUtility, KnowsScriptsThatRunFromRightToLeft)
{
    EXPECT_TRUE(TextUtility::IsAnyCharacterRightToLeft("abc \u05D0"));
    // This character lies beyond the first 65536, so it is missed by code that looks at 16 bits
    // only.
    EXPECT_TRUE(TextUtility::IsAnyCharacterRightToLeft("\U00010800"));
    // A Hebrew combining mark has no right-to-left direction of its own, although it lies among
    // Hebrew letters.
    EXPECT_FALSE(TextUtility::IsAnyCharacterRightToLeft("abc \u05BF"));
    // The index counts characters: é takes two bytes in UTF-8, yet the Hebrew letter is at 1.
    // Index 2 is past the end and gives false.
    EXPECT_TRUE(TextUtility::IsCharacterRAndAlCat("é\u05D0", 1));
    EXPECT_FALSE(TextUtility::IsCharacterRAndAlCat("é\u05D0", 2));
}
