#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Vector.h"

#include <vector>

namespace engine
{

class Collider;
class Rigidbody;
class SceneObject;

/// A place where two colliders touch.
struct ContactPoint
{
    Vector3 point;
    Vector3 normal;         ///< points away from the other collider
    Ref<Collider> collider; ///< the one on the receiver's side
    Ref<Collider> otherCollider;
};

/// What a component hears about a collision, seen from its side. A plain value: it can be kept and
/// passed on, and outlives the colliders.
struct Collision
{
    Ref<Collider> collider;   ///< the other one
    Ref<Rigidbody> body;      ///< the other collider's body; null for fixed scenery
    Ref<SceneObject> object;  ///< the other body's object, or the collider's when it has no body
    Vector3 relativeVelocity; ///< of the other side as seen from this one, before the impact, m/s

    /// None when the collision has ended.
    std::vector<ContactPoint> contacts;
};

} // namespace engine
