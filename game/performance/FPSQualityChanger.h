#pragma once

#include "engine/core/Component.h"

#include <string>

/// Finds out at the first start how much the device can take: by its memory, then by the frame rate
/// in the menu and in the first level. Its object must survive the change of scenes.
class FPSQualityChanger final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FPSQualityChanger>&) {}

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    /// Frames per second: since the last sample, and of all samples.
    float Fps() const { return frames > 0 ? accum / static_cast<float>(frames) : 0.0f; }
    float AverageFPS() const { return averageFPS; }
    float MinFPS() const { return minFPS; }
    float MaxFPS() const { return maxFPS; }

    void ResetCount();

private:
    void Initialize();
    void HandleLoadSceneStarted(const std::string& sceneName);
    void HandleLoadSceneFinished(const std::string& sceneName);
    void HandleGameStarted();

    engine::Routine StartMemuTest();
    engine::Routine StartGameTest();
    void Begin(engine::Routine test);

    /// Takes samples for as long as it is measured.
    engine::Routine FPS();
    void TakeSample();

    /// Ends a measurement, and chooses a lower class where the frame rate is below these.
    void Judge(float minForMedium, float minForFast);

    engine::RoutineHandle test;
    engine::RoutineHandle sampling;
    bool mesureFPS = true;
    float accum = 0.0f; ///< sum of the frame rates of the frames since the last sample
    int frames = 0;
    int secondsCounter = 0; ///< number of samples
    float averageFPS = 0.0f;
    float minFPS = 0.0f;
    float maxFPS = 0.0f;
};
