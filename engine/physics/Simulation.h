#pragma once

#include "engine/physics/Contacts.h"
#include "engine/scene/World.h"

#include <memory>
#include <unordered_map>
#include <vector>

class btBroadphaseInterface;
class btCollisionConfiguration;
class btCollisionDispatcher;
class btCollisionObject;
class btConstraintSolver;
class btDiscreteDynamicsWorld;
class btTransform;

namespace engine
{

class Joint;
class Rigidbody;
class WheelCollider;

/// Keeps the physics library's world in step with the scene's transforms, colliders and bodies.
class Simulation final : public WorldSystem
{
public:
    Simulation();
    ~Simulation() override;

    /// The one of the running world; null when it has no physics.
    static Simulation* Current();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Add(Rigidbody& body);
    void Remove(Rigidbody& body);
    void Add(Joint& joint) { joints.push_back(&joint); }
    void Remove(Joint& joint) { std::erase(joints, &joint); }
    void Add(WheelCollider& wheel) { wheels.push_back(&wheel); }
    void Remove(WheelCollider& wheel) { std::erase(wheels, &wheel); }

    /// Something about the collider has changed: shape, trigger or place in the hierarchy.
    void Outdate(Collider& collider);

    /// Finds out anew what a body touches, since its switches have changed.
    void ForgetContacts(const Rigidbody& body);

    /// Takes up all that has changed since the last call. Queries do this first.
    void Refresh();

    /// Whether two colliders touch when they meet, as far as bodies, layers and switches tell.
    static bool CanTouch(const Collider& a, const Collider& b);

    btDiscreteDynamicsWorld& Bullet() { return *world; }

    void BeginPhysicsSteps() override;
    void PhysicsStep(float seconds) override;
    void EndPhysicsSteps(float progress) override;

private:
    /// What stands on one transform.
    struct Place
    {
        Rigidbody* body = nullptr;
        std::vector<Collider*> colliders;
    };

    Place& Watch(Transform& transform);
    void Unwatch(Transform& transform);

    /// Takes up the transforms that have moved. When bodies have moved by themselves, the colliders
    /// that are parts of them need nothing.
    void FollowTransforms(bool withParts);
    void Follow(Rigidbody& body);
    void Outdate(Rigidbody& body);
    void OutdateCollidersBelow(const Rigidbody& body);

    /// Brings a collider to where it belongs now: into the shape of its body, or, as scenery or
    /// trigger, to a place of its own.
    void Settle(Collider& collider);
    void Join(Collider& collider, bool asPart);
    void Leave(Collider& collider);
    Rigidbody* FindBody(const Transform& transform) const;
    static btTransform PlaceInWorld(const Collider& collider);
    static btTransform PlaceInBody(const Collider& collider, const Rigidbody& body);

    /// Has the library look at scenery or a trigger in the next step.
    void Wake(btCollisionObject& object);

    /// Lets the wheels push their bodies.
    void TurnWheels(float seconds);

    /// Puts a body that went too far in one step back in front of what it passed through.
    static void StopAtObstacle(const Rigidbody& body);

    /// Writes a pose to the body's transform.
    static void Show(Rigidbody& body, const btTransform& pose);

    std::unique_ptr<btCollisionConfiguration> configuration;
    std::unique_ptr<btCollisionDispatcher> dispatcher;
    std::unique_ptr<btBroadphaseInterface> broadphase;
    std::unique_ptr<btConstraintSolver> solver;
    std::unique_ptr<btDiscreteDynamicsWorld> world;

    std::unordered_map<const Transform*, Place> places;
    std::vector<Rigidbody*> bodies; ///< parents before their children
    std::vector<Joint*> joints;
    std::vector<WheelCollider*> wheels;
    std::vector<Collider*> outdatedColliders;
    std::vector<Rigidbody*> outdatedBodies;
    std::vector<btCollisionObject*> awake; ///< scenery and triggers that moved since the last step
    std::vector<Transform*> moved;
    bool isStepping = false; ///< what components move now is part of a step
    Contacts contacts;
};

} // namespace engine
