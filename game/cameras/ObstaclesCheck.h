#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/scene/Layers.h"

#include <vector>

namespace engine
{
class Material;
class Shader;
} // namespace engine

namespace VorurazIvoz::Cameras
{

class CarCameras;

/// Makes the vehicle and its trailers see-through while the camera is too close to them.
class ObjectTransparencyController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ObjectTransparencyController>& type);

    /// Takes all materials of these objects and what is below them.
    void Init(const std::vector<engine::SceneObject*>& objects);

    void SetTransparency(bool state);

    void OnCreate() override;
    void OnDestroy() override { SetTransparency(false); }

private:
    /// A material as it is when nobody looks through it.
    struct Look
    {
        engine::Ref<engine::Material> material;
        engine::Ref<engine::Shader> shader;
        engine::Colour colour;
    };

    void HandleGameRestart();

    std::vector<Look> looks;
    bool currentTransparencyState = false;
};

/// Keeps the outside camera in front of walls: looks from its target to some points around it every
/// frame, and takes over its distance while something is in the way. Sits on the camera's object.
class ObstaclesCheck final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ObstaclesCheck>& type);

    /// How near the camera has to be, m.
    float GetLimitedDistance() const;

    void OnCreate() override;
    void OnFrame() override;

private:
    void HandlePerformanceInitialized();
    void HandleVehicleLoaded();
    void HandleDistanceChanged(bool allowIncrease);

    /// Finds how far one can see; true when that is not as far as the player wants.
    bool MeasureFreeDistance();
    void StartForcing();
    void ForceDistance();
    void StopForcing();
    void SetTransparency(bool state);

    // Settings
    engine::LayerMask collisionLayerMask;                          ///< what is in the way
    std::vector<engine::Ref<engine::SceneObject>> cameraColliders; ///< points around the camera
    engine::Ref<CarCameras> carCamera; ///< the one on the same object where none is set
    bool disableRenderers = true;      ///< rather look through the vehicle than come too close
    float bufferExtraOffset = 0.1f;    ///< kept to what is in the way, m
    float maxLerpDistance = 0.0f;      ///< by which the camera comes closer still, m
    float maxLerpDistanceRatio = 0.3f;
    float distanceDampeningSpeed = 10.0f; ///< the camera's, while its distance is taken over

    // State
    engine::Ref<ObjectTransparencyController> transparencyController; ///< none on slow devices
    bool isForcingDistance = false;
    float bufferDistance = 0.0f;      ///< free in this frame, m
    float preferedDistance = 0.0f;    ///< that the player wants, m
    float preferedMaxDistance = 0.0f; ///< the camera's own limits
    float preferedMinDistance = 0.0f;
    float preferedDistanceDampeningSpeed = 0.0f;
};

} // namespace VorurazIvoz::Cameras
