/*
 * Passes the player's steering and throttle to two animators and holds the behaviours that react
 * inside their state machines. The controller writes "steerInput" and "throttleInput" each frame;
 * SmoothInput turns these into the slower "Steer" and "Throttle", and FrontTurn reads "steerInput"
 * directly. The parts share nothing but animator parameters, found by name, so a renamed parameter
 * has to be changed in the code and in the state machines alike.
 */
#include "game/vehicles/QuadAnimationController.h"

#include "engine/animation/Animator.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/PlayerInput.h"

void QuadAnimationController::Describe(engine::TypeBuilder<QuadAnimationController>& type)
{
    type.Field("quadAnimator", &QuadAnimationController::quadAnimator)
        .Field("driverAnimator", &QuadAnimationController::driverAnimator);
}

void QuadAnimationController::OnFirstFrame()
{
    // OnFrame reads the gear through this without a check, so a Drivetrain has to sit on the same
    // object.
    drivetrain = GetComponent<carphysics::Drivetrain>();
}

void QuadAnimationController::OnFrame()
{
    const PlayerInput& player = PlayerInput::Instance();
    const bool isReversing = drivetrain->gear == carphysics::Drivetrain::firstReverse;
    // In the first reverse gear the animations get full backward throttle, whatever the player's
    // pedal says; in other gears the pedal's value goes through.
    const float throttle = isReversing ? -1.0f : player.Throttle();
    for (const engine::Ref<engine::Animator>& animator : {quadAnimator, driverAnimator})
    {
        if (animator != nullptr)
        {
            animator->SetFloat("steerInput", player.Steer());
            animator->SetFloat("throttleInput", throttle);
        }
    }
}

void Describe(engine::TypeBuilder<RestetParams::ParamTypes>& type)
{
    type.Value("Bool", RestetParams::ParamTypes::Bool)
        .Value("Int", RestetParams::ParamTypes::Int)
        .Value("Float", RestetParams::ParamTypes::Float)
        .Value("Trigger", RestetParams::ParamTypes::Trigger);
}

void RestetParams::AnimatorParams::Describe(engine::TypeBuilder<AnimatorParams>& type)
{
    type.Field("paramName", &AnimatorParams::paramName)
        .Field("paramType", &AnimatorParams::paramType);
}

void RestetParams::Describe(engine::TypeBuilder<RestetParams>& type)
{
    type.Base<engine::StateBehaviour>().Field("paramsToReset", &RestetParams::paramsToReset);
}

void RestetParams::OnEnter(engine::Animator& animator, const engine::AnimatorStateInfo&)
{
    for (const AnimatorParams& parameter : paramsToReset)
    {
        switch (parameter.paramType)
        {
        case ParamTypes::Bool:
            animator.SetBool(parameter.paramName, false);
            break;
        case ParamTypes::Int:
            animator.SetInt(parameter.paramName, 0);
            break;
        case ParamTypes::Float:
            animator.SetFloat(parameter.paramName, 0.0f);
            break;
        case ParamTypes::Trigger:
            break;
        }
    }
}

void SetAnimTimeOnExit::Describe(engine::TypeBuilder<SetAnimTimeOnExit>& type)
{
    type.Base<engine::StateBehaviour>().Field("paramName", &SetAnimTimeOnExit::paramName);
}

void SetAnimTimeOnExit::OnExit(engine::Animator& animator, const engine::AnimatorStateInfo& state)
{
    // The time is stored as it stands, without clamping.
    animator.SetFloat(paramName, state.normalisedTime);
}

void SmoothInput::Describe(engine::TypeBuilder<SmoothInput>& type)
{
    type.Base<engine::StateBehaviour>()
        .Field("useDeltaTime", &SmoothInput::useDeltaTime)
        .Field("speed", &SmoothInput::speed);
}

void SmoothInput::OnUpdate(engine::Animator& animator, const engine::AnimatorStateInfo&)
{
    // With speed 2 and a frame of 0.02 s the step is 0.04, so going from 0 to 1 takes 25 updates.
    // Without useDeltaTime the step is the full 2 and the pace depends on the frame rate.
    const float step = useDeltaTime ? speed * engine::Time::Delta() : speed;
    const auto follow = [&](const char* parameter, const char* input) {
        animator.SetFloat(parameter, engine::MoveTowards(animator.GetFloat(parameter),
                                                         animator.GetFloat(input), step));
    };
    follow("Steer", "steerInput");
    follow("Throttle", "throttleInput");
}

void UpdateParam::Describe(engine::TypeBuilder<UpdateParam>& type)
{
    type.Base<engine::StateBehaviour>().Field("floatParamsToUpdate",
                                              &UpdateParam::floatParamsToUpdate);
}

void UpdateParam::OnUpdate(engine::Animator& animator, const engine::AnimatorStateInfo&)
{
    for (const std::string& parameter : floatParamsToUpdate)
    {
        // Counts on from whatever value the parameter has and stays at 1: 0.99 plus 0.02 gives 1.
        // To run again it must be set back first, as RestetParams does for a Float on entering a
        // state.
        animator.SetFloat(parameter,
                          engine::Clamp01(animator.GetFloat(parameter) + engine::Time::Delta()));
    }
}

void FrontTurn::Describe(engine::TypeBuilder<FrontTurn>& type)
{
    type.Base<engine::StateBehaviour>().Field("inverse", &FrontTurn::inverse);
}

void FrontTurn::OnUpdate(engine::Animator& animator, const engine::AnimatorStateInfo& state)
{
    constexpr float nearStart = 0.1f;
    constexpr float idleAfter = 0.5f; // s
    const float steer = animator.GetFloat("steerInput");
    // Despite its name this keeps the amount of steering: 0.4 stays 0.4, or becomes -0.4 with
    // inverse. With no steering it is -1, which runs the clip back to its start.
    const float sign = steer == 0.0f ? -1.0f : inverse ? -steer : steer;
    // Movement stops at the ends of the clip: at time 1 it can only go back, at 0 only forward.
    const bool canMove = sign > 0.0f ? state.normalisedTime < 1.0f : state.normalisedTime > 0.0f;
    animator.SetFloat("steerSign", canMove ? sign : 0.0f);
    if (canMove)
    {
        animator.SetBool("reverse", true);
        idleTime = 0.0f;
    }
    // Must come after the block above, which sets "reverse" and clears idleTime while the clip can
    // move. Within the first tenth "reverse" is taken back, and the idle time adds up over frames
    // only once the clip rests at its start.
    if (state.normalisedTime < nearStart)
    {
        animator.SetBool("reverse", false);
        idleTime += engine::Time::Delta();
    }
    // The time is not cleared here, so "Idle" is set again on each update until the clip can move.
    if (idleTime >= idleAfter)
    {
        animator.SetTrigger("Idle");
        animator.SetBool("reverse", false);
    }
}

void FrontTurn::OnExit(engine::Animator& animator, const engine::AnimatorStateInfo&)
{
    // The speed belongs to the whole animator and not to this state, so it goes back to 1 for
    // whichever state follows.
    animator.speed = 1.0f;
}
