/*
 * Decides what follows when the player crashes or runs out of time: nothing, a spell of
 * protection, a rewind, a menu with a way to go on, or the end of the game. HandleCrash sorts out
 * crashes that do not count, then tries the free remedies and after them the menus; HandleContinue
 * goes straight to the menus when the time is up. The verdict goes out through ShouldGameEnd,
 * sometimes much later, after a rewind or an answer given by ContinueGame or EndGame. Until then
 * isHandlingCrash keeps further crashes out, and Abandon clears whatever is pending.
 */
#include "game/level/CrashHandling.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "game/economy/StoreManager.h"
#include "game/economy/VideoAdRequest.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/EndGameAnimation.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/saving/PrefNamesInt.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/menu/MenuManager.h"
#include "game/vehicles/VehicleSettingsManager.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;

namespace
{

/// Gives the number by which the message can be stopped.
int ShowMessage(const std::string& text)
{
    constexpr float animationTime = 0.25f; // s
    constexpr float displayTime = 2.5f;    // s
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    // Without a display the caller gets noMessage, so it always has a number to keep.
    return display != nullptr
               ? display->DisplayMessage(text, MessageStyle::Warning, animationTime, displayTime,
                                         MessageDisplayManager::Priority::Command)
               : MessageDisplayManager::noMessage;
}

GameManager& Level()
{
    // Needs a GameManager in the scene, since the reference is taken without asking.
    return *GameManager::Instance();
}

} // namespace

void Describe(engine::TypeBuilder<CrashHandling::CrashContext>& type)
{
    using CrashContext = CrashHandling::CrashContext;
    type.Value("RegularCrash", CrashContext::RegularCrash)
        .Value("StuckCrash", CrashContext::StuckCrash)
        .Value("EndAreaCrash", CrashContext::EndAreaCrash)
        .Value("CruelCrash", CrashContext::CruelCrash);
}

void Describe(engine::TypeBuilder<CrashHandling::CrashHandlingResult>& type)
{
    using Result = CrashHandling::CrashHandlingResult;
    type.Value("EndGame", Result::EndGame)
        .Value("ContinueGame", Result::ContinueGame)
        .Value("CrashHandlingCanceled", Result::CrashHandlingCanceled);
}

void CrashHandling::Describe(engine::TypeBuilder<CrashHandling>& type)
{
    type.Field("invulnerabilityDuration", &CrashHandling::invulnerabilityDuration)
        .Field("videosMenuName", &CrashHandling::videosMenuName)
        .Field("currencyMenuName", &CrashHandling::currencyMenuName)
        .Field("continueVideoAdMenuName", &CrashHandling::continueVideoAdMenuName)
        .Field("continueCurrencyMenuName", &CrashHandling::continueCurrencyMenuName);
}

CrashHandling::CrashHandling()
    : crashAdPopupInterval(PrefNamesInt::CrashCountSinceAdPopup,
                           RemoteParamName::CRASH_AD_POPUP_INTERVAL, 1),
      outOfTimeAdPopupInterval(PrefNamesInt::OutOfTimeCountSinceAd,
                               RemoteParamName::CRASH_AD_POPUP_INTERVAL, 1)
{
}

engine::Ref<CrashHandling> CrashHandling::Instance()
{
    return SceneSingleton<CrashHandling>::Find();
}

void CrashHandling::OnFirstFrame()
{
    // Anything pending belongs to the old level, so it is dropped before the new one loads; the
    // counters are reset once it is there.
    Level().LevelPreload.Add(this, &CrashHandling::Abandon);
    Level().LevelLoaded.Add(this, &CrashHandling::HandleLevelLoaded);
    Level().GameRestart.Add(this, &CrashHandling::HandleGameRestart);
    if (const engine::Ref<EndGameAnimation> animation = Level().EndGameAnimation())
    {
        animation->AnimationStarted.Add(this, &CrashHandling::HandleEndAnimationStarted);
    }
}

void CrashHandling::Abandon()
{
    // This also stops a delayed crash and the timer that would withdraw the rewind offer, which is
    // why the offer is withdrawn by hand below.
    StopAllRoutines();
    isHandlingCrash = false;
    CloseChoice();
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        // A rewind left midway still has its handler attached; without this it would answer for a
        // crash that nobody is waiting on.
        recorder->StateChanged.Remove(this, &CrashHandling::HandleStateChanged);
        recorder->SetRewindOnDemandActive(false);
    }
}

