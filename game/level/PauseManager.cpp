/*
 * Ties a hold on game time to one menu window. The window's opening takes the hold, and its
 * closing either gives it back at once or starts a countdown whose end, finished or cancelled,
 * leads to Resume. The pause menu's variant also opens that window when the application is paused,
 * so the ordinary opening path then stops the level. The handlers are subscribed in the first
 * frame, and before that no window affects the hold.
 */
#include "game/level/PauseManager.h"

#include "engine/audio/AudioListener.h"
#include "engine/core/TypeBuilder.h"
#include "game/common/Util.h"
#include "game/hud/MessageManager.h"
#include "game/level/GameManager.h"
#include "game/sound/AudioManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

bool IsCountingDown()
{
    const engine::Ref<MessageManager> messages = MessageManager::Instance();
    return messages != nullptr && messages->CountDownRunning();
}

void StopCountDown()
{
    if (const engine::Ref<MessageManager> messages = MessageManager::Instance())
    {
        messages->StopCountDown();
    }
}

} // namespace

void GameplayPausingMenu::OnFirstFrame()
{
    if (menuName.empty())
    {
        menuName = Name();
    }
    MenuManager::Instance().MenuOpen.Add(this, &GameplayPausingMenu::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &GameplayPausingMenu::HandleMenuClose);
}

void GameplayPausingMenu::HandleMenuOpen(MenuWindow& menu)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (menu.Name() == menuName && level != nullptr &&
        level->GameState() != GameState::EndGameScreen)
    {
        // Ends a countdown left from an earlier closing before taking the hold: were it to run on,
        // its end would call Resume and release the hold under the open window.
        StopCountDown();
        pause.StopAndSilence();
    }
}

void GameplayPausingMenu::HandleMenuClose(MenuWindow& menu)
{
    const auto& cycle = MenuManager::Instance().WindowsCycle();
    // A window that is still in the cycle counts as coming back, so its closing keeps the hold.
    const bool comesBack = std::ranges::find(cycle, &menu) != cycle.end();
    if (menu.Name() != menuName || !pause.IsHeld() || comesBack)
    {
        return;
    }
    const engine::Ref<MessageManager> messages = MessageManager::Instance();
    if (messages == nullptr || !CountsDown() || pause.IsStoppedByOthers())
    {
        pause.Release();
        return;
    }
    // Removing first keeps one subscription per event, even if the window closes again before an
    // earlier countdown has ended.
    for (engine::Event<>* end : {&messages->CountdownFinished, &messages->CountdownCanceled})
    {
        end->Remove(this, &GameplayPausingMenu::Resume);
        end->Add(this, &GameplayPausingMenu::Resume);
    }
    messages->PlayCountDown();
}

void GameplayPausingMenu::Resume()
{
    const engine::Ref<MessageManager> messages = MessageManager::Instance();
    messages->CountdownFinished.Remove(this, &GameplayPausingMenu::Resume);
    messages->CountdownCanceled.Remove(this, &GameplayPausingMenu::Resume);
    pause.Release();
}

void PauseManager::Describe(engine::TypeBuilder<PauseManager>& type)
{
    type.Field("menuName", &PauseManager::menuName);
}

bool PauseManager::CountsDown() const
{
    return GameManager::Instance()->GameState() == GameState::Playing;
}

void PauseManager::OnApplicationPause(bool isPaused)
{
    StartRoutine(HandleApplicationPause(isPaused));
}

engine::Routine PauseManager::HandleApplicationPause(bool isPaused)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // A paused level needs no menu, except during the countdown: time is still held then, but
    // would soon run on without the player.
    if (isPaused && level != nullptr && (!level->IsPaused() || IsCountingDown()) &&
        level->GameState() != GameState::EndGameAnimation &&
        level->GameState() != GameState::EndGameScreen)
    {
        MenuManager::Instance().OpenMenu(menuName, false);
    }
    const engine::Ref<AudioManager> audio = AudioManager::Instance();
    if (audio != nullptr)
    {
        audio->SkipFading(); // there may be no more frames
    }
    if (audio == nullptr || !audio->Pause())
    {
        co_return;
    }
    if (isPaused)
    {
        engine::AudioListener::SetVolume(0.0f);
        co_return;
    }
    co_await VorurazIvoz::Util::WaitForFrames(3);
    if (audio != nullptr)
    {
        audio->SkipFading();
    }
}
