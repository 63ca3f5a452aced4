#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/animation/PoseMixer.h"
#include "engine/core/Component.h"

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// One clip of a clip player, and how it is played.
class ClipState final : public Referable
{
public:
    explicit ClipState(const AnimationClip& newClip);

    const std::string& Name() const { return clip.Name(); }
    float Length() const { return clip.Length(); }
    bool IsPlaying() const { return isPlaying; }

    float speed = 1.0f; ///< negative plays backwards
    bool isLooping = false;
    float time = 0.0f; ///< s since the clip's start

private:
    friend class Animation;

    const AnimationClip& clip;
    bool isPlaying = false;
    float weight = 0.0f;    ///< share of the pose
    float fadeSpeed = 0.0f; ///< change of the weight per second
};

/// Plays clips by name on its object and all below it.
class Animation final : public Component
{
public:
    static void Describe(TypeBuilder<Animation>& type);

    /// Plays a clip from its start in place of all others; one that plays already goes on. False
    /// when there is no clip of that name.
    bool Play(std::string_view name);

    /// Plays the first clip.
    bool Play();

    /// Plays a clip while the others fade out.
    bool CrossFade(std::string_view name, float seconds = 0.3f);

    /// Plays a clip as soon as the present ones and those queued before it have ended.
    bool PlayQueued(std::string_view name);

    /// Stops and rewinds; the object keeps its pose.
    void Stop();
    void Stop(std::string_view name);

    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const;

    /// Poses the object at once, without waiting for its turn in the frame.
    void Sample();

    /// All clips, in order; references to them read as null once the component is gone.
    std::vector<Ref<ClipState>> States();

    /// Null when there is no clip of that name.
    Ref<ClipState> State(std::string_view name) const;

    void AddClip(Ref<AnimationClip> clip);

    /// For all clips.
    void SetLooping(bool isLooping);

    void OnEnable() override;
    void OnAnimate(float seconds) override;

    std::vector<Ref<AnimationClip>> clips; ///< as authored; at run time use AddClip
    bool playOnCreate = true;              ///< starts the first clip by itself

private:
    /// Makes the states for the authored clips, once.
    void Prepare() const;
    ClipState* Find(std::string_view name) const;

    mutable std::vector<std::unique_ptr<ClipState>> states;
    std::deque<ClipState*> queue;
    PoseMixer mixer;
    bool hasStarted = false;
};

} // namespace engine
