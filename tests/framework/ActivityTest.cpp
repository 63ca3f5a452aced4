/*
 * Checks how several callers enter and leave the activity, a state of the game with a window of
 * its own. ActivityWorld registers two simple services, States and Windows, with which the
 * activity service then works. They and the callbacks made by Note write to one common text, so a
 * comparison covers both the calls and their order. A switch of states that was begun ends only
 * when the test calls SwitchTo, which lets the tests act in the middle of it.
 */
#include "engine/core/OnePerWorld.h"
#include "framework/activity/ActivityService.h"
#include "framework/core/OptionalServices.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

using namespace Stavix;

namespace
{

// Services and callbacks append to the same text, which is what makes the order between them
// visible.
engine::PerWorld<std::string> calls;

struct Place : IState
{
    explicit Place(std::string newName) : name(std::move(newName)) {}
    std::string Identifier() const override { return name; }
    std::string name;
};

/// States that change when the test says so.
struct States : CoreService, IStateService
{
    static void Describe(engine::TypeBuilder<States>& type)
    {
        type.Name("Stavix.States.StateService")
            .Base<CoreService>()
            .Implements<IStateService>()
            .With(RequiredServices{});
    }
    void OnInitialize() override {}
    void OnDeinitialize() override {}
    void StartUp() override {}
    void ShutDown(std::function<void()> then) override { then(); }
    void ProcessBackRequest() override {}
    bool IsStarted() const override { return isStarted; }
    bool IsShuttingDown() const override { return false; }
    bool IsSwitchingState() const override { return isSwitching; }
    // Only begins the switch: isSwitching stays true until the test completes it through SwitchTo.
    void EnterState(std::string_view identifier) override
    {
        *calls += "enter " + std::string(identifier) + "; ";
        isSwitching = true;
    }
    void ExitState(IState& state) override { *calls += "exit " + state.Identifier() + "; "; }

    // Makes the new state current, tells the previous one that it was left, and clears isSwitching
    // before ActiveStateChanged. Listeners of that event therefore see a finished switch. On the
    // first call there is no previous state, and they receive null for it.
    void SwitchTo(Place& next)
    {
        Place* const previous = std::exchange(current, &next);
        if (previous != nullptr)
        {
            previous->Exited(*previous);
        }
        isSwitching = false;
        ActiveStateChanged(previous, current);
    }

    bool isStarted = true;
    bool isSwitching = false;
    Place* current = nullptr;
};

// Service and window in one object, as GetActivityWindow returns itself. Showing and hiding always
// succeed, so the second callback of these methods is never called.
struct Windows : CoreService, IUIService, IActivityWindow
{
    static void Describe(engine::TypeBuilder<Windows>& type)
    {
        type.Name("Stavix.UI.UIService")
            .Base<CoreService>()
            .Implements<IUIService>()
            .With(RequiredServices{});
    }
    void OnInitialize() override {}
    void OnDeinitialize() override {}
    IWindow* GetWindow(std::string_view) override { return nullptr; }
    IActivityWindow* GetActivityWindow() override { return this; }
    IWindow* GetCurrentFocusedWindow() override { return nullptr; }
    void HideCurrentFocusedWindow() override {}

    bool IsVisible() const override { return isVisible; }
    void Show(Callback onSuccess, Callback) override { Set(true, "show", onSuccess); }
    void ShowWithoutTransition(Callback onSuccess, Callback) override
    {
        Set(true, "show at once", onSuccess);
    }
    void Hide(Callback onSuccess, Callback) override { Set(false, "hide", onSuccess); }
    void HideWithoutTransition(Callback onSuccess, Callback) override
    {
        Set(false, "hide at once", onSuccess);
    }
    // Visibility changes at once even when isSlow is set; only the answer is held back. There is
    // room for one, so a second slow call replaces the first answer.
    void Set(bool visible, const std::string& how, const Callback& callback)
    {
        *calls += how + "; ";
        isVisible = visible;
        if (isSlow)
        {
            late = callback;
        }
        else if (callback)
        {
            callback();
        }
    }
    bool isVisible = false;
    bool isSlow = false; ///< answers when the test does it
    Callback late;
};

// Makes a callback that records its name and result: Note("in") called with true adds "in yes; ".
// The name is copied, since the callback may run long after this call.
IActivityService::Callback Note(const std::string& name)
{
    return [name](bool result) { *calls += name + (result ? " yes; " : " no; "); };
}

// Empties the record as well, so each expectation covers only what happened since the last one.
std::string TakeCalls()
{
    return std::exchange(*calls, {});
}

struct ActivityWorld : FrameworkWorld
{
    // The services have to be registered before Core::Initialize, or GetService would not find
    // them. The switch to game comes last, so that the tests start from an ordinary state.
    ActivityWorld()
    {
        engine::TypeRegistry::Instance().Add<States>("Test");
        engine::TypeRegistry::Instance().Add<Windows>("Test");
        Core::Initialize();
        states = Core::GetService<States>();
        activity = Core::Activity();
        states->SwitchTo(game);
    }

    Place game{"game"};
    Place menu{"menu"};
    // Bears the identifier that the activity service passes to EnterState, so switching to it
    // completes an entry.
    Place waiting{"activity"};
    engine::Ref<States> states;
    engine::Ref<IActivityService> activity;
};

} // namespace

