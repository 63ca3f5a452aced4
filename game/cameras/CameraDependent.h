#pragma once

#include "engine/core/Component.h"
#include "game/cameras/CameraSettingsManager.h"

#include <vector>

// Small components that go by the camera that shows the level.

namespace engine
{
class Animator;
class Material;
} // namespace engine
class Vehicle;

/// Hides its object in the cabin view.
class DisableInCabin final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisableInCabin>& type);

    void OnCreate() override;

private:
    void SetState(VorurazIvoz::Cameras::CameraType type);
};

/// Lets lamp posts and trees fade that come between its camera and the vehicle. To other cameras,
/// as the one in the cabin, they stay solid: somebody might drive into them.
class ClearSight final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ClearSight>& type);

    void OnBeforeCamera(engine::Camera& camera) override;
    void OnAfterCamera(engine::Camera& camera) override;

private:
    void SetFadeDistance(float distance);

    std::vector<engine::Ref<engine::Material>> materials; ///< of what fades, and of nothing else
};

/// Shakes the view when the vehicle hits something: the camera's state machine knows how.
class CarCameraShakeController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CarCameraShakeController>& type);

    /// Called by the clips when a shake is over.
    void SetIsHeavyShakeFalse();

    void OnFirstFrame() override;

private:
    void HandleVehicleLoaded();
    void HandleVehicleCollision(const engine::Collision& collision);

    engine::Ref<engine::Animator> animator;
};

namespace VorurazIvoz::Cameras
{

/// Shows its object with one kind of camera only, or with all others.
class ShowElementWithCameraType final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithCameraType>& type);

    void OnCreate() override;
    void OnEnable() override;

private:
    void SetState(CameraType type);
    void HandleCameraPositionChanged(RelativeCameraPosition position, CameraType type);

    CameraType cameraType = CameraType::Outside;
    bool stateWithCamera = true;
};

/// Looks back while the vehicle drives backwards, and ahead again when it drives on. Sits on the
/// vehicle.
class VehicleAutomaticCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<VehicleAutomaticCamera>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Ref<::Vehicle> vehicle;
    float switchBuffer = 1.1f; ///< slower than this nothing changes, m/s
};

/// Turns its object the way that the camera looks, once they are far enough apart.
class SmartRotateToCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SmartRotateToCamera>& type);

    /// Which way the camera looks, and its angles in degrees; ahead while there is none.
    engine::Vector3 CameraForward() const;
    engine::Vector3 CameraEulerAngle() const;

    void OnCreate() override;
    void OnFrame() override;

private:
    /// The cabin camera in the cabin view, else that outside.
    static engine::Ref<engine::Transform> ReferenceCamera();

    void HandleInstanceInit();
    void FaceAtOnce();
    void HandleCameraPositionChanged(RelativeCameraPosition position, CameraType type);
    void RotateCamera(const engine::Transform& camera);

    float startRotationAngle = 20.0f; ///< degrees
    float rotationDampening = 5.0f;   ///< how quickly it turns, 1/s

    float lastAngle = 0.0f; ///< between both, degrees
    double lastTime = 0.0;  ///< on the wall clock, s
    bool isRotating = false;
};

} // namespace VorurazIvoz::Cameras
