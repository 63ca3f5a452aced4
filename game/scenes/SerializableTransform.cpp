/*
 * Takes and sets a world position together with local rotation and scale, the same mixture in both
 * directions.
 */
#include "game/scenes/SerializableTransform.h"

#include "engine/scene/Transform.h"

TransformValue SerializableTransform::TransformValue() const
{
    // The leading colons are needed: inside the class the plain name means this method.
    return ::TransformValue(Transform());
}

void SerializableTransform::SetTransformValue(const ::TransformValue& value)
{
    engine::Transform& transform = Transform();
    if (value.Rotation() != transform.LocalEulerAngles())
    {
        transform.SetLocalEulerAngles(value.Rotation());
    }
    if (value.Position() != transform.Position())
    {
        transform.SetPosition(value.Position());
    }
    if (value.Scale() != transform.LocalScale())
    {
        transform.SetLocalScale(value.Scale());
    }
}
