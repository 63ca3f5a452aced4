/*
 * Turns a choice of difficulty into the name of a leaderboard, and passes scores and requests to
 * show boards on to the plug-in. The longer overloads end in the same short CreateLeaderboardID,
 * so a score is registered under the name that is later used to show it. No state is kept here;
 * the current selection is read from GameSettings when it is asked for.
 */
#include "game/online/LeaderboardManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "game/level/GameSettings.h"
#include "sdk/core/PluginManager.h"

LeaderboardManager& LeaderboardManager::Instance()
{
    return engine::OnePerWorld([] { return new LeaderboardManager; });
}

std::string LeaderboardManager::CreateLeaderboardID(GameDifficulty gameDifficulty,
                                                    VehicleType) const
{
    const engine::Type& difficulties = engine::TypeOf<GameDifficulty>();
    const auto number = static_cast<int>(gameDifficulty);
    // GameDifficulty::Normal gives "leaderboard_Normal". A number that the enumeration does not
    // define gets that board too, so ValueName is asked only for defined values.
    return "leaderboard_" + (difficulties.IsDefined(number) ? difficulties.ValueName(number)
                                                            : std::string("Normal"));
}

std::string LeaderboardManager::CreateLeaderboardID(GameMode, GameDifficulty gameDifficulty,
                                                    VehicleType carType, const std::string&) const
{
    // The mode and the level name are dropped here, and the vehicle in the overload that is
    // called. Scores of all levels and vehicles at one difficulty therefore share a board.
    return CreateLeaderboardID(gameDifficulty, carType);
}

std::string LeaderboardManager::GetCurrentLeaderboardID() const
{
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    return CreateLeaderboardID(selection.GameDifficulty(), selection.VehicleType());
}

void LeaderboardManager::RegisterScore(GameMode gameMode, GameDifficulty gameDifficulty,
                                       VehicleType carType, const std::string& levelName,
                                       int score) const
{
    PluginManager::ReportScore(score,
                               CreateLeaderboardID(gameMode, gameDifficulty, carType, levelName));
}

void LeaderboardManager::ShowLeaderboard(const std::string& leaderboardID) const
{
    // An empty name is the sign for the whole list, which is shown without a limit in time.
    if (leaderboardID.empty())
    {
        PluginManager::ShowLeaderboards(LeaderboardTimeScope::all);
    }
    else
    {
        PluginManager::ShowLeaderboard(leaderboardID);
    }
}

void LeaderboardManager::ShowLeaderboard(GameMode gameMode, GameDifficulty gameDifficulty,
                                         VehicleType carType, const std::string& levelName) const
{
    ShowLeaderboard(CreateLeaderboardID(gameMode, gameDifficulty, carType, levelName));
}

bool LeaderboardManager::IsLeaderboardsAvailable() const
{
    return PluginManager::IsFunctionalityEnable(PMFunctionality::game_center);
}
