/*
 * Counts Enter and Exit calls and turns the first and the last into a change of state and window.
 * Entering goes from Enter through the state machine, whose ActiveStateChanged signal leads on to
 * the window, and ends in FinishEntering; without a state machine it goes straight to the window.
 * Leaving hides the window first, then exits the state, and ends in FinishExiting. Either can be
 * held up, and `wait` records by what, for the signal handlers and the opposite call to go by.
 * Callbacks queue up meanwhile and may themselves call Enter or Exit.
 */
#include "framework/activity/ActivityService.h"

#include "engine/core/TypeBuilder.h"
#include "framework/config/Config.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"
#include "framework/log/Log.h"
#include "framework/log/LoggerConfigurator.h"
#include "framework/utility/Exceptions.h"

#include <stdexcept>
#include <utility>

namespace Stavix
{
namespace
{

void CallAll(std::vector<IActivityService::Callback>& callbacks, bool result)
{
    // The list is emptied before the first call, so a callback that enters or leaves again adds to
    // a fresh list and does not disturb this loop.
    for (const IActivityService::Callback& callback : std::exchange(callbacks, {}))
    {
        if (callback)
        {
            callback(result);
        }
    }
}

} // namespace

void IActivityService::Describe(engine::TypeBuilder<IActivityService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/activityModuleType",
                             "Stavix.ActivityService"})
        .With(ServiceInitializationConfiguration{true});
}

void ActivityConfig::Describe(engine::TypeBuilder<ActivityConfig>& type)
{
    type.Base<ConfigNode>().Field("activityStateKey", &ActivityConfig::activityStateKey);
}

void ActivityService::Describe(engine::TypeBuilder<ActivityService>& type)
{
    type.Base<AsyncCoreService>().Implements<IActivityService>().With(
        InitializeAfterServices{{&engine::TypeOf<ILoggerConfiguratorService>,
                                 &engine::TypeOf<IStateService>, &engine::TypeOf<IUIService>}});
}

void ActivityService::OnInitialize(std::function<void(bool isReady)> callback)
{
    config = Core::Config().GetConfigNode<ActivityConfig>();
    if (const auto states = Core::States())
    {
        states->ActiveStateChanged.Add(this, &ActivityService::OnActiveStateChanged);
        states->StartSucceeded.Add(this, &ActivityService::OnStateMachineStarted);
    }
    if (const auto plugins = Core::Plugins())
    {
        // Plug-ins count like other callers: each DisableAllTouches is an Enter and needs its
        // EnableAllTouches.
        plugins->DisableAllTouches.Add(this, &ActivityService::OnDisableAllTouches);
        plugins->EnableAllTouches.Add(this, &ActivityService::OnEnableAllTouches);
    }
    callback(true);
}

void ActivityService::OnDeinitialize(std::function<void()> callback)
{
    if (const auto plugins = Core::Plugins())
    {
        plugins->DisableAllTouches.Remove(this, &ActivityService::OnDisableAllTouches);
        plugins->EnableAllTouches.Remove(this, &ActivityService::OnEnableAllTouches);
    }
    if (const auto states = Core::States())
    {
        states->ActiveStateChanged.Remove(this, &ActivityService::OnActiveStateChanged);
        states->StartSucceeded.Remove(this, &ActivityService::OnStateMachineStarted);
    }
    // Only after the handlers are gone, as OnActiveStateChanged reads the state's key from it.
    config = nullptr;
    callback();
}

// --- Entering

void ActivityService::Enter(bool withTransition, Callback callback)
{
    Log::Info("Activity Enter");
    enterWithTransition = withTransition;
    entered.Raise();
    if (wait == Wait::StateSwitchDuringExit) // it simply stays on
    {
        // The last Exit was still waiting for the state to arrive, so calling it off is enough:
        // isEntering is still set, and the state will show the window once active. Callers of Exit
        // hear false; this caller hears true at once, before the window is up.
        wait = Wait::None;
        CallExitCallbacks(false);
        std::vector<Callback> answered{std::move(callback)};
        return CallAll(answered, true);
    }

    enterCallbacks.push_back(std::move(callback));
    if (entered.Value() > 1)
    {
        Log::InfoFormat("Activity was already entered. Raising entered state to '{0}'",
                        entered.Value());
        // While the first Enter is under way, later callbacks share its list and its result. Once
        // it is done they are answered here: a second Enter raises the count to 2 and hears true
        // at once.
        if (!isEntering)
        {
            CallAll(enterCallbacks, true);
        }
        return;
    }
    isEntering = true;
    // During Wait::Exit the old window is still being hidden. FinishExiting finds isEntering set
    // and begins then.
    if (wait != Wait::Exit)
    {
        BeginEntering();
    }
}

void ActivityService::BeginEntering()
{
    if (Core::States() != nullptr)
    {
        EnterActivityState();
    }
    else
    {
        ShowActivityWindow([this] { HandleCanceledActivityWindowShow(); });
    }
}

