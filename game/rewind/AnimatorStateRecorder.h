#pragma once

#include "engine/core/Quaternion.h"
#include "game/rewind/TrackedValuesRecorder.h"

namespace engine
{
class Animator;
}

struct AnimatorState final : IObjectState
{
    ValueChangeTracker<int> stateHash;
    ValueChangeTracker<float> stateNormalizedTime;
    ValueChangeTracker<engine::Vector3> position;
    ValueChangeTracker<engine::Quaternion> rotation;
    ValueChangeTracker<engine::Vector3> scale;
};

/// Lets what an animator moves go back with the rewind.
class AnimatorStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<AnimatorStateRecorder>& type);

    const IObjectState& ObjectState() const override { return animatorState; }

    void OnCreate() override;

    bool recordTransform = false; ///< the object is also moved by others

private:
    AnimatorState animatorState;
    engine::Ref<engine::Animator> animator;
    int shownState = 0;
};
