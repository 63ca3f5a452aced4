/*
 * Turns mouse movement into heading and pitch, and the input axes into movement along the view.
 * OnFirstFrame makes a camera if the object has none and notes where the mouse starts; OnFrame
 * then adds up the differences, so both angles persist between frames.
 */
#include "game/devtools/FlyThrough.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>

using namespace engine;

void FlyThrough::Describe(TypeBuilder<FlyThrough>& type)
{
    type.Field("lookSpeed", &FlyThrough::lookSpeed).Field("moveSpeed", &FlyThrough::moveSpeed);
}

void FlyThrough::OnFirstFrame()
{
    if (GetComponent<Camera>() == nullptr)
    {
        CreateCamera();
    }
    // Without this the first difference would be measured from a position never read, and could
    // jerk the view.
    lastMouse = Input::MousePosition();
}

void FlyThrough::CreateCamera()
{
    const Ref<Camera> model = Camera::Main();
    if (model == nullptr)
    {
        return;
    }
    Camera& camera = Object().AddComponent<Camera>();
    camera.layers = model->layers;
    camera.clearMode = model->clearMode;
    camera.background = model->background;
    camera.nearDistance = model->nearDistance;
    camera.farDistance = model->farDistance;
    camera.depth = model->depth + 0.5f; // over the level's picture, below the interface
    Transform().SetPosition(model->Transform().Position());
    // Only the heading is taken over; rotationY stays 0, so the view starts level.
    rotationX = model->Transform().EulerAngles().y;
}

void FlyThrough::OnFrame()
{
    constexpr float axisPerPixel = 0.01f;
    const Vector2 mouse = Input::MousePosition();
    // With lookSpeed 15, 10 pixels turn the view by 10 * 0.01 * 15 = 1.5 degrees.
    rotationX += (mouse.x - lastMouse.x) * axisPerPixel * lookSpeed;
    rotationY += (mouse.y - lastMouse.y) * axisPerPixel * lookSpeed;
    // Beyond straight up or down the picture would turn upside down.
    rotationY = std::clamp(rotationY, -90.0f, 90.0f);
    lastMouse = mouse;

    Transform().SetLocalRotation(Quaternion::AngleAxis(rotationX, Vector3::Up()) *
                                 Quaternion::AngleAxis(rotationY, -Vector3::Right()));
    const float way = moveSpeed * engine::Time::FramesAt60();
    Transform().SetPosition(Transform().Position() +
                            Transform().Forward() * (way * Input::Axis("Vertical")) +
                            Transform().Right() * (way * Input::Axis("Horizontal")));
}
