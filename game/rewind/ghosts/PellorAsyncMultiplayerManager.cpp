/*
 * Carries a challenge from its texts to a loaded level and reports the result. PlayChallenge
 * parses and keeps the match, LoadChallenge writes it into the level settings, and two events then
 * lead on: the game manager's start sets up the ghosts, and the loaded vehicle brings in the
 * opponent's run. HandleLoadSceneFinished has to be called once the game scene is loaded, or the
 * end of the level is not reported. The rest blocks touches, draws random matches and shows or
 * hides interface elements.
 */
#include "game/rewind/ghosts/PellorAsyncMultiplayerManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "game/common/RandomChoice.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelLoader.h"
#include "game/rewind/ghosts/GhostManager.h"
#include "game/saving/Serializer.h"
#include "game/scenes/FibrelHost.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/TextUtils.h"
#include "game/ui/menu/MenuManager.h"

#include <algorithm>

using engine::LogInfo;
using PellorGhost::GhostManager;
using PellorGhost::GhostRecordsTable;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace PluginAgents::PellorAsyncMultiplayer
{

PellorAsyncMultiplayerManager& PellorAsyncMultiplayerManager::Instance()
{
    return engine::OnePerWorld([] { return new PellorAsyncMultiplayerManager; });
}

void PellorAsyncMultiplayerManager::StartMultiplayerGame()
{
    LogInfo("£££££££££££££ ASYNC MULTI START GAME");
}

// --- Into a challenge

engine::Routine PellorAsyncMultiplayerManager::WaitForAnimationFinishAndExecute(
    std::function<void()> action)
{
    constexpr double loadingScreenOpens = 0.35; // s
    // The action is a by-value parameter, so the coroutine keeps its own copy during the wait; a
    // reference to the caller's temporary would dangle by then.
    co_await engine::RealSeconds(loadingScreenOpens);
    action();
}

void PellorAsyncMultiplayerManager::PlayChallenge(const std::string& primaryData,
                                                  engine::Bytes additionalData,
                                                  const std::string& category,
                                                  const std::string& avatar)
{
    std::optional<MultiplayerData> challenge =
        MultiplayerData::TryParsePrimaryData(primaryData, category);
    // The category alone is enough to play: with "x:5" as primary data the level is still loaded,
    // with vehicle and seed left at 0.
    if (!challenge)
    {
        challenge = MultiplayerData::TryParseCategory(category);
    }
    // Returning here leaves the previous match data and the current menu untouched.
    if (!challenge)
    {
        engine::LogError("Category parsing error. Cannot parse '" + category +
                         "' into valid category");
        return;
    }
    lastMatchData = std::move(*challenge);
    // Has to follow the assignment above, which replaces the whole struct including its run.
    lastMatchData.additionalData = std::move(additionalData);
    MenuManager::Instance().OpenMenu("Loading");
    // The avatar is captured by copy, because the caller's string may be gone when the wait is
    // over.
    FibrelHost::HostFibrel(
        WaitForAnimationFinishAndExecute([this, avatar] { LoadChallenge(avatar); }));
}

void PellorAsyncMultiplayerManager::LoadChallenge(const std::string& avatar)
{
    Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    selected.SetGameplayType(GameplayType::AsyncMultiplayer);
    selected.SetGameDifficulty(GameDifficulty::Normal);
    selected.SetGameMode(lastMatchData.gameMode);
    selected.SetLevelName(lastMatchData.levelName);
    const std::vector<engine::EnumerationValue>& vehicles = engine::TypeOf<VehicleType>().values;
    const auto vehicle = std::ranges::find(vehicles, avatar, &engine::EnumerationValue::name);
    // An unknown avatar is no error; the vehicle selected before stays.
    if (vehicle != vehicles.end())
    {
        selected.SetVehicleType(static_cast<VehicleType>(vehicle->number));
    }
    // Removing first keeps a single subscription when another challenge is started before the last
    // one's level came up. The handler has to be in place before the load begins, since it waits
    // for the new level's manager.
    GameManager::InstanceInit.Remove(this, &PellorAsyncMultiplayerManager::HandleGameManagerInit);
    GameManager::InstanceInit.Add(this, &PellorAsyncMultiplayerManager::HandleGameManagerInit);
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName());
}

