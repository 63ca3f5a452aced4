/*
 * Takes a level from its first result to the end screen, saves what was earned and works out which
 * level comes next. Control passes from the end animation to an optional story and then to the end
 * screen; where a stage is absent, the next one is called directly. gameResult is set at the start
 * and read by each later stage. Saving and the unlock check look up currentModeScoreData by
 * levelIndex, so ReloadCurrentLevelsData has to refresh both for the same selection before they
 * are used.
 */
#include "engine/core/TypeBuilder.h"
#include "game/economy/IAPStoreData.h"
#include "game/level/EndGameAnimation.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/mission/StoryManager.h"
#include "game/online/LeaderboardManager.h"
#include "game/saving/RemotePrefsAgent.h"

namespace VorurazIvoz::Gameplay
{

using Scoring::LevelScoreData;

void GameManager::HandleFinishGame()
{
    PlayEndGameAnimation(Gameplay::GameResult::Finished);
}

void GameManager::PlayEndGameAnimation(Gameplay::GameResult result)
{
    // The first result counts.
    if (!canEnd)
    {
        return;
    }
    // Cleared before the calls below, so that a result raised from inside one of them is turned
    // away at the check above.
    canEnd = false;
    StopRoutine(crashReport);
    StopRoutine(waitForPlayer);
    bulletTime.Release();
    // Has to be set before CalculatePoints, which asks the level for its result and gives 0 points
    // and 0 stars for a failure.
    gameResult = result;
    SetGameState(Gameplay::GameState::EndGameAnimation);
    isGameStarted = false;
    if (result == Gameplay::GameResult::Finished)
    {
        score->CalculatePoints();
    }
    if (endGameAnimation != nullptr)
    {
        endGameAnimation->Play();
    }
    EndGameAnimationStarted();
    // Without an animation nothing would call HandleEndGameAnimationFinished, so the level goes on
    // from here, still after EndGameAnimationStarted was raised.
    if (endGameAnimation == nullptr)
    {
        LevelFinished();
    }
}

void GameManager::HandleEndGameAnimationFinished()
{
    LevelFinished();
}

void GameManager::LevelFinished()
{
    if (!ShowStory())
    {
        ShowEndScreen();
    }
}

// Returns true if a story has taken over; the end screen then waits for HandleDialogFinished.
// wasFinished still tells of earlier runs here, because ShowEndScreen updates it later, so the end
// story plays only with the first win.
bool GameManager::ShowStory()
{
    const engine::Ref<Story::StoryManager> story = Story::StoryManager::Instance();
    const bool isWon = gameResult == Gameplay::GameResult::Finished;
    const bool hasStory =
        story != nullptr && (isWon ? story->HasEndStory() && !wasFinished : story->HasStory());
    if (hasStory)
    {
        // Subscribed before the story starts, so that one which ends at once is still noticed.
        story->DialogFinished.Add(this, &GameManager::HandleDialogFinished);
        isWon ? story->PlayDialog(Story::StoryManager::DialogType::End)
              : story->PlayLvlFailedAnimation();
    }
    return hasStory;
}

void GameManager::HandleDialogFinished()
{
    // Taken off again, so that the end of a later story does not reach this subscription as well
    // as its own.
    Story::StoryManager::Instance()->DialogFinished.Remove(this,
                                                           &GameManager::HandleDialogFinished);
    ShowEndScreen();
}

void GameManager::ShowEndScreen()
{
    // Once true it stays true, also through later failures.
    wasFinished = wasFinished || gameResult == Gameplay::GameResult::Finished;
    {
        // The enclosing braces end this object's life before the wait below. GameFinished is
        // raised inside them, so what its handlers store falls within the same scope.
        const RemotePrefsAgent::OneWrite together; // new stars are stored with the coins they earn
        if (GameSettings::Instance().levelSettings.GameplayType() == GameplayType::SinglePlayer)
        {
            SaveLevelScore();
        }
        SetGameState(Gameplay::GameState::EndGameScreen);
        GameFinished();
    }
    RemotePrefsAgent::WaitUntilStored(); // from here on nothing that was earned can get lost
    LevelDataManager::Instance().DestroyVehicle();
}

std::shared_ptr<LevelScoreData> GameManager::CurrentScoreData() const
{
    // A negative index turns into a huge unsigned number and fails the bounds check, which gives
    // nullptr.
    const std::size_t index = static_cast<std::size_t>(levelIndex);
    return isInLevelList && index < currentModeScoreData.size() ? currentModeScoreData[index]
                                                                : nullptr;
}

void GameManager::SaveLevelScore()
{
    // Done before the early return, so nextUnlocked is refreshed for levels without a record too.
    UnlockNextLevelCheck();
    const std::shared_ptr<LevelScoreData> record = CurrentScoreData();
    if (record == nullptr)
    {
        return; // a level outside the list has no record of its own
    }
    if (score->AllStars())
    {
        record->LevelState = LevelState::Gold;
    }
    // Must be read before ScoreBest is overwritten. With a stored 0 and a final score of 4200,
    // isFirst and isHighscore both become true and 4200 is kept; a later 4200 is no highscore,
    // since only a higher score counts.
    score->isFirst = record->ScoreBest == 0;
    if (score->finalScore > record->ScoreBest)
    {
        record->ScoreBest = score->finalScore;
        score->isHighscore = true;
    }
    const bool isFinished = gameResult == Gameplay::GameResult::Finished;
    // A TimeBest of 0 means that no time is stored yet; without that test no run could ever beat
    // it. After a first 62.5 s, a run of 60 s replaces it and one of 65 s does not.
    if (isFinished && (record->TimeBest == 0.0f || score->ScoredTime < record->TimeBest))
    {
        record->TimeBest = score->ScoredTime;
    }
    record->StarCount = std::max(record->StarCount, score->StarCount);

    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    // The record is shared with currentModeScoreData, so saving the list stores the changes made
    // above.
    LevelScoreDataManager::Instance().SaveModeScores(currentModeScoreData, selected.GameMode(),
                                                     selected.GameDifficulty(),
                                                     selected.VehicleType());
    if (isFinished)
    {
        // Comes after saving, because the total is summed from scores that are loaded again.
        RegisterModeScore();
    }
}

// Adds up the best scores of each described game mode for the selected difficulty and vehicle,
// then registers the sum under the selected mode and level. Modes with 9000 and 4000 points give
// 13000.
void GameManager::RegisterModeScore()
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    int total = 0;
    for (const engine::EnumerationValue& mode : engine::TypeOf<GameMode>().values)
    {
        for (const std::shared_ptr<LevelScoreData>& record :
             LevelScoreDataManager::Instance().LoadModeScores(static_cast<GameMode>(mode.number),
                                                              selected.GameDifficulty(),
                                                              selected.VehicleType()))
        {
            total += record->ScoreBest;
        }
    }
    LeaderboardManager::Instance().RegisterScore(selected.GameMode(), selected.GameDifficulty(),
                                                 selected.VehicleType(), selected.LevelName(),
                                                 total);
}

