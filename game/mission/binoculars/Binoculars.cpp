/*
 * Eases a camera towards a wanted view, within limits around its first one, and lets it stand in
 * for the vehicle's cabin camera while the steering setup is Binoculars. Turn and StopRotation set
 * rotationDestination, and OnLateFrame moves the camera there bit by bit. OnFirstFrame has to run
 * before them, because it finds the camera and the rotation that the limits are measured from. The
 * level's events do the swapping: LevelLoaded puts this camera in, GameRestart and LevelPreload
 * give the old one back.
 */
#include "game/mission/binoculars/Binoculars.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameManager.h"
#include "game/mission/binoculars/BinocularsCameraCollider.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;
using VorurazIvoz::Gameplay::GameManager;

void Binoculars::Describe(engine::TypeBuilder<Binoculars>& type)
{
    type.Base<LevelElement>();
}

void Binoculars::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    ReadParameter("maxXAngle", maxXAngle);
    ReadParameter("maxYAngle", maxYAngle);
    ReadParameter("rotationDampening", rotationDampening);
}

void Binoculars::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("maxXAngle", maxXAngle);
    elementParameters->Set("maxYAngle", maxYAngle);
    elementParameters->Set("rotationDampening", rotationDampening);
}

void Binoculars::OnFirstFrame()
{
    binocularsCamera = GetComponentInChildren<engine::Camera>(true);
    // Has to be read before InitSettings, which writes it back to the camera.
    origRot = binocularsCamera->Transform().LocalRotation();
    InitSettings();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &Binoculars::HandleLevelLoaded);
        level->GameRestart.Add(this, &Binoculars::ReturnToDefaultCabinCamera);
        level->LevelPreload.Add(this, &Binoculars::ReturnToDefaultCabinCamera);
    }
}

void Binoculars::InitSettings()
{
    binocularsCamera->Transform().SetLocalRotation(origRot);
    rotX = 0.0f;
    rotY = 0.0f;
    if (const auto surface = BinocularsCameraCollider::Instance())
    {
        surface->InitBinoculars(*this, *binocularsCamera);
    }
}

void Binoculars::ResetObjectState()
{
    LevelElement::ResetObjectState();
    InitSettings();
}

void Binoculars::HandleLevelLoaded()
{
    const engine::Ref<SteeringOptionsManager> controls = SteeringOptionsManager::Instance();
    if (controls == nullptr)
    {
        return;
    }
    // The steering setup decides, not the presence of this object; with no setup the camera is
    // switched off too.
    const bool isLooking =
        controls->CurrentSteeringSetup() != nullptr &&
        controls->CurrentSteeringSetup()->setupName == SteeringSetupName::Binoculars;
    binocularsCamera->SetEnabled(isLooking);
    if (isLooking)
    {
        SaveAndChangeCabinCamera();
    }
}

void Binoculars::SaveAndChangeCabinCamera()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Read before the new camera is registered, or the vehicle's own would be lost and could not
    // come back.
    cabinCamera = cameras.CabCamera();
    cameras.RegisterCabinCam(binocularsCamera);
    cameras.ChangeCameraType(CameraType::Cabin);
}

void Binoculars::ReturnToDefaultCabinCamera()
{
    // Null until a swap has taken place. The reference is kept afterwards, so a second call
    // registers the same camera again.
    if (cabinCamera != nullptr)
    {
        CameraSettingsManager::Instance().RegisterCabinCam(cabinCamera);
    }
}

// Adds to the wanted angles, not to those the camera has reached. With a limit of 15, rotX 10 and
// down 8 give 15, not 18, so a later -5 leads to 10 at once. The limits must not be negative,
// since std::clamp needs the lower bound first.
void Binoculars::Turn(float down, float right)
{
    rotX = std::clamp(rotX + down, -maxXAngle, maxXAngle);
    rotY = std::clamp(rotY + right, -maxYAngle, maxYAngle);
    const engine::Vector3 start = origRot.EulerAngles();
    rotationDestination = engine::Quaternion::Euler(start.x + rotX, start.y + rotY, 0.0f);
}

// Makes the present rotation the goal and works rotX and rotY out again from it, so that the next
// Turn goes on from what is seen and not from the abandoned goal. DeltaAngle takes the short way
// round: from 350 to 5 degrees is 15, not -345.
void Binoculars::StopRotation()
{
    rotationDestination = binocularsCamera->Transform().LocalRotation();
    const engine::Vector3 start = origRot.EulerAngles();
    const engine::Vector3 now = rotationDestination->EulerAngles();
    rotX = std::clamp(engine::DeltaAngle(start.x, now.x), -maxXAngle, maxXAngle);
    rotY = std::clamp(engine::DeltaAngle(start.y, now.y), -maxYAngle, maxYAngle);
}

void Binoculars::OnLateFrame()
{
    if (!rotationDestination)
    {
        return;
    }
    constexpr float speed = 2.5f;
    engine::Transform& view = binocularsCamera->Transform();
    // Covers a part of the remaining way, so the turn slows down towards its end: at 60 frames per
    // second and a rotationDampening of 1 it is 2.5 / 60, about 4 % a frame. A larger
    // rotationDampening turns faster.
    view.SetLocalRotation(Lerp(view.LocalRotation(), *rotationDestination,
                               engine::Time::Delta() * rotationDampening * speed));
    // Blending rotations that differ in both pitch and yaw can tilt the view, so the roll is taken
    // out after the step.
    view.Rotate({0.0f, 0.0f, -view.EulerAngles().z}); // the horizon stays level
}
