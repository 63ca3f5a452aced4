/*
 * Plays a controller's states on one object: moves their time and weights on, follows the ways
 * between them and mixes their clips into a pose that other components may then adjust. Start
 * takes over the parameters' start values and enters state 0; the setters write into these values,
 * and conditions, blends and speeds read them. Advance moves the time, tries the ways, poses, and
 * calls clip events last. During a fade showing holds several states, oldest first, and the last
 * one counts as current.
 */
#include "engine/animation/Animator.h"

#include "engine/core/Log.h"
#include "engine/core/Maths.h"
#include "engine/core/Numbers.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/ValueReader.h"

#include <algorithm>

namespace engine
{

namespace
{

// Flags and triggers are kept as 0 or 1 in the same floats as numbers. Equal and NotEqual compare
// exactly, which suits whole numbers; a computed fraction may miss by a rounding error.
bool Holds(const AnimatorController::Condition& condition, float value)
{
    using Test = AnimatorController::Condition::Test;
    switch (condition.test)
    {
    case Test::IsSet:
        return value != 0.0f;
    case Test::IsNotSet:
        return value == 0.0f;
    case Test::Equal:
        return value == condition.value;
    case Test::NotEqual:
        return value != condition.value;
    case Test::Above:
        return value > condition.value;
    case Test::Below:
        return value < condition.value;
    }
    return false;
}

} // namespace

void Animator::Describe(TypeBuilder<Animator>& type)
{
    type.Field("controller", &Animator::controller).Field("speed", &Animator::speed);
}

// Returns at once when showing has an entry, so the setters and Play can call it freely. Without a
// controller it changes nothing and can be called again later.
void Animator::Start()
{
    if (controller == nullptr || IsInitialised())
    {
        return;
    }
    for (const AnimatorController::Parameter& parameter : controller->parameters)
    {
        values.push_back(parameter.start);
    }
    behaviours.resize(controller->states.size());
    for (std::size_t index = 0; index < behaviours.size(); ++index)
    {
        const JsonValue& described = controller->states[index].behaviours;
        if (!described.IsNull())
        {
            ValueReader().Read(described, TypeOf<Behaviours>(), &behaviours[index]);
        }
    }
    skeleton = Skeleton(Object());
    // Comes last because it calls OnEnter, where behaviours may already use the parameters.
    ChangeTo(0, StartOf(0), 0.0f);
}

// Emptying showing is what lets Start run again. The old state's behaviours therefore get no
// OnExit. With null the animator stays uninitialised.
void Animator::SetController(Ref<AnimatorController> newController)
{
    controller = newController;
    values.clear();
    showing.clear();
    behaviours.clear();
    Start();
}

// Calls Start first, or a value set before OnCreate would be followed by a second set of start
// values. The pointer leads into values, so it must not be kept beyond SetController, which
// refills them.
float* Animator::FindValue(AnimatorName parameter)
{
    Start();
    if (controller == nullptr)
    {
        return nullptr;
    }
    const int index = controller->FindParameter(parameter);
    if (index == AnimatorController::none)
    {
        LogWarningOnce("the state machine \"" + controller->Name() + "\" has no parameter \"" +
                       std::string(parameter.text) + "\"");
        return nullptr;
    }
    return &values[static_cast<std::size_t>(index)];
}

void Animator::SetFloat(AnimatorName parameter, float value)
{
    if (float* const place = FindValue(parameter))
    {
        *place = value;
    }
}

void Animator::SetBool(AnimatorName parameter, bool value)
{
    SetFloat(parameter, value ? 1.0f : 0.0f);
}

// A float holds whole numbers exactly up to 16777216; larger ones may be rounded.
void Animator::SetInt(AnimatorName parameter, int value)
{
    SetFloat(parameter, static_cast<float>(value));
}

void Animator::SetTrigger(AnimatorName parameter)
{
    SetFloat(parameter, 1.0f);
}

float Animator::GetFloat(AnimatorName parameter)
{
    const float* const place = FindValue(parameter);
    return place != nullptr ? *place : 0.0f;
}

bool Animator::GetBool(AnimatorName parameter)
{
    return GetFloat(parameter) != 0.0f;
}

int Animator::GetInt(AnimatorName parameter)
{
    return TruncateToInt(GetFloat(parameter));
}

// The time is not wrapped: 2.5 is halfway through the third play. The length follows the present
// blend, so it can change with the blend parameter.
AnimatorStateInfo Animator::InfoOf(const Showing& shown) const
{
    const State& state = StateOf(shown);
    return {state.pathHash, state.nameHash, shown.normalisedTime, LengthOf(state)};
}

AnimatorStateInfo Animator::CurrentState() const
{
    return IsInitialised() ? InfoOf(showing.back()) : AnimatorStateInfo();
}

void Animator::Play(AnimatorName name, float normalisedTime)
{
    Start();
    if (!IsInitialised())
    {
        return;
    }
    const int state = controller->FindState(name);
    if (state == AnimatorController::none)
    {
        LogWarningOnce("the state machine \"" + controller->Name() + "\" has no state \"" +
                       std::string(name.text) + "\"");
        return;
    }
    // Already there: begins again at the given time and drops a running fade, without OnExit or
    // OnEnter.
    if (state == showing.back().state)
    {
        showing = {{state, normalisedTime}};
        return;
    }
    ChangeTo(state, normalisedTime, 0.0f);
}

float Animator::StartOf(int state) const
{
    const int startBy = controller->states[static_cast<std::size_t>(state)].startBy;
    return startBy != AnimatorController::none ? ValueOf(startBy) : 0.0f;
}

// OnExit runs while the old state is still the last in showing, OnEnter once the new one is, so
// CurrentState fits in both.
void Animator::ChangeTo(int state, float normalisedTime, float fade)
{
    // Copies: a behaviour may change the state again.
    if (IsInitialised())
    {
        const AnimatorStateInfo left = CurrentState();
        const Behaviours leaving = behaviours[static_cast<std::size_t>(showing.back().state)];
        for (const std::shared_ptr<StateBehaviour>& behaviour : leaving)
        {
            behaviour->OnExit(*this, left);
        }
    }
    // Without a fade the new state stands alone at full weight. With a fade of 0.5 s it joins the
    // older ones at weight 0 and gains 2 per second.
    if (fade <= 0.0f)
    {
        showing.clear();
    }
    showing.push_back(
        {state, normalisedTime, fade > 0.0f ? 0.0f : 1.0f, fade > 0.0f ? 1.0f / fade : 0.0f});

    const AnimatorStateInfo entered = CurrentState();
    const Behaviours entering = behaviours[static_cast<std::size_t>(state)];
    for (const std::shared_ptr<StateBehaviour>& behaviour : entering)
    {
        behaviour->OnEnter(*this, entered);
    }
}

// An empty list of conditions holds, so a way with just "after" opens by time alone. The time
// counts on through the loops of a clip, so an "after" of 2 waits for two plays from 0.
bool Animator::IsOpen(const Way& way, float normalisedTime) const
{
    if (way.waitsForClip && normalisedTime < way.after)
    {
        return false;
    }
    return std::all_of(way.conditions.begin(), way.conditions.end(),
                       [this](const AnimatorController::Condition& condition) {
                           return Holds(condition, ValueOf(condition.parameter));
                       });
}

bool Animator::TakeOpenWay()
{
    const Showing& now = showing.back();
    // In both lists the first open way wins. Ways from any state must not lead back into the
    // current one, or they would restart it in each step while their conditions hold. A state's
    // own way may do so.
    const auto findOpen = [&](const std::vector<Way>& ways, bool mayStay) -> const Way* {
        const auto found = std::find_if(ways.begin(), ways.end(), [&](const Way& way) {
            return (mayStay || way.state != now.state) && IsOpen(way, now.normalisedTime);
        });
        return found != ways.end() ? &*found : nullptr;
    };
    const Way* way = findOpen(controller->waysFromAny, false);
    if (way == nullptr)
    {
        way = findOpen(StateOf(now).ways, true);
    }
    if (way == nullptr)
    {
        return false;
    }
    // Uses up just the triggers this way asked for. It happens before ChangeTo, so a trigger set
    // again in OnExit or OnEnter is not lost.
    for (const AnimatorController::Condition& condition : way->conditions)
    {
        const std::size_t index = static_cast<std::size_t>(condition.parameter);
        if (controller->parameters[index].kind == AnimatorController::ParameterKind::Trigger)
        {
            values[index] = 0.0f;
        }
    }
    ChangeTo(way->state, StartOf(way->state), way->fade);
    return true;
}

// Shares the weight between the two clips around the blend value: with positions 0 and 3 and a
// value of 1 they get 2/3 and 1/3. Beyond either end the nearest clip gets 1. With fewer than two
// clips blendBy is not read, as it may be none.
std::vector<float> Animator::MotionWeights(const State& state) const
{
    std::vector<float> weights(state.motions.size(), 0.0f);
    if (weights.size() < 2)
    {
        std::fill(weights.begin(), weights.end(), 1.0f);
        return weights;
    }
    const float value = ValueOf(state.blendBy);
    const auto next =
        std::upper_bound(state.motions.begin(), state.motions.end(), value,
                         [](float wanted, const auto& motion) { return wanted < motion.position; });
    const std::size_t after = static_cast<std::size_t>(next - state.motions.begin());
    if (next == state.motions.begin() || next == state.motions.end())
    {
        weights[after == 0 ? 0 : after - 1] = 1.0f;
        return weights;
    }
    // The next position lies strictly above the value and the one before it does not, so the two
    // differ even when positions repeat.
    weights[after] = InverseLerp(state.motions[after - 1].position, next->position, value);
    weights[after - 1] = 1.0f - weights[after];
    return weights;
}

// The average by weight: clips of 1.2 s and 0.8 s in equal parts give 1 s. A state without clips
// counts as 1 s long, so that Advance can divide by it and its time still runs.
float Animator::LengthOf(const State& state) const
{
    const std::vector<float> weights = MotionWeights(state);
    float length = 0.0f;
    for (std::size_t index = 0; index < weights.size(); ++index)
    {
        length += weights[index] * state.motions[index].clip->Length();
    }
    return length > 0.0f ? length : 1.0f;
}

void Animator::OnAnimate(float seconds)
{
    if (isPlaying)
    {
        Advance(seconds);
    }
}

void Animator::Advance(float seconds)
{
    if (!IsInitialised())
    {
        return;
    }
    if (seconds == 0.0f) // the state machine stands still with the time
    {
        Pose();
        PlaceLimbs();
        return;
    }
    // Remembered because the steps below change showing, while the events at the end belong to the
    // state that was current at the beginning. The reference leads into the controller's list, not
    // into showing.
    const State& running = StateOf(showing.back());
    const float timeBefore = showing.back().normalisedTime;
    // States that fade out move on too. Dividing by the length turns seconds into plays: 0.5 s in
    // a 2 s state at normal speed adds 0.25.
    for (Showing& shown : showing)
    {
        const State& state = StateOf(shown);
        const float factor =
            state.speedBy != AnimatorController::none ? ValueOf(state.speedBy) : 1.0f;
        shown.normalisedTime += seconds * speed * state.speed * factor / LengthOf(state);
        shown.weight = Clamp01(shown.weight + shown.fadeSpeed * seconds);
    }
    const float timeAfter = showing.back().normalisedTime;
    // At full weight the last state leaves the older ones a share of 0 in Pose, so they can go.
    if (showing.back().weight >= 1.0f)
    {
        showing.erase(showing.begin(), std::prev(showing.end()));
    }
    // A step that changes the state calls OnExit and OnEnter, but not OnUpdate.
    if (!TakeOpenWay())
    {
        const AnimatorStateInfo info = CurrentState();
        const Behaviours active = behaviours[static_cast<std::size_t>(showing.back().state)];
        for (const std::shared_ptr<StateBehaviour>& behaviour : active)
        {
            behaviour->OnUpdate(*this, info);
        }
    }
    if (posesSkeleton)
    {
        Pose();
        PlaceLimbs();
    }

    // Last, since what they call may do anything, also to this animator.
    const std::vector<float> weights = MotionWeights(running);
    // Events come from the heaviest clip alone, so a blend of walk and run does not sound each
    // footstep twice. On a tie the first clip wins. A step from 0.9 to 1.1 plays of a 2 s clip
    // covers 1.8 s to 2.2 s.
    const auto heaviest = std::max_element(weights.begin(), weights.end());
    if (heaviest != weights.end())
    {
        const std::size_t index = static_cast<std::size_t>(heaviest - weights.begin());
        const AnimationClip& clip = *running.motions[index].clip;
        clip.CallEvents(Object(), timeBefore * clip.Length(), timeAfter * clip.Length(),
                        clip.IsLooping());
    }
}

// Goes from the newest state to the oldest, and uncovered is what the newer ones leave over: a
// weight of 0.25 above one of 1 gives shares of 0.25 and 0.75.
void Animator::Pose()
{
    skeleton.Rest();
    float uncovered = 1.0f;
    for (auto shown = showing.rbegin(); shown != showing.rend(); ++shown)
    {
        const State& state = StateOf(*shown);
        const std::vector<float> weights = MotionWeights(state);
        for (std::size_t index = 0; index < weights.size(); ++index)
        {
            const AnimationClip& clip = *state.motions[index].clip;
            // At 1.25 plays a looping clip is a quarter through, while another holds its end.
            // Blended clips use the same share of their own lengths, which keeps their steps
            // together.
            const float share = clip.IsLooping() ? Repeat(shown->normalisedTime, 1.0f)
                                                 : Clamp01(shown->normalisedTime);
            mixer.Add(clip, Object(), share * clip.Length(),
                      uncovered * shown->weight * weights[index]);
        }
        uncovered *= 1.0f - shown->weight;
    }
    mixer.Apply();
}

// Must follow Pose, which sets the bones anew. The goals are emptied here, so those set outside
// OnPlaceLimbs have no effect.
void Animator::PlaceLimbs()
{
    limbGoals = {};
    lookAtWeight = 0.0f;
    boneRotations.clear();
    Object().ForEachComponent([](Component& component) {
        if (component.IsActiveAndEnabled())
        {
            World::Guard(component, [&] { component.OnPlaceLimbs(); });
        }
    });

    // Comes first, so that LookAt, Reach and Turn start from the bones as turned here. A bone the
    // figure lacks is passed over; for one set twice the later rotation stays.
    for (const auto& [bone, rotation] : boneRotations)
    {
        if (engine::Transform* const place = skeleton.Find(bone))
        {
            place->SetLocalRotation(rotation);
        }
    }
    skeleton.LookAt(lookAt, lookAtWeight);
    for (std::size_t index = 0; index < limbGoals.size(); ++index)
    {
        const Limb limb = static_cast<Limb>(index);
        const LimbGoal& goal = limbGoals[index];
        skeleton.Reach(limb, goal.position, goal.positionWeight);
        skeleton.Turn(limb, goal.rotation, goal.rotationWeight);
    }
}

void Animator::SetLimbPosition(Limb limb, const Vector3& position, float weight)
{
    LimbGoal& goal = limbGoals[static_cast<std::size_t>(limb)];
    goal.position = position;
    goal.positionWeight = weight;
}

void Animator::SetLimbRotation(Limb limb, const Quaternion& rotation, float weight)
{
    LimbGoal& goal = limbGoals[static_cast<std::size_t>(limb)];
    goal.rotation = rotation;
    goal.rotationWeight = weight;
}

void Animator::SetLookAt(const Vector3& point, float weight)
{
    lookAt = point;
    lookAtWeight = weight;
}

void Animator::SetBoneRotation(Bone bone, const Quaternion& localRotation)
{
    boneRotations.emplace_back(bone, localRotation);
}

} // namespace engine
