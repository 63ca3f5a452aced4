/*
 * Lets the player unlock a mission by watching a video, either the next one from within a level or
 * a chosen one by its number. VideoUnlockMenu holds the common path: the button asks for the
 * video, the outcome comes back to HandleOutcome, and a completed one starts the Unlock routine of
 * the menu at hand. Both routines end up in UnlockMission, which counts missions from 0, whereas
 * UnlockLevel keeps and shows numbers from 1. OpenUnlockLevelMenu is the button command that opens
 * the latter for the mission after the current one.
 */
#include "game/economy/VideoUnlockMenus.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/common/Util.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelLoader.h"
#include "game/level/LevelPrefsManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"

using VorurazIvoz::Gameplay::GameManager;

void VideoUnlockMenu::OnFirstFrame()
{
    if (videoButton != nullptr)
    {
        videoButton->ButtonUp.Add(this, &VideoUnlockMenu::HandleButtonUp);
    }
    VideoAdRequest::RegisterVideoAdMenu(menuName, VideoAdRequest::VideoAdVariant::UNLOCK_LEVEL);
}

void VideoUnlockMenu::OnDestroy()
{
    VideoAdRequest::RemoveVideoAdMenu(menuName);
}

void VideoUnlockMenu::HandleButtonUp(Button&)
{
    // The request holds the menu by a reference that is checked before the call, so a menu
    // destroyed during the video is simply not told.
    VideoAdRequest::ShowVideoAdOnly(VideoAdRequest::VideoAdVariant::UNLOCK_LEVEL, this,
                                    &VideoUnlockMenu::HandleOutcome);
}

void VideoUnlockMenu::HandleOutcome(VideoAdRequest::Outcome outcome)
{
    if (outcome == VideoAdRequest::Outcome::Completed)
    {
        // The menu stays open for now, and the routine closes it once the mission is unlocked.
        StartRoutine(Unlock());
        return;
    }
    // The menu is closed first, and then the window that explains the outcome is opened.
    MenuManager::Instance().CloseMenu(menuName);
    VideoAdRequest::ExplainOutcome(outcome);
}

void VideoUnlockMenu::UnlockMission(int levelIndex)
{
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(selection.GameMode(), false);
    // The cast turns a negative index into a huge one, so the single comparison below refuses both
    // ends. In a list of 10 levels, skipping from index 9 asks for 10 and unlocks nothing.
    const auto index = static_cast<std::size_t>(levelIndex);
    if (index >= levels.size())
    {
        return; // there is none after the last one
    }
    // The guard needs a name: it lives to the end of the method and so spans both unlocks, while
    // an unnamed one would be gone before the first.
    const RemotePrefsAgent::OneWrite together;
    // The unlock is recorded in two places, here by the level's name alone and below by its index
    // together with mode, difficulty and vehicle type.
    LevelPrefsManager::UnlockLevel(levels[index]);
    LevelScoreDataManager::Instance().UnlockLevel(selection.GameMode(), selection.GameDifficulty(),
                                                  selection.VehicleType(), levelIndex);
}

void SkipLevel::Describe(engine::TypeBuilder<SkipLevel>& type)
{
    type.Field("skipLevelWithAd", &SkipLevel::videoButton).Field("menuName", &SkipLevel::menuName);
}

void SkipLevel::HandleOutcome(VideoAdRequest::Outcome outcome)
{
    using Outcome = VideoAdRequest::Outcome;
    engine::LogInfo(outcome == Outcome::Completed  ? "COMPLETED SKIP"
                    : outcome == Outcome::Canceled ? "CANCELED SKIP"
                                                   : "FAILED SKIP");
    VideoUnlockMenu::HandleOutcome(outcome);
}

engine::Routine SkipLevel::Unlock()
{
    co_await VorurazIvoz::Util::WaitForFrames(2);
    // The mission after the one being played: from index 4 this unlocks index 5. After the last
    // one nothing is unlocked, but the menu still closes.
    UnlockMission(GameManager::Instance()->LevelIndex() + 1);
    MenuManager::Instance().CloseMenu(menuName);
}

void UnlockLevel::Describe(engine::TypeBuilder<UnlockLevel>& type)
{
    type.Field("missionName", &UnlockLevel::missionName)
        .Field("unlockLevel", &UnlockLevel::videoButton)
        .Field("menuName", &UnlockLevel::menuName)
        .Field("unlockOneText", &UnlockLevel::unlockOneText);
}

engine::Ref<UnlockLevel> UnlockLevel::Instance()
{
    return SceneSingleton<UnlockLevel>::Find();
}

void UnlockLevel::OpenMenu(int newLevelID, bool loadAfterUnlock)
{
    // Both values are kept for Unlock, which runs only after the video, long after this call has
    // returned.
    levelID = newLevelID;
    autoLoadAfterUnlock = loadAfterUnlock;
    if (missionName != nullptr)
    {
        // For mission 5 the text is unlockOneText followed by " 5 FOR".
        missionName->SetText(unlockOneText + " " + std::to_string(levelID) + " FOR");
    }
    MenuManager::Instance().OpenMenu(menuName);
}

engine::Routine UnlockLevel::Unlock()
{
    co_await VorurazIvoz::Util::WaitForFrames(2);
    // From the number shown to the index: mission 5 is index 4.
    UnlockMission(levelID - 1);
    MenuManager::Instance().CloseMenu(menuName);
    co_await engine::NextFrame();
    if (autoLoadAfterUnlock)
    {
        LoadUnlockedLevel();
    }
}

void UnlockLevel::LoadUnlockedLevel() const
{
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(selection.GameMode(), false);
    const auto index = static_cast<std::size_t>(levelID - 1);
    // The records are loaded here, after the unlock, so that the check below sees the new state.
    const LevelScoreDataManager::Records records = LevelScoreDataManager::Instance().LoadModeScores(
        selection.GameMode(), selection.GameDifficulty(), selection.VehicleType());
    // The index is used on both lists, so the shorter one sets the limit; it is tested first,
    // because the record is read only if it exists. A number of 0 wraps to a huge index and is
    // refused too. A mission that is still locked is not loaded.
    if (index >= std::min(levels.size(), records.size()) ||
        records[index]->LevelState == LevelState::Locked)
    {
        return;
    }
    // The selection has to be complete before the game scene is loaded, for the level is not
    // passed along in the call.
    selection.SetGameplayType(GameplayType::SinglePlayer);
    selection.SetLevelName(levels[index]);
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName(), false);
}

void OpenUnlockLevelMenu::Describe(engine::TypeBuilder<OpenUnlockLevelMenu>& type)
{
    type.Base<ButtonCommand>().Field("autoLoadLevel", &OpenUnlockLevelMenu::autoLoadLevel);
}

void OpenUnlockLevelMenu::HandlePressed(Button&)
{
    const engine::Ref<UnlockLevel> window = UnlockLevel::Instance();
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (window != nullptr && level != nullptr)
    {
        // One step leads to the next mission and one to counting from 1. While index 3 is played,
        // mission 5 is offered, which Unlock turns back into index 4.
        window->OpenMenu(level->LevelIndex() + 2, autoLoadLevel); // it counts from 1
    }
}
