/*
 * Switches the camera to the next configured view at each press of a button and tells listeners
 * which camera type came up. Loading a vehicle starts again from the default camera, and a free
 * movement of the camera is remembered until the next press.
 */
#include "game/cameras/ToggleView.h"

#include "engine/core/TypeBuilder.h"
#include "game/cameras/CameraFreeMove.h"
#include "game/level/GameManager.h"

using VorurazIvoz::Cameras::CameraFreeMove;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;

void ToggleView::ViewType::Describe(engine::TypeBuilder<ViewType>& type)
{
    type.Field("cameraType", &ViewType::cameraType)
        .Field("cameraPosition", &ViewType::cameraPosition);
}

void ToggleView::Describe(engine::TypeBuilder<ToggleView>& type)
{
    type.Base<ButtonCommand>()
        .Field("defaultCamera", &ToggleView::defaultCamera)
        .Field("views", &ToggleView::views);
}

void ToggleView::OnCreate()
{
    ButtonCommand::OnCreate();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &ToggleView::HandleVehicleLoaded);
    }
    if (const engine::Ref<CameraFreeMove> freeCamera = CameraFreeMove::Instance())
    {
        freeCamera->CameraMoved.Add(this, &ToggleView::HandleCameraMoved);
    }
}

void ToggleView::Show(const ViewType& view)
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    cameras.ChangeCameraType(view.cameraType);
    // Only the outside camera takes a position; for other types the view's cameraPosition is
    // ignored.
    if (view.cameraType == CameraType::Outside)
    {
        cameras.SetCameraPosition(view.cameraPosition);
    }
}

void ToggleView::HandleVehicleLoaded()
{
    counter = 0;
    Show({.cameraType = defaultCamera});
}

void ToggleView::HandlePressed(Button&)
{
    if (views.empty())
    {
        return;
    }
    // Reads and clears the mark in one step, so only the first press after a movement repeats the
    // view. Otherwise the counter wraps: with three views, 2 is followed by 0.
    if (!std::exchange(cameraMoved, false))
    {
        counter = (counter + 1) % views.size();
    }
    Show(views[counter]);
    OnToggled(views[counter].cameraType);
}
