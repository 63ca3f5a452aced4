#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/level/GameState.h"
#include "game/rewind/ghosts/MultiplayerData.h"
#include "game/ui/commands/ButtonCommand.h"
#include "game/ui/touch/TouchBlock.h"
#include "game/ui/visibility/ShowElement.h"

#include <functional>

namespace PluginAgents::PellorAsyncMultiplayer
{

/// Lets players challenge one another: each drives against the other's recorded run. The challenge
/// service is not connected, so that no challenge is ever offered; a client of it would call the
/// operations below.
class PellorAsyncMultiplayerManager final : public engine::Referable
{
public:
    static PellorAsyncMultiplayerManager& Instance();

    static bool IsMultiplayerAvailable() { return false; }
    static void StartMultiplayerGame();

    // --- For the service

    /// Loads the level of a challenge. The avatar names the vehicle that the player drives. What
    /// names no level of the game is refused.
    void PlayChallenge(const std::string& primaryData, engine::Bytes additionalData,
                       const std::string& category, const std::string& avatar);

    /// Leaves a challenge that is over.
    void BackFromBattleScreen();
    void HandleInitialized() { MultiplayerInitializedEvent(); }

    /// Each block is lifted by itself.
    void HandleDisableTouchesInGame();
    void HandleEnableTouchesInGame();
    void HandleLoadSceneFinished(const std::string& sceneName);

    /// Any level of any mode, but for those without challenges.
    static MultiplayerData SelectRandomMatchData();

    static inline engine::Event<> MultiplayerInitializedEvent;

    /// What is reported at the end of a challenge, and to the log as long as there is no service.
    struct ScoreReport
    {
        int score = 0;
        std::string scoreText; ///< empty for a level that was lost
        std::string category;
        std::string primaryData;
        engine::Bytes secondaryData; ///< the player's own run
    };
    engine::Event<const ScoreReport&> ScoreReported;

private:
    static engine::Routine WaitForAnimationFinishAndExecute(std::function<void()> action);
    void LoadChallenge(const std::string& avatar);
    void HandleGameManagerInit();
    void HandleVehicleLoaded();
    void HandleLevelEnded();
    ScoreReport ReportOf(VorurazIvoz::Gameplay::GameResult result) const;

    MultiplayerData lastMatchData;
    TouchBlock touches; ///< for the service's own screens
    int touchCounter = 0;
};

/// Only where players can challenge one another, or only where they cannot.
class ShowElementWithPellorAsyncMultiplayerAvailable final : public ShowElement
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithPellorAsyncMultiplayerAvailable>& type);

    void OnCreate() override;

    bool stateWithMultiplayer = true;

private:
    bool IsShown() override;
};

class StartPellorAsyncMultiplayerGameCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<StartPellorAsyncMultiplayerGameCommand>& type);

    void HandlePressed(Button&) override { PellorAsyncMultiplayerManager::StartMultiplayerGame(); }
};

} // namespace PluginAgents::PellorAsyncMultiplayer
