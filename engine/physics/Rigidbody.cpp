/*
 * Couples the component with a Bullet body, which lives in its BodyState. Setters that change
 * mass, inertia or frozen axes store the value and call Apply, which works out centre and inertia
 * and hands them to Bullet. Forces and torques are gathered by Push as changes of speed, and
 * Accelerate adds them together with gravity and drag. Bullet's transform is that of the centre of
 * mass, so it is converted with "centre" wherever the object's pose is meant. Current brings the
 * body up to date before its pose or mass properties are read.
 */
#include "engine/physics/Rigidbody.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

/// Slower than both for a while, a body falls asleep.
constexpr float restingSpeed = 0.1f; // m/s
constexpr float restingSpin = 0.2f;  // rad/s

// Gives factors to multiply with: with only y frozen they are (1, 0, 1).
btVector3 FreeAxes(const Axes& frozen)
{
    return {frozen.x ? 0.0f : 1.0f, frozen.y ? 0.0f : 1.0f, frozen.z ? 0.0f : 1.0f};
}

/// Whether a body can go on with this. Once it has a speed that is no number, it would never get
/// another one.
bool IsUsable(const Vector3& speed)
{
    const bool isUsable =
        std::isfinite(speed.x) && std::isfinite(speed.y) && std::isfinite(speed.z);
    if (!isUsable)
    {
        LogWarningOnce("a push or speed that is not a number does not reach its body");
    }
    return isUsable;
}

} // namespace

void Axes::Describe(TypeBuilder<Axes>& type)
{
    type.Field("x", &Axes::x).Field("y", &Axes::y).Field("z", &Axes::z);
}

// --- What the simulation keeps

BodyState::BodyState() : shape(false), bullet(1.0f, nullptr, &shape, {1, 1, 1})
{
    // Gravity and drag are added by Accelerate; the twist of spinning tops
    // is left out, as it makes cars nervous.
    bullet.setFlags(BT_DISABLE_WORLD_GRAVITY);
    bullet.setSleepingThresholds(restingSpeed, restingSpin);
}

// Puts the body somewhere at once, without a movement. The interpolation transform and the earlier
// pose go along, since a difference between them and the new pose would look like motion.
void BodyState::Place(const btTransform& pose)
{
    bullet.setWorldTransform(pose * centre);
    bullet.setInterpolationWorldTransform(pose * centre);
    bullet.updateInertiaTensor();
    bullet.activate(true);
    earlier = pose;
}

void BodyState::Weigh(const Rigidbody& body)
{
    // By the volume of the box around each part. Open meshes weigh nothing: they do not move
    // freely.
    btCompoundShape parts(false);
    std::vector<btScalar> weights;
    btScalar total = 0.0f;
    for (const Collider* collider : colliders)
    {
        const ColliderState& part = *ColliderState::Of(*collider);
        if (part.shape->isConvex())
        {
            constexpr btScalar least = 1e-3f; // for flat parts, m
            btVector3 low;
            btVector3 high;
            part.shape->getAabb(btTransform::getIdentity(), low, high);
            const btVector3 size = high - low;
            // The weights are matched to the parts by index, so both lists must grow together.
            parts.addChildShape(part.place, part.shape.get());
            // The least size keeps a flat part from weighing nothing: 2 by 1 by 0 m counts as
            // 0.002.
            weights.push_back(btMax(size.x(), least) * btMax(size.y(), least) *
                              btMax(size.z(), least));
            total += weights.back();
        }
    }
    btTransform axes = btTransform::getIdentity();
    btVector3 found(1, 1, 1);
    // Without a convex part the centre stays at the object's origin and the inertia at (1, 1, 1),
    // and there is no division by a total of zero.
    if (!weights.empty())
    {
        for (btScalar& weight : weights)
        {
            // Shares out the body's mass: volumes of 3 and 1 in a body of 8 kg become 6 and 2 kg.
            weight *= body.Mass() / total;
        }
        parts.calculatePrincipalAxisTransform(weights.data(), axes, found);
    }
    // Each value that was set by hand wins over the computed one, independently of the other two.
    centreOfMass = body.centreOfMass ? ToBullet(*body.centreOfMass) : axes.getOrigin();
    inertia = body.inertiaTensor ? ToBullet(*body.inertiaTensor) : found;
    inertiaRotation = body.inertiaRotation ? ToBullet(*body.inertiaRotation) : axes.getRotation();
}

