#include "game/controls/InverseCameraCommand.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/cameras/InvertCamera.h"
#include "game/controls/PlayerInput.h"

void InverseCameraCommand::Describe(engine::TypeBuilder<InverseCameraCommand>& type)
{
    type.Base<ButtonCommand>();
}

void InverseCameraCommand::OnCreate()
{
    ButtonCommand::OnCreate();
    PlayerInput::Instance().ReverseSteering = false; // the cameras of a new scene aren't mirrored
    camerasToInvert = engine::FindAll<InvertCamera>(true);
    if (camerasToInvert.empty())
    {
        engine::LogError("Any Camera don't have InvertCamera script");
    }
}

void InverseCameraCommand::HandleButtonUp(Button&)
{
    for (const engine::Ref<InvertCamera>& camera : camerasToInvert)
    {
        if (camera != nullptr)
        {
            camera->Invert();
        }
    }
    PlayerInput& input = PlayerInput::Instance();
    input.ReverseSteering = !input.ReverseSteering;
}