void CrashHandling::HandleLevelLoaded()
{
    // Zero means that the second chance in TryStartCrashHandlingMethod has not been used yet.
    crashBlocksCount = 0;
    invulStartTime = 0.0;
}

void CrashHandling::HandleGameRestart()
{
    Abandon();
    CrashHandlingCanceled();
}

void CrashHandling::HandleEndAnimationStarted()
{
    Abandon();
    // Abandon leaves the protection alone, so it is ended separately here.
    StopInvulnerability();
}

void CrashHandling::StopInvulnerability()
{
    invulStartTime = 0.0;
    InvulnerabilityCanceled();
}

bool CrashHandling::CrashProtectionActive() const
{
    // A start time of zero stands for no protection. With a duration of 3 s begun at 100 s it
    // holds at 102.9 s and is over at 103 s.
    return invulStartTime > 0.0 && engine::Time::Now() - invulStartTime < invulnerabilityDuration;
}

void CrashHandling::HandleCrash(CrashContext crashContext, float startHandlingDelay)
{
    if (isHandlingCrash)
    {
        return; // the answer to the first one is still to come
    }
    // A cruel crash counts even where the configuration lets other crashes pass, but sandbox mode
    // and a game not yet started rule out every kind.
    const bool counts = (crashContext == CrashContext::CruelCrash ||
                         GameConfigDataManager::Instance().Config().EndGameAtCrash) &&
                        !GameSettings::Instance().levelSettings.IsModeSandbox() &&
                        Level().IsGameStarted();
    const bool isProtected = CrashProtectionActive();
    // Protection lets nobody stay outside of the area, and no aeroplane fly on as it is.
    const bool mustGoBack =
        crashContext == CrashContext::EndAreaCrash || VehicleSettingsManager::Instance().IsFlying();
    // For example, a regular crash of a protected car is waved through, while leaving the area
    // ends the protection and is handled like a fresh crash.
    if (!counts || (isProtected && !mustGoBack))
    {
        ShouldGameEnd(CrashHandlingResult::ContinueGame);
        return;
    }
    if (isProtected)
    {
        StopInvulnerability();
    }
    currentCrashContext = crashContext;
    CrashHandlingStarted();
    if (startHandlingDelay <= 0.0f)
    {
        TryHandlingCrash();
        return;
    }
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Usable())
    {
        isHandlingCrash = true;
        // The limit is taken from the clock at the crash itself, before the delay adds to it: at
        // 60 s with a forced rewind of 3 s it is 57 s. The flag raised above holds off further
        // crashes during the delay.
        recorder->SetTimeEndLimit(Level().ElapsedTime() - recorder->forcedTimeRewind);
    }
    StartRoutine(DelayHandlingCrash(startHandlingDelay));
}

engine::Routine CrashHandling::DelayHandlingCrash(float delay)
{
    co_await engine::Seconds(delay);
    // Lowered before the handling, which raises it again if a rewind or a menu has to be waited
    // for.
    isHandlingCrash = false;
    TryHandlingCrash();
}

void CrashHandling::TryHandlingCrash()
{
    // True means that a free remedy has been found, though its verdict may still be to come. Only
    // without one do the menus get their turn.
    if (TryStartCrashHandlingMethod())
    {
        ++crashBlocksCount;
        return;
    }
    endGameEvent = EndGameEvent::Crash;
    TryOpenCrashMenus();
}

