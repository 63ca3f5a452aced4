/*
 * Adds a camera type and a position to what a switch button command describes, so both can be set
 * per button.
 */
#include "game/cameras/CameraPositionCommand.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Cameras
{

void CameraPositionCommand::Describe(engine::TypeBuilder<CameraPositionCommand>& type)
{
    type.Base<SwitchButtonCommand>()
        .Field("cameraType", &CameraPositionCommand::cameraType)
        .Field("cameraPosition", &CameraPositionCommand::cameraPosition);
}

} // namespace VorurazIvoz::Cameras
