#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/scene/TimeHold.h"

namespace VorurazIvoz::Cameras
{
class CarCameras;
}
class ObserverTouch;

/// The end of a level: slow motion, and a camera that circles the vehicle. A touch or key ends it
/// early.
class EndGameAnimation final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<EndGameAnimation>& type);

    void Play();

    /// Breaks it off.
    void Stop();
    void EndAnimation();

    bool IsPlaying() const { return animate; }
    bool IsPaused() const { return isPaused; }
    void Pause(bool pause) { isPaused = pause; }

    engine::Event<> AnimationStarted;
    engine::Event<> AnimationFinished;
    engine::Event<> AnimationCanceled; ///< before AnimationFinished as well

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HandleTouchUp(ObserverTouch& touch);
    void HandleLevelLoaded();
    void SetTouchable(bool touchable);
    engine::Routine ReduceTimeScale();

    engine::Ref<VorurazIvoz::Cameras::CarCameras> carCamera;
    float animationPitchChange = 6.0f;     ///< degrees per second on the wall clock, like all below
    float animationYawChange = 15.0f;      ///< degrees per second
    float animationDistanceChange = 6.0f;  ///< m/s
    float finishAnimationTimeLimit = 1.5f; ///< s
    float animationRequiredTimeScale = 0.2f; ///< of the slow motion
    float animationTimeScaleReductionTimeMultiplier =
        0.2f; ///< share of the time that slowing down takes

    double finishAnimationStartTime = 0.0;
    double lastTime = 0.0;
    engine::TimeHold slowMotion{"end of the level"};
    bool animate = false;
    bool wasAnyKeyDown = false; ///< in the last frame
    bool isPaused = false;
};
