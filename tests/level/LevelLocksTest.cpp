/*
 * Checks that level locks are kept per difficulty and that both unlocking and blocking announce
 * the level's name.
 */
#include "game/level/LevelPrefsManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

namespace
{

// Kept outside the test, because NoteLevel() is a plain function and cannot capture a local list.
std::vector<std::string> told;

void NoteLevel(const std::string& name)
{
    told.push_back(name);
}

} // namespace

TEST(LevelLocks, AreKeptForEachDifficulty)
{
    const TestWorld world;
    LevelPrefsManager::LevelUnlocked.Add(&NoteLevel);
    EXPECT_FALSE(LevelPrefsManager::IsLevelUnlocked("level01", "Normal"));

    LevelPrefsManager::UnlockLevel("level01", "Normal");
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level01", "Normal"));
    EXPECT_FALSE(LevelPrefsManager::IsLevelUnlocked("level01", "Kids"));

    LevelPrefsManager::BlockLevel("level01", "Normal");
    EXPECT_FALSE(LevelPrefsManager::IsLevelUnlocked("level01", "Normal"));
    EXPECT_EQ(told, (std::vector<std::string>{"level01", "level01"}));

    // The key is made of the level name, "isLockedState" and the difficulty.
    RemotePrefsAgent::SetString("level02isLockedStateNormal", "locked"); // by a progress reset
    EXPECT_FALSE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal"));
}