void BodyState::Apply(const Rigidbody& body)
{
    Weigh(body);
    btVector3 resistance = inertia;
    btQuaternion axes = inertiaRotation;
    const Axes& frozen = body.FrozenRotation();
    if (frozen != Axes())
    {
        // About a frozen axis nothing turns the body, which the library knows as no inertia at all.
        const btMatrix3x3 turn(axes);
        // The inertia is known along its own axes, but the frozen axes are the object's, so the
        // tensor is turned into the object's space first. A diagonal of (2, 3, 4) with z frozen
        // then becomes (2, 3, 0).
        const btMatrix3x3 tensor = turn.scaled(inertia) * turn.transpose();
        resistance = btVector3(tensor[0][0], tensor[1][1], tensor[2][2]) * FreeAxes(frozen);
        axes = btQuaternion::getIdentity();
    }

    // Must be read before the centre changes. If the centre moves from the origin to (0, 1, 0),
    // Bullet's transform shifts by that much below, while the object stays where it is.
    const btTransform pose = Pose();
    const btTransform newCentre(axes, centreOfMass);
    // The parts are stored relative to the centre, so they must be placed anew when it moves, even
    // if no collider has changed.
    if (isOutdated || !(newCentre == centre))
    {
        centre = newCentre;
        PlaceParts();
    }

    if (body.IsKinematic())
    {
        bullet.setMassProps(0.0f, {0, 0, 0}); // which means: too heavy to be pushed
    }
    else
    {
        bullet.setMassProps(body.Mass(), resistance);
    }
    bullet.setLinearFactor(FreeAxes(body.FrozenPosition()));
    // This replaces all flags, so it must follow setMassProps, which marks a body without mass as
    // static. A kinematic body must not keep that mark.
    bullet.setCollisionFlags(btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK |
                             (body.IsKinematic() ? btCollisionObject::CF_KINEMATIC_OBJECT : 0));
    bullet.setWorldTransform(pose * centre);
    bullet.setInterpolationWorldTransform(pose * centre);
    // Depends on the rotation and the inertia set above, and so comes last.
    bullet.updateInertiaTensor();
}

void BodyState::PlaceParts()
{
    while (shape.getNumChildShapes() > 0)
    {
        shape.removeChildShapeByIndex(shape.getNumChildShapes() - 1);
    }
    for (const Collider* collider : colliders)
    {
        const ColliderState& part = *ColliderState::Of(*collider);
        // Bullet turns a body about the origin of its shape, which therefore has to be the centre
        // of mass.
        shape.addChildShape(centre.inverse() * part.place, part.shape.get());
    }
    btVector3 low;
    btVector3 high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    const btVector3 half = (high - low) / 2;
    // Half of the thinnest side: a box of 2 by 1 by 0.2 m gives 0.1.
    thickness = btMin(half.x(), btMin(half.y(), half.z()));
}

void BodyState::Accelerate(const Rigidbody& body, float seconds)
{
    // Velocity and centre are noted before anything below changes them.
    velocityBefore = bullet.getLinearVelocity();
    centreBefore = bullet.getWorldTransform().getOrigin();
    if (body.IsInterpolated())
    {
        earlier = Pose();
        // A rotation left in turnedFrom takes precedence over the present one as the start of
        // interpolation, and counts for one call only.
        earlier.setRotation(turnedFrom.value_or(earlier.getRotation()));
    }
    turnedFrom.reset();
    if (body.IsKinematic())
    {
        isSteered = nextPosition.has_value();
        if (isSteered)
        {
            // Unlike Place, this leaves the interpolation transform behind, and from the
            // difference Bullet works out the speed of a kinematic body. The rotation is kept.
            bullet.setWorldTransform(btTransform(Pose().getRotation(), ToBullet(*nextPosition)) *
                                     centre);
            bullet.activate(true);
            // A target serves for one step; without a new one the body stands still.
            nextPosition.reset();
        }
        return;
    }
    // Gravity must not pile up speed in a sleeping body. Pushes are not lost by this, as Push
    // wakes the body.
    if (bullet.isActive())
    {
        const btVector3 gravity = ToBullet(body.UsesGravity() ? Physics::Gravity() : Vector3());
        // Falling at 5 m/s with a drag of 0.5 and a step of 0.02 s gives (-5 - 0.1962) * 0.99,
        // about -5.144 m/s. The lower bound of zero keeps strong drag from turning the motion
        // round.
        bullet.setLinearVelocity((velocityBefore + newVelocity + gravity * seconds) *
                                 bullet.getLinearFactor() *
                                 btMax(0.0f, 1.0f - body.Drag() * seconds));

        const btMatrix3x3& axes = bullet.getWorldTransform().getBasis();
        const btVector3 spin = (bullet.getAngularVelocity() + newSpin) *
                               btMax(0.0f, 1.0f - body.AngularDrag() * seconds);
        // The spin is turned into the body's space, cleared about the frozen axes and turned back.
        // Apply leaves the centre unrotated when an axis is frozen, so these are then the object's
        // own axes.
        bullet.setAngularVelocity(axes *
                                  ((axes.transpose() * spin) * FreeAxes(body.FrozenRotation())));
    }
    newVelocity.setZero();
    newSpin.setZero();
}

