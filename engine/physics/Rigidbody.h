#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

#include <memory>
#include <optional>

namespace engine
{

template <class T>
class TypeBuilder;
struct BodyState;

/// What a force is given as.
enum class ForceMode : unsigned char
{
    Force,         ///< N over a physics step; for torques Nm
    Acceleration,  ///< m/s², whatever the mass
    Impulse,       ///< Ns, at once
    VelocityChange ///< m/s, at once and whatever the mass
};

/// A choice of axes.
struct Axes
{
    bool x = false;
    bool y = false;
    bool z = false;

    bool operator==(const Axes&) const = default;
    static void Describe(TypeBuilder<Axes>& type);
};

/// Makes an object move as a body with mass, in the shape of all colliders on it and below it.
/// Writing the object's transform puts the body there at once and leaves its speed.
class Rigidbody final : public Component
{
public:
    Rigidbody();
    ~Rigidbody() override;
    static void Describe(TypeBuilder<Rigidbody>& type);

    /// In kg.
    float Mass() const { return mass; }
    void SetMass(float newMass);

    /// The part of the speed that is lost in a second.
    float Drag() const { return drag; }
    void SetDrag(float newDrag) { drag = newDrag; }
    float AngularDrag() const { return angularDrag; }
    void SetAngularDrag(float newDrag) { angularDrag = newDrag; }

    bool UsesGravity() const { return usesGravity; }
    void SetUsesGravity(bool uses);

    /// A kinematic body goes where its transform is put, and nothing pushes it.
    bool IsKinematic() const { return isKinematic; }
    void SetKinematic(bool kinematic);

    /// Off: the body's colliders touch nothing. Rays still hit them.
    bool DetectsCollisions() const { return detectsCollisions; }
    void SetDetectsCollisions(bool detects);

    /// Keeps a fast body from passing through thin things between two steps.
    bool IsContinuous() const { return isContinuous; }
    void SetContinuous(bool continuous) { isContinuous = continuous; }

    /// Shows the body between its last two steps, so that it glides at any frame rate. On by
    /// default.
    bool IsInterpolated() const { return isInterpolated; }
    void SetInterpolated(bool interpolated) { isInterpolated = interpolated; }

    /// World axes along which the body does not move, and own axes about which it does not turn.
    const Axes& FrozenPosition() const { return frozenPosition; }
    void SetFrozenPosition(const Axes& axes);
    const Axes& FrozenRotation() const { return frozenRotation; }
    void SetFrozenRotation(const Axes& axes);

    /// In the object's space, without its scale. Found from the colliders until it is set.
    Vector3 CentreOfMass() const;
    void SetCentreOfMass(const Vector3& centre);

    /// Resistance to turning about the three main axes, kg m², and how these axes stand on the
    /// object. Found from the colliders until it is set.
    Vector3 InertiaTensor() const;
    void SetInertiaTensor(const Vector3& tensor);
    void SetInertiaTensorRotation(const Quaternion& rotation);

    /// Of the centre of mass, m/s, and about it, rad/s.
    Vector3 Velocity() const;
    void SetVelocity(const Vector3& velocity);
    Vector3 AngularVelocity() const;
    void SetAngularVelocity(const Vector3& velocity);

    /// How fast the body moves at a point in the world.
    Vector3 VelocityAt(const Vector3& point) const;

    /// The centre of mass in the world.
    Vector3 WorldCentreOfMass() const;

    /// Where the body is in the simulation; an interpolated one is shown a little behind.
    Vector3 Position() const;
    Quaternion Rotation() const;

    /// Takes a kinematic body to a place in the next step, and what lies in the way is pushed.
    void MovePosition(const Vector3& position);

    /// Forces act in the next physics step, along the world's axes or the object's own.
    void AddForce(const Vector3& force, ForceMode mode = ForceMode::Force);
    void AddRelativeForce(const Vector3& force, ForceMode mode = ForceMode::Force);
    void AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode = ForceMode::Force);
    void AddTorque(const Vector3& torque, ForceMode mode = ForceMode::Force);
    void AddRelativeTorque(const Vector3& torque, ForceMode mode = ForceMode::Force);

    /// A body that rests falls asleep by itself, and wakes when something happens to it.
    bool IsSleeping() const;
    void Sleep();
    void WakeUp();

    void OnEnable() override;
    void OnDisable() override;

private:
    friend struct BodyState;

    /// The state, up to date with the transform and the colliders.
    BodyState& Current() const;

    /// Takes the switches over into a simulation that is under way.
    void ApplySwitches();

    /// What a force of size 1 adds to the body's momentum, Ns.
    float PushOf(ForceMode mode) const;

    /// Adds to the speed that the next step begins with.
    void Push(const Vector3& velocity, const Vector3& spin);

    float mass = 1.0f;
    float drag = 0.0f;
    float angularDrag = 0.05f;
    bool usesGravity = true;
    bool isKinematic = false;
    bool detectsCollisions = true;
    bool isContinuous = false;
    bool isInterpolated = true;
    Axes frozenPosition;
    Axes frozenRotation;

    // None where the colliders say it.
    std::optional<Vector3> centreOfMass;
    std::optional<Vector3> inertiaTensor;
    std::optional<Quaternion> inertiaRotation;

    std::unique_ptr<BodyState> state;
};

} // namespace engine
