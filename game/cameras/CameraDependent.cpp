/*
 * Makes objects follow the camera in use: they are shown or hidden, faded, shaken, or turned along
 * with the view. Components that react to a switch subscribe to CameraSettingsManager in OnCreate
 * and get the new type from its event. VehicleAutomaticCamera works the other way: it reads the
 * driving direction every frame and asks the manager for another position. The shake starts from
 * the vehicle's collisions, which set flags on an animator until SetIsHeavyShakeFalse clears them.
 */
#include "game/cameras/CameraDependent.h"

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CarCameras.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;

void DisableInCabin::Describe(engine::TypeBuilder<DisableInCabin>&) {}

void DisableInCabin::OnCreate()
{
    // Subscribed from creation on, not just while active, because the same handler has to bring
    // the object back after it was hidden.
    CameraSettingsManager::Instance().cameraTypeChange.Add(this, &DisableInCabin::SetState);
}

void DisableInCabin::SetState(VorurazIvoz::Cameras::CameraType type)
{
    Object().SetActive(type != VorurazIvoz::Cameras::CameraType::Cabin);
}

// --- Looking past lamp posts

void ClearSight::Describe(engine::TypeBuilder<ClearSight>& type)
{
    type.Field("materials", &ClearSight::materials);
}

void ClearSight::OnBeforeCamera(engine::Camera& camera)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && level->Vehicle() != nullptr)
    {
        // Who looks from above has to see what the vehicle may hit.
        constexpr float nearest = 3.5f; // m
        const engine::Vector3 way =
            level->Vehicle()->Transform().Position() - camera.Transform().Position();
        // Only the level part of the way counts, and never less than 3.5 m: a camera 10 m above
        // and 6 m behind the vehicle gives 6, one 2 m behind gives 3.5.
        SetFadeDistance(std::max(nearest, ProjectOnPlane(way, engine::Vector3::Up()).Length()));
    }
}

// The materials are shared by whatever draws with them, so the distance goes back to zero before
// another camera has its turn.
void ClearSight::OnAfterCamera(engine::Camera&)
{
    SetFadeDistance(0.0f);
}

void ClearSight::SetFadeDistance(float distance)
{
    static const engine::PropertyId property("_FadeDistance");
    for (const engine::Ref<engine::Material>& material : materials)
    {
        material->SetFloat(property, distance);
    }
}

// --- Shaking

void CarCameraShakeController::Describe(engine::TypeBuilder<CarCameraShakeController>& type)
{
    type.Field("animator", &CarCameraShakeController::animator)
        .Method("SetIsHeavyShakeFalse", &CarCameraShakeController::SetIsHeavyShakeFalse);
}

void CarCameraShakeController::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &CarCameraShakeController::HandleVehicleLoaded);
        // The vehicle may have been loaded before this first frame, and then its event has already
        // passed; without this call its collisions would go unheard.
        if (level->Vehicle() != nullptr)
        {
            HandleVehicleLoaded();
        }
    }
}

void CarCameraShakeController::HandleVehicleLoaded()
{
    // The event belongs to the vehicle, not to the level, so a newly loaded vehicle has to be
    // subscribed to afresh. The vehicle must be in place when VehicleLoaded is raised.
    GameManager::Instance()->Vehicle()->VehicleCollision.Add(
        this, &CarCameraShakeController::HandleVehicleCollision);
}

void CarCameraShakeController::HandleVehicleCollision(const engine::Collision&)
{
    const GameManager& level = *GameManager::Instance();
    if (level.Vehicle() != nullptr)
    {
        // Exactly at SpeedToCallCrash() a hit already counts as heavy. The flag stays set until
        // SetIsHeavyShakeFalse clears it.
        const bool isHeavy = level.Vehicle()->Velocity() >= level.SpeedToCallCrash();
        animator->SetBool(isHeavy ? "isHeavyShake" : "isLightShake", true);
    }
}

void CarCameraShakeController::SetIsHeavyShakeFalse()
{
    // Both flags go whichever shake has ended, since a light and a heavy hit can each have set
    // theirs in the meantime.
    animator->SetBool("isHeavyShake", false);
    animator->SetBool("isLightShake", false);
    animator->Play("defaultAnimation");
}

