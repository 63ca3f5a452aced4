#pragma once

#include "engine/core/Quaternion.h"
#include "game/level/LevelElement.h"

#include <optional>

namespace engine
{
class Camera;
}

/// Binoculars on a tripod: in some levels the player does not drive, but looks for something. Their
/// camera then takes the place of the cabin's.
class Binoculars final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Binoculars>& type);

    /// Turn towards a new view, kept within the limits; degrees down and to the right.
    void Turn(float down, float right);

    /// Stays with what it shows now.
    void StopRotation();

    /// The vehicle's own cabin camera serves again.
    void ReturnToDefaultCabinCamera();

    void ResetObjectState() override;

    void OnFirstFrame() override;
    void OnLateFrame() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void InitSettings();
    void HandleLevelLoaded();
    void SaveAndChangeCabinCamera();

    float maxXAngle = 15.0f; ///< up and down from the first view, degrees
    float maxYAngle = 90.0f; ///< to the left and right
    float rotationDampening = 1.0f;

    float rotX = 0.0f; ///< wanted pitch from the first view, degrees
    float rotY = 0.0f; ///< wanted yaw
    engine::Quaternion origRot;
    std::optional<engine::Quaternion> rotationDestination; ///< none until somebody turns it
    engine::Ref<engine::Camera> binocularsCamera;
    engine::Ref<engine::Camera> cabinCamera; ///< the vehicle's own, while it is replaced
};
