/*
 * Keeps a six-axis Bullet constraint between the body found from this object upwards and the
 * connected body. BeginStep compares the fields with the constraint that exists, and then releases
 * it, joins anew or only moves its frames, so most setters merely store a value for the next step
 * to take up. Join records how the two bodies stand to each other at that moment, and the frames
 * of later steps are worked out from that record.
 */
#include "engine/physics/Joint.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

Joint::Joint() = default;

Joint::~Joint() = default;

void Joint::Describe(TypeBuilder<Joint>& type)
{
    type.Field("connectedBody", &Joint::connectedBody)
        .Field("anchor", &Joint::anchor)
        .Field("findsConnectedAnchor", &Joint::findsConnectedAnchor)
        .Field("connectedAnchor", &Joint::connectedAnchor)
        .Field("letsBodiesCollide", &Joint::letsBodiesCollide);
}

void Joint::SetConnectedAnchor(const Vector3& newAnchor)
{
    connectedAnchor = newAnchor;
    // Otherwise the next Join would overwrite the given point with one that it works out itself.
    findsConnectedAnchor = false;
}

void Joint::OnEnable()
{
    if (Simulation* simulation = Simulation::Current())
    {
        simulation->Add(*this);
    }
}

void Joint::OnDisable()
{
    Release();
    if (Simulation* simulation = Simulation::Current())
    {
        simulation->Remove(*this);
    }
}

void Joint::BeginStep()
{
    const Ref<Rigidbody> body = GetComponentInParent<Rigidbody>();
    const auto canHold = [](const Ref<Rigidbody>& one) {
        return one != nullptr && BodyState::Of(*one).isInWorld;
    };
    const bool holds = canHold(body) && canHold(connectedBody) && body != connectedBody;
    // A constraint keeps its two bodies for life, so another connected body needs a new one. After
    // this release the same step goes on to Join.
    if (constraint != nullptr && (!holds || joinedBody != connectedBody))
    {
        Release();
    }
    if (!holds)
    {
        return;
    }
    if (constraint == nullptr)
    {
        Join(*body);
    }

    // Bullet's bodies have no scale and have their origin at the centre of mass. With scale (2, 1,
    // 1) and an unturned centre at (0.5, 0, 0), the point (1, 0, 0) becomes (2, 0, 0) and then
    // (1.5, 0, 0).
    const auto frame = [](const Rigidbody& one, const Vector3& point, const Quaternion& rotation) {
        const Vector3 place = point.Scaled(one.Transform().LossyScale());
        return BodyState::Of(one).centre.inverse() * ToBullet(place, rotation);
    };
    const btTransform own = frame(*body, placeOnBody + anchor, AxesRotation());
    const btTransform other =
        frame(*connectedBody, connectedAnchor, joinedRotation * AxesRotation());
    // Setting the frames wakes both bodies, so doing it without a change would keep them from ever
    // falling asleep.
    if (!(own == constraint->getFrameOffsetA() && other == constraint->getFrameOffsetB()))
    {
        constraint->setFrames(own, other);
        body->WakeUp();
        connectedBody->WakeUp();
    }
    Limit(*constraint);
}

void Joint::Join(Rigidbody& body)
{
    const engine::Transform& other = connectedBody->Transform();
    joinedBody = connectedBody;
    const bool sitsOnBody = &Transform() == &body.Transform();
    placeOnBody = sitsOnBody ? Vector3() : body.Transform().ToLocalPoint(Transform().Position());
    // With this the axes on both bodies coincide at the moment of joining, at whatever angle the
    // bodies stand.
    joinedRotation = other.Rotation().Inverse() * body.Transform().Rotation();
    if (findsConnectedAnchor)
    {
        connectedAnchor = other.ToLocalPoint(body.Transform().ToWorldPoint(placeOnBody + anchor));
    }
    // The identity frames last only until BeginStep compares them with the real ones, right after
    // this returns.
    constraint = std::make_unique<btGeneric6DofSpring2Constraint>(
        BodyState::Of(body).bullet, BodyState::Of(*connectedBody).bullet,
        btTransform::getIdentity(), btTransform::getIdentity());
    // The library asks whether to switch collisions off, hence the negation.
    Simulation::Current()->Bullet().addConstraint(constraint.get(), !letsBodiesCollide);
}

void Joint::Release()
{
    if (constraint != nullptr)
    {
        // A sleeping body would otherwise stay hanging where the joint held it.
        constraint->getRigidBodyA().activate();
        constraint->getRigidBodyB().activate();
        Simulation::Current()->Bullet().removeConstraint(constraint.get());
        constraint.reset();
    }
}

bool Joint::Holds(const btRigidBody& body) const
{
    return constraint != nullptr &&
           (&constraint->getRigidBodyA() == &body || &constraint->getRigidBodyB() == &body);
}

} // namespace engine
