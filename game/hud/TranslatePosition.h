#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/cameras/CameraSettingsManager.h"

namespace engine
{
class Camera;
}

/// Keeps an element of the interface over a thing in the world. Others may add it to an object and
/// set its fields.
class TranslatePosition final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TranslatePosition>& type);

    /// Where the element belongs now. A pointer is turned as well, towards a target off the screen.
    engine::Vector3 CalculatePosition();

    /// Looks at the target with the camera that shows the level.
    void SetWorldCamera(VorurazIvoz::Cameras::CameraType cameraType);

    /// The element shrinks with the distance.
    void SetScale();

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    engine::Ref<engine::Camera> guiCam; ///< the interface's own unless it is set
    engine::Ref<engine::Camera> worldCam;
    engine::Ref<engine::Transform> worldTarget;
    engine::Vector3 targetOffsetOutsideCam; ///< added to the target's place, m
    engine::Vector3 targetOffsetCabCam;
    float guiCamDepthOffset = 0.5f; ///< how far before the interface's camera, m
    bool clampToScreen = false;
    float highest = 1000.0f; ///< where it stops on its way up, as a share of the screen's height
    bool isPointer = false;
    bool scaleWithDistance = false;
    float leastDistance = 0.0f; ///< nearer than this the element grows no more, m

private:
    using RelativeCameraPosition = VorurazIvoz::Cameras::RelativeCameraPosition;

    void HandleCameraPositionChanged(RelativeCameraPosition position,
                                     VorurazIvoz::Cameras::CameraType type);

    /// Turns the pointer outwards where it touches the screen's edge.
    void Point(const engine::Vector3& pixel);

    engine::Vector3 targetOffset;
};