// --- The component

Rigidbody::Rigidbody() : state(std::make_unique<BodyState>()) {}

Rigidbody::~Rigidbody() = default;

void Rigidbody::Describe(TypeBuilder<Rigidbody>& type)
{
    type.Property("mass", &Rigidbody::Mass, &Rigidbody::SetMass)
        .Property("drag", &Rigidbody::Drag, &Rigidbody::SetDrag)
        .Property("angularDrag", &Rigidbody::AngularDrag, &Rigidbody::SetAngularDrag)
        .Property("usesGravity", &Rigidbody::UsesGravity, &Rigidbody::SetUsesGravity)
        .Property("isKinematic", &Rigidbody::IsKinematic, &Rigidbody::SetKinematic)
        .Property("detectsCollisions", &Rigidbody::DetectsCollisions,
                  &Rigidbody::SetDetectsCollisions)
        .Property("isContinuous", &Rigidbody::IsContinuous, &Rigidbody::SetContinuous)
        .Property("isInterpolated", &Rigidbody::IsInterpolated, &Rigidbody::SetInterpolated)
        .Property("frozenPosition", &Rigidbody::FrozenPosition, &Rigidbody::SetFrozenPosition)
        .Property("frozenRotation", &Rigidbody::FrozenRotation, &Rigidbody::SetFrozenRotation)
        .Field("centreOfMass", &Rigidbody::centreOfMass)
        .Field("inertiaTensor", &Rigidbody::inertiaTensor)
        .Field("inertiaRotation", &Rigidbody::inertiaRotation);
}

void Rigidbody::OnEnable()
{
    if (Simulation* simulation = Simulation::Current())
    {
        simulation->Add(*this);
    }
}

void Rigidbody::OnDisable()
{
    if (state->isInWorld)
    {
        Simulation::Current()->Remove(*this);
    }
}

void Rigidbody::SetMass(float newMass)
{
    constexpr float least = 1e-6f;
    // Bullet takes a mass of zero for a body that cannot be moved, and the pushes below divide by
    // the mass.
    mass = std::max(newMass, least);
    state->Apply(*this);
}

void Rigidbody::SetUsesGravity(bool uses)
{
    usesGravity = uses;
    // A sleeping body would not notice that it may now fall.
    WakeUp();
}

void Rigidbody::SetKinematic(bool kinematic)
{
    if (isKinematic != kinematic)
    {
        isKinematic = kinematic;
        ApplySwitches();
    }
}

void Rigidbody::SetDetectsCollisions(bool detects)
{
    if (detectsCollisions != detects)
    {
        detectsCollisions = detects;
        ApplySwitches();
    }
}

void Rigidbody::ApplySwitches()
{
    state->Apply(*this);
    if (state->isInWorld)
    {
        // Contacts found under the old switch no longer tell how the body behaves.
        Simulation::Current()->ForgetContacts(*this);
    }
}

void Rigidbody::SetFrozenPosition(const Axes& axes)
{
    frozenPosition = axes;
    state->Apply(*this);
}

void Rigidbody::SetFrozenRotation(const Axes& axes)
{
    frozenRotation = axes;
    state->Apply(*this);
}

// The simulation does not keep a body outside the world up to date, so that one is placed from its
// transform on each call. Placing also wakes it, although the method is const.
BodyState& Rigidbody::Current() const
{
    if (state->isInWorld)
    {
        Simulation::Current()->Refresh();
    }
    else
    {
        state->Place(ToBullet(Transform().Position(), Transform().Rotation()));
    }
    return *state;
}

Vector3 Rigidbody::CentreOfMass() const
{
    return FromBullet(Current().centreOfMass);
}

void Rigidbody::SetCentreOfMass(const Vector3& centre)
{
    centreOfMass = centre;
    state->Apply(*this);
}

Vector3 Rigidbody::InertiaTensor() const
{
    return FromBullet(Current().inertia);
}

void Rigidbody::SetInertiaTensor(const Vector3& tensor)
{
    inertiaTensor = tensor;
    state->Apply(*this);
}

void Rigidbody::SetInertiaTensorRotation(const Quaternion& rotation)
{
    inertiaRotation = rotation.Normalised();
    state->Apply(*this);
}

Vector3 Rigidbody::Velocity() const
{
    return FromBullet(state->bullet.getLinearVelocity());
}

void Rigidbody::SetVelocity(const Vector3& velocity)
{
    // A kinematic body ignores this, as its speed follows from how it is moved.
    if (!isKinematic && IsUsable(velocity))
    {
        state->bullet.setLinearVelocity(ToBullet(velocity));
        WakeUp();
    }
}