void ActivityService::EnterActivityState()
{
    const auto states = Core::States();
    // Each obstacle ends with a signal that resumes entering: StartSucceeded for the first two,
    // ActiveStateChanged for a switch.
    if (states->IsShuttingDown())
    {
        Log::Warning("Activity attempting to enter activity state while state machine is shutting "
                     "down. This is a prohibited action.");
        wait = Wait::StateMachineStart;
    }
    else if (!states->IsStarted())
    {
        Log::Info("Activity awaiting for state machine startup.");
        wait = Wait::StateMachineStart;
    }
    else if (states->IsSwitchingState())
    {
        Log::Info("Activity awaiting for end of state transition.");
        wait = Wait::StateSwitch;
    }
    else
    {
        EnterStateNow();
    }
}

void ActivityService::EnterStateNow()
{
    if (config->activityStateKey.empty())
    {
        // No state change will follow to finish entering, so the callbacks are answered here. The
        // count stays raised and still needs its Exit.
        Log::Error("Activity State in activity config is not configured. Check ActivityConfig.");
        return FinishEntering(false);
    }
    Log::InfoFormat("Enter ActivityState '{0}'", config->activityStateKey);
    Core::States()->EnterState(config->activityStateKey);
}

void ActivityService::OnStateMachineStarted()
{
    if (wait == Wait::StateMachineStart)
    {
        // Cleared first, because EnterActivityState may set a new wait.
        wait = Wait::None;
        EnterActivityState();
    }
}

void ActivityService::OnActiveStateChanged(IState* previous, IState* current)
{
    if (Core::States()->IsSwitchingState() || Core::IsDeinitializing())
    {
        return;
    }
    if (wait == Wait::StateSwitch)
    {
        wait = Wait::None;
        // After an abort the window was hidden and entering runs anew. If the window is visible
        // again by the time the state is active, ShowActivityWindow finishes at once.
        if (std::exchange(wasActivityStateAborted, false))
        {
            isEntering = true; // again, so that the state is known when it is to be left
            if (IActivityWindow* const window = Window())
            {
                window->ShowWithoutTransition();
            }
        }
        EnterStateNow();
    }
    else if (isEntering && current != nullptr && current->Identifier() == config->activityStateKey)
    {
        Log::InfoFormat("ActivityState became active over '{0}'",
                        previous != nullptr ? previous->Identifier() : "");
        OnActivityStateBecameActive(*current);
    }
}

void ActivityService::OnActivityStateBecameActive(IState& state)
{
    if (!IsEntered() && wait != Wait::StateSwitchDuringExit)
    {
        Log::Warning("Activity State became active without use of Core.Activity service. This is "
                     "not recommended.Use 'Core.Activity.Enter' instead of manipulating "
                     "ActivityState yourself.");
        return;
    }
    if (activityState == nullptr)
    {
        activityState = &state;
        state.Exited.Add(this, &ActivityService::OnActivityStateExited);
    }
    // The last Exit came while the state was still being switched to. It is carried out now, with
    // the transition it asked for and without showing the window.
    if (wait == Wait::StateSwitchDuringExit)
    {
        wait = Wait::None;
        return HideActivityAndExitState(lastExitStateWithTransition);
    }
    ShowActivityWindow([this] {
        if (activityState != nullptr)
        {
            HandleCanceledActivityWindowShow();
        }
        // Tested again because the callbacks called above may have run an Exit, which takes
        // activityState over and leaves the state itself. The handler goes before ExitState, or
        // OnActivityStateExited would take this exit for an abort and plan a return.
        if (IState* const left = std::exchange(activityState, nullptr))
        {
            left->Exited.Remove(this, &ActivityService::OnActivityStateExited);
            Core::States()->ExitState(*left);
        }
    });
}

std::function<void()> ActivityService::WhileAlive(std::function<void()> answer)
{
    // The test runs when the answer comes, before `answer` uses the raw `this` it has captured.
    return [self = engine::Ref<ActivityService>(this), answer = std::move(answer)] {
        if (self != nullptr)
        {
            answer();
        }
    };
}

void ActivityService::ShowActivityWindow(std::function<void()> onFail)
{
    IActivityWindow* const window = Window();
    const auto onSuccess = WhileAlive([this] { FinishEntering(true); });
    onFail = WhileAlive(std::move(onFail));
    // A window that is missing or already up counts as shown, so the callbacks are not left
    // waiting.
    if (window == nullptr || window->IsVisible())
    {
        Log::Info("Activity cannot show ActivityWindow. Reporting successful show anyways.");
        return onSuccess();
    }
    Log::Info("Activity show ActivityWindow");
    if (enterWithTransition)
    {
        window->Show(onSuccess, std::move(onFail));
    }
    else
    {
        window->ShowWithoutTransition(onSuccess, std::move(onFail));
    }
}

void ActivityService::HandleCanceledActivityWindowShow()
{
    if (IsEntered())
    {
        Log::Error("Something is interfering with ActivityWindow while Activity is using it. This "
                   "should never happen!");
        FinishEntering(false);
    }
}

void ActivityService::FinishEntering(bool result)
{
    // Cleared before the callbacks run, so that an Exit called by one of them does not finish
    // entering a second time.
    isEntering = false;
    Log::InfoFormat("Activity finish entering with result '{0}'", result);
    CallAll(enterCallbacks, result);
}

