#pragma once

#include "engine/core/Geometry.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"

#include <btBulletDynamicsCommon.h>

#include <optional>

/// What the simulation keeps for colliders and bodies. Only source files of this folder include
/// this header, since it brings in the physics library.
namespace engine
{

inline btVector3 ToBullet(const Vector3& vector)
{
    return {vector.x, vector.y, vector.z};
}

inline btQuaternion ToBullet(const Quaternion& rotation)
{
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}

inline btTransform ToBullet(const Vector3& position, const Quaternion& rotation)
{
    return btTransform(ToBullet(rotation), ToBullet(position));
}

inline Vector3 FromBullet(const btVector3& vector)
{
    return {vector.x(), vector.y(), vector.z()};
}

inline Quaternion FromBullet(const btQuaternion& rotation)
{
    return {rotation.x(), rotation.y(), rotation.z(), rotation.w()};
}

struct ColliderState
{
    /// Null while the collider takes no part.
    static ColliderState* Of(const Collider& collider) { return collider.state.get(); }

    int number = 0; ///< in the table of contacts
    int layer = 0;
    Vector3 scale;           ///< that the shape was made for
    bool isOutdated = false; ///< listed to be looked at again
    bool needsShape = true;
    bool isPart = false; ///< of its body's shape

    /// The collider's body; null for fixed scenery.
    Ref<Rigidbody> body;

    /// Where the shape stands: in the space of its body, or in the world when it has an object of
    /// its own.
    btTransform place = btTransform::getIdentity();
    std::unique_ptr<btCollisionShape> shape; ///< null when nothing is left of it

    /// For scenery and triggers; other colliders are parts of their body's shape.
    std::unique_ptr<btCollisionObject> object;
};

struct BodyState
{
    static BodyState& Of(const Rigidbody& body) { return *body.state; }

    BodyState();

    /// Where the body's object is; the library counts from the centre of mass.
    btTransform Pose() const { return bullet.getWorldTransform() * centre.inverse(); }

    /// Puts the body somewhere at once.
    void Place(const btTransform& pose);

    /// Hands mass, centre and all switches to the library.
    void Apply(const Rigidbody& body);

    /// Before a step: forces, gravity, drag, and the way of a kinematic body.
    void Accelerate(const Rigidbody& body, float seconds);

    /// Finds out how the mass lies in the colliders.
    void Weigh(const Rigidbody& body);

    /// Builds the shape from the colliders, around the centre of mass.
    void PlaceParts();

    btCompoundShape shape;
    btRigidBody bullet;
    std::vector<Collider*> colliders; ///< that are parts of the shape

    /// The centre of mass, turned to the main axes, in the body's space.
    btTransform centre = btTransform::getIdentity();

    // How the mass lies: as found from the colliders, or as set.
    btVector3 centreOfMass{0, 0, 0};
    btVector3 inertia{1, 1, 1};
    btQuaternion inertiaRotation = btQuaternion::getIdentity();

    // What forces add in the next step.
    btVector3 newVelocity{0, 0, 0};
    btVector3 newSpin{0, 0, 0};

    // Before the last step: the velocity, and where the centre of mass was.
    btVector3 velocityBefore{0, 0, 0};
    btVector3 centreBefore{0, 0, 0};

    /// Half the shortest side of the box around the shape, m.
    float thickness = 0.0f;

    // Where a kinematic body is to go in the next step.
    std::optional<Vector3> nextPosition;
    bool isSteered = false; ///< it was on such a way in the last step

    /// The pose that was last written to the transform, or read from it.
    Vector3 shownPosition;
    Quaternion shownRotation;

    btTransform earlier = btTransform::getIdentity(); ///< the pose one step ago, to show it between
    bool isBetweenSteps = false;                      ///< is shown there now

    /// How the body stood before a component turned it by hand in this step: it is seen to turn.
    std::optional<btQuaternion> turnedFrom;

    int depth = 0;           ///< of the object in its hierarchy
    bool isOutdated = false; ///< colliders have come, gone or moved
    bool isInWorld = false;
};

} // namespace engine
