#pragma once

#include "game/cameras/CarCameras.h"

/// The camera outside of an aeroplane: follows its pitch and heading, and keeps its horizon level.
/// It turns with the physics steps, as the aeroplane does, and is shown between the last two.
class FlightCamera final : public VorurazIvoz::Cameras::CarCameras
{
public:
    static void Describe(engine::TypeBuilder<FlightCamera>& type);

    void SetInPlaceImmediately() override;

    void OnCreate() override {}
    void OnFirstFrame() override;
    void OnDestroy() override;
    void OnPhysicsStep() override;
    void OnLateFrame() override;

private:
    /// How the camera stands to the aeroplane.
    struct View
    {
        engine::Vector3 offset; ///< from the target, m
        engine::Quaternion rotation;
    };

    engine::Quaternion TargetRotation() const;
    bool IsLow() const;
    View Look() const;
    void Show(const View& view);

    engine::Ref<engine::Camera> cockpit; ///< the pilot's view
    float changePitchHeight = 5.0f;      ///< below this altitude it stands higher, m
    float offsetYonLand = 5.0f;          ///< by so much, m
    float moveCameraUpDown = 0.3f;       ///< and above it by so much, m
    float zRotBackCam = 0.0f;            ///< its roll, degrees
    engine::Vector3 offsetCamera;        ///< from the target, m
    engine::Quaternion rotation_flight;
    engine::Ref<CarCameras> usual; ///< whose place it has taken
    engine::Ref<engine::Camera> usualCabin;
    View lastView; ///< a step before
};
