#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Camera;
}
namespace VorurazIvoz::VehicleSettings
{
struct CarCameraSettings;
}

namespace VorurazIvoz::Cameras
{

/// The camera in the cabin, with the mirrors. It rides in the vehicle while there is one.
class CabinCamera final : public engine::Component
{
public:
    struct MirrorCameras
    {
        engine::Ref<engine::Camera> leftMirror;
        engine::Ref<engine::Camera> rightMirror;
        engine::Ref<engine::Camera> middleMirror;

        static void Describe(engine::TypeBuilder<MirrorCameras>& type);
    };

    static void Describe(engine::TypeBuilder<CabinCamera>& type);

    void PlaceCabinCamera(const VehicleSettings::CarCameraSettings& settings);

    void OnCreate() override;
    void OnFrame() override;

    float angleX = 0.0f;     ///< pitch that it turns to, degrees
    float angleY = 0.0f;     ///< yaw that it turns to, degrees
    float angleSpeed = 3.0f; ///< how quickly

private:
    void HandleCarLoaded();
    void HandleGameFinished();

    engine::Ref<engine::Transform> cabCam; ///< the camera itself, below this object
    MirrorCameras mirrorCameras;
    engine::Ref<engine::Transform> leaningChassis; ///< of a motorbike
};

} // namespace VorurazIvoz::Cameras
