/*
 * Starts scene and window operations and wraps them in objects that a routine can wait for. The
 * WaitFor functions make the request at once, before anything is awaited, and IsDone then looks at
 * the current state whenever it is asked. The overloads that take a key look the window up and go
 * on with the result, null included.
 */
#include "framework/host/Waits.h"

#include "engine/scene/World.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"
#include "framework/log/Log.h"

namespace Stavix
{
namespace
{

IWindow* FindWindow(std::string_view windowKey)
{
    const auto ui = Core::UI();
    return ui != nullptr ? ui->GetWindow(windowKey) : nullptr;
}

} // namespace

AsyncOperationYieldInstruction::AsyncOperationYieldInstruction(
    std::shared_ptr<engine::SceneOperation> newOperation)
    : operation(std::move(newOperation))
{
    if (operation == nullptr)
    {
        Log::Error("AsyncOperation that is assigned in the constructor is null. This is not "
                   "supported.");
    }
}

bool AsyncOperationYieldInstruction::IsDone() const
{
    if (operation == nullptr)
    {
        Log::Error("AsyncOperation has to be set in the constructor of the "
                   "AsyncOperationYieldInstruction.");
        // False would keep a routine waiting for something that can never finish.
        return true;
    }
    const float progress = Progress();
    if (progress != lastCheckedProgress)
    {
        // Stored before the event is raised, so a handler that calls IsDone does not set it off
        // again for the same value. Answers of 0, 0.5, 0.5 and 1 raise it for 0.5 and 1; the
        // starting 0 is not reported.
        lastCheckedProgress = progress;
        ProgressChangedTo(progress);
    }
    return operation->IsDone();
}

std::shared_ptr<AsyncOperationYieldInstruction> WaitForSceneLoad(std::string sceneName,
                                                                 bool isAdditive)
{
    engine::SceneManager& scenes = engine::World::Current().Scenes();
    return std::make_shared<AsyncOperationYieldInstruction>(
        isAdditive ? scenes.LoadAdditive(std::move(sceneName)) : scenes.Load(std::move(sceneName)));
}

std::shared_ptr<AsyncOperationYieldInstruction> WaitForSceneUnload(std::string sceneName)
{
    return std::make_shared<AsyncOperationYieldInstruction>(
        engine::World::Current().Scenes().Unload(std::move(sceneName)));
}

bool WindowWait::IsDone() const
{
    if (window == nullptr)
    {
        return true;
    }
    // A window that is neither visible, nor showing, nor queued to show has given up, and the wait
    // ends too. Hiding mirrors this.
    return waitsForShow
               ? window->IsVisible() || !(window->IsShowing() || window->IsRegisteredInShowQueue())
               : window->IsHidden() || !(window->IsHiding() || window->IsRegisteredInHideQueue());
}

std::shared_ptr<WindowWait> WaitForWindowShow(IWindow* window)
{
    if (window != nullptr)
    {
        window->Show();
    }
    // The wait keeps a bare pointer, so the window has to outlive it.
    return std::make_shared<WindowWait>(window, true);
}

std::shared_ptr<WindowWait> WaitForWindowShow(std::string_view windowKey)
{
    return WaitForWindowShow(FindWindow(windowKey));
}

std::shared_ptr<WindowWait> WaitForWindowHide(IWindow* window)
{
    if (window != nullptr)
    {
        window->Hide();
    }
    return std::make_shared<WindowWait>(window, false);
}

std::shared_ptr<WindowWait> WaitForWindowHide(std::string_view windowKey)
{
    return WaitForWindowHide(FindWindow(windowKey));
}

} // namespace Stavix
