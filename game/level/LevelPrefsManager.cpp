/*
 * Stores a word for each pair of level and difficulty, and only "unlocked" counts as open. Changes
 * go through Write, which also raises LevelUnlocked, except for ResetLevel, which stores silently.
 */
#include "game/level/LevelPrefsManager.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/GameDifficulty.h"
#include "game/saving/RemotePrefsAgent.h"

namespace
{

constexpr const char* unlocked = "unlocked";
constexpr const char* blocked = "blocked";
constexpr const char* locked = "locked"; // after a reset; counts like blocked

// Level "Town" with difficulty "Easy" gives "TownisLockedStateEasy". Another spelling would no
// longer find states stored before.
std::string KeyOf(const std::string& levelName, const std::string& difficulty)
{
    return levelName + "isLockedState" + difficulty;
}

} // namespace

bool LevelPrefsManager::IsLevelUnlocked(const std::string& levelName, const std::string& difficulty)
{
    // A pair that was never stored reads as blocked, so levels start closed.
    return RemotePrefsAgent::GetString(KeyOf(levelName, difficulty), blocked) == unlocked;
}

void LevelPrefsManager::UnlockLevel(const std::string& levelName, const std::string& difficulty)
{
    Write(levelName, difficulty, unlocked);
}

void LevelPrefsManager::BlockLevel(const std::string& levelName, const std::string& difficulty)
{
    Write(levelName, difficulty, blocked);
}

void LevelPrefsManager::UnlockLevel(const std::string& levelName)
{
    for (const engine::EnumerationValue& difficulty : engine::TypeOf<GameDifficulty>().values)
    {
        // Skipping open difficulties avoids needless writes and events; with one of three already
        // open, LevelUnlocked is raised twice.
        if (!IsLevelUnlocked(levelName, difficulty.name))
        {
            UnlockLevel(levelName, difficulty.name);
        }
    }
}

void LevelPrefsManager::ResetLevel(const std::string& levelName, const std::string& difficulty)
{
    RemotePrefsAgent::SetEverywhere(KeyOf(levelName, difficulty), locked);
}

void LevelPrefsManager::Write(const std::string& levelName, const std::string& difficulty,
                              const std::string& state)
{
    RemotePrefsAgent::SetEverywhere(KeyOf(levelName, difficulty), state);
    // Raised after storing, so that a listener can ask for the new state. It learns the level
    // only, not the difficulty or whether it was opened or blocked.
    LevelUnlocked(levelName);
}
