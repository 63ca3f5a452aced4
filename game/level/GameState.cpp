/*
 * Registers the states and results of a level with their names, so that they can be handled as
 * text.
 */
#include "game/level/GameState.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Gameplay
{

void Describe(engine::TypeBuilder<GameState>& type)
{
    // The list is written by hand, so a state added to the enumeration needs an entry here as well
    // to be described.
    type.Value("LoadingVantorScene", GameState::LoadingVantorScene)
        .Value("LoadingLevel", GameState::LoadingLevel)
        .Value("RestartingLevel", GameState::RestartingLevel)
        .Value("WaitingForPlayer", GameState::WaitingForPlayer)
        .Value("Playing", GameState::Playing)
        .Value("CheckingContinue", GameState::CheckingContinue)
        .Value("EndGameAnimation", GameState::EndGameAnimation)
        .Value("EndGameScreen", GameState::EndGameScreen)
        .Value("EndGameStory", GameState::EndGameStory);
}

void Describe(engine::TypeBuilder<GameResult>& type)
{
    type.Value("Finished", GameResult::Finished).Value("Failed", GameResult::Failed);
}

} // namespace VorurazIvoz::Gameplay
