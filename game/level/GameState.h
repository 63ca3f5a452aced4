#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace VorurazIvoz::Gameplay
{

/// What a level is doing.
enum class GameState : std::int32_t
{
    LoadingVantorScene = 0, ///< nothing yet
    LoadingLevel = 1,
    RestartingLevel = 2,
    WaitingForPlayer = 3, ///< for the first throttle or brake
    Playing = 4,
    CheckingContinue = 5, ///< a crash or time-out is being decided
    EndGameAnimation = 6,
    EndGameScreen = 7,
    EndGameStory = 8
};
void Describe(engine::TypeBuilder<GameState>& type);

enum class GameResult : std::int32_t
{
    Finished = 0,
    Failed = 1
};
void Describe(engine::TypeBuilder<GameResult>& type);

} // namespace VorurazIvoz::Gameplay
