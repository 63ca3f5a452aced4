#pragma once

#include "sdk/config/testing/Counter.h"
#include "sdk/core/Mechanisms.h"

#include <cstdint>
#include <deque>

/// Measures the frames per second, whether it is shown or not: the SDK starts its providers only
/// while the game runs smoothly.
class FPSCounter final : public Counter, public IFrameRateCounter
{
public:
    static void Describe(engine::TypeBuilder<FPSCounter>& type);

    FPSCounter();

    static engine::Ref<FPSCounter> Instance() { return instance; }

    /// These do nothing without a counter, except that showing makes one.
    static bool IsFpsShown() { return instance != nullptr && instance->IsShown(); }
    static void ShowFPS();
    static void HideFPS();
    static void ResetMinimumFPS(float delay, int times);

    /// Starts to measure.
    void Initialize() override;

    float Fps() const override; ///< since the last sample
    float AverageFPS() const override { return averageFPS; }
    float MinFPS() const override { return minFPS; }
    float MaxFPS() const { return maxFPS; }

    void Reset() override;

    /// Forgets the lowest rate so far: now, or so many times after so many seconds each.
    void ResetMinFPS(float delay, int times);

    void OnFrame() override;

protected:
    void UpdateParameters() override;

private:
    struct Sample
    {
        std::int64_t frame = 0; ///< number of the frame
        double time = 0;        ///< s since the start of the program
        float fps = 0;
    };

    engine::Routine Measure();
    engine::Routine ResetMinFPSLater(float delay, int times);
    void TakeSample();
    float GetAverageFps() const;
    void OnReady();

    static engine::Ref<FPSCounter> instance;

    float refreshFrequency = 0.5f; ///< s between samples
    int frames = 0;                ///< since the last sample
    double lastRealTime = 0;       ///< of the last sample, s
    double timePassed = 0;         ///< since then, s
    std::deque<Sample> samples;    ///< the latest ones

    float currentFps = 0;
    float maxFPS = 0;
    float minFPS = 0;
    float averageFPS = 0;
};
