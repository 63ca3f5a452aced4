/*
 * Steers the camera's far distance, and on request the detail bias, by a smoothed frame rate.
 * OnFrame reads FPSCounter, moves baseFPS towards it and acts only when baseFPS lies outside the
 * two thresholds. The start, restart and end of a game set notInitialized, which halts OnFrame;
 * SetInit clears it after a pause and makes the smoothing begin anew.
 */
#include "game/performance/ChangeCameraDistanceRealtime.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/QualitySettings.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "sdk/config/testing/FPSCounter.h"

#include <algorithm>

namespace
{

/// Goes towards a value times a factor, within its bounds and by no more than a step.
float Approach(float value, float factor, float least, float most, float step)
{
    // std::clamp needs its lower bound not to exceed the upper one. With a most of 200 and a least
    // of 300 both become 300.
    const float target = std::clamp(value * factor, least, std::max(least, most));
    return std::clamp(target, value - step, value + step);
}

} // namespace

void ChangeCameraDistanceRealtime::Describe(engine::TypeBuilder<ChangeCameraDistanceRealtime>& type)
{
    type.Field("MinFPSThreshold", &ChangeCameraDistanceRealtime::MinFPSThreshold)
        .Field("MaxFPSThreshold", &ChangeCameraDistanceRealtime::MaxFPSThreshold)
        .Field("MinDistance", &ChangeCameraDistanceRealtime::MinDistance)
        .Field("MaxDistance", &ChangeCameraDistanceRealtime::MaxDistance)
        .Field("SpeedFactor", &ChangeCameraDistanceRealtime::SpeedFactor)
        .Field("biasChangeEnabled", &ChangeCameraDistanceRealtime::biasChangeEnabled)
        .Field("MinLODBias", &ChangeCameraDistanceRealtime::MinLODBias)
        .Field("MaxLODBias", &ChangeCameraDistanceRealtime::MaxLODBias)
        .Field("BiasStep", &ChangeCameraDistanceRealtime::BiasStep);
}

void ChangeCameraDistanceRealtime::OnFirstFrame()
{
    camera = GetComponent<engine::Camera>();
    if (const engine::Ref<FPSCounter> counter = FPSCounter::Instance())
    {
        counter->Reset();
    }
    StartRoutine(SetInit());
    if (const auto level = VorurazIvoz::Gameplay::GameManager::Instance())
    {
        level->GameStarted.Add(this, &ChangeCameraDistanceRealtime::HandleGameStarted);
        level->GameRestart.Add(this, &ChangeCameraDistanceRealtime::HandleGameStarted);
        level->GameFinished.Add(this, &ChangeCameraDistanceRealtime::HandleGameFinished);
    }
}

void ChangeCameraDistanceRealtime::HandleGameStarted()
{
    notInitialized = true;
    StartRoutine(SetInit());
}

void ChangeCameraDistanceRealtime::HandleGameFinished()
{
    notInitialized = true;
}

engine::Routine ChangeCameraDistanceRealtime::SetInit()
{
    co_await engine::Seconds(0.5);
    // Zero marks that there is no rate yet; the next frame then takes the counter's value whole
    // instead of creeping up by 1.
    baseFPS = 0;
    notInitialized = false;
}

void ChangeCameraDistanceRealtime::OnFrame()
{
    const engine::Ref<FPSCounter> counter = FPSCounter::Instance();
    if (notInitialized || counter == nullptr || camera == nullptr)
    {
        return;
    }
    // A distance other than the one written here last was set by someone else. It is remembered as
    // the upper limit for when MaxDistance is 0.
    if (camera->farDistance != ownDistance)
    {
        givenDistance = camera->farDistance;
    }
    const float fps = counter->Fps();
    if (fps == 0.0f) // the counter has just begun anew
    {
        return;
    }
    // A single hitch counts for little: at 40, a reading of 25 gives 39.
    baseFPS = baseFPS == 0.0f ? fps : std::clamp(fps, baseFPS - 1.0f, baseFPS + 1.0f);
    const float threshold = std::clamp(baseFPS, MinFPSThreshold, MaxFPSThreshold);
    // Between the thresholds the clamp returns baseFPS unchanged, so the exact comparison holds
    // and the distance rests.
    if (baseFPS == threshold)
    {
        return;
    }
    // Below 1 when slow, above 1 when fast: 21 against 28 gives 0.75. A distance of 600 then aims
    // at 450, but a SpeedFactor of 5 lets it reach only 595 in this frame.
    const float factor = baseFPS / threshold;
    const float most = MaxDistance > 0.0f ? MaxDistance : givenDistance;
    ownDistance = Approach(camera->farDistance, factor, MinDistance, most, SpeedFactor);
    camera->farDistance = ownDistance;
    if (biasChangeEnabled)
    {
        // A reference, so the new bias goes straight into the current quality settings and not
        // just to this camera.
        float& bias = engine::QualitySettings::Current().detailBias;
        bias = Approach(bias, factor, MinLODBias, MaxLODBias, BiasStep);
    }
}
