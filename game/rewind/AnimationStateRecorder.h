#pragma once

#include "game/rewind/ObjectStateRecorder.h"
#include "game/rewind/ValueChangeTracker.h"

namespace engine
{
class Animator;
}

/// A vehicle came to something that opens, or left it.
struct AnimState
{
    bool animStat = false; ///< came
    float time = 0.0f;     ///< on the level's clock, s

    bool operator==(const AnimState&) const = default;
};

struct AnimationState final : IObjectState
{
    ValueChangeTracker<AnimState> list;
};

/// Opens a barrier or the like for vehicles, and closes it behind them. Going back, it works out
/// how far it stood open from when they came and went.
class AnimationStateRecorder final : public ObjectStateRecorder
{
public:
    static void Describe(engine::TypeBuilder<AnimationStateRecorder>& type);

    /// A vehicle's collider has come, or gone: called by the trigger that belongs to it.
    void AnimationStart();
    void AnimationBack();

    const IObjectState& ObjectState() const override { return animationStart; }

    void InitObject(float bufferLengthSeconds) override;
    void StartRewind(float /*time*/) override {}
    void StopRewind(float time) override;
    void RecordFrame(float /*time*/) override {}
    void SetFrame(float time) override;
    void Reset() override;

    void OnCreate() override { RegisterAlways(); }

private:
    void Tell(bool hasCome);

    /// The event that set off the run of clips to which the one at a time belongs.
    AnimState FirstOfChain(const AnimState& current) const;

    /// What plays at a time: opening or closing, and since when.
    AnimState ClipAt(float time) const;

    // Settings
    std::string startState = "Start";
    std::string open = "Otwieranie"; ///< the state that opens
    std::string close = "Zamykanie"; ///< and the one that closes

    engine::Ref<engine::Animator> craneAnim;
    float animLenght = 1.0f; ///< of a clip, s
    int inZone = 0;          ///< colliders of vehicles
    AnimationState animationStart;
};
