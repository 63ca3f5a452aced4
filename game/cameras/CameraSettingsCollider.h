#pragma once

#include "game/cameras/RelativeCameraPosition.h"
#include "game/level/NestedLevelElement.h"

namespace VorurazIvoz::Cameras
{

/// A zone around a narrow place, as a garage or a tunnel: while the vehicle or the camera is
/// inside, the outside camera keeps low and near. Then it gets back what it had.
class CameraSettingsCollider final : public NestedLevelElement
{
public:
    static void Describe(engine::TypeBuilder<CameraSettingsCollider>& type);

    void OnCreate() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    /// What the zone changes of the outside camera.
    struct Limits
    {
        float pitchAngle = 0.0f; ///< degrees
        float pitchAngleMin = 0.0f;
        float pitchAngleMax = 0.0f;
        float distance = 0.0f; ///< m
        float distanceMin = 0.0f;
        float distanceMax = 0.0f;
    };

    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

    void HandleInstanceInit();
    void HandleGameFinished();
    void HandleLevelLoaded() { carCounter = 0; }

    engine::Routine WaitEntrance();
    engine::Routine WaitExit();
    void SaveSettings();
    void RestoreToSavedSettings();
    bool IsEmpty() const { return carCounter == 0 && currentCameraTrigger == nullptr; }

    float heightMax = 0.0f;     ///< levels carry it along
    float pitchAngleMin = 0.0f; ///< degrees
    float pitchAngleMax = 0.0f; ///< degrees
    float distanceMax = 0.0f;   ///< m

    int vehicleLayer = -1;
    int cameraLayer = -1;
    int carCounter = 0; ///< colliders of the vehicle inside
    engine::Ref<engine::Collider> currentCameraTrigger;
    bool isSaved = false; ///< the zone's limits hold, and those below wait to come back
    Limits saved;
    RelativeCameraPosition cameraEntrancePosition = RelativeCameraPosition::Center;
};

} // namespace VorurazIvoz::Cameras
