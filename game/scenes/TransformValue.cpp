/*
 * Keeps position, rotation and scale as three arrays of three floats, and converts to and from
 * vectors at the edges. The vector and the number properties are two views of the same arrays, so
 * setting one changes the other.
 */
#include "game/scenes/TransformValue.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void TransformValue::Describe(engine::TypeBuilder<TransformValue>& type)
{
    // Documents store a vector without its parts: the numbers after it are what counts.
    type.Property("Position", &TransformValue::Position, &TransformValue::SetPosition)
        .Property("Rotation", &TransformValue::Rotation, &TransformValue::SetRotation)
        .Property("Scale", &TransformValue::Scale, &TransformValue::SetScale)
        .Property("PositionValue", &TransformValue::PositionValue,
                  &TransformValue::SetPositionValue)
        .Property("RotationValue", &TransformValue::RotationValue,
                  &TransformValue::SetRotationValue)
        .Property("ScaleValue", &TransformValue::ScaleValue, &TransformValue::SetScaleValue);
}

TransformValue::TransformValue(const engine::Transform& transform)
    : TransformValue(transform.Position(), transform.LocalRotation(), transform.LocalScale())
{
}

TransformValue::TransformValue(const engine::Vector3& newPosition,
                               const engine::Quaternion& newRotation,
                               const engine::Vector3& newScale)
    : position(ToNumbers(newPosition)),
      rotation(ToNumbers(newRotation.EulerAngles())),
      scale(ToNumbers(newScale))
{
}

// Takes only the first number of each array. Equal values still hash alike, as they must, but
// positions (1, 2, 3) and (1, 5, 6) collide if the rest is equal.
std::size_t TransformValue::GetHashCode() const
{
    const std::hash<float> hash;
    return hash(position[0]) ^ hash(rotation[0]) ^ hash(scale[0]);
}

engine::Vector3 TransformValue::ToVector(const Numbers& numbers)
{
    // Relies on three entries being there, which the defaults, ToNumbers and Take ensure.
    return {numbers[0], numbers[1], numbers[2]};
}

TransformValue::Numbers TransformValue::ToNumbers(const engine::Vector3& vector)
{
    return {vector.x, vector.y, vector.z};
}

void TransformValue::Take(const Numbers& numbers, Numbers& place)
{
    // The place has three entries, so an array of two or four is dropped and the old numbers stay.
    if (numbers.Size() == place.Size())
    {
        place = numbers;
    }
}
