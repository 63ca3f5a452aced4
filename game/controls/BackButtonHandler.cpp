/*
 * Decides what the back and menu keys do, depending on the open windows, the scene and the state
 * of the level. OnFrame reads the keys, and the handlers then try one meaning after the other
 * until one fits: end a crashed level, close a popup, go back a window, pause, leave or ask to
 * quit. Some of these tests act as well as answer, so their order matters. A running video
 * advertisement blocks the back key altogether, and the menu key outside the menu scene.
 */
#include "game/controls/BackButtonHandler.h"

#include "engine/core/Application.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Whether the level can be neither left nor paused. One that loads behind a talk, a comic or the
/// pause menu can.
bool IsBusy(GameState state)
{
    const bool isLoading = state == GameState::LoadingLevel || state == GameState::RestartingLevel;
    return state == GameState::EndGameAnimation || state == GameState::LoadingVantorScene ||
           (isLoading && MenuManager::Instance().TopWindow() == nullptr);
}

// In these states back and menu lead out to the menu scene, as there is nothing left to pause.
bool IsOver(GameState state)
{
    return state == GameState::EndGameScreen || state == GameState::EndGameStory;
}

} // namespace

void BackButtonHandler::Describe(engine::TypeBuilder<BackButtonHandler>& type)
{
    type.Field("closeGamePopupTitle", &BackButtonHandler::closeGamePopupTitle)
        .Field("closeGamePopupText", &BackButtonHandler::closeGamePopupText)
        .Field("closeGamePopupButtons", &BackButtonHandler::closeGamePopupButtons)
        .Field("pauseMenuName", &BackButtonHandler::pauseMenuName)
        .Field("loadinMenuName", &BackButtonHandler::loadinMenuName)
        .Field("settingsMenuName", &BackButtonHandler::settingsMenuName)
        .Field("ignoredPopups", &BackButtonHandler::ignoredPopups);
}

void BackButtonHandler::OnFirstFrame()
{
    VideoAdRequest::VideoAdCycleStarted.Add(this, &BackButtonHandler::HandleVideoStarted);
    // Completed, canceled and failed all have to clear the flag. If one were left out, the back
    // key would stay dead after such an advertisement.
    VideoAdRequest::VideoAdCycleCompleted.Add(this, &BackButtonHandler::HandleVideoEnded);
    VideoAdRequest::VideoAdCycleCanceled.Add(this, &BackButtonHandler::HandleVideoEnded);
    VideoAdRequest::VideoAdCycleFailed.Add(this, &BackButtonHandler::HandleVideoEnded);
}

void BackButtonHandler::HandleVideoStarted(VideoAdRequest::VideoAdVariant)
{
    videoAdsIsRuning = true;
}

void BackButtonHandler::HandleVideoEnded(VideoAdRequest::VideoAdVariant)
{
    videoAdsIsRuning = false;
}

void BackButtonHandler::OnApplicationPause(bool isPaused)
{
    if (isPaused)
    {
        engine::Preferences().Flush();
        engine::Preferences().WaitUntilStored(); // a phone may end the game without a word now
    }
}

void BackButtonHandler::OnFrame()
{
    const MenuManager& menus = MenuManager::Instance();
    const engine::Ref<MenuWindow> window = menus.TopWindow();
    // The keys are read through the top window's own layer, or through the ground layer when no
    // window is open.
    const engine::InputLayer& keys =
        window != nullptr ? window->Keys() : engine::InputLayer::Ground();
    constexpr engine::Key padPause = engine::PadButton(10);
    constexpr engine::Key padBack = engine::PadButton(1); // while driving it is the hand brake
    const bool isInWindow = menus.WindowsInCycle() > 0 || menus.OpenPopups() > 0;
    // The three keys share one condition, so two of them released in the same frame go back only
    // once.
    if (keys.WasReleased(engine::Key::Escape) || keys.WasReleased(padPause) ||
        (isInWindow && keys.WasReleased(padBack)))
    {
        HandleBackKey();
    }
    if (keys.WasReleased(engine::Key::Menu))
    {
        HandleMenuKey();
    }
}

// Ends the level in place of a rewind or of the choice to continue. True means that the key has
// been used up, and the caller must do nothing more with it.
bool BackButtonHandler::EndCrashedLevel()
{
    const engine::Ref<CrashHandling> crashes = CrashHandling::Instance();
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (recorder != nullptr && recorder->State() == RecorderState::Rewinding && crashes != nullptr)
    {
        crashes->EndGame();
        return true;
    }
    MenuManager& menus = MenuManager::Instance();
    const bool isChoiceOpen =
        menus.OpenPopups() > 0 && menus.CurrentPopupMenu()->Name() != pauseMenuName;
    if (level != nullptr && level->GameState() == GameState::CheckingContinue && isChoiceOpen &&
        crashes != nullptr)
    {
        menus.CloseLastPopup();
        crashes->EndGame();
        return true;
    }
    return false;
}