void ActivityService::OnActivityStateExited(IState& state)
{
    state.Exited.Remove(this, &ActivityService::OnActivityStateExited);
    activityState = nullptr;
    if (!IsEntered())
    {
        return;
    }
    Log::Info("ActivityState exited. It will be resumed once next state is loaded.");
    // The count is still raised, so the activity has to come back: OnActiveStateChanged enters the
    // state again when the switch is over.
    wasActivityStateAborted = true;
    wait = Wait::StateSwitch;
    if (IActivityWindow* const window = Window())
    {
        window->HideWithoutTransition();
    }
}

// --- Leaving

void ActivityService::Exit(bool withTransition, Callback callback)
{
    Log::Info("Activity Exit");
    // Queued before the count is checked, so that even an unmatched Exit answers its callback.
    // After two Enters, the first Exit leaves the count at 1 and its callback waits; the second
    // brings it to 0, and both are answered together.
    exitCallbacks.push_back(std::move(callback));
    try
    {
        entered.Release();
    }
    catch (const std::logic_error&)
    {
        CallExitCallbacks(false);
        Exceptions::Throw(std::logic_error("Trying to exit Activity when it was not entered"));
        return;
    }
    if (IsEntered())
    {
        Log::InfoFormat("Activity entered state released. Current entered state is '{0}'",
                        entered.Value());
        return;
    }

    lastExitStateWithTransition = withTransition;
    if (wait == Wait::Exit) // the exit before this one is still under way, and ends both
    {
        // Example: Exit, Enter and Exit again while the window is hiding. The Enter hears false
        // here; FinishExiting answers both Exits.
        return FinishEntering(false);
    }
    const auto states = Core::States();
    if (wait == Wait::StateMachineStart || wait == Wait::StateSwitch)
    {
        Log::Info(wait == Wait::StateSwitch
                      ? "Exit Activity during state transition wait"
                      : "Exit Activity during state during state machine startup wait");
        // The state is not active, so there is none to leave. Dropping the wait keeps the handlers
        // from entering it later.
        wait = Wait::None;
        wasActivityStateAborted = false;
        if (isEntering)
        {
            FinishEntering(false);
        }
        CallExitCallbacks(true);
    }
    else if (activityState == nullptr && states != nullptr && states->IsSwitchingState())
    {
        // The state is on its way but cannot be left yet. isEntering stays set, as
        // OnActiveStateChanged needs it to pass the state on.
        wait = Wait::StateSwitchDuringExit;
    }
    else
    {
        HideActivityAndExitState(withTransition);
    }
}

void ActivityService::HideActivityAndExitState(bool withTransition)
{
    if (isEntering) // too late now
    {
        FinishEntering(false);
    }
    // Set before the window is asked to hide, since the answer may come at once and FinishExiting
    // then resets it.
    wait = Wait::Exit;
    IState* const left = std::exchange(activityState, nullptr);
    if (left != nullptr)
    {
        // Otherwise, if an Enter has come during the hide, the ExitState below would look like an
        // abort.
        left->Exited.Remove(this, &ActivityService::OnActivityStateExited);
    }
    const auto onSuccess = WhileAlive([this, left] {
        Log::InfoFormat("Hide Activity Window Success. Leaving ActivityState '{0}'",
                        left != nullptr ? left->Identifier() : "");
        if (left != nullptr)
        {
            Core::States()->ExitState(*left);
        }
        FinishExiting(true);
    });
    const auto onFail = WhileAlive([this, left] {
        Log::Info("Hide Activity Window Fail.");
        // The state is left even when the hide fails; only the result told to the callers differs.
        if (left != nullptr)
        {
            Log::Info("Leaving ActivityState on exit cancel");
            Core::States()->ExitState(*left);
        }
        FinishExiting(false);
    });

    IActivityWindow* const window = Window();
    if (window == nullptr)
    {
        Log::Info("Activity cannot hide ActivityWindow. Reporting successful hide anyways.");
        return onSuccess();
    }
    Log::Info("Activity hide ActivityWindow");
    if (withTransition)
    {
        window->Hide(onSuccess, onFail);
    }
    else
    {
        window->HideWithoutTransition(onSuccess, onFail);
    }
}

void ActivityService::FinishExiting(bool result)
{
    // `wait` stays at Exit during the calls, so an Enter in a callback does not begin yet and an
    // Exit only queues. If a callback enters and leaves again, the count is back at 0 with one
    // callback queued, and the loop runs once more. If it enters and stays, the loop ends and
    // entering begins below.
    do
    {
        CallExitCallbacks(result);
    } while (!IsEntered() && !exitCallbacks.empty()); // they may have entered and left themselves
    wait = Wait::None;
    if (isEntering)
    {
        BeginEntering();
    }
}

void ActivityService::CallExitCallbacks(bool result)
{
    Log::InfoFormat("Activity call exit callback with result '{0}'", result);
    CallAll(exitCallbacks, result);
}

IActivityWindow* ActivityService::Window()
{
    const auto ui = Core::UI();
    return ui != nullptr ? ui->GetActivityWindow() : nullptr;
}

} // namespace Stavix
