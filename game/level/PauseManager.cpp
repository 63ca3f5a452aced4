#include "game/level/PauseManager.h"

#include "engine/audio/AudioListener.h"
#include "engine/core/TypeBuilder.h"
#include "game/common/Util.h"
#include "game/controls/MessageManager.h"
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
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &GameplayPausingMenu::ClearPauseState);
    }
}

bool GameplayPausingMenu::Concerns(const MenuWindow& menu) const
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    return level != nullptr && menu.Name() == menuName &&
           MenuManager::Instance().WindowsInCycle() == 0 &&
           level->GameState() != GameState::EndGameScreen;
}

void GameplayPausingMenu::HandleMenuOpen(MenuWindow& menu)
{
    if (pauseStateBeforeMenuOpen || !Concerns(menu))
    {
        return;
    }
    pauseStateBeforeMenuOpen = GameManager::Instance()->IsPaused() && !IsCountingDown();
    StopCountDown();
    PauseLevel();
}

void GameplayPausingMenu::PauseLevel()
{
    GameManager::Instance()->PauseLevel(true);
}

void GameplayPausingMenu::HandleMenuClose(MenuWindow& menu)
{
    if (!Concerns(menu) || !GameManager::Instance()->IsPaused())
    {
        return;
    }
    if (std::exchange(pauseStateBeforeMenuOpen, false))
    {
        return;
    }
    const engine::Ref<MessageManager> messages = MessageManager::Instance();
    if (CountsDown() && messages != nullptr)
    {
        messages->CountdownFinished.Add(this, &GameplayPausingMenu::Resume);
        messages->CountdownCanceled.Add(this, &GameplayPausingMenu::Resume);
        messages->PlayCountDown();
    }
    else
    {
        GameManager::Instance()->PauseLevel(false);
    }
}

void GameplayPausingMenu::Resume()
{
    const engine::Ref<MessageManager> messages = MessageManager::Instance();
    messages->CountdownFinished.Remove(this, &GameplayPausingMenu::Resume);
    messages->CountdownCanceled.Remove(this, &GameplayPausingMenu::Resume);
    GameManager::Instance()->PauseLevel(false);
}

void PauseManager::Describe(engine::TypeBuilder<PauseManager>& type)
{
    type.Field("menuName", &PauseManager::menuName);
}

void PauseManager::PauseLevel()
{
    if (std::exchange(applicationBeingPaused, false))
    {
        GameManager::Instance()->PauseLevelImmediate();
    }
    else
    {
        GameplayPausingMenu::PauseLevel();
    }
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
    if (isPaused && level != nullptr && (!level->IsPaused() || IsCountingDown()) &&
        level->GameState() != GameState::EndGameAnimation &&
        level->GameState() != GameState::EndGameScreen)
    {
        StopCountDown();
        applicationBeingPaused = true;
        MenuManager::Instance().OpenMenu(menuName, false);
    }
    const engine::Ref<AudioManager> audio = AudioManager::Instance();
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
    if (audio != nullptr && audio->Pause())
    {
        audio->PauseImmediate();
    }
}
