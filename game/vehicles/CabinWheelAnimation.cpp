/*
 * Drives an Animator with the states Idle, Left and Right from the car's steering, while the cabin
 * camera is on. Each frame reads the current state, sets the Left and Right flags that ask for a
 * state, then smooths a playback speed: positive while the player turns further, negative to run
 * the clip back. The change from one side to the other waits until the running clip is back at its
 * start.
 */
#include "game/vehicles/CabinWheelAnimation.h"

#include "engine/animation/Animator.h"
#include "engine/carphysics/CarController.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/cameras/CameraSettingsManager.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;

void CabinWheelAnimation::Describe(engine::TypeBuilder<CabinWheelAnimation>& type)
{
    type.Field("inverse", &CabinWheelAnimation::inverse)
        .Field("smooth", &CabinWheelAnimation::smooth)
        .Field("backSmooth", &CabinWheelAnimation::backSmooth)
        .Field("backSpeed", &CabinWheelAnimation::backSpeed)
        .Field("forwardSpeed", &CabinWheelAnimation::forwardSpeed);
}

void CabinWheelAnimation::OnCreate()
{
    carController = GetComponentInParent<carphysics::CarController>();
    controller = GetComponent<engine::Animator>();
}

void CabinWheelAnimation::OnFrame()
{
    if (carController == nullptr ||
        CameraSettingsManager::Instance().CurrentCamType() != CameraType::Cabin)
    {
        return;
    }
    static const int idleState = engine::Animator::Hash("Base.Idle");
    static const int rightState = engine::Animator::Hash("Base.Right");
    static const int leftState = engine::Animator::Hash("Base.Left");
    const float steering = carController->steering * (inverse ? 1.0f : -1.0f);
    const engine::AnimatorStateInfo state = controller->CurrentState();
    const bool isIdle = state.Is(idleState);
    const bool isLeft = state.Is(leftState);
    const bool isRight = state.Is(rightState);
    const bool hasBegun = state.normalisedTime > 0.0f;

    // With the wheel turned right and steering now to the left, Left stays false until the Right
    // clip is back at time 0; meanwhile Right holds its state.
    controller->SetBool("Left", steering < 0.0f ? isIdle || isLeft || (isRight && !hasBegun)
                                                : isLeft && hasBegun);
    controller->SetBool("Right", steering > 0.0f ? isIdle || isRight || (isLeft && !hasBegun)
                                                 : isRight && hasBegun);

    const bool turnsFurther = (steering < 0.0f && isLeft) || (steering > 0.0f && isRight);
    if (turnsFurther)
    {
        // The clip was running back: it starts again at a fifth of forwardSpeed, 0.08 for 0.4,
        // instead of smoothing up through negative speeds.
        if (speed < 0.0f)
        {
            speed = forwardSpeed / 5.0f;
            speedVelo = 0.0f;
        }
        speed = engine::SmoothDamp(speed, forwardSpeed, speedVelo, smooth, engine::Time::Delta());
    }
    else if (isLeft || isRight)
    {
        // Time runs on past 1 while the steering is held. Without going back to the end, the clip
        // would first have to run off that surplus before the wheel moved.
        if (state.normalisedTime > 1.0f)
        {
            controller->Play(isLeft ? "Base.Left" : "Base.Right", 1.0f);
        }
        if (speed > 0.0f)
        {
            speed = 0.0f;
            speedVelo = 0.0f;
        }
        speed = engine::SmoothDamp(speed, backSpeed, speedVelo, backSmooth, engine::Time::Delta());
    }
    else
    {
        speed = 0.0f;
        speedVelo = 0.0f;
    }
    controller->SetFloat("Speed", speed);
}
