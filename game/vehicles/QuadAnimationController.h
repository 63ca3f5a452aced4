#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/core/Component.h"

#include <cstdint>
#include <string>
#include <vector>

namespace carphysics
{
class Drivetrain;
}
namespace engine
{
class Animator;
}

/// Tells the state machines of a quad and of its rider how the player steers and accelerates.
class QuadAnimationController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<QuadAnimationController>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Animator> quadAnimator;
    engine::Ref<engine::Animator> driverAnimator;
    engine::Ref<carphysics::Drivetrain> drivetrain;
};

// --- What the states of such machines do besides showing their clips

/// Sets parameters back to 0 when the state begins.
class RestetParams final : public engine::StateBehaviour
{
public:
    enum class ParamTypes : std::int32_t
    {
        Bool = 0,
        Int = 1,
        Float = 2,
        Trigger = 3 ///< stays as it is
    };

    struct AnimatorParams
    {
        std::string paramName;
        ParamTypes paramType = ParamTypes::Bool;

        static void Describe(engine::TypeBuilder<AnimatorParams>& type);
    };

    static void Describe(engine::TypeBuilder<RestetParams>& type);

    void OnEnter(engine::Animator& animator, const engine::AnimatorStateInfo& state) override;

private:
    std::vector<AnimatorParams> paramsToReset;
};
void Describe(engine::TypeBuilder<RestetParams::ParamTypes>& type);

/// Keeps in a parameter how far the state had come when it ended.
class SetAnimTimeOnExit final : public engine::StateBehaviour
{
public:
    static void Describe(engine::TypeBuilder<SetAnimTimeOnExit>& type);

    void OnExit(engine::Animator& animator, const engine::AnimatorStateInfo& state) override;

private:
    std::string paramName = "animNormalizedTime";
};

/// Lets "Steer" and "Throttle" follow "steerInput" and "throttleInput" no faster than so.
class SmoothInput final : public engine::StateBehaviour
{
public:
    static void Describe(engine::TypeBuilder<SmoothInput>& type);

    void OnUpdate(engine::Animator& animator, const engine::AnimatorStateInfo& state) override;

private:
    bool useDeltaTime = true;
    float speed = 0.0f; ///< change per second, or per frame
};

/// Lets parameters run from 0 to 1 in a second.
class UpdateParam final : public engine::StateBehaviour
{
public:
    static void Describe(engine::TypeBuilder<UpdateParam>& type);

    void OnUpdate(engine::Animator& animator, const engine::AnimatorStateInfo& state) override;

private:
    std::vector<std::string> floatParamsToUpdate;
};

/// Plays the clip in which the front wheels turn forwards or backwards, as "steerInput" says, and
/// fires "Idle" when it has stood at its start for a while.
class FrontTurn final : public engine::StateBehaviour
{
public:
    static void Describe(engine::TypeBuilder<FrontTurn>& type);

    void OnUpdate(engine::Animator& animator, const engine::AnimatorStateInfo& state) override;
    void OnExit(engine::Animator& animator, const engine::AnimatorStateInfo& state) override;

private:
    bool inverse = false;
    float idleTime = 0.0f; ///< s
};
