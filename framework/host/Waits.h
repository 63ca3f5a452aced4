#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneManager.h"

#include <memory>
#include <string>
#include <string_view>

/// What routines of the framework can wait for: `co_await WaitForSceneLoad("menu");`. Scenes go by
/// their names alone: they are files that stand in no order.
namespace Stavix
{

class IWindow;

/// A scene that is being loaded or unloaded, with news of how far it is.
class AsyncOperationYieldInstruction
{
public:
    explicit AsyncOperationYieldInstruction(std::shared_ptr<engine::SceneOperation> newOperation);

    bool IsDone() const;

    /// 0 to 1.
    float Progress() const { return operation != nullptr ? operation->Progress() : 0; }

    /// Once for each change that can be seen, while a routine waits.
    mutable engine::Event<float> ProgressChangedTo;

private:
    std::shared_ptr<engine::SceneOperation> operation; ///< null counts as done
    mutable float lastCheckedProgress = 0;
};

/// @param isAdditive whether the scene joins those that are loaded, or takes their place
std::shared_ptr<AsyncOperationYieldInstruction> WaitForSceneLoad(std::string sceneName,
                                                                 bool isAdditive = false);
std::shared_ptr<AsyncOperationYieldInstruction> WaitForSceneUnload(std::string sceneName);

/// A window that is on its way.
class WindowWait
{
public:
    WindowWait(IWindow* newWindow, bool isShown) : window(newWindow), waitsForShow(isShown) {}

    bool IsDone() const;

private:
    IWindow* window; ///< null where there is none: then nothing is waited for
    bool waitsForShow;
};

/// Ask the window to show itself, or to hide, and wait until it has, or has given up.
std::shared_ptr<WindowWait> WaitForWindowShow(IWindow* window);
std::shared_ptr<WindowWait> WaitForWindowShow(std::string_view windowKey);
std::shared_ptr<WindowWait> WaitForWindowHide(IWindow* window);
std::shared_ptr<WindowWait> WaitForWindowHide(std::string_view windowKey);

} // namespace Stavix
