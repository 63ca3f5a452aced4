#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/scene/TimeHold.h"
#include "game/online/IntervalAction.h"

#include <cstdint>
#include <string>

enum class RecorderState : std::int32_t;

/// Decides what a crash or a time-out costs: nothing, a rewind, a few seconds of protection, a
/// choice in a menu, or the level.
class CrashHandling final : public engine::Component
{
public:
    enum class CrashContext : std::int32_t
    {
        RegularCrash = 0, ///< a hard collision
        StuckCrash = 1,
        EndAreaCrash = 2, ///< the vehicle left the level's area
        CruelCrash = 3    ///< a pedestrian was hit
    };

    enum class CrashHandlingResult : std::int32_t
    {
        EndGame = 0,
        ContinueGame = 1,
        CrashHandlingCanceled = 2
    };

    enum class EndGameEvent : std::int32_t
    {
        Crash = 0,
        OutOfTime = 1
    };

    CrashHandling();

    static void Describe(engine::TypeBuilder<CrashHandling>& type);

    static engine::Ref<CrashHandling> Instance();

    /// Decides on a crash, after a delay in game seconds. The answer comes through ShouldGameEnd,
    /// at once or later. While another crash is being decided nothing happens.
    void HandleCrash(CrashContext crashContext, float startHandlingDelay = 0.0f);

    /// Decides on a time-out; the answer comes in the same way.
    void HandleContinue();

    /// Close an open choice.
    void ContinueGame();
    void EndGame();

    bool IsHandlingCrash() const { return isHandlingCrash; }
    CrashContext CurrentCrashContext() const { return currentCrashContext; }

    /// For some seconds after an absorbed crash further ones do not count.
    bool CrashProtectionActive() const;
    void StopInvulnerability();

    /// Says so on the screen.
    void Crash();

    engine::Event<CrashHandlingResult> ShouldGameEnd;
    engine::Event<> CrashHandlingStarted;
    engine::Event<> CrashHandlingCanceled;
    engine::Event<float> InvulnerabilityStarted; ///< s
    engine::Event<> InvulnerabilityCanceled;

    void OnFirstFrame() override;

private:
    void HandleLevelLoaded();
    void HandleGameRestart();
    void HandleEndAnimationStarted();

    /// Forgets the crash that is being decided: the run that it happened in is over.
    void Abandon();

    void TryHandlingCrash();
    bool TryStartCrashHandlingMethod();
    engine::Routine DelayHandlingCrash(float delay);
    void TryOpenCrashMenus();
    bool TryOpenMenu(const std::string& currencyMenu, const std::string& videoMenu,
                     IntervalAction& videoGate);
    void OpenChoice(const std::string& menuName);
    void CloseChoice();

    void StartTimeRewind();
    void HandleStateChanged(RecorderState state);
    void HandleCrashWithInvulnerabilityOnly();
    void HandleCrashWithOptionalRewind();
    engine::Routine WaitAndHideRewind();
    void StartInvulnerability();

    float invulnerabilityDuration = 6.0f; ///< s; an optional rewind is offered as long
    std::string videosMenuName = "CrashVideoAdMenu";
    std::string currencyMenuName = "CrashCurrencyMenu";
    std::string continueVideoAdMenuName = "ContinueVideoAdMenu";
    std::string continueCurrencyMenuName = "ContinueCurrencyMenu";

    double invulStartTime = 0.0; ///< game time; 0: no protection
    int crashBlocksCount = 0;    ///< crashes absorbed since the level was loaded
    EndGameEvent endGameEvent = EndGameEvent::Crash;
    bool isHandlingCrash = false;
    engine::TimeHold choice{"continue menu"};
    std::string currentMenuName; ///< of an open choice
    CrashContext currentCrashContext = CrashContext::RegularCrash;
    engine::RoutineHandle rewindOffer;
    int rewindMessage = -1; ///< number of the message about a rewind; -1: none
    IntervalAction crashAdPopupInterval;
    IntervalAction outOfTimeAdPopupInterval;
};

void Describe(engine::TypeBuilder<CrashHandling::CrashContext>& type);
void Describe(engine::TypeBuilder<CrashHandling::CrashHandlingResult>& type);