void PellorAsyncMultiplayerManager::HandleGameManagerInit()
{
    // The event is static and outlives the level, so without this the next ordinary level would be
    // set up as a challenge too.
    GameManager::InstanceInit.Remove(this, &PellorAsyncMultiplayerManager::HandleGameManagerInit);
    const engine::Ref<GhostManager> ghosts = GhostManager::Instance();
    // Without a ghost manager the level is driven without an opponent, and HandleVehicleLoaded is
    // not subscribed, so it may rely on there being one.
    if (ghosts == nullptr)
    {
        return;
    }
    // Has to happen before the level starts, as the flags decide what is done at its start. The
    // ghost comes from the challenge, not from an asset.
    ghosts->recordOnStart = true;
    ghosts->playOnStart = true;
    ghosts->saveOnGameFinish = false;
    ghosts->loadGhostAssetOnStart = false;
    GameManager::Instance()->VehicleLoaded.Add(this,
                                               &PellorAsyncMultiplayerManager::HandleVehicleLoaded);
}

void PellorAsyncMultiplayerManager::HandleVehicleLoaded()
{
    // A challenge may come without a run; the ghosts are then left as they are.
    if (lastMatchData.additionalData.empty())
    {
        return;
    }
    GhostManager& ghosts = *GhostManager::Instance();
    std::shared_ptr<GhostRecordsTable> run =
        Serializer::Deserialize<GhostRecordsTable>(lastMatchData.additionalData);
    // The bytes come from another player, and GhostPlayer indexes the records without checks, so
    // only a sound run may be passed on.
    if (run != nullptr && run->IsSound())
    {
        ghosts.LoadGhost(lastMatchData.enemyVehicle, std::move(run));
        return;
    }
    // A damaged run does not end the challenge; the level goes on without that ghost.
    engine::LogWarning("the opponent's run is damaged, and left out");
    ghosts.DestroyCurrentGhost();
}

// --- And out of it

void PellorAsyncMultiplayerManager::HandleDisableTouchesInGame()
{
    // Blocks are counted: after two calls here, one call of HandleEnableTouchesInGame leaves the
    // counter at 1 and touches blocked, and the second one lifts the block.
    ++touchCounter;
    touches.Take();
    LogInfo("QLNZT Block Touches " + std::to_string(touchCounter));
}

void PellorAsyncMultiplayerManager::HandleEnableTouchesInGame()
{
    // Held at 0, so that a surplus call does not swallow the next block: from -1, a new block
    // would only reach 0.
    touchCounter = std::max(touchCounter - 1, 0);
    touches.Set(touchCounter > 0);
    LogInfo("QLNZT Unblock Touches " + std::to_string(touchCounter));
}

void PellorAsyncMultiplayerManager::HandleLoadSceneFinished(const std::string& sceneName)
{
    // The scene is shared with the other gameplay types, so the settings must tell whether this is
    // a challenge.
    const bool isChallenge =
        GameSettings::Instance().levelSettings.GameplayType() == GameplayType::AsyncMultiplayer;
    if (isChallenge &&
        VantorSceneManager::SceneEquals(sceneName, VantorSceneManager::GameSceneName()))
    {
        GameManager::Instance()->EndGameAnimationStarted.Add(
            this, &PellorAsyncMultiplayerManager::HandleLevelEnded);
    }
}

void PellorAsyncMultiplayerManager::HandleLevelEnded()
{
    const ScoreReport report = ReportOf(GameManager::Instance()->GameResult());
    LogInfo(">>> REPORTING SCORE WITH PRIMARY DATA: " + report.primaryData);
    LogInfo("£££££££££££££ PELLOR ASYNC MULTI REPORT SCORE " + std::to_string(report.score));
    ScoreReported(report);
}

PellorAsyncMultiplayerManager::ScoreReport PellorAsyncMultiplayerManager::ReportOf(
    GameResult result) const
{
    const GameManager& level = *GameManager::Instance();
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    // Built from the current settings and not from lastMatchData: the report describes a challenge
    // to the next player, in which this player's vehicle is the enemy.
    MultiplayerData match;
    match.gameMode = selected.GameMode();
    match.levelName = selected.LevelName();
    match.enemyVehicle = selected.VehicleType();
    match.randomSeed = static_cast<int>(Chance().Seed());

    ScoreReport report;
    report.category = match.Category();
    report.primaryData = match.GeneratePrimaryData();
    // A lost level keeps score 0 and an empty text, but its run is still attached below.
    if (result != GameResult::Failed)
    {
        report.score = level.Score()->finalScore;
        // Penalties count as time: 61 s driven with 5 s of penalties is reported as 66 s.
        report.scoreText = TextUtils::TimeFormater(level.ElapsedTime() + level.PenaltyTime());
    }
    const engine::Ref<GhostManager> ghosts = GhostManager::Instance();
    // Without a recorded run the bytes stay empty, which HandleVehicleLoaded takes as a challenge
    // without an opponent.
    if (const auto run = ghosts != nullptr ? ghosts->GetRecordedGhost() : nullptr)
    {
        report.secondaryData = Serializer::Serialize(*run);
    }
    return report;
}

