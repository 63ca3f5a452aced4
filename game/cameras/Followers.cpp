/*
 * Small components that copy a rotation, face the outside camera, look up a tagged object or set a
 * picture's shape. Those tied to the outside camera ask the settings manager for it every frame,
 * so a camera registered later is picked up, and until then they keep their rotation.
 */
#include "game/cameras/Followers.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"

namespace
{

engine::Ref<VorurazIvoz::Cameras::CarCameras> OutsideCamera()
{
    return VorurazIvoz::Cameras::CameraSettingsManager::Instance().CarCamera();
}

} // namespace

void FolowObjectRotation::Describe(engine::TypeBuilder<FolowObjectRotation>& type)
{
    type.Field("anchor", &FolowObjectRotation::anchor)
        .Field("axisX", &FolowObjectRotation::axisX)
        .Field("axisY", &FolowObjectRotation::axisY)
        .Field("axisZ", &FolowObjectRotation::axisZ);
}

void FolowObjectRotation::OnLateFrame()
{
    if (anchor == nullptr)
    {
        return;
    }
    const engine::Vector3 own = Transform().LocalEulerAngles();
    const engine::Vector3 other = anchor->LocalEulerAngles();
    // Mixes per axis, in local angles: with axisY alone, own (5, 0, 0) and anchor (10, 90, 0) give
    // (5, 90, 0).
    Transform().SetLocalEulerAngles(
        {axisX ? other.x : own.x, axisY ? other.y : own.y, axisZ ? other.z : own.z});
}

void LookAtCamera::OnFrame()
{
    if (const auto camera = OutsideCamera())
    {
        Transform().LookAt(camera->Transform().Position());
    }
}

void RotateAsCamera::OnFrame()
{
    if (const auto camera = OutsideCamera())
    {
        Transform().SetRotation(camera->Transform().Rotation());
    }
}

void AnchorToOtherObject::Describe(engine::TypeBuilder<AnchorToOtherObject>& type)
{
    type.Field("anchorTag", &AnchorToOtherObject::anchorTag)
        .Field("anchorTransform", &AnchorToOtherObject::anchorTransform);
}

engine::Ref<engine::Transform> AnchorToOtherObject::AnchorTransform()
{
    // Searches only while nothing is held, so a miss is tried again on the next call, and a
    // changed anchorTag has no effect once an object is held.
    if (anchorTransform == nullptr)
    {
        if (const engine::Ref<engine::SceneObject> found = engine::FindWithTag(anchorTag))
        {
            anchorTransform = &found->Transform();
        }
    }
    return anchorTransform;
}

void SetCameraViewPort::Describe(engine::TypeBuilder<SetCameraViewPort>& type)
{
    type.Field("cam", &SetCameraViewPort::cam);
}

void SetCameraViewPort::OnFirstFrame()
{
    constexpr float square = 1.0f;
    // cam has to be assigned before the first frame, as it is used without a test.
    cam->SetAspect(square);
}