namespace VorurazIvoz::Cameras
{

// --- Shown with one kind of camera

void ShowElementWithCameraType::Describe(engine::TypeBuilder<ShowElementWithCameraType>& type)
{
    type.Field("cameraType", &ShowElementWithCameraType::cameraType)
        .Field("stateWithCamera", &ShowElementWithCameraType::stateWithCamera);
}

void ShowElementWithCameraType::OnCreate()
{
    CameraSettingsManager::Instance().CameraPositionChanged.Add(
        this, &ShowElementWithCameraType::HandleCameraPositionChanged);
}

void ShowElementWithCameraType::OnEnable()
{
    // An object that something else enables misses no switch: it compares itself with the current
    // camera at once, and may be switched off again right here.
    SetState(CameraSettingsManager::Instance().CurrentCamType());
}

void ShowElementWithCameraType::HandleCameraPositionChanged(RelativeCameraPosition, CameraType type)
{
    SetState(type);
}

void ShowElementWithCameraType::SetState(CameraType type)
{
    // With stateWithCamera false the test turns round: the chosen type gives true == false, so the
    // object hides, and another type gives false == false, so it shows.
    Object().SetActive((type == cameraType) == stateWithCamera);
}

// --- Looking where one drives

void VehicleAutomaticCamera::Describe(engine::TypeBuilder<VehicleAutomaticCamera>& type)
{
    type.Field("switchBuffer", &VehicleAutomaticCamera::switchBuffer);
}

void VehicleAutomaticCamera::OnCreate()
{
    vehicle = GetComponent<::Vehicle>();
}

void VehicleAutomaticCamera::OnFrame()
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    const RelativeCameraPosition position = cameras.CurrentCameraPosition();
    // Only a change between Back and Front is made here. Positions such as Free or Center, and the
    // cabin view, are left as they are.
    if (vehicle == nullptr || cameras.CurrentCamType() != CameraType::Outside ||
        (position != RelativeCameraPosition::Back && position != RelativeCameraPosition::Front))
    {
        return;
    }
    const float speed = vehicle->DrivingDirection();
    // Between -switchBuffer and switchBuffer the view stays, so it doesn't flip about near
    // standstill. With 1.1, a speed of -1.5 asks for Front, slowing to -0.5 keeps it, and 1.2
    // brings Back.
    if (std::abs(speed) > switchBuffer)
    {
        const RelativeCameraPosition wanted =
            speed > 0.0f ? RelativeCameraPosition::Back : RelativeCameraPosition::Front;
        if (wanted != position)
        {
            cameras.SetOutsideCameraPosition(wanted);
        }
    }
}

// --- Turning with the camera

void SmartRotateToCamera::Describe(engine::TypeBuilder<SmartRotateToCamera>& type)
{
    type.Field("startRotationAngle", &SmartRotateToCamera::startRotationAngle)
        .Field("rotationDampening", &SmartRotateToCamera::rotationDampening);
}

void SmartRotateToCamera::OnCreate()
{
    CameraSettingsManager::Instance().CameraPositionChanged.Add(
        this, &SmartRotateToCamera::HandleCameraPositionChanged);
    // The GameManager may be created after this object; then the subscription to LevelLoaded waits
    // for InstanceInit.
    if (GameManager::Instance() != nullptr)
    {
        HandleInstanceInit();
    }
    else
    {
        GameManager::InstanceInit.Add(this, &SmartRotateToCamera::HandleInstanceInit);
    }
    lastTime = engine::Time::Real();
}

void SmartRotateToCamera::HandleInstanceInit()
{
    GameManager::Instance()->LevelLoaded.Add(this, &SmartRotateToCamera::FaceAtOnce);
}

engine::Ref<engine::Transform> SmartRotateToCamera::ReferenceCamera()
{
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    // Without a cabin camera even the cabin view falls back to the outside one; callers have to
    // expect null when that is missing too.
    if (cameras.CurrentCamType() == CameraType::Cabin && cameras.CabCamera() != nullptr)
    {
        return &cameras.CabCamera()->Transform();
    }
    return cameras.CarCamera() != nullptr ? &cameras.CarCamera()->Transform()
                                          : engine::Ref<engine::Transform>();
}

engine::Vector3 SmartRotateToCamera::CameraForward() const
{
    const engine::Ref<engine::Transform> camera = ReferenceCamera();
    return camera != nullptr ? camera->Forward() : engine::Vector3::Forward();
}

engine::Vector3 SmartRotateToCamera::CameraEulerAngle() const
{
    const engine::Ref<engine::Transform> camera = ReferenceCamera();
    return camera != nullptr ? camera->EulerAngles() : engine::Vector3();
}

// Skips the threshold and the easing of RotateCamera, so after a loaded level or a switch of
// camera the object doesn't swing slowly across.
void SmartRotateToCamera::FaceAtOnce()
{
    if (const engine::Ref<engine::Transform> camera = ReferenceCamera())
    {
        Transform().SetRotation(camera->Rotation());
    }
}

void SmartRotateToCamera::HandleCameraPositionChanged(RelativeCameraPosition, CameraType)
{
    FaceAtOnce();
}

void SmartRotateToCamera::OnFrame()
{
    if (const engine::Ref<engine::Transform> camera = ReferenceCamera())
    {
        RotateCamera(*camera);
    }
    // Also kept up to date while there is no camera, or the first turn after such a gap would
    // count the whole gap as one step.
    lastTime = engine::Time::Real();
}

// Turning starts above startRotationAngle and ends near closeEnough, so small movements of the
// camera leave the object at rest. The angle is between the forward directions, so a mere roll
// starts nothing, and it is measured before this frame's turn.
void SmartRotateToCamera::RotateCamera(const engine::Transform& camera)
{
    constexpr float closeEnough = 3.0f; // degrees
    const float angle = Angle(Transform().Forward(), camera.Forward());
    if (!isRotating)
    {
        isRotating = angle > startRotationAngle;
    }
    else
    {
        const auto seconds = static_cast<float>(engine::Time::Real() - lastTime);
        Transform().SetRotation(
            Lerp(Transform().Rotation(), camera.Rotation(), seconds * rotationDampening));
        // It goes on while 3 degrees or more are left, or while the angle still shrinks by as much
        // in a frame. From 5 to 1 it continues, as 5 - 1 is 4; from 1 to 0.9 it stops.
        isRotating = angle >= closeEnough || lastAngle - angle >= closeEnough;
    }
    lastAngle = angle;
}

} // namespace VorurazIvoz::Cameras
