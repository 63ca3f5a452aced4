#pragma once

#include "framework/config/ConfigNode.h"
#include "framework/core/CoreService.h"
#include "framework/pools/Semaphore.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Stavix
{

class IActivityWindow;
class IState;

/// Keeps the player waiting while something long or foreign goes on: the application stands in its
/// activity state, behind the activity window. Each Enter needs its Exit; only the first and the
/// last change anything.
class IActivityService
{
public:
    using Callback = std::function<void(bool isSuccessful)>;

    static void Describe(engine::TypeBuilder<IActivityService>& type);
    virtual ~IActivityService() = default;

    virtual bool IsEntered() const = 0;

    /// @param callback called once the window is shown, possibly at once; may be empty
    virtual void Enter(bool withTransition = true, Callback callback = {}) = 0;

    /// @param callback called once the last Exit has left the state; may be empty
    virtual void Exit(bool withTransition = true, Callback callback = {}) = 0;
};

class ActivityConfig : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "activityConfig";
    static void Describe(engine::TypeBuilder<ActivityConfig>& type);

    std::string activityStateKey = "activity"; ///< the state's identifier
};

/// Does without states, windows and plug-ins where a build has none.
class ActivityService final : public AsyncCoreService, public IActivityService
{
public:
    static void Describe(engine::TypeBuilder<ActivityService>& type);

    bool IsEntered() const override { return entered.IsLocked(); }
    void Enter(bool withTransition, Callback callback) override;
    void Exit(bool withTransition, Callback callback) override;

protected:
    void OnInitialize(std::function<void(bool isReady)> callback) override;
    void OnDeinitialize(std::function<void()> callback) override;

private:
    /// What entering or leaving waits for, one thing at a time.
    enum class Wait
    {
        None,
        StateMachineStart,     ///< to enter
        StateSwitch,           ///< to enter
        StateSwitchDuringExit, ///< to leave
        Exit                   ///< of the window, to leave; to enter again, if that is wanted then
    };

    void OnDisableAllTouches() { Enter(true, {}); }
    void OnEnableAllTouches() { Exit(true, {}); }

    void OnStateMachineStarted();
    void OnActiveStateChanged(IState* previous, IState* current);
    void OnActivityStateBecameActive(IState& state);
    void OnActivityStateExited(IState& state);

    void BeginEntering();
    void EnterActivityState();
    void EnterStateNow();
    void ShowActivityWindow(std::function<void()> onFail);

    /// For windows, which may answer when the framework has ended: does nothing then.
    std::function<void()> WhileAlive(std::function<void()> answer);
    void HandleCanceledActivityWindowShow();
    void HideActivityAndExitState(bool withTransition);
    void FinishExiting(bool result);
    void FinishEntering(bool result);
    void CallExitCallbacks(bool result);

    /// Null when there is none.
    static IActivityWindow* Window();

    std::shared_ptr<ActivityConfig> config;
    Semaphore entered;
    IState* activityState = nullptr; ///< while it is active
    Wait wait = Wait::None;
    bool isEntering = false;              ///< the callbacks of entering have not been called
    bool wasActivityStateAborted = false; ///< another state took its place

    std::vector<Callback> enterCallbacks;
    std::vector<Callback> exitCallbacks;
    bool enterWithTransition = true;
    bool lastExitStateWithTransition = true;
};

} // namespace Stavix