// Enters and exits are counted. Two enters cause one change of state, and both callers are
// answered once the window shows. The first exit has no effect yet, not even an answer; the second
// ends the activity and answers both. An exit too many throws, but its callback still receives
// false.
TEST(Activity, LastsFromTheFirstEnterToTheLastExit)
{
    ActivityWorld world;
    world.activity->Enter(true, Note("in"));
    world.activity->Enter(true, Note("in too"));
    EXPECT_EQ(TakeCalls(), "enter activity; ");
    world.states->SwitchTo(world.waiting);
    EXPECT_EQ(TakeCalls(), "show; in yes; in too yes; ");
    world.activity->Exit(true, Note("out"));
    EXPECT_EQ(TakeCalls(), "");
    EXPECT_TRUE(world.activity->IsEntered());
    world.activity->Exit(true, Note("out too"));
    EXPECT_EQ(TakeCalls(), "hide; exit activity; out yes; out too yes; ");
    EXPECT_THROW(world.activity->Exit(true, Note("again")), std::logic_error);
    EXPECT_EQ(TakeCalls(), "again no; ");
}

// While somebody is still entered, another state does not end the activity: the window is hidden
// and shown again without transition, and the state is requested anew. The count is unchanged, so
// a single exit is enough afterwards.
TEST(Activity, ComesBackAfterAnotherStateTookItsPlace)
{
    ActivityWorld world;
    world.activity->Enter();
    world.states->SwitchTo(world.waiting);
    TakeCalls();
    world.states->SwitchTo(world.menu);
    EXPECT_EQ(TakeCalls(), "hide at once; show at once; enter activity; ");
    world.states->SwitchTo(world.waiting);
    world.activity->Exit(true, Note("out"));
    EXPECT_EQ(TakeCalls(), "hide; exit activity; out yes; ");
}

// Requests made while the window is still hiding are only noted. The enter that is taken back at
// once gets its no immediately. When the window answers, the exit is finished first, with a yes
// for both who left, and only then does the last enter begin a new round.
TEST(Activity, IsEnteredAgainOnceItsWindowHasHidden)
{
    ActivityWorld world;
    world.activity->Enter();
    world.states->SwitchTo(world.waiting);
    const auto windows = Core::GetService<Windows>();
    windows->isSlow = true;
    world.activity->Exit(true, Note("out"));
    TakeCalls();
    world.activity->Enter(true, Note("in"));
    world.activity->Exit(true, Note("out too"));
    world.activity->Enter(true, Note("in again"));
    EXPECT_EQ(TakeCalls(), "in no; ");
    // Reset before the late answer, which leads to a new entry whose window has to answer at once.
    windows->isSlow = false;
    windows->late();
    EXPECT_EQ(TakeCalls(), "exit activity; out yes; out too yes; enter activity; ");
    world.states->SwitchTo(world.waiting);
    EXPECT_EQ(TakeCalls(), "show; in again yes; ");
}

// There is no check after the last call: the test passes if the answer to a pending show, arriving
// after Core::Deinitialize, neither throws nor crashes.
TEST(Activity, AWindowMayAnswerAfterTheEnd)
{
    ActivityWorld world;
    world.activity->Enter();
    const auto windows = Core::GetService<Windows>();
    windows->isSlow = true;
    world.states->SwitchTo(world.waiting);
    // Copied beforehand, so that the call does not depend on what the shutdown does to the window
    // service.
    const IActivityWindow::Callback answer = windows->late;
    Core::Deinitialize();
    EXPECT_EQ(Core::Activity(), nullptr);
    answer();
}

// Before the states have started, an enter waits and the exit after it cancels it, without a
// single call to the states. The second half does the same in the middle of a switch.
TEST(Activity, WaitsForTheStatesToBeReady)
{
    ActivityWorld world;
    world.states->isStarted = false;
    world.activity->Enter(true, Note("in"));
    EXPECT_EQ(TakeCalls(), "");
    world.activity->Exit(true, Note("out"));
    EXPECT_EQ(TakeCalls(), "in no; out yes; ");

    world.activity->Enter(true, Note("in"));
    world.states->isStarted = true;
    // The flag alone informs nobody; this event makes the service look at the waiting enter.
    world.states->StartSucceeded();
    EXPECT_EQ(TakeCalls(), "enter activity; ");
    world.activity->Exit(true, Note("out"));
    EXPECT_EQ(TakeCalls(), "") << "the switch has to end first";
    // Takes back the waiting exit, which is answered with no. The new enter gets its yes at once,
    // although the switch is still running, while the first one remains unanswered.
    world.activity->Enter(true, Note("in again"));
    EXPECT_EQ(TakeCalls(), "out no; in again yes; ");
    world.activity->Exit(true, Note("out"));
    world.states->SwitchTo(world.waiting);
    // The first enter gets its no only now. The window is never shown, because the exit was
    // already waiting when the switch ended.
    EXPECT_EQ(TakeCalls(), "in no; hide; exit activity; out yes; ");
}

// With neither service registered there is nothing to wait for, so both callers get their yes
// within the call.
TEST(Activity, DoesWithoutStatesAndWindows)
{
    FrameworkWorld world;
    Core::Initialize();
    const auto activity = Core::Activity();
    activity->Enter(true, Note("in"));
    activity->Exit(true, Note("out"));
    EXPECT_EQ(TakeCalls(), "in yes; out yes; ");
}
