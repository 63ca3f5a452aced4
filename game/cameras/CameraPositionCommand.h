#pragma once

#include "game/cameras/CameraSettingsManager.h"
#include "game/ui/commands/SwitchButtonCommand.h"

namespace VorurazIvoz::Cameras
{

/// On a button that chooses a camera; the camera manager listens to it.
class CameraPositionCommand final : public SwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<CameraPositionCommand>& type);

    CameraType cameraType = CameraType::Outside;
    RelativeCameraPosition cameraPosition = RelativeCameraPosition::Back;
};

} // namespace VorurazIvoz::Cameras
