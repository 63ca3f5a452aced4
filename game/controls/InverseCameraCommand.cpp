/*
 * Mirrors the view and the steering together: each release of the button inverts the cameras found
 * at creation, flips the flag in PlayerInput and places the cabin camera anew. The flag is the
 * only record of the state, so IsOn reads it from there.
 */
#include "game/controls/InverseCameraCommand.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/cameras/CabinCamera.h"
#include "game/cameras/InvertCamera.h"
#include "game/controls/PlayerInput.h"
#include "game/vehicles/VehicleSettingsManager.h"

using VorurazIvoz::Cameras::CabinCamera;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;

void InverseCameraCommand::Describe(engine::TypeBuilder<InverseCameraCommand>& type)
{
    type.Base<ButtonCommand>();
}

void InverseCameraCommand::OnCreate()
{
    ButtonCommand::OnCreate();
    // Searched once, so cameras added later aren't inverted.
    camerasToInvert = engine::FindAll<InvertCamera>(true);
    if (camerasToInvert.empty())
    {
        engine::LogError("Any Camera don't have InvertCamera script");
    }
}

void InverseCameraCommand::OnDestroy()
{
    // The cameras of the next scene aren't mirrored.
    PlayerInput::Instance().ReverseSteering = false;
}

void InverseCameraCommand::HandleButtonUp(Button&)
{
    for (const engine::Ref<InvertCamera>& camera : camerasToInvert)
    {
        // A camera may have gone since the search.
        if (camera != nullptr)
        {
            camera->Invert();
        }
    }
    PlayerInput& input = PlayerInput::Instance();
    // Flipped in step with the cameras, so that a second press restores both.
    input.ReverseSteering = !input.ReverseSteering;
    PlaceMirrors();
}

void InverseCameraCommand::PlaceMirrors()
{
    const auto settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    const engine::Ref<CabinCamera> cabin = engine::Find<CabinCamera>();
    // Without a cabin camera or vehicle settings there is nothing to place, and the inversion
    // stands as it is.
    if (cabin != nullptr && settings != nullptr)
    {
        cabin->PlaceCabinCamera(*settings->CameraSettings);
    }
}

bool InverseCameraCommand::IsOn() const
{
    return PlayerInput::Instance().ReverseSteering;
}
