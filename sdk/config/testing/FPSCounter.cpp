/*
 * Counts frames and turns them into rates at a steady interval of real time. OnFrame adds up
 * frames and time since the last sample, and the Measure routine has TakeSample turn them into a
 * rate and start the count again. The latest samples give the average and the "MIN FPS(t)" line,
 * while minFPS and maxFPS last until a reset. Initialize must run first, as it sets the instance
 * and starts the routine.
 */
#include "sdk/config/testing/FPSCounter.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

namespace
{

// At the default interval of 0.5 s, 40 samples span about 20 s.
constexpr std::size_t mostSamples = 40;

} // namespace

Ref<FPSCounter> FPSCounter::instance;

void FPSCounter::Describe(TypeBuilder<FPSCounter>& type)
{
    type.Base<Counter>();
}

FPSCounter::FPSCounter()
    : Counter({.positionKey = "PM_FPS_POS",
               .showKey = "PM_SHOW_FPS",
               .defaultPosition = DisplayPositionEnum::BottomRight,
               .linesCount = 5,
               .width = 0.21f})
{
}

void FPSCounter::ShowFPS()
{
    if (instance == nullptr)
    {
        SceneObject::Create("FPSCounter").AddComponent<FPSCounter>().Initialize();
    }
    instance->Show();
}

void FPSCounter::HideFPS()
{
    if (instance != nullptr)
    {
        instance->Hide();
    }
}

void FPSCounter::ResetMinimumFPS(float delay, int times)
{
    if (instance != nullptr)
    {
        instance->ResetMinFPS(delay, times);
    }
}

void FPSCounter::Initialize()
{
    instance = this;
    lastRealTime = Time::Real();
    StartRoutine(Measure());
    if (PluginManager::IsPluginManagerReady())
    {
        OnReady();
    }
    else
    {
        PluginManager::PluginManagerIsReadyEvent.Add(this, &FPSCounter::OnReady);
    }
}

// Runs from Initialize or, when the manager is not ready yet, from its event. The minimum is reset
// about 5, 10 and 15 s later.
void FPSCounter::OnReady()
{
    PluginManager::PluginManagerIsReadyEvent.Remove(this, &FPSCounter::OnReady);
    // The start of the SDK says nothing about the game.
    ResetMinFPS(5, 3);
    UpdateParameters();
}

void FPSCounter::UpdateParameters()
{
    // This is the number of seconds between samples, not a rate; text that is no positive number
    // keeps the old interval.
    const auto interval = ParseFloat(PluginManager::GetRemoteParameter("PM_FPS_FRQ"));
    if (interval && *interval > 0)
    {
        refreshFrequency = *interval;
    }
    Counter::UpdateParameters();
}

// --- Measuring

void FPSCounter::OnFrame()
{
    timePassed = Time::Real() - lastRealTime;
    ++frames;
    if (IsShown())
    {
        Counter::OnFrame();
        const auto lowest = std::ranges::min_element(samples, {}, &Sample::fps);
        displayString =
            "FPS: " + ToFixedText(currentFps, 2) + "\nMAX FPS: " + ToFixedText(maxFPS, 2) +
            "\nMIN FPS: " + ToFixedText(minFPS, 2) + "\nAVG FPS: <b>" + ToFixedText(averageFPS, 1) +
            "</b>\nMIN FPS(t): " + ToFixedText(lowest != samples.end() ? lowest->fps : 0.0f, 2);
    }
}

// For example, 30 frames in 0.5 s give 60. Right after a sample it is 0 until the next frame sets
// timePassed.
float FPSCounter::Fps() const
{
    return timePassed > 0 ? static_cast<float>(frames / timePassed) : 0;
}

Routine FPSCounter::Measure()
{
    while (true)
    {
        // Without a frame since the last sample there is no rate to take, and a 0 would spoil the
        // minimum.
        if (timePassed > 0 && frames > 0)
        {
            TakeSample();
        }
        co_await RealSeconds(refreshFrequency);
    }
}

void FPSCounter::TakeSample()
{
    // Must be read before frames and timePassed are cleared.
    currentFps = Fps();
    frames = 0;
    timePassed = 0;
    lastRealTime = Time::Real();

    samples.push_back({Time::FrameCount(), lastRealTime, currentFps});
    if (samples.size() > mostSamples)
    {
        samples.pop_front();
    }
    averageFPS = GetAverageFps();
    // Zero stands for no minimum yet.
    minFPS = minFPS == 0 ? currentFps : std::min(minFPS, currentFps);
    maxFPS = std::max(maxFPS, currentFps);
}

float FPSCounter::GetAverageFps() const
{
    // One sample tells nothing of a stretch of time: then the whole run counts.
    const Sample first = samples.size() > 1 ? samples.front() : Sample();
    const Sample last = samples.empty() ? Sample{Time::FrameCount(), Time::Real()} : samples.back();
    // Frames over time between the oldest and newest sample: frame 100 at 2 s and frame 400 at 7 s
    // give 300 / 5 = 60.
    const double time = last.time - first.time;
    return time > 0 ? static_cast<float>(static_cast<double>(last.frame - first.frame) / time)
                    : averageFPS;
}

void FPSCounter::Reset()
{
    samples.clear();
    averageFPS = GetAverageFps();
    minFPS = 0;
    maxFPS = 0;
}

void FPSCounter::ResetMinFPS(float delay, int times)
{
    if (delay > 0 && IsActiveAndEnabled())
    {
        StartRoutine(ResetMinFPSLater(delay, times));
        return;
    }
    // From the maximum, the next slower sample becomes the new minimum. Here times plays no part.
    minFPS = maxFPS;
}

Routine FPSCounter::ResetMinFPSLater(float delay, int times)
{
    for (int time = 0; time < times; ++time)
    {
        co_await Seconds(delay);
        minFPS = maxFPS;
    }
}
