#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Camera;
}

/// Lets the camera on its object see less far while the frame rate is low, and farther again while
/// it is high. Small things may come and go with it.
class ChangeCameraDistanceRealtime final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ChangeCameraDistanceRealtime>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

    float MinFPSThreshold = 28.0f; ///< frames per second
    float MaxFPSThreshold = 50.0f;
    float MinDistance = 300.0f; ///< m
    float MaxDistance = 900.0f; ///< m; 0: what the device's class, or the level, gives the camera
    float SpeedFactor = 5.0f;   ///< most change of the distance in a frame, m

    bool biasChangeEnabled = false; ///< changes QualitySettings' detail bias as well
    float MinLODBias = 0.4f;
    float MaxLODBias = 1.0f;
    float BiasStep = 0.01f; ///< most change in a frame

private:
    void HandleGameStarted();
    void HandleGameFinished();

    /// Lets the frame rate settle first.
    engine::Routine SetInit();

    engine::Ref<engine::Camera> camera;
    float givenDistance = 0.0f; ///< what others set last, m
    float ownDistance = 0.0f;   ///< what it has set itself since, m
    float baseFPS = 0.0f;       ///< the frame rate, which changes by 1 in a frame at most
    bool notInitialized = true;
};