void PellorAsyncMultiplayerManager::BackFromBattleScreen()
{
    // Outside the game scene there is no level to cover with the loading menu.
    if (VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName()))
    {
        MenuManager::Instance().OpenMenu("Loading");
    }
    FibrelHost::HostFibrel(WaitForAnimationFinishAndExecute([] {
        const engine::Ref<GameManager> level = GameManager::Instance();
        // The state is read after the wait, when the level may be gone. That counts as still
        // playing, so nothing is loaded.
        const GameState state = level != nullptr ? level->GameState() : GameState::Playing;
        // Only a level in one of its ending states is left for the menu; one still being driven
        // goes on.
        if (state == GameState::EndGameAnimation || state == GameState::EndGameScreen ||
            state == GameState::EndGameStory)
        {
            LevelLoader::LoadLevel(VantorSceneManager::MenuSceneName());
        }
    }));
}

// --- Meanwhile

MultiplayerData PellorAsyncMultiplayerManager::SelectRandomMatchData()
{
    using Ignored = PellorAsyncMultiplayerData;
    // Gives the levels of a mode that may be drawn: none for an ignored mode, otherwise its list
    // without the ignored levels.
    const auto levelsOf = [](const engine::EnumerationValue& value) {
        const auto mode = static_cast<GameMode>(value.number);
        std::vector<std::string> levels;
        if (std::ranges::find(*Ignored::ignoredGameModes, mode) == Ignored::ignoredGameModes->end())
        {
            levels = LevelDataManager::Instance().GetLevelList(mode, false);
        }
        std::erase_if(levels, [mode](const std::string& level) {
            return std::ranges::find(*Ignored::ignoredLevels, Ignored::IgnoredLevel{mode, level}) !=
                   Ignored::ignoredLevels->end();
        });
        return levels;
    };
    std::vector<engine::EnumerationValue> modes = engine::TypeOf<GameMode>().values;
    // Modes with nothing left must go before the draw, or the second draw below could be made from
    // an empty list.
    std::erase_if(modes, [&](const auto& mode) { return levelsOf(mode).empty(); });
    MultiplayerData match;
    // When everything is ignored, the match has an empty level name, which callers have to check
    // for.
    if (modes.empty())
    {
        return match;
    }
    // The mode is drawn first and the level second, so levels are not equally likely across modes:
    // if both draws are even, with one mode of 2 levels and one of 10, each level of the first
    // comes up in 1 of 4 draws, each of the second in 1 of 20.
    const engine::EnumerationValue& mode = OneOf(modes);
    match.gameMode = static_cast<GameMode>(mode.number);
    match.levelName = OneOf(levelsOf(mode));
    return match;
}

// --- In the interface

void ShowElementWithPellorAsyncMultiplayerAvailable::Describe(
    engine::TypeBuilder<ShowElementWithPellorAsyncMultiplayerAvailable>& type)
{
    type.Base<ShowElement>().Field(
        "stateWithMultiplayer",
        &ShowElementWithPellorAsyncMultiplayerAvailable::stateWithMultiplayer);
}

void ShowElementWithPellorAsyncMultiplayerAvailable::OnCreate()
{
    // Availability can be announced after the element was created, so it is evaluated again on
    // that event.
    PellorAsyncMultiplayerManager::MultiplayerInitializedEvent.Add(
        this, &ShowElementWithPellorAsyncMultiplayerAvailable::Evaluate);
    ShowElement::OnCreate();
}

bool ShowElementWithPellorAsyncMultiplayerAvailable::IsShown()
{
    // With stateWithMultiplayer false the test is reversed, and the element appears where there is
    // no multiplayer.
    return PellorAsyncMultiplayerManager::IsMultiplayerAvailable() == stateWithMultiplayer;
}

void StartPellorAsyncMultiplayerGameCommand::Describe(
    engine::TypeBuilder<StartPellorAsyncMultiplayerGameCommand>& type)
{
    type.Base<ButtonCommand>();
}

} // namespace PluginAgents::PellorAsyncMultiplayer
