/*
 * Gives placement code the camera and screen shape of the SDK's interface, preferring the touch
 * observer's camera to the main one.
 */
#include "sdk/ui/placement/PlacementManagerPMGUI.h"

#include "engine/core/OnePerWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "sdk/ui/touch/DragObserverPMGUI.h"

PlacementManagerPMGUI& PlacementManagerPMGUI::Instance()
{
    return engine::OnePerWorld([] { return new PlacementManagerPMGUI; });
}

engine::Ref<engine::Camera> PlacementManagerPMGUI::Cam() const
{
    const engine::Ref<DragObserverPMGUI> touches = DragObserverPMGUI::Instance();
    return touches != nullptr ? touches->Cam : engine::Camera::Main();
}

float PlacementManagerPMGUI::Aspect() const
{
    // Both sides are cast first, as whole numbers would turn 1920 / 1080 into 1.
    return static_cast<float>(engine::Screen::Width()) /
           static_cast<float>(engine::Screen::Height());
}
