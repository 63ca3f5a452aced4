#pragma once

#include "engine/core/Array.h"
#include "engine/core/Quaternion.h"
#include "engine/core/Vector.h"

#include <cstddef>
#include <functional>

namespace engine
{
class Transform;
template <class T>
class TypeBuilder;
} // namespace engine

/// Where an object stands, as levels and vehicle settings store it.
class TransformValue
{
public:
    using Numbers = engine::Array<float>;

    TransformValue() = default;

    /// The place in the world, with the rotation and scale that the object has below its parent.
    explicit TransformValue(const engine::Transform& transform);
    TransformValue(const engine::Vector3& position, const engine::Quaternion& rotation,
                   const engine::Vector3& scale);

    engine::Vector3 Position() const { return ToVector(position); }
    void SetPosition(const engine::Vector3& newPosition) { position = ToNumbers(newPosition); }

    /// Degrees about the three axes, each in [0, 360).
    engine::Vector3 Rotation() const { return ToVector(rotation); }
    void SetRotation(const engine::Vector3& degrees) { rotation = ToNumbers(degrees); }

    engine::Vector3 Scale() const { return ToVector(scale); }
    void SetScale(const engine::Vector3& newScale) { scale = ToNumbers(newScale); }

    /// The same as three numbers each, which is what documents keep. Other lengths are ignored.
    const Numbers& PositionValue() const { return position; }
    void SetPositionValue(const Numbers& numbers) { Take(numbers, position); }
    const Numbers& RotationValue() const { return rotation; }
    void SetRotationValue(const Numbers& numbers) { Take(numbers, rotation); }
    const Numbers& ScaleValue() const { return scale; }
    void SetScaleValue(const Numbers& numbers) { Take(numbers, scale); }

    /// Exactly equal numbers; 0 and 360 degrees differ.
    bool operator==(const TransformValue&) const = default;

    std::size_t GetHashCode() const;

    static void Describe(engine::TypeBuilder<TransformValue>& type);

private:
    static engine::Vector3 ToVector(const Numbers& numbers);
    static Numbers ToNumbers(const engine::Vector3& vector);
    static void Take(const Numbers& numbers, Numbers& place);

    Numbers position = {0.0f, 0.0f, 0.0f};
    Numbers rotation = {0.0f, 0.0f, 0.0f};
    Numbers scale = {1.0f, 1.0f, 1.0f};
};

template <>
struct std::hash<TransformValue>
{
    std::size_t operator()(const TransformValue& value) const { return value.GetHashCode(); }
};
