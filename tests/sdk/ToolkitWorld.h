#pragma once

#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "sdk/ui/camera/PMCameraControler.h"
#include "sdk/ui/camera/PellorCameraScript.h"
#include "sdk/ui/touch/DragObserverPMGUI.h"
#include "sdk/ui/touch/ObserverColliderPMGUI.h"
#include "tests/support/PhysicsTestWorld.h"

/// The camera of the SDK's own screens over an empty world, and fingers on them. The screen has
/// 1920 by 1080 pixels, and the middle of the picture is the origin.
class ToolkitWorld : public PhysicsTestWorld
{
public:
    ToolkitWorld()
    {
        engine::Screen::SetResolution(1920, 1080, false);
        camera = &Add<engine::Camera>("PellorCamera");
        camera->isOrthographic = true;
        camera->Transform().SetPosition({0, 0, -10});
        script = &camera->Object().AddComponent<PellorCameraScript>();
        touches = &DragObserverPMGUI::Ensure(nullptr, *camera);
    }

    /// Something that can be touched, on the SDK's layer.
    template <class T = ObserverColliderPMGUI>
    T& AddTouchable(const engine::Vector3& place, const engine::Vector3& size = {100, 100, 0})
    {
        T& touchable = Add<T>();
        touchable.Object().SetLayer(PMCameraControler::overlayLayer);
        touchable.Object().template AddComponent<engine::BoxCollider>().SetSize(size);
        touchable.Transform().SetPosition(place);
        return touchable;
    }

    // Each takes a frame; places are those in the world.
    void Down(engine::Vector2 place, int finger = 0)
    {
        input->TouchDown(PixelAt(place), finger);
        Step();
    }
    void Move(engine::Vector2 place, int finger = 0)
    {
        input->TouchMove(PixelAt(place), finger);
        Step();
    }
    void Up(engine::Vector2 place, int finger = 0)
    {
        input->TouchUp(PixelAt(place), finger);
        Step();
    }

    engine::Ref<engine::Camera> camera;
    engine::Ref<PellorCameraScript> script;
    engine::Ref<DragObserverPMGUI> touches;

private:
    static engine::Vector2 PixelAt(engine::Vector2 place)
    {
        return {place.x + 960.0f, place.y + 540.0f};
    }
};