Vector3 Rigidbody::AngularVelocity() const
{
    return FromBullet(state->bullet.getAngularVelocity());
}

void Rigidbody::SetAngularVelocity(const Vector3& velocity)
{
    if (!isKinematic && IsUsable(velocity))
    {
        state->bullet.setAngularVelocity(ToBullet(velocity));
        WakeUp();
    }
}

Vector3 Rigidbody::VelocityAt(const Vector3& point) const
{
    // The spin adds its cross product with the way from the centre: with a spin of (0, 2, 0), a
    // point 3 m along x moves by another (0, 0, -6).
    return Velocity() + Cross(AngularVelocity(), point - WorldCentreOfMass());
}

Vector3 Rigidbody::WorldCentreOfMass() const
{
    return FromBullet(Current().bullet.getWorldTransform().getOrigin());
}

Vector3 Rigidbody::Position() const
{
    return FromBullet(Current().Pose().getOrigin());
}

Quaternion Rigidbody::Rotation() const
{
    return FromBullet(Current().Pose().getRotation());
}

void Rigidbody::MovePosition(const Vector3& position)
{
    // A kinematic body in the world waits for the next step, so that it moves there with a speed
    // and can push others. Any other body jumps at once.
    if (isKinematic && state->isInWorld)
    {
        state->nextPosition = position;
    }
    else
    {
        Transform().SetPosition(position);
    }
}

// Gives the factor that turns a value into an impulse; callers divide by the mass to get a speed.
// With 2 kg and a step of 0.02 s, a value of 10 changes the speed by 0.1 as Force, 0.2 as
// Acceleration, 5 as Impulse and 10 as VelocityChange.
float Rigidbody::PushOf(ForceMode mode) const
{
    switch (mode)
    {
    case ForceMode::Force:
        return Time::StepLength();
    case ForceMode::Acceleration:
        return Time::StepLength() * mass;
    case ForceMode::Impulse:
        return 1.0f;
    case ForceMode::VelocityChange:
        break;
    }
    return mass;
}

void Rigidbody::AddForce(const Vector3& force, ForceMode mode)
{
    Push(force * (PushOf(mode) / mass), {});
}

void Rigidbody::AddRelativeForce(const Vector3& force, ForceMode mode)
{
    AddForce(Transform().ToWorldDirection(force), mode);
}

void Rigidbody::AddForceAt(const Vector3& force, const Vector3& point, ForceMode mode)
{
    const Vector3 impulse = force * PushOf(mode);
    // WorldCentreOfMass brings the body up to date, so it has to run before the inertia is read in
    // the next line.
    const btVector3 turn = ToBullet(Cross(point - WorldCentreOfMass(), impulse));
    Push(impulse / mass, FromBullet(state->bullet.getInvInertiaTensorWorld() * turn));
}

void Rigidbody::AddTorque(const Vector3& torque, ForceMode mode)
{
    const float push = PushOf(mode);
    // These two modes leave the inertia out, so every body gets the same spin. Dividing by the
    // mass undoes the factor from PushOf.
    if (mode == ForceMode::Acceleration || mode == ForceMode::VelocityChange)
    {
        Push({}, torque * (push / mass));
        return;
    }
    const btMatrix3x3& ease = Current().bullet.getInvInertiaTensorWorld();
    Push({}, FromBullet(ease * ToBullet(torque * push)));
}

void Rigidbody::AddRelativeTorque(const Vector3& torque, ForceMode mode)
{
    AddTorque(Transform().ToWorldDirection(torque), mode);
}

void Rigidbody::Push(const Vector3& velocity, const Vector3& spin)
{
    // Both parts must be finite, or neither is added. The sums wait for Accelerate, so Velocity
    // does not show a push until then.
    if (!isKinematic && IsUsable(velocity) && IsUsable(spin))
    {
        state->newVelocity += ToBullet(velocity);
        state->newSpin += ToBullet(spin);
        WakeUp();
    }
}

bool Rigidbody::IsSleeping() const
{
    return !state->bullet.isActive();
}

void Rigidbody::Sleep()
{
    // Has to come first, because it can wake the body again.
    BodyState& now = Current();
    now.bullet.setLinearVelocity({0, 0, 0});
    now.bullet.setAngularVelocity({0, 0, 0});
    // Waiting pushes are dropped too, or they would move the body as soon as it wakes.
    now.newVelocity.setZero();
    now.newSpin.setZero();
    now.bullet.forceActivationState(ISLAND_SLEEPING);
}

void Rigidbody::WakeUp()
{
    // The true forces it: without that, Bullet does not wake kinematic bodies.
    state->bullet.activate(true);
}

} // namespace engine
