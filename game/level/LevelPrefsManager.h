#pragma once

#include "engine/core/Event.h"

#include <string>

/// Remembers for each level and difficulty whether the map lets the player in.
class LevelPrefsManager
{
public:
    static bool IsLevelUnlocked(const std::string& levelName, const std::string& difficulty);
    static void UnlockLevel(const std::string& levelName, const std::string& difficulty);
    static void BlockLevel(const std::string& levelName, const std::string& difficulty);

    /// For every difficulty where it isn't open yet.
    static void UnlockLevel(const std::string& levelName);

    /// Closes a level again without telling anybody, as when all progress is given up.
    static void ResetLevel(const std::string& levelName, const std::string& difficulty);

    static inline engine::Event<const std::string&> LevelUnlocked; ///< or blocked

private:
    static void Write(const std::string& levelName, const std::string& difficulty,
                      const std::string& state);
};
