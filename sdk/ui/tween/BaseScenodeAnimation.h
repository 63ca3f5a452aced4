#pragma once

#include "engine/core/Component.h"
#include "sdk/ui/tween/AnimationContainer.h"
#include "sdk/ui/tween/AnimationData.h"

#include <memory>
#include <vector>

class BasePlacementManager;
class BoundsObject;

/// Moves, scales and turns an element of an interface, as its data says: a window that slides in, a
/// button that is pressed. The game's player also colours sprites.
class BaseScenodeAnimation : public engine::Component
{
public:
    enum class AnimationWrapMode : std::int32_t
    {
        None = 0,
        Loop = 1,
        PingPong = 2
    };

    static void Describe(engine::TypeBuilder<BaseScenodeAnimation>& type);

    /// Begin a run, at a time within it. One that is under way goes on beside it.
    void Play() { Play(animationStartTime); }
    void Play(float startTime);

    /// The same from the end to the start.
    void PlayReverse(float startTime = 0.0f);

    void Stop();
    void Pause();
    void UnPause();

    /// Show the first or last moment, of the way there or of the way back, without a run.
    void Rewind() { Show(false, 0.0f); }
    void RewindReversed() { Show(true, 0.0f); }
    void SetLastFrame() { Show(false, animationTime); }
    void SetLastFrameReversed() { Show(true, animationTime); }
    void SetStartPosition() { Show(isReversed, 0.0f); }
    void SetEndPosition() { Show(isReversed, animationTime); }

    /// Notes how the element looks and stands now: what the data calls "current".
    virtual void InitStartValues();

    /// How far the animation holds its object from where it stood at the start, in the world.
    engine::Vector3 OffsetFromStart() const;

    /// Builds the single changes anew from the data.
    void InitAnimations();

    /// Shows a moment; true when nothing changes any more from then on.
    bool SetAnimationTime(float time);

    /// The data of a kind of change; null when the element does not change so.
    AnimationData* GetDataOfType(AnimationData::AnimationType type);
    bool IsTypeDefined(AnimationData::AnimationType type) const;
    bool IsDefined() const { return !animationData.empty(); }

    float CurrentTime() const { return currentTime; } ///< of the run, s
    bool IsPlaying() const { return isPlaying; }
    bool IsPaused() const { return isPaused; }
    bool StartValuesInitialized() const { return startValuesInitialized; }

    /// Factor of the run's speed; below 0 it runs backwards from the end.
    float Speed() const { return speed; }
    void SetSpeed(float newSpeed) { speed = newSpeed; }

    void OnCreate() override;
    void OnDisable() override;

    float animationTime = 0.5f; ///< s
    float animationStartTime = 0.0f;
    float startDelay = 0.0f; ///< s
    AnimationWrapMode wrapMode = AnimationWrapMode::None;
    engine::Ref<BoundsObject> boundsObject; ///< needed for moves from and to the screen's edges
    AnimationContainers::TimeMode timeMode = AnimationContainers::TimeMode::RealTime;
    std::vector<AnimationData> animationData; ///< by kind of change

protected:
    virtual void StartRun(float startTime);

    template <class Container, class Target, class Value>
    void Add(const Target& target, const Value& from, const Value& to, Ease ease)
    {
        animations.push_back(std::make_unique<Container>(
            target, isReversed ? to : from, isReversed ? from : to, animationTime, ease));
    }

    std::vector<std::unique_ptr<AnimationContainer>> animations;
    bool isReversed = false;

private:
    /// Where the screen's edges are.
    virtual const BasePlacementManager& Placement() const = 0;

    /// A run came to its end, or was stopped.
    virtual void TellFinished() = 0;
    virtual void TellStopped() = 0;

    /// Adds changes of other kinds than movement, size and rotation.
    virtual void AddOtherChanges() {}

    /// Whether the element takes its first pose before the delay or after it.
    virtual bool ShowsStartWhileWaiting() const { return true; }

    void Show(bool reversed, float time);
    engine::Routine AnimationPlayer(float startTime);

    void AddMove(const AnimationData& data);
    void AddScale(const AnimationData& data);
    void AddRotation(const AnimationData& data);

    struct Place;
    engine::Vector3 PositionOf(const Place& place, const AnimationData& data,
                               const engine::Vector3& origin, const engine::Vector3& base) const;

    float currentTime = 0.0f;
    bool isPlaying = false;
    bool isPaused = false;
    float speed = 1.0f;
    bool startValuesInitialized = false;
    engine::Vector3 startLocalPosition;
    engine::Vector3 startPosition;
    engine::Vector3 startLocalScale;
    engine::Vector3 startLocalRotation; ///< degrees
};
void Describe(engine::TypeBuilder<BaseScenodeAnimation::AnimationWrapMode>& type);
