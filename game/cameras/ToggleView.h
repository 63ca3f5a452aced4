#pragma once

#include "game/cameras/CameraSettingsManager.h"
#include "game/ui/commands/ButtonCommand.h"

#include <vector>

/// Steps through the views of the vehicle. After the player has moved the camera, a press first
/// goes back to the present view.
class ToggleView final : public ButtonCommand
{
public:
    using CameraType = VorurazIvoz::Cameras::CameraType;

    struct ViewType
    {
        CameraType cameraType = CameraType::Outside;
        VorurazIvoz::Cameras::RelativeCameraPosition cameraPosition =
            VorurazIvoz::Cameras::RelativeCameraPosition::Back;

        static void Describe(engine::TypeBuilder<ViewType>& type);
    };

    static void Describe(engine::TypeBuilder<ToggleView>& type);

    /// Its number in the list.
    int CurrentView() const { return static_cast<int>(counter); }

    engine::Event<CameraType> OnToggled;

    void HandlePressed(Button& pressed) override;
    void OnCreate() override;

    CameraType defaultCamera = CameraType::Outside; ///< of each vehicle that is loaded
    std::vector<ViewType> views;

private:
    void HandleVehicleLoaded();
    void HandleCameraMoved() { cameraMoved = true; }
    static void Show(const ViewType& view);

    bool cameraMoved = false;
    std::size_t counter = 0; ///< the present view
};