bool CrashHandling::TryStartCrashHandlingMethod()
{
    // The order of the cases matters. Flying comes first, then the easiest difficulty, then the
    // rewind, and last the single second chance; false means that nothing free is left.
    if (VehicleSettingsManager::Instance().IsFlying())
    {
        ShouldGameEnd(CrashHandlingResult::ContinueGame); // from the last waypoint
        return true;
    }
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    const bool canRewind = GameStateRecorder::Usable() != nullptr;
    const bool isTournament = selected.GameplayType() == GameplayType::AsyncMultiplayerTournament;
    // Baby difficulty never runs out of chances, whatever the count says. A tournament with a
    // usable recorder is the exception and falls through to the forced rewind below.
    if (selected.GameDifficulty() == GameDifficulty::Baby && !(canRewind && isTournament))
    {
        if (canRewind && currentCrashContext == CrashContext::EndAreaCrash)
        {
            StartTimeRewind();
            return true;
        }
        // Here stuck and cruel crashes are offered a rewind that the player may ignore. A regular
        // crash, or any crash without a recorder, brings protection alone.
        if (canRewind && currentCrashContext != CrashContext::RegularCrash)
        {
            HandleCrashWithOptionalRewind();
        }
        else
        {
            HandleCrashWithInvulnerabilityOnly();
        }
        ShouldGameEnd(CrashHandlingResult::ContinueGame);
        return true;
    }
    if (canRewind)
    {
        // No verdict is given yet: HandleStateChanged sends it when the recorder is recording
        // again.
        StartTimeRewind();
        return true;
    }
    // Without a rewind the first crash of a level is forgiven. TryHandlingCrash then raises the
    // count to 1, so the next one gets false here and leads to the menus.
    if (crashBlocksCount > 0)
    {
        return false;
    }
    // Everybody gets a second chance.
    HandleCrashWithInvulnerabilityOnly();
    ShouldGameEnd(CrashHandlingResult::ContinueGame);
    return true;
}

void CrashHandling::StartTimeRewind()
{
    rewindMessage = ShowMessage("Rewind available!");
    isHandlingCrash = true;
    // Not checked for null, because callers come here only after Usable has given a recorder.
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    recorder->StartRewind();
    recorder->StateChanged.Add(this, &CrashHandling::HandleStateChanged);
}

void CrashHandling::HandleStateChanged(RecorderState state)
{
    engine::LogInfo("==== RECORDER STATE CHANGED AND DETATCHED " + engine::NameOf(state));
    if (state == RecorderState::Rewinding)
    {
        return;
    }
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        display->StopMessageDisplay(rewindMessage);
    }
    // The flag and the handler are kept in this case, because EndGame does nothing unless the flag
    // is still raised.
    if (state != RecorderState::Recording) // the player has given up
    {
        return;
    }
    GameStateRecorder::Instance()->StateChanged.Remove(this, &CrashHandling::HandleStateChanged);
    const GameState levelState = Level().GameState();
    // The level may have moved on during the rewind. Protection is given only while it is still
    // being played or checked, but the verdict goes out in any case.
    if (levelState == GameState::Playing || levelState == GameState::CheckingContinue)
    {
        StartInvulnerability();
    }
    isHandlingCrash = false;
    ShouldGameEnd(CrashHandlingResult::ContinueGame);
}

void CrashHandling::StartInvulnerability()
{
    // A duration of zero switches protection off altogether, and listeners are not told of a
    // start.
    if (invulnerabilityDuration > 0.0f)
    {
        invulStartTime = engine::Time::Now();
        InvulnerabilityStarted(invulnerabilityDuration);
    }
}

void CrashHandling::HandleCrashWithInvulnerabilityOnly()
{
    ShowMessage("Have another go!");
    StartInvulnerability();
}

void CrashHandling::HandleCrashWithOptionalRewind()
{
    ShowMessage("Want to rewind?");
    // Only the start time is set, so this protection begins without InvulnerabilityStarted.
    invulStartTime = engine::Time::Now();
    GameStateRecorder::Instance()->SetRewindOnDemandActive(true);
    // The timer of an earlier offer would otherwise withdraw this one too soon.
    StopRoutine(rewindOffer);
    rewindOffer = StartRoutine(WaitAndHideRewind());
}

engine::Routine CrashHandling::WaitAndHideRewind()
{
    // The offer lasts as long as the protection. The recorder is fetched again after the wait, as
    // it may be gone by then.
    co_await engine::Seconds(invulnerabilityDuration);
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->SetRewindOnDemandActive(false);
    }
}

