#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <span>
#include <vector>

namespace engine
{

template <class T>
class TypeBuilder;

/// Where an object is, and whose child it is. Every object has one. Changes count at once: world
/// values, queries and bounds follow without a frame in between.
class Transform final : public Component
{
public:
    static void Describe(TypeBuilder<Transform>& type);

    const Vector3& LocalPosition() const { return localPosition; }
    const Quaternion& LocalRotation() const { return localRotation; }
    const Vector3& LocalScale() const { return localScale; }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(const Vector3& scale);

    /// Degrees about the three axes, each in [0, 360).
    Vector3 LocalEulerAngles() const { return localRotation.EulerAngles(); }
    void SetLocalEulerAngles(const Vector3& degrees)
    {
        SetLocalRotation(Quaternion::Euler(degrees));
    }

    Vector3 Position() const;
    Quaternion Rotation() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetPose(const Vector3& position, const Quaternion& rotation);
    Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
    void SetEulerAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }

    /// The scale in the world, as far as it can be told: parents that are turned and stretched
    /// shear.
    Vector3 LossyScale() const;

    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    void SetRight(const Vector3& direction)
    {
        SetRotation(Quaternion::FromTo(Vector3::Right(), direction));
    }
    void SetForward(const Vector3& direction) { SetRotation(Quaternion::LookRotation(direction)); }

    /// From this object's space to the world's, and back. A point takes position, rotation and
    /// scale; a direction only the rotation.
    Vector3 ToWorldPoint(const Vector3& point) const { return LocalToWorld().Point(point); }
    Vector3 ToLocalPoint(const Vector3& point) const { return WorldToLocal().Point(point); }
    Vector3 ToWorldDirection(const Vector3& direction) const { return Rotation() * direction; }
    Vector3 ToLocalDirection(const Vector3& direction) const
    {
        return Rotation().Inverse() * direction;
    }

    const Matrix& LocalToWorld() const;
    Matrix WorldToLocal() const { return LocalToWorld().Inverse(); }

    /// Moves along the object's own axes, or the world's.
    void Translate(const Vector3& way, bool alongOwnAxes = true);

    /// Turns about the object's own axes, or the world's; degrees, applied z, x, y.
    void Rotate(const Vector3& degrees, bool aboutOwnAxes = true);
    void RotateAround(const Vector3& point, const Vector3& axis, float degrees);
    void LookAt(const Vector3& point, const Vector3& up = Vector3::Up());

    Ref<engine::Transform> Parent() const { return parent; }

    /// Puts the object below another one, or at the root of its scene when null.
    /// @param keepWorldPose whether it stays where it is in the world, or keeps its local values
    void SetParent(engine::Transform* newParent, bool keepWorldPose = true);

    int ChildCount() const { return static_cast<int>(children.size()); }
    engine::Transform& Child(int index) const
    {
        return *children.at(static_cast<std::size_t>(index));
    }
    std::span<engine::Transform* const> Children() const { return children; }

    /// A descendant by name, or by a path of names joined with "/"; null when there is none.
    Ref<engine::Transform> FindChild(std::string_view path) const;

    /// The topmost ancestor, or the object itself.
    engine::Transform& Root();

    bool IsChildOf(const engine::Transform& other) const;

    /// Asks for an entry in World::TakeMovedTransforms whenever this transform changes in the
    /// world.
    void WatchMoves(bool watch);

private:
    friend class SceneObject;
    friend class World;

    /// Puts the object into its parent's or its scene's list, or takes it out of it.
    void Attach(engine::Transform* newParent);
    void Detach();

    /// Marks the world values of this object and its descendants as outdated.
    void Touch();
    void ReportMove();
    void Refresh() const;

    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale = Vector3::One();
    engine::Transform* parent = nullptr;
    std::vector<engine::Transform*> children;

    mutable Matrix localToWorld;
    mutable Quaternion worldRotation;
    mutable bool isOutdated = true;
    bool isWatched = false;
    bool isListedAsMoved = false;
};

} // namespace engine
