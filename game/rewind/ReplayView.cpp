/*
 * Lets a player watch a recording with the interface hidden, and shift what the outside camera
 * looks at. As each control starts, CanDisableInterface decides whether its object is active.
 * After that they work by events: one switches the interface's camera off until the pause menu
 * opens, the other notes that its button is held and moves the target in each frame until release.
 */
#include "game/rewind/ReplayView.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/Network.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/level/GameManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/startup/ApplicationInitialization.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ObserverCollider.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;

// The order of the checks matters: the publisher's parameter is asked for only once the
// application is initialized and the network is reachable.
bool CanDisableInterface()
{
    // The first launch begins with a mission, before the publisher has answered.
    return ApplicationInitialization::IsInitialized() &&
           engine::World::Current().Outside().network->IsReachable() &&
           PluginManagerUtil::GetRemoteParamBool("CAN_DISABLE_GUI", false);
}

void Describe(engine::TypeBuilder<CameraDirectionAxis>& type)
{
    type.Value("none", CameraDirectionAxis::none)
        .Value("Plus_X_Axis", CameraDirectionAxis::Plus_X_Axis)
        .Value("Plus_Y_Axis", CameraDirectionAxis::Plus_Y_Axis)
        .Value("Plus_Z_Axis", CameraDirectionAxis::Plus_Z_Axis)
        .Value("Minus_X_Axis", CameraDirectionAxis::Minus_X_Axis)
        .Value("Minus_Y_Axis", CameraDirectionAxis::Minus_Y_Axis)
        .Value("Minus_Z_Axis", CameraDirectionAxis::Minus_Z_Axis);
}

void DisableGuiCameraButton::OnFirstFrame()
{
    Object().SetActive(CanDisableInterface());
    GetComponent<ObserverCollider>()->TouchUp.Add(this, &DisableGuiCameraButton::HandleTouchUp);
    MenuManager::Instance().MenuOpen.Add(this, &DisableGuiCameraButton::HandleMenuOpen);
}

void DisableGuiCameraButton::HandleTouchUp(ObserverTouch&)
{
    DragObserver::Instance()->Cam->SetEnabled(false);
}

void DisableGuiCameraButton::HandleMenuOpen(MenuWindow& window)
{
    if (window.Name() == "PauseMenu")
    {
        DragObserver::Instance()->Cam->SetEnabled(true);
    }
}

void MoveCameraTargetCommand::Describe(engine::TypeBuilder<MoveCameraTargetCommand>& type)
{
    type.Field("button", &MoveCameraTargetCommand::button)
        .Field("ButtonAxis", &MoveCameraTargetCommand::ButtonAxis);
}

void MoveCameraTargetCommand::OnCreate()
{
    Object().SetActive(CanDisableInterface());
    if (button == nullptr)
    {
        button = GetComponent<Button>();
    }
    button->ButtonDown.Add(this, &MoveCameraTargetCommand::HandlePress);
    button->ButtonUp.Add(this, &MoveCameraTargetCommand::HandleRelease);
    // A cancelled press must end the movement too, or the target would drift on with no finger on
    // the button.
    button->ButtonCancel.Add(this, &MoveCameraTargetCommand::HandleRelease);
}

void MoveCameraTargetCommand::OnFrame()
{
    if (running)
    {
        PosOffset(ButtonAxis, engine::Time::FramesAt60());
    }
}

void MoveCameraTargetCommand::PosOffset(CameraDirectionAxis axis, float frames)
{
    engine::Transform& target = *CameraSettingsManager::Instance().CarCamera()->target;
    if (axis == CameraDirectionAxis::none)
    {
        // This sets the world position, while the steps below change the local one and so follow
        // the axes of the target's parent.
        target.SetPosition(GameManager::Instance()->Vehicle()->Transform().Position());
        return;
    }
    // For one frame of 60 a second: holding the button for a second moves the target 60 * 0.05 = 3
    // m, whatever the frame rate.
    constexpr float step = 0.05f; // m
    constexpr engine::Vector3 directions[] = {{1, 0, 0},  {0, 1, 0},  {0, 0, 1},
                                              {-1, 0, 0}, {0, -1, 0}, {0, 0, -1}};
    // The table keeps the enum's order from 1 on: Plus_Y_Axis is 2 and takes entry 1, {0, 1, 0}. A
    // number outside the enum fails the check below, even a negative one, which wraps to a huge
    // index.
    const auto index = static_cast<std::size_t>(axis) - 1;
    if (index < std::size(directions))
    {
        target.SetLocalPosition(target.LocalPosition() + directions[index] * (step * frames));
    }
}
