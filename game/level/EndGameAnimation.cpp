/*
 * Runs the closing sequence of a level on real time, so that the slow motion it causes doesn't
 * stretch its own length. Play starts the ReduceTimeScale routine, makes the object touchable and
 * sets animate; from then on OnFrame moves the camera until the time limit, a key or a touch leads
 * to EndAnimation. That goes through Stop, which lets go of the time scale, and then raises
 * AnimationFinished. Without OnFirstFrame before it, Play has no camera to move and no touch to
 * listen for.
 */
#include "game/level/EndGameAnimation.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/level/GameManager.h"
#include "game/ui/touch/ObserverCollider.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;
using VorurazIvoz::Cameras::RelativeCameraPosition;
using VorurazIvoz::Gameplay::GameManager;

void EndGameAnimation::Describe(engine::TypeBuilder<EndGameAnimation>& type)
{
    type.Field("animationPitchChange", &EndGameAnimation::animationPitchChange)
        .Field("animationYawChange", &EndGameAnimation::animationYawChange)
        .Field("animationDistanceChange", &EndGameAnimation::animationDistanceChange)
        .Field("finishAnimationTimeLimit", &EndGameAnimation::finishAnimationTimeLimit)
        .Field("animationRequiredTimeScale", &EndGameAnimation::animationRequiredTimeScale)
        .Field("animationTimeScaleReductionTimeMultiplier",
               &EndGameAnimation::animationTimeScaleReductionTimeMultiplier)
        .Method("ReduceTimeScale", &EndGameAnimation::ReduceTimeScale);
}

void EndGameAnimation::OnFirstFrame()
{
    carCamera = CameraSettingsManager::Instance().CarCamera();
    if (const engine::Ref<ObserverCollider> touchable = GetComponent<ObserverCollider>())
    {
        touchable->TouchUp.Add(this, &EndGameAnimation::HandleTouchUp);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &EndGameAnimation::HandleLevelLoaded);
    }
}

void EndGameAnimation::HandleLevelLoaded()
{
    SetTouchable(false);
}

void EndGameAnimation::SetTouchable(bool touchable)
{
    if (const engine::Ref<engine::Collider> collider = GetComponent<engine::Collider>())
    {
        collider->SetEnabled(touchable);
    }
}

void EndGameAnimation::Play()
{
    wasAnyKeyDown = false;
    // The time limit and the first camera step both count from here; an older lastTime would make
    // that step a jump.
    lastTime = finishAnimationStartTime = engine::Time::Real();
    StartRoutine("ReduceTimeScale");
    CameraSettingsManager::Instance().ChangeCameraType(CameraType::Outside);
    SetTouchable(true);
    animate = true;
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (carCamera != nullptr && level != nullptr && level->Vehicle() != nullptr)
    {
        carCamera->target = &level->Vehicle()->SensorAt(RelativeCameraPosition::Center);
    }
    AnimationStarted();
}

engine::Routine EndGameAnimation::ReduceTimeScale()
{
    // With the defaults this is 1.5 * 0.2 = 0.3 s. Halfway, at 0.15 s, way is 0.5 and the time
    // scale 0.6.
    const double duration = finishAnimationTimeLimit * animationTimeScaleReductionTimeMultiplier;
    if (duration <= 0.0)
    {
        co_return;
    }
    const double start = engine::Time::Real();
    while (engine::Time::Real() - start < duration)
    {
        const float way = static_cast<float>((engine::Time::Real() - start) / duration);
        slowMotion.Slow(engine::Lerp(1.0f, animationRequiredTimeScale, way));
        co_await engine::NextFrame();
    }
    // The loop ends without having reached a way of 1, so the exact target is set here.
    slowMotion.Slow(animationRequiredTimeScale);
}

void EndGameAnimation::OnFrame()
{
    if (!animate || isPaused)
    {
        return;
    }
    const double now = engine::Time::Real();
    const float seconds = static_cast<float>(now - lastTime);
    lastTime = now;
    if (carCamera != nullptr)
    {
        carCamera->distance += animationDistanceChange * seconds;
        carCamera->yawAngle += animationYawChange * seconds;
        carCamera->pitchAngle += animationPitchChange * seconds;
    }
    // wasAnyKeyDown still holds the previous frame's answer, so a key ends the animation one frame
    // after it was pressed.
    if (wasAnyKeyDown || now - finishAnimationStartTime > finishAnimationTimeLimit)
    {
        wasAnyKeyDown = false;
        EndAnimation();
        return;
    }
    wasAnyKeyDown = engine::Input::WasAnythingPressed();
}

void EndGameAnimation::HandleTouchUp(ObserverTouch&)
{
    if (animate)
    {
        EndAnimation();
    }
}

void EndGameAnimation::EndAnimation()
{
    // Listeners hear AnimationCanceled from Stop first, then AnimationFinished; when nothing plays
    // they hear only the latter.
    Stop();
    SetTouchable(false);
    AnimationFinished();
}

void EndGameAnimation::Stop()
{
    if (animate)
    {
        // The routine has to stop before the release, or its next step would slow time down again.
        StopRoutine("ReduceTimeScale");
        slowMotion.Release();
        animate = false;
        AnimationCanceled();
    }
    lastTime = engine::Time::Real();
}