bool CrashHandling::TryOpenMenu(const std::string& currencyMenu, const std::string& videoMenu,
                                IntervalAction& videoGate)
{
    const MenuManager& menus = MenuManager::Instance();
    // An item the player already owns is offered before a video. True means that a menu is open
    // and the verdict will come from ContinueGame or EndGame.
    const bool offersItems =
        !PluginManagerUtil::GetRemoteParamBool(RemoteParamName::DISABLE_CURRENCY_CRASH_POPUP);
    if (offersItems && menus.GetMenu(currencyMenu) != nullptr &&
        IAP::StoreManager::Instance().GetGameItemCount(IAP::GameItemID::continue_level) > 0)
    {
        OpenChoice(currencyMenu);
        return true;
    }
    // The gate is asked last, so it is consulted only when an ad and its menu are both at hand.
    if (VideoAdRequest::IsVideoAdAvailable(VideoAdRequest::VideoAdVariant::CRASH) &&
        menus.GetMenu(videoMenu) != nullptr && videoGate.CanDoAction())
    {
        OpenChoice(videoMenu);
        return true;
    }
    return false;
}

void CrashHandling::TryOpenCrashMenus()
{
    if (!TryOpenMenu(currencyMenuName, videosMenuName, crashAdPopupInterval))
    {
        Crash();
        ShouldGameEnd(CrashHandlingResult::EndGame);
    }
}

void CrashHandling::HandleContinue()
{
    using namespace VorurazIvoz::GameConfiguration;
    if (isHandlingCrash)
    {
        return;
    }
    const TimeSettings& time = *GameConfigDataManager::Instance().Config().TimeSettings;
    // Running out of time matters only where the clock counts down and the configuration ends the
    // game at zero; otherwise the level goes on at once.
    if (time.TimeFlow != TimeFlow::Decrease || time.TimeoutBehaviour != TimeoutBehaviour::EndGame)
    {
        ShouldGameEnd(CrashHandlingResult::ContinueGame);
        return;
    }
    endGameEvent = EndGameEvent::OutOfTime;
    if (!TryOpenMenu(continueCurrencyMenuName, continueVideoAdMenuName, outOfTimeAdPopupInterval))
    {
        ShowMessage("Out of time!");
        ShouldGameEnd(CrashHandlingResult::EndGame);
    }
}

void CrashHandling::OpenChoice(const std::string& menuName)
{
    isHandlingCrash = true;
    // Undone by Release in CloseChoice, which every way out of the menu has to pass through.
    choice.StopAndSilence();
    currentMenuName = menuName;
    MenuManager::Instance().OpenMenu(menuName, true);
}

void CrashHandling::CloseChoice()
{
    choice.Release();
    // It may have come back when the player closed what lay above it.
    const engine::Ref<MenuWindow> menu =
        MenuManager::Instance().GetMenu(std::exchange(currentMenuName, {}));
    // Abandon calls this whether or not a choice is open, so the menu may be missing or already
    // closed. The name was emptied above, so a second call does not close the same menu again.
    if (menu != nullptr && menu->IsOpenOrOpening())
    {
        MenuManager::Instance().CloseMenu(menu);
    }
}

void CrashHandling::ContinueGame()
{
    if (!isHandlingCrash)
    {
        return;
    }
    // Lowered first, because a rewind started below raises the flag again and needs it to stay up.
    isHandlingCrash = false;
    CloseChoice();
    if (endGameEvent == EndGameEvent::OutOfTime)
    {
        // Time that has run out is not a crash: no rewind is tried and the crash count stays as it
        // is.
        HandleCrashWithInvulnerabilityOnly();
        ShouldGameEnd(CrashHandlingResult::ContinueGame);
        return;
    }
    // The free remedies are tried again, as a rewind may have become possible meanwhile. If there
    // is still none, the choice the player made is honoured with protection.
    if (!TryStartCrashHandlingMethod())
    {
        HandleCrashWithInvulnerabilityOnly();
        ShouldGameEnd(CrashHandlingResult::ContinueGame);
    }
    ++crashBlocksCount;
}

void CrashHandling::EndGame()
{
    if (!isHandlingCrash)
    {
        return;
    }
    isHandlingCrash = false;
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StopRecording(); // the player may have given up a rewind
    }
    CloseChoice();
    // The crash message would be wrong for a player who ran out of time, hence the check of what
    // led here.
    if (endGameEvent == EndGameEvent::Crash)
    {
        Crash();
    }
    ShouldGameEnd(CrashHandlingResult::EndGame);
}

void CrashHandling::Crash()
{
    ShowMessage("Crash!");
}
