/*
 * Ties each tracker to a way to read the value and a way to show it again, and leaves the
 * recording to its base class. State and time in the state are always tracked; position, rotation
 * and scale only if the object's transform is to be recorded too. While the object is inactive the
 * readers give no value.
 */
#include "game/rewind/AnimatorStateRecorder.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <optional>

void AnimatorStateRecorder::Describe(engine::TypeBuilder<AnimatorStateRecorder>& type)
{
    type.Field("recordTransform", &AnimatorStateRecorder::recordTransform);
}

void AnimatorStateRecorder::OnCreate()
{
    animator = GetComponent<engine::Animator>();

    // What is switched off stands still.
    const auto whileActive = [this](auto read) {
        // The optional takes its type from the reader, such as int for the hash and float for the
        // time. The reader is copied in, as the result outlives this call.
        return [this, read]() -> std::optional<decltype(read())> {
            return Object().IsActiveInHierarchy() ? std::optional(read()) : std::nullopt;
        };
    };
    // Showing a state takes hash and time together. This writer just keeps the hash, and the
    // time's writer below relies on it having run first.
    values.Add(animatorState.stateHash,
               whileActive([this] { return animator->CurrentState().pathHash; }),
               [this](int state) { shownState = state; });
    values.Add(animatorState.stateNormalizedTime,
               whileActive([this] { return animator->CurrentState().normalisedTime; }),
               [this](float time) {
                   animator->Play(shownState, time);
                   animator->Advance(0.0f);
               });
    if (recordTransform)
    {
        // The functions below keep a reference to the transform itself, so they read and move the
        // real object after OnCreate has returned.
        engine::Transform& place = Transform();
        values.Add(animatorState.position, whileActive([&place] { return place.Position(); }),
                   [&place](const engine::Vector3& position) { place.SetPosition(position); });
        values.Add(animatorState.rotation, whileActive([&place] { return place.Rotation(); }),
                   [&place](const engine::Quaternion& rotation) { place.SetRotation(rotation); });
        values.Add(animatorState.scale, whileActive([&place] { return place.LocalScale(); }),
                   [&place](const engine::Vector3& scale) { place.SetLocalScale(scale); });
    }
    // Comes last, so that the list of values is complete when the recorder is handed over.
    RegisterAlways();
}
