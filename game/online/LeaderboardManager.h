/*
 * Offers names for leaderboards, the reporting of scores and the showing of boards, through one
 * shared instance.
 */
#pragma once

#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <string>

/// The leaderboards: one for each difficulty.
class LeaderboardManager
{
public:
    static LeaderboardManager& Instance();

    std::string CreateLeaderboardID(GameDifficulty gameDifficulty, VehicleType carType) const;
    // Takes the whole description of a level, but only the difficulty shapes the result.
    std::string CreateLeaderboardID(GameMode gameMode, GameDifficulty gameDifficulty,
                                    VehicleType carType, const std::string& levelName) const;

    /// That of the selected difficulty.
    std::string GetCurrentLeaderboardID() const;

    // The score goes to the board that CreateLeaderboardID names for the same arguments.
    void RegisterScore(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType carType,
                       const std::string& levelName, int score) const;

    /// All of them, or one.
    void ShowLeaderboard(const std::string& leaderboardID = {}) const;
    // Builds the name first and then shows that one board, never the whole list.
    void ShowLeaderboard(GameMode gameMode, GameDifficulty gameDifficulty, VehicleType carType,
                         const std::string& levelName) const;

    std::string GetSectionName(const std::string& /*levelName*/, GameMode /*gameMode*/) const
    {
        return "Desert";
    }

    bool IsLeaderboardsAvailable() const;
};