void GameManager::UnlockNextLevelCheck()
{
    // With ten records and levelIndex 9, next is 10 and lies past the end, so the following mode
    // decides.
    const std::size_t next = static_cast<std::size_t>(levelIndex) + 1;
    if (next < currentModeScoreData.size())
    {
        nextUnlocked = currentModeScoreData[next]->LevelState != LevelState::Locked;
    }
    else if (GetNextMode(GameSettings::Instance().levelSettings.GameMode()))
    {
        nextUnlocked = true;
    }
}

std::optional<GameMode> GameManager::GetNextMode(GameMode mode) const
{
    const engine::Array<GameMode>& order = GameConfigDataManager::Instance().Config().GameModeOrder;
    const auto position = std::find(order.begin(), order.end(), mode);
    // A mode that is not in the order leads to the first one listed. With Quarnel before Sandbox,
    // Quarnel gives Sandbox and Sandbox gives nothing; an empty order gives nothing either.
    const auto next = position == order.end() ? order.begin() : std::next(position);
    return next == order.end() ? std::nullopt : std::optional(*next);
}

// Starts from the selected mode, not from the value passed in. gameMode is written only when the
// next level lies in another mode; if there is no next level, it stays untouched and the name is
// empty.
std::string GameManager::GetNextLevelName(GameMode& gameMode, int index) const
{
    const LevelDataManager& levels = LevelDataManager::Instance();
    const GameMode current = GameSettings::Instance().levelSettings.GameMode();
    const std::vector<std::string> names = levels.GetLevelList(current, false);
    const std::size_t next = static_cast<std::size_t>(index + 1);
    // In this one mode the list is left early, at the index that LevelsOnMap gives, even if more
    // names follow. If that is 5, index 4 leads on to the next mode and not to names[5].
    const bool isMapDriven = current == IAP::IAPStoreData::LevelsGameMode &&
                             next == IAP::IAPStoreData::LevelsOnMap(names.size());
    if (next < names.size() && !isMapDriven)
    {
        return names[next];
    }
    const std::optional<GameMode> nextMode = GetNextMode(current);
    const std::vector<std::string> nextNames =
        nextMode ? levels.GetLevelList(*nextMode, false) : std::vector<std::string>();
    if (nextNames.empty())
    {
        return {};
    }
    gameMode = *nextMode;
    return nextNames.front();
}

std::string GameManager::GetNextLevelName() const
{
    // A copy receives the mode, so asking for the name does not change the selection.
    GameMode mode = GameSettings::Instance().levelSettings.GameMode();
    return GetNextLevelName(mode, levelIndex);
}

void GameManager::ReloadCurrentLevelsData(bool includeSteps)
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    if (includeSteps)
    {
        // A step goes back to the index of its main level, as remembered by the last call without
        // steps.
        levelIndex = mainLevelIndex;
    }
    else
    {
        const std::vector<std::string> names =
            LevelDataManager::Instance().GetLevelList(selected.GameMode(), false);
        const auto position = std::find(names.begin(), names.end(), selected.LevelName());
        // For a name outside the list levelIndex keeps its old value, and this flag stops
        // CurrentScoreData from returning another level's record.
        isInLevelList = position != names.end();
        if (isInLevelList)
        {
            levelIndex = static_cast<int>(position - names.begin());
        }
        mainLevelIndex = levelIndex;
    }
    currentModeScoreData = LevelScoreDataManager::Instance().LoadModeScores(
        selected.GameMode(), selected.GameDifficulty(), selected.VehicleType());
    // Needs the scores loaded just above; listeners hear of the reload only after nextUnlocked is
    // up to date.
    UnlockNextLevelCheck();
    LevelDataReloaded();
}

void GameManager::HandleLevelUnlocked(GameMode, GameDifficulty, VehicleType, int)
{
    // The arguments are ignored: whichever level was unlocked, the data of the current selection
    // is loaded anew.
    ReloadCurrentLevelsData(CurrentLevelIsSubStep());
}

void GameManager::HandleAllLevelsUnlocked()
{
    ReloadCurrentLevelsData(CurrentLevelIsSubStep());
}

} // namespace VorurazIvoz::Gameplay
