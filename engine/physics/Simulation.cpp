/*
 * Keeps a Bullet world in line with the scene and runs the physics steps in it. Changes to
 * colliders and bodies are only listed at first; Refresh settles the colliders and then the
 * bodies, since a settled collider can outdate its body. Solid colliders under a body become parts
 * of its shape, while scenery and triggers get collision objects of their own. BeginPhysicsSteps
 * must come before a run of PhysicsStep and EndPhysicsSteps after it, which shows interpolated
 * bodies between their last two poses. The pose last shown is kept for each body, so that the
 * simulation can tell its own writes to a transform from those of others.
 */
#include "engine/physics/Simulation.h"

#include "engine/physics/Bullet.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <BulletCollision/CollisionDispatch/btCollisionDispatcher.h>
#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

#include <algorithm>

namespace engine
{

namespace
{

/// Fixed scenery and its triggers never meet each other; everything else may.
enum Group
{
    SceneryGroup = 1,
    BodyGroup = 2
};

/// How long a body must rest to fall asleep, s.
constexpr float restingTime = 0.5f;

/// How deep things may lie in each other, m. Without it contacts come and go, and figures of many
/// limbs never come to rest.
constexpr float contactDepth = 0.001f;

/// How much room the search for neighbours gives a moving body ahead, as a share of half its size.
/// It looks again only once the body has left that room.
constexpr float roomAhead = 0.5f;

// Set by the constructor and cleared by the destructor, so only one simulation may exist at a
// time.
Simulation* current = nullptr;

Collider* ColliderOf(const btCollisionShape& shape)
{
    return static_cast<Collider*>(shape.getUserPointer());
}

bool CanShapesTouch(const btCollisionShape* a, const btCollisionShape* b)
{
    const Collider* first = ColliderOf(*a);
    const Collider* second = ColliderOf(*b);
    // A body's whole shape stands for no collider; its parts are asked about one by one.
    return first == nullptr || second == nullptr || Simulation::CanTouch(*first, *second);
}

/// A body whose colliders are all triggers, or that has none.
bool IsEmpty(const btCollisionShape& shape)
{
    return shape.isCompound() &&
           static_cast<const btCompoundShape&>(shape).getNumChildShapes() == 0;
}

// Called for each pair of neighbours before any exact test; a pair dropped here gets no contacts.
// Pairs with a body's whole shape pass, and the compound callbacks set in the constructor then ask
// CanShapesTouch about the parts.
void ExaminePair(btBroadphasePair& pair, btCollisionDispatcher& dispatcher,
                 const btDispatcherInfo& info)
{
    const auto shapeOf = [](const btBroadphaseProxy* proxy) {
        return static_cast<const btCollisionObject*>(proxy->m_clientObject)->getCollisionShape();
    };
    const btCollisionShape* first = shapeOf(pair.m_pProxy0);
    const btCollisionShape* second = shapeOf(pair.m_pProxy1);
    if (!IsEmpty(*first) && !IsEmpty(*second) && CanShapesTouch(first, second))
    {
        btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
    }
}

/// The collider that a touching shape is, or is a triangle of.
Collider& ColliderOf(const btCollisionObjectWrapper* wrapper)
{
    // A triangle of a mesh has a passing shape without a collider, so the search climbs to the
    // shape it came from. Some wrapper on the way up must belong to a collider, or the loop runs
    // past the last one.
    while (ColliderOf(*wrapper->getCollisionShape()) == nullptr)
    {
        wrapper = wrapper->m_parent;
    }
    return *ColliderOf(*wrapper->getCollisionShape());
}

/// Gives a new contact point the numbers of its colliders and the properties of their surfaces.
bool CompleteContact(btManifoldPoint& point, const btCollisionObjectWrapper* firstWrapper,
                     int /*part*/, int /*index*/, const btCollisionObjectWrapper* secondWrapper,
                     int secondPart, int secondIndex)
{
    // Without this, wheels and boxes stumble over the edges between the triangles of a flat road.
    btAdjustInternalEdgeContacts(point, secondWrapper, firstWrapper, secondPart, secondIndex);

    const Collider& first = ColliderOf(firstWrapper);
    const Collider& second = ColliderOf(secondWrapper);
    point.m_index0 = ColliderState::Of(first)->number;
    point.m_index1 = ColliderState::Of(second)->number;

    static const SurfaceMaterial usual;
    const SurfaceMaterial& a = first.Material() != nullptr ? *first.Material() : usual;
    const SurfaceMaterial& b = second.Material() != nullptr ? *second.Material() : usual;
    // The mean takes the place of the library's product: 0.4 and 0.8 give a friction of 0.6.
    point.m_combinedFriction = (a.friction + b.friction) / 2.0f;
    point.m_combinedRestitution = (a.bounciness + b.bounciness) / 2.0f;
    return true;
}

// Counts the ancestors: 0 for a root, 2 for a grandchild. Bodies are sorted by it, so that parents
// are shown before their children.
int DepthOf(const Transform& transform)
{
    int depth = 0;
    for (const Transform* place = transform.Parent().Get(); place != nullptr;
         place = place->Parent().Get())
    {
        ++depth;
    }
    return depth;
}

// The comparisons are exact on purpose, as they ask whether a value was written again, not whether
// it is close. A rotation with all signs turned counts as different, though it is the same turn.
bool IsSame(const Vector3& a, const Vector3& b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

bool IsSame(const Quaternion& a, const Quaternion& b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
}

bool IsSame(const btTransform& a, const btTransform& b)
{
    return a.getOrigin() == b.getOrigin() && a.getBasis() == b.getBasis();
}

// True as long as nothing but Show or Follow has changed the object's pose.
bool IsShownAt(const Rigidbody& body, const BodyState& state)
{
    return IsSame(body.Transform().Position(), state.shownPosition) &&
           IsSame(body.Transform().Rotation(), state.shownRotation);
}

std::unique_ptr<btBroadphaseInterface> CreateBroadphase()
{
    auto broadphase = std::make_unique<btDbvtBroadphase>();
    broadphase->setVelocityPrediction(roomAhead);
    return broadphase;
}

// Equal depths are not higher than each other, which the sorted insertion and the stable sort need
// for a valid order.
bool IsHigher(const Rigidbody* a, const Rigidbody* b)
{
    return BodyState::Of(*a).depth < BodyState::Of(*b).depth;
}

} // namespace

Simulation::Simulation()
    : configuration(std::make_unique<btDefaultCollisionConfiguration>()),
      dispatcher(std::make_unique<btCollisionDispatcher>(configuration.get())),
      broadphase(CreateBroadphase()),
      solver(std::make_unique<btSequentialImpulseConstraintSolver>()),
      world(std::make_unique<btDiscreteDynamicsWorld>(dispatcher.get(), broadphase.get(),
                                                      solver.get(), configuration.get()))
{
    current = this;
    // The library then refreshes the boxes of active objects only. Whatever moves or reshapes a
    // sleeping one must call updateSingleAabb itself, as Refresh, Follow and Settle do.
    world->setForceUpdateAllAabbs(false);
    world->getSolverInfo().m_linearSlop = contactDepth;
    dispatcher->setNearCallback(&ExaminePair);

    // These belong to the library as a whole.
    gCompoundChildShapePairCallback = &CanShapesTouch;
    gCompoundCompoundChildShapePairCallback = &CanShapesTouch;
    gContactAddedCallback = &CompleteContact;
    gDeactivationTime = restingTime;
    btSetCustomEnterProfileZoneFunc([](const char*) {});
    btSetCustomLeaveProfileZoneFunc([] {});
}

Simulation::~Simulation()
{
    current = nullptr;
}

Simulation* Simulation::Current()
{
    return current;
}

// Both colliders must have been added, since their states are read unchecked. The first test also
// refuses two pieces of scenery, because both bodies are null and so equal. A kinematic body and
// scenery touch only if one of the colliders is a trigger, as neither side can be pushed.
bool Simulation::CanTouch(const Collider& a, const Collider& b)
{
    const ColliderState& first = *ColliderState::Of(a);
    const ColliderState& second = *ColliderState::Of(b);
    if (first.body == second.body || !Physics::LayersTouch(first.layer, second.layer))
    {
        return false;
    }
    const auto detects = [](const Ref<Rigidbody>& body) {
        return body == nullptr || body->DetectsCollisions();
    };
    const auto isPushable = [](const Ref<Rigidbody>& body) {
        return body != nullptr && !body->IsKinematic();
    };
    return detects(first.body) && detects(second.body) &&
           (a.IsTrigger() || b.IsTrigger() || isPushable(first.body) || isPushable(second.body));
}

// --- What takes part

Simulation::Place& Simulation::Watch(Transform& transform)
{
    transform.WatchMoves(true);
    // Makes an empty entry where there is none yet. One object can hold a body and several
    // colliders, which share the entry.
    return places[&transform];
}

// The caller must have cleared its own part of the entry, which has to exist. The transform stays
// watched while a body or a collider on it still needs that.
void Simulation::Unwatch(Transform& transform)
{
    const auto place = places.find(&transform);
    if (place->second.body == nullptr && place->second.colliders.empty())
    {
        places.erase(place);
        transform.WatchMoves(false);
    }
}

void Simulation::Add(Collider& collider)
{
    collider.state = std::make_unique<ColliderState>();
    collider.state->number = contacts.Add(collider);
    Watch(collider.Transform()).colliders.push_back(&collider);
    // The shape is made in Settle at the next Refresh; until then the collider touches nothing.
    Outdate(collider);
}

void Simulation::Remove(Collider& collider)
{
    // This comes first, because the body's shape and the search for neighbours hold plain pointers
    // to what the state owns.
    Leave(collider);
    // Left in the list, the collider would be settled by the next Refresh without a state.
    if (collider.state->isOutdated)
    {
        std::erase(outdatedColliders, &collider);
    }
    contacts.Remove(collider.state->number);
    std::erase(places[&collider.Transform()].colliders, &collider);
    Unwatch(collider.Transform());
    collider.state.reset();
}

void Simulation::Add(Rigidbody& body)
{
    BodyState& state = BodyState::Of(body);
    Watch(body.Transform()).body = &body;
    state.depth = DepthOf(body.Transform());
    // Needs the depth set above, and keeps the list sorted with parents first.
    bodies.insert(std::upper_bound(bodies.begin(), bodies.end(), &body, &IsHigher), &body);

    state.shownPosition = body.Transform().Position();
    state.shownRotation = body.Transform().Rotation();
    state.Place(ToBullet(state.shownPosition, state.shownRotation));
    state.bullet.setUserPointer(&body);
    world->addRigidBody(&state.bullet, BodyGroup, SceneryGroup | BodyGroup);
    state.isInWorld = true;
    Outdate(body);
    // Colliders below may have been scenery or parts of a body further up. Settle looks for their
    // body again and finds this one through the entry made above.
    OutdateCollidersBelow(body);
}

void Simulation::Remove(Rigidbody& body)
{
    BodyState& state = BodyState::Of(body);
    // Joints let go while the body is still in the world, as their constraints refer to it.
    for (Joint* joint : joints)
    {
        if (joint->Holds(state.bullet))
        {
            joint->Release();
        }
    }
    places[&body.Transform()].body = nullptr;
    OutdateCollidersBelow(body);
    // Goes through a copy, since Leave takes each collider out of the list it comes from.
    for (Collider* collider : std::vector<Collider*>(state.colliders))
    {
        Leave(*collider);
    }
    // This has to follow the loop, because Leave outdates the body again for each part it takes
    // away.
    if (state.isOutdated)
    {
        std::erase(outdatedBodies, &body);
        state.isOutdated = false;
    }
    std::erase(bodies, &body);
    world->removeRigidBody(&state.bullet);
    state.isInWorld = false;
    Unwatch(body.Transform());
}

void Simulation::OutdateCollidersBelow(const Rigidbody& body)
{
    for (const Ref<Collider>& collider : body.GetComponentsInChildren<Collider>(true))
    {
        if (ColliderState::Of(*collider) != nullptr)
        {
            Outdate(*collider);
        }
    }
}

void Simulation::Outdate(Collider& collider)
{
    // The flag keeps the collider from being listed twice, however many changes come before the
    // next Refresh.
    if (!std::exchange(collider.state->isOutdated, true))
    {
        outdatedColliders.push_back(&collider);
    }
}

void Simulation::Outdate(Rigidbody& body)
{
    if (!std::exchange(BodyState::Of(body).isOutdated, true))
    {
        outdatedBodies.push_back(&body);
    }
}

// Drops the contacts stored for the body's pairs but not the pairs, so that the next step examines
// them afresh. The body is woken because the library skips pairs in which both sleep.
void Simulation::ForgetContacts(const Rigidbody& body)
{
    BodyState& state = BodyState::Of(body);
    if (state.isInWorld)
    {
        broadphase->getOverlappingPairCache()->cleanProxyFromPairs(
            state.bullet.getBroadphaseHandle(), dispatcher.get());
        state.bullet.activate(true);
    }
}

// --- Following the scene

void Simulation::Refresh()
{
    // First, so that everything moved since the last call is in the lists before they are worked
    // through.
    FollowTransforms(true);
    for (Collider* collider : outdatedColliders)
    {
        collider->state->isOutdated = false;
        Settle(*collider);
    }
    outdatedColliders.clear();

    // Only now is this list complete, as settling colliders adds the bodies whose parts came, went
    // or moved.
    for (Rigidbody* body : outdatedBodies)
    {
        BodyState& state = BodyState::Of(*body);
        state.Apply(*body);
        state.isOutdated = false;
        world->updateSingleAabb(&state.bullet);
        state.bullet.activate(true);
    }
    outdatedBodies.clear();
}

// Takes the transforms moved since the last call and passes each move on. After the simulation has
// moved bodies itself, withParts is false: parts travel with their body and keep their place in
// it, while triggers and other free objects must still follow.
void Simulation::FollowTransforms(bool withParts)
{
    World::Current().TakeMovedTransforms(moved);
    for (const Transform* transform : moved)
    {
        const auto place = places.find(transform);
        if (place == places.end())
        {
            continue;
        }
        if (place->second.body != nullptr)
        {
            Follow(*place->second.body);
        }
        for (Collider* collider : place->second.colliders)
        {
            if (withParts || !collider->state->isPart)
            {
                Outdate(*collider);
            }
        }
    }
}

void Simulation::Follow(Rigidbody& body)
{
    BodyState& state = BodyState::Of(body);
    if (const int depth = DepthOf(body.Transform()); depth != state.depth)
    {
        state.depth = depth;
        // A new parent can change the depth, and the order has to hold again before bodies are
        // shown. Bodies of equal depth keep their order.
        std::stable_sort(bodies.begin(), bodies.end(), &IsHigher);
    }
    // The move was the simulation's own, made by Show, so the body is there already.
    if (IsShownAt(body, state))
    {
        return;
    }
    state.shownPosition = body.Transform().Position();
    state.shownRotation = body.Transform().Rotation();
    // The pose set from outside now counts, and BeginPhysicsSteps must not put the body back to
    // the simulated one.
    state.isBetweenSteps = false;
    if (!isStepping)
    {
        state.turnedFrom.reset();
    }
    else if (!state.turnedFrom)
    {
        // Only the first turn during a run of steps is noted, so that several turns in a row are
        // measured from where the body stood before them.
        state.turnedFrom = state.Pose().getRotation();
    }
    state.Place(ToBullet(state.shownPosition, state.shownRotation));
    // A body without parts is skipped by ExaminePair, so its box need not be right.
    if (!IsEmpty(state.shape))
    {
        world->updateSingleAabb(&state.bullet);
    }
}

btTransform Simulation::PlaceInWorld(const Collider& collider)
{
    const Transform& transform = collider.Transform();
    return ToBullet(transform.ToWorldPoint(collider.ShapeCentre()),
                    transform.Rotation() * collider.ShapeRotation());
}

// Climbs from the collider to the body, which must be on the same object or above it. With the
// centre at (1, 0, 0) on a child at (0, 1, 0) with scale 2 and no rotation, the point becomes (2,
// 1, 0); a body scale of 3 makes it (6, 3, 0).
btTransform Simulation::PlaceInBody(const Collider& collider, const Rigidbody& body)
{
    // Found from the objects in between, so that not a bit of it changes while the body moves.
    Vector3 point = collider.ShapeCentre();
    Quaternion rotation = collider.ShapeRotation();
    for (const Transform* place = &collider.Transform(); place != &body.Transform();
         place = place->Parent().Get())
    {
        point = place->LocalPosition() + place->LocalRotation() * point.Scaled(place->LocalScale());
        rotation = place->LocalRotation() * rotation;
    }
    return ToBullet(point.Scaled(body.Transform().LossyScale()), rotation);
}

// The nearest body wins, beginning with the object itself; null means scenery.
Rigidbody* Simulation::FindBody(const Transform& transform) const
{
    for (const Transform* place = &transform; place != nullptr; place = place->Parent().Get())
    {
        const auto found = places.find(place);
        if (found != places.end() && found->second.body != nullptr)
        {
            return found->second.body;
        }
    }
    return nullptr;
}

// Compares the collider with what its state was last built from. A change of shape, scale, layer
// or body takes it out and joins it anew, while a mere move only updates its place.
void Simulation::Settle(Collider& collider)
{
    ColliderState& state = *collider.state;
    const Transform& transform = collider.Transform();
    Rigidbody* body = FindBody(transform);
    // A trigger is never a part, even under a body, but state.body still names that body, so that
    // CanTouch keeps the two apart.
    const bool isPart = body != nullptr && !collider.IsTrigger();
    const btTransform place = isPart ? PlaceInBody(collider, *body) : PlaceInWorld(collider);
    const Vector3 scale = transform.LossyScale();
    const int layer = collider.Object().Layer();

    const bool needsShape = state.needsShape || !IsSame(scale, state.scale);
    // Has a shape but is nowhere in the simulation, as after its body was removed. If that body is
    // back before the next Refresh, nothing else here would differ, and the collider would stay
    // out.
    const bool hasLeft = state.shape != nullptr && !state.isPart && state.object == nullptr;
    if (needsShape || hasLeft || state.body != body || state.layer != layer)
    {
        // Must come before the new shape is made, as the old one may still be a child of the
        // body's shape.
        Leave(collider);
        if (needsShape)
        {
            state.shape = collider.CreateShape(scale);
        }
        state.needsShape = false;
        state.scale = scale;
        state.layer = layer;
        state.body = body;
        state.place = place;
        // A collider that yields no shape takes no part until something outdates it again.
        if (state.shape != nullptr)
        {
            state.shape->setUserPointer(&collider);
            Join(collider, isPart);
        }
    }
    else if (!IsSame(place, state.place))
    {
        state.place = place;
        if (state.isPart)
        {
            Outdate(*body);
        }
        else if (state.object != nullptr)
        {
            state.object->setWorldTransform(place);
            world->updateSingleAabb(state.object.get());
            Wake(*state.object);
        }
    }
}

void Simulation::Join(Collider& collider, bool asPart)
{
    ColliderState& state = *collider.state;
    if (asPart)
    {
        state.isPart = true;
        // Only listed here; the body takes the part over when Refresh applies it.
        BodyState::Of(*state.body).colliders.push_back(&collider);
        Outdate(*state.body);
        return;
    }
    state.object = std::make_unique<btCollisionObject>();
    state.object->setCollisionShape(state.shape.get());
    state.object->setWorldTransform(state.place);
    // Kinematic, since scenery that moves must wake what lies on it.
    state.object->setCollisionFlags(
        btCollisionObject::CF_KINEMATIC_OBJECT | btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK |
        (collider.IsTrigger() ? btCollisionObject::CF_NO_CONTACT_RESPONSE : 0));
    state.object->forceActivationState(ISLAND_SLEEPING);
    // Only the search for neighbours knows it: each step goes through all objects of the library's
    // world several times.
    const bool isScenery = state.body == nullptr;
    btVector3 low;
    btVector3 high;
    state.shape->getAabb(state.place, low, high);
    // Scenery looks for bodies only. A trigger under a body is in the body group and so meets
    // scenery as well.
    state.object->setBroadphaseHandle(broadphase->createProxy(
        low, high, state.shape->getShapeType(), state.object.get(),
        isScenery ? SceneryGroup : BodyGroup, isScenery ? BodyGroup : SceneryGroup | BodyGroup,
        dispatcher.get()));
    // Active for one step, so that sleeping bodies at its place are examined against it too.
    Wake(*state.object);
}

void Simulation::Leave(Collider& collider)
{
    ColliderState& state = *collider.state;
    if (std::exchange(state.isPart, false))
    {
        BodyState& body = BodyState::Of(*state.body);
        std::erase(body.colliders, &collider);
        // The shape itself stays with the collider's state, so that it can join again without
        // being rebuilt.
        body.shape.removeChildShape(state.shape.get());
        Outdate(*state.body);
    }
    else if (state.object != nullptr)
    {
        // The list holds plain pointers, so the object must be out of it before it is destroyed.
        std::erase(awake, state.object.get());
        broadphase->destroyProxy(state.object->getBroadphaseHandle(), dispatcher.get());
        state.object.reset();
    }
}

void Simulation::Wake(btCollisionObject& object)
{
    // An active object is in the list already, so it is never added twice. PhysicsStep puts all
    // listed ones back to sleep.
    if (!object.isActive())
    {
        object.forceActivationState(ACTIVE_TAG);
        awake.push_back(&object);
    }
}

// --- Steps

void Simulation::BeginPhysicsSteps()
{
    // Moves from outside are taken first, which clears isBetweenSteps for those bodies. The loop
    // then returns only the others from their interpolated pose to the simulated one.
    FollowTransforms(true);
    for (Rigidbody* body : bodies)
    {
        if (std::exchange(BodyState::Of(*body).isBetweenSteps, false))
        {
            Show(*body, BodyState::Of(*body).Pose());
        }
    }
    // Takes in the moves that Show has just made, before isStepping is set.
    FollowTransforms(false);
    isStepping = true;
}

void Simulation::PhysicsStep(float seconds)
{
    Refresh();
    for (Rigidbody* body : bodies)
    {
        BodyState::Of(*body).Accelerate(*body, seconds);
    }
    for (Joint* joint : joints)
    {
        joint->BeginStep();
    }
    TurnWheels(seconds);
    // With 0 substeps the library makes one step of exactly this length and does no dividing or
    // interpolating of its own.
    world->stepSimulation(seconds, 0);
    for (btCollisionObject* object : awake)
    {
        object->forceActivationState(ISLAND_SLEEPING);
    }
    awake.clear();

    for (Rigidbody* body : bodies)
    {
        // A kinematic body goes where it is put and is never held back.
        if (body->IsContinuous() && !body->IsKinematic())
        {
            StopAtObstacle(*body);
        }
    }
    for (Rigidbody* body : bodies)
    {
        const BodyState& state = BodyState::Of(*body);
        // A sleeping body stays where it is, even if an object above it has moved.
        if (state.isSteered ||
            (!body->IsKinematic() && (state.bullet.isActive() || !IsShownAt(*body, state))))
        {
            Show(*body, state.Pose());
        }
    }
    FollowTransforms(false);
    // Comes last, when the transforms already show the result of the step.
    contacts.Report(*dispatcher);
}

// Progress runs from 0, the pose before the last step, to 1, the pose after it. From x = 2 to x =
// 3, a progress of 0.25 shows the body at 2.25.
void Simulation::EndPhysicsSteps(float progress)
{
    // Cleared first, so that turns taken over from here on are not noted as made during steps.
    isStepping = false;
    FollowTransforms(true);
    for (Rigidbody* body : bodies)
    {
        BodyState& state = BodyState::Of(*body);
        const btTransform pose = state.Pose();
        const bool isBetween =
            body->IsInterpolated() && !body->IsKinematic() && !IsSame(state.earlier, pose);
        if (isBetween)
        {
            Show(*body, btTransform(state.earlier.getRotation().slerp(pose.getRotation(), progress),
                                    state.earlier.getOrigin().lerp(pose.getOrigin(), progress)));
        }
        else if (state.isBetweenSteps)
        {
            // Needed once when interpolation has just ended, for instance because it was switched
            // off; otherwise the body would stay at its last in-between pose.
            Show(*body, pose);
        }
        state.isBetweenSteps = isBetween;
    }
    FollowTransforms(false);
}

void Simulation::TurnWheels(float seconds)
{
    constexpr int rounds = 4; // enough for the wheels of a car to agree
    for (WheelCollider* wheel : wheels)
    {
        wheel->BeginStep(seconds);
    }
    // Every wheel has begun before the first one grips, and all grip once before any grips again,
    // so that each round builds on what the whole set did in the last.
    for (int round = 0; round < rounds; ++round)
    {
        for (WheelCollider* wheel : wheels)
        {
            wheel->Grip(seconds);
        }
    }
    for (WheelCollider* wheel : wheels)
    {
        wheel->EndStep(seconds);
    }
}

void Simulation::StopAtObstacle(const Rigidbody& body)
{
    BodyState& state = BodyState::Of(body);
    btTransform place = state.bullet.getWorldTransform();
    const Vector3 start = FromBullet(state.centreBefore);
    const Vector3 way = FromBullet(place.getOrigin()) - start;
    float length = way.Length();
    // A body 0.5 m thick that moved 0.3 m still overlaps the place it came from. The test for
    // colliders also guards the use of front() below.
    if (length < state.thickness || state.colliders.empty())
    {
        return; // it still meets everything on its way
    }
    // A core of half the body's thickness touches only what the body would pass through. What it
    // is in already is left to the solver, which pushes it out.
    const Ray ray{start, way / length};
    for (const RayHit& hit :
         Physics::SphereCastAll(ray, state.thickness / 2.0f, {.length = length, .triggers = false}))
    {
        // The first collider speaks for the body, and its layer decides. The body's own colliders
        // are refused too, as they share its body.
        if (hit.distance > 0.0f && CanTouch(*state.colliders.front(), *hit.collider))
        {
            length = std::min(length, hit.distance);
        }
    }
    // Only the centre is drawn back: if it went 3 m and the nearest hit is at 1.2 m, it ends at
    // 1.2 m. Rotation and speed stay, so the next step lets the body meet the obstacle.
    place.setOrigin(ToBullet(ray.At(length)));
    state.bullet.setWorldTransform(place);
}

void Simulation::Show(Rigidbody& body, const btTransform& pose)
{
    BodyState& state = BodyState::Of(body);
    Transform& transform = body.Transform();
    transform.SetPose(FromBullet(pose.getOrigin()), FromBullet(pose.getRotation()));
    // Read back instead of copied from the pose, since the transform may round what it is given
    // and IsShownAt compares exactly.
    state.shownPosition = transform.Position();
    state.shownRotation = transform.Rotation();
}

} // namespace engine
