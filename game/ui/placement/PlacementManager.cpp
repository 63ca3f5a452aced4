/*
 * Answers which camera shows the interface and how large the screen is, and passes a camera's
 * arrival on to whoever waits for it in awaitingCamera.
 */
#include "game/ui/placement/PlacementManager.h"

#include "engine/core/OnePerWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/ui/touch/DragObserver.h"

#include <algorithm>

PlacementManager& PlacementManager::Instance()
{
    return engine::OnePerWorld([] { return new PlacementManager; });
}

PlacementManager::PlacementManager()
{
    DragObserver::InstanceLoaded.Add(this, &PlacementManager::HandleInstanceLoaded);
}

void PlacementManager::HandleInstanceLoaded()
{
    CameraLoaded();
    // The list is emptied before the calls, so a handler runs once, and one that asks again
    // meanwhile goes into the fresh list.
    const engine::Event<> waiting = std::exchange(awaitingCamera, {});
    waiting();
}

engine::Ref<engine::Camera> PlacementManager::Cam() const
{
    const engine::Ref<DragObserver> touches = DragObserver::Instance();
    return touches != nullptr ? touches->Cam : engine::Camera::Main();
}

int PlacementManager::ScreenWidth()
{
    return std::max(engine::Screen::Width(), engine::Screen::Height());
}

int PlacementManager::ScreenHeight()
{
    return std::min(engine::Screen::Width(), engine::Screen::Height());
}

float PlacementManager::Aspect() const
{
    constexpr float narrowest = 4.0f / 3.0f; // there is no room for all controls on less
    // 2400 by 1080 gives 2.22, while 1000 by 1000 gives 1 and is raised to 1.33.
    return std::max(static_cast<float>(ScreenWidth()) / static_cast<float>(ScreenHeight()),
                    narrowest);
}
