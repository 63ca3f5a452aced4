/*
 * Moves an object from its place at Start to a target, over and over. Start reuses a tween that is
 * already there, so two never compete for the position.
 */
#include "engine/tween/MoveTween.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

void MoveTween::Describe(TypeBuilder<MoveTween>&) {}

MoveTween& MoveTween::Start(SceneObject& object, const Vector3& target, float seconds)
{
    const Ref<MoveTween> present = object.GetComponent<MoveTween>();
    MoveTween& tween = present != nullptr ? *present : object.AddComponent<MoveTween>();
    tween.from = object.Transform().LocalPosition();
    tween.target = target;
    tween.duration = seconds;
    tween.time = 0.0f;
    return tween;
}

void MoveTween::OnAnimate(float seconds)
{
    time = duration > 0.0f ? Repeat(time + seconds, duration) : 0.0f;
    const float share = duration > 0.0f ? time / duration : 1.0f;
    // Half the time covers about 97 percent of the way, and without a duration the object stands
    // practically at the target.
    const float eased = 1.0f - std::exp2(-10.0f * share);
    Transform().SetLocalPosition(Lerp(from, target, eased));
}

} // namespace engine