bool BackButtonHandler::CloseTopPopup()
{
    MenuManager& menus = MenuManager::Instance();
    const engine::Ref<MenuWindow> popup = menus.CurrentPopupMenu();
    // These popups stay open here, and the key goes on to the next meaning. The pause menu is
    // closed later, by HandleBackInLevel.
    if (menus.OpenPopups() == 0 || popup == nullptr || popup->Name() == pauseMenuName ||
        popup->Name() == loadinMenuName ||
        std::find(ignoredPopups.begin(), ignoredPopups.end(), popup->Name()) != ignoredPopups.end())
    {
        return false;
    }
    menus.CloseLastPopup();
    return true;
}

void BackButtonHandler::HandleBackKey()
{
    // The order counts: both calls act when they apply, and a true answer stops the rest. The
    // crash comes first, since closing its popup alone would not end the game.
    if (videoAdsIsRuning || EndCrashedLevel() || CloseTopPopup())
    {
        return;
    }
    MenuManager& menus = MenuManager::Instance();
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Inside a level one window is enough to go back from. In the menu scene it takes two, so with
    // one window left the key goes on towards the question whether to quit. The end screen is left
    // out so that HandleBackInLevel can leave the level from there.
    const bool isInLevelMenus =
        menus.WindowsInCycle() > 0 && level != nullptr &&
        level->GameState() != GameState::EndGameScreen &&
        !VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName());
    const engine::Ref<MenuWindow> current = menus.CurrentMenu();
    // With the pause menu in front, the key falls through to HandleBackInLevel, which closes it.
    if ((isInLevelMenus || menus.WindowsInCycle() > 1) &&
        (current == nullptr || current->Name() != pauseMenuName))
    {
        menus.GoBack();
        return;
    }
    if (level != nullptr)
    {
        HandleBackInLevel();
    }
    else
    {
        AskToQuit();
    }
}

// Needs a level, which HandleBackKey has tested before.
void BackButtonHandler::HandleBackInLevel()
{
    const GameState state = GameManager::Instance()->GameState();
    if (IsBusy(state))
    {
        return;
    }
    if (IsOver(state))
    {
        LeaveForMenu();
        return;
    }
    MenuManager& menus = MenuManager::Instance();
    const engine::Ref<MenuWindow> pauseMenu = menus.GetMenu(pauseMenuName);
    if (pauseMenu == nullptr)
    {
        AskToQuit();
    }
    else if (pauseMenu->IsOpenOrOpening())
    {
        menus.CloseMenu(pauseMenuName);
    }
    else
    {
        menus.OpenMenu(pauseMenuName);
    }
}

void BackButtonHandler::LeaveForMenu()
{
    MenuManager::Instance().OpenMenu("Loading", false);
    VantorSceneManager::LoadVantorScene(VantorSceneManager::MenuSceneName());
}

void BackButtonHandler::HandleMenuKey()
{
    MenuManager& menus = MenuManager::Instance();
    if (VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName()))
    {
        menus.OpenMenu(settingsMenuName);
        return;
    }
    const engine::Ref<GameManager> level = GameManager::Instance();
    // The level is tested for null before its state is read, and EndCrashedLevel comes after the
    // tests for advertisement and scene because it may end the game at once.
    if (videoAdsIsRuning || level == nullptr ||
        !VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName()) ||
        EndCrashedLevel() || IsBusy(level->GameState()))
    {
        return;
    }
    if (IsOver(level->GameState()))
    {
        LeaveForMenu();
        return;
    }
    const engine::Ref<MenuWindow> pauseMenu = menus.GetMenu(pauseMenuName);
    // Unlike the back key, this one only opens the pause menu; while that is open or moving,
    // nothing happens.
    if (pauseMenu != nullptr && pauseMenu->CurrentMenuState() == MenuWindow::MenuState::Closed)
    {
        menus.OpenMenu(pauseMenuName);
    }
}

void BackButtonHandler::AskToQuit()
{
    // The exchange returns the old value: the first call gets false and asks, and further ones get
    // true and leave, so the question and its handler aren't added twice.
    if (std::exchange(closeGamePopupOpened, true))
    {
        return;
    }
    PluginManager::PopupButtonClickEvent.Add(this, &BackButtonHandler::HandlePopupButton);
    quitQuestion.StopAndSilence();
    PluginManager::ShowPopup(closeGamePopupTitle, closeGamePopupText, closeGamePopupButtons);
}

void BackButtonHandler::HandlePopupButton(const std::string& button)
{
    // Taken off first, since AskToQuit adds the handler again for the next question.
    PluginManager::PopupButtonClickEvent.Remove(this, &BackButtonHandler::HandlePopupButton);
    engine::Preferences().Flush();
    // The first button means quitting. Another answer, or an empty list of buttons, lets the game
    // go on.
    if (!closeGamePopupButtons.empty() && button == closeGamePopupButtons.front())
    {
        engine::Application::Current().Quit();
        return;
    }
    closeGamePopupOpened = false;
    quitQuestion.Release();
}
