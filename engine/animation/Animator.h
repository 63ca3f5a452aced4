#pragma once

#include "engine/animation/AnimatorController.h"
#include "engine/animation/PoseMixer.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/core/Component.h"

#include <array>
#include <memory>
#include <utility>
#include <vector>

namespace engine
{

/// Runs a state machine on its object and all below it. Game code steers it by parameters. When the
/// pose is done, components on the same object may place the limbs of a human figure in
/// OnPlaceLimbs.
class Animator final : public Component
{
public:
    static void Describe(TypeBuilder<Animator>& type);

    /// The number that stands for a name, such as "Base.Idle". Never store it.
    static int Hash(std::string_view name) { return AnimatorName(name).hash; }

    void SetBool(AnimatorName parameter, bool value);
    void SetInt(AnimatorName parameter, int value);
    void SetFloat(AnimatorName parameter, float value);

    /// Stays set until a change of state uses it up.
    void SetTrigger(AnimatorName parameter);
    void ResetTrigger(AnimatorName parameter) { SetBool(parameter, false); }

    /// 0 or false when there is no such parameter.
    bool GetBool(AnimatorName parameter);
    int GetInt(AnimatorName parameter);
    float GetFloat(AnimatorName parameter);

    AnimatorStateInfo CurrentState() const;

    /// Changes to a state at once.
    /// @param normalisedTime where in its clip to begin: 1 for one whole play
    void Play(AnimatorName state, float normalisedTime = 0.0f);

    /// Moves on by a time in seconds and poses the object, without waiting for its turn.
    void Advance(float seconds);

    /// Lets the state machine stand still until it is started again, or switched off and on.
    void StopPlayback() { isPlaying = false; }
    void StartPlayback() { isPlaying = true; }

    /// True once it has a state machine and is in one of its states.
    bool IsInitialised() const { return !showing.empty(); }

    /// For OnPlaceLimbs; what is set there holds for that frame.
    void SetLimbPosition(Limb limb, const Vector3& position, float weight);
    void SetLimbRotation(Limb limb, const Quaternion& rotation, float weight);
    void SetLookAt(const Vector3& point, float weight);
    void SetBoneRotation(Bone bone, const Quaternion& localRotation);

    /// The object of a bone, or null.
    Ref<engine::Transform> BoneTransform(Bone bone) const { return skeleton.Find(bone); }

    void SetController(Ref<AnimatorController> newController);

    void OnCreate() override { Start(); }
    void OnEnable() override { isPlaying = true; }
    void OnAnimate(float seconds) override;

    Ref<AnimatorController> controller; ///< as authored; at run time use SetController
    float speed = 1.0f;                 ///< negative plays backwards

    /// Off: the states go on, but nothing moves. For figures that nobody sees.
    bool posesSkeleton = true;

private:
    using State = AnimatorController::State;
    using Way = AnimatorController::Way;
    using Behaviours = std::vector<std::shared_ptr<StateBehaviour>>;

    /// A state that shows, and covers those before it by its weight.
    struct Showing
    {
        int state = 0; ///< its place in the controller's list
        float normalisedTime = 0.0f;
        float weight = 1.0f;
        float fadeSpeed = 0.0f; ///< gain of weight per second
    };

    struct LimbGoal
    {
        Vector3 position;
        Quaternion rotation;
        float positionWeight = 0.0f;
        float rotationWeight = 0.0f;
    };

    /// Makes ready, once, whoever asks first: other components may steer it before its own
    /// creation.
    void Start();

    float* FindValue(AnimatorName parameter);
    float ValueOf(int parameter) const { return values[static_cast<std::size_t>(parameter)]; }
    const State& StateOf(const Showing& shown) const
    {
        return controller->states[static_cast<std::size_t>(shown.state)];
    }
    AnimatorStateInfo InfoOf(const Showing& shown) const;

    /// Where a state begins when the state machine comes to it by itself.
    float StartOf(int state) const;
    void ChangeTo(int state, float normalisedTime, float fade);
    bool IsOpen(const Way& way, float normalisedTime) const;

    /// Takes the first open way out of the current state; false when all are closed.
    bool TakeOpenWay();

    /// The share of each of a state's clips.
    std::vector<float> MotionWeights(const State& state) const;
    float LengthOf(const State& state) const;
    void Pose();
    void PlaceLimbs();

    // The state machine as it runs.
    std::vector<float> values;          ///< of the parameters
    std::vector<Showing> showing;       ///< the current state last
    std::vector<Behaviours> behaviours; ///< by state
    bool isPlaying = true;
    PoseMixer mixer;

    // The figure's limbs in this frame.
    Skeleton skeleton;
    std::array<LimbGoal, static_cast<std::size_t>(Limb::Count)> limbGoals;
    Vector3 lookAt;
    float lookAtWeight = 0.0f;
    std::vector<std::pair<Bone, Quaternion>> boneRotations;
};

} // namespace engine
