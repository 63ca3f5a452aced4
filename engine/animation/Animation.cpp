#include "engine/animation/Animation.h"

#include "engine/core/Maths.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace engine
{

ClipState::ClipState(const AnimationClip& newClip) : isLooping(newClip.IsLooping()), clip(newClip)
{
}

void Animation::Describe(TypeBuilder<Animation>& type)
{
    type.Field("clips", &Animation::clips).Field("playOnCreate", &Animation::playOnCreate);
}

void Animation::Prepare() const
{
    for (std::size_t index = states.size(); index < clips.size(); ++index)
    {
        states.push_back(std::make_unique<ClipState>(*clips[index]));
    }
}

ClipState* Animation::Find(std::string_view name) const
{
    Prepare();
    const auto found = std::find_if(states.begin(), states.end(),
                                    [name](const auto& state) { return state->Name() == name; });
    return found == states.end() ? nullptr : found->get();
}

bool Animation::Play()
{
    Prepare();
    return !states.empty() && Play(states.front()->Name());
}

bool Animation::Play(std::string_view name)
{
    return CrossFade(name, 0.0f);
}

bool Animation::CrossFade(std::string_view name, float seconds)
{
    ClipState* const wanted = Find(name);
    if (wanted == nullptr)
    {
        return false;
    }
    queue.clear();
    const bool isImmediate = seconds <= 0.0f || !IsPlaying();
    for (const std::unique_ptr<ClipState>& state : states)
    {
        if (state.get() != wanted && state->isPlaying)
        {
            state->fadeSpeed = isImmediate ? 0.0f : -1.0f / seconds;
            state->isPlaying = !isImmediate;
        }
    }
    if (!wanted->isPlaying)
    {
        wanted->isPlaying = true;
        wanted->time = wanted->speed < 0.0f ? wanted->Length() : 0.0f;
        wanted->weight = 0.0f;
    }
    wanted->weight = isImmediate ? 1.0f : wanted->weight;
    wanted->fadeSpeed = isImmediate ? 0.0f : 1.0f / seconds;
    return true;
}

bool Animation::PlayQueued(std::string_view name)
{
    ClipState* const wanted = Find(name);
    if (wanted == nullptr)
    {
        return false;
    }
    if (!IsPlaying())
    {
        return Play(name);
    }
    queue.push_back(wanted);
    return true;
}

void Animation::Stop()
{
    queue.clear();
    for (const std::unique_ptr<ClipState>& state : states)
    {
        state->isPlaying = false;
        state->time = 0.0f;
    }
}

void Animation::Stop(std::string_view name)
{
    if (ClipState* const state = Find(name))
    {
        state->isPlaying = false;
        state->time = 0.0f;
    }
}

bool Animation::IsPlaying() const
{
    return std::any_of(states.begin(), states.end(),
                       [](const auto& state) { return state->isPlaying; });
}

bool Animation::IsPlaying(std::string_view name) const
{
    const ClipState* const state = Find(name);
    return state != nullptr && state->isPlaying;
}

std::vector<Ref<ClipState>> Animation::States()
{
    Prepare();
    std::vector<Ref<ClipState>> result;
    for (const std::unique_ptr<ClipState>& state : states)
    {
        result.emplace_back(state.get());
    }
    return result;
}

Ref<ClipState> Animation::State(std::string_view name) const
{
    return Find(name);
}

void Animation::AddClip(Ref<AnimationClip> clip)
{
    if (clip != nullptr)
    {
        clips.push_back(clip);
    }
}

void Animation::SetLooping(bool isLooping)
{
    Prepare();
    for (const std::unique_ptr<ClipState>& state : states)
    {
        state->isLooping = isLooping;
    }
}

void Animation::OnEnable()
{
    if (playOnCreate && !hasStarted && !IsPlaying())
    {
        Play();
    }
    hasStarted = true;
}

void Animation::Sample()
{
    for (const std::unique_ptr<ClipState>& state : states)
    {
        if (state->isPlaying)
        {
            mixer.Add(state->clip, Object(), state->time, state->weight);
        }
    }
    mixer.Apply();
}

void Animation::OnAnimate(float seconds)
{
    struct Passed
    {
        const AnimationClip* clip;
        double from;
        double to;
        bool loops;
    };
    std::vector<Passed> passed;
    std::vector<ClipState*> ended;
    for (const std::unique_ptr<ClipState>& state : states)
    {
        if (!state->isPlaying)
        {
            continue;
        }
        state->weight = Clamp01(state->weight + state->fadeSpeed * seconds);
        const float length = state->Length();
        const float from = state->time;
        const float to = from + seconds * state->speed;
        passed.push_back({&state->clip, from, to, state->isLooping});

        const bool isPastEnd = state->speed < 0.0f ? to <= 0.0f : to >= length;
        state->time =
            state->isLooping && length > 0.0f ? Repeat(to, length) : std::clamp(to, 0.0f, length);
        if (state->time == 0.0f && to > 0.0f)
        {
            state->time = length; // the next round's first events have been called just now
        }
        const bool hasFadedOut = state->fadeSpeed < 0.0f && state->weight <= 0.0f;
        if (hasFadedOut || (isPastEnd && !state->isLooping))
        {
            ended.push_back(state.get());
        }
    }
    if (passed.empty())
    {
        return;
    }

    // Clips that end now still leave their last pose.
    Sample();
    for (ClipState* state : ended)
    {
        state->isPlaying = false;
        state->time = 0.0f;
    }
    if (!queue.empty() && !IsPlaying())
    {
        const std::deque<ClipState*> waiting(std::next(queue.begin()), queue.end());
        Play(queue.front()->Name());
        queue = waiting;
    }

    const Ref<Animation> self = this;
    for (const Passed& stretch : passed)
    {
        if (self != nullptr)
        {
            stretch.clip->CallEvents(Object(), stretch.from, stretch.to, stretch.loops);
        }
    }
}

} // namespace engine
