#include "engine/physics/WheelCollider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <array>

namespace engine
{

/// What a wheel works with during a physics step.
struct WheelState
{
    /// A direction in which the wheel holds on to the ground.
    struct Line
    {
        btVector3 direction;
        float ease = 0.0f; ///< speed that a push there gives the body, m/s for each Ns
        float push = 0.0f; ///< Ns so far
    };

    Line LineAlong(const btVector3& direction) const
    {
        return {direction, body->computeImpulseDenominator(point, direction)};
    }

    /// Pushes the body at the contact until it does not move along a line any more, as far as all
    /// pushes of the step stay within a limit.
    void Hold(Line& line, float limit) const
    {
        const btVector3 arm = point - body->getWorldTransform().getOrigin();
        const float speed = body->getVelocityInLocalPoint(arm).dot(line.direction);
        const float allowed = std::clamp(line.push - speed / line.ease, -limit, limit);
        if (allowed != line.push)
        {
            body->applyImpulse(line.direction * (allowed - line.push), arm);
            line.push = allowed;
        }
    }

    btRigidBody* body = nullptr; ///< null when the wheel has nothing to do
    btVector3 point;
    Line forward;
    Line sideways;
};

WheelCollider::WheelCollider() : state(std::make_unique<WheelState>()) {}

WheelCollider::~WheelCollider() = default;

void WheelCollider::Describe(TypeBuilder<WheelCollider>& type)
{
    type.Field("radius", &WheelCollider::radius)
        .Field("suspensionDistance", &WheelCollider::suspensionDistance)
        .Field("suspensionSpring", &WheelCollider::suspensionSpring)
        .Field("suspensionDamper", &WheelCollider::suspensionDamper)
        .Field("forwardGrip", &WheelCollider::forwardGrip)
        .Field("sidewaysGrip", &WheelCollider::sidewaysGrip)
        .Field("stepsPerLook", &WheelCollider::stepsPerLook);
}

void WheelCollider::OnEnable()
{
    if (Simulation* simulation = Simulation::Current())
    {
        simulation->Add(*this);
    }
}

void WheelCollider::OnDisable()
{
    contact.reset();
    body = nullptr; // it may come back below another one
    if (Simulation* simulation = Simulation::Current())
    {
        simulation->Remove(*this);
    }
}

void WheelCollider::SetMotorTorque(float torque)
{
    // A body that rests is woken by what would move it, not by being told the same again.
    if (torque != motorTorque || torque != 0.0f)
    {
        WakeBody();
    }
    motorTorque = torque;
}

void WheelCollider::SetBrakeTorque(float torque)
{
    if (torque != brakeTorque)
    {
        WakeBody();
    }
    brakeTorque = torque;
}

void WheelCollider::WakeBody()
{
    if (Carried() != nullptr)
    {
        body->WakeUp();
    }
}

const Ref<Rigidbody>& WheelCollider::Carried()
{
    if (body == nullptr)
    {
        body = GetComponentInParent<Rigidbody>();
    }
    return body;
}

Vector3 WheelCollider::WheelPosition() const
{
    return Transform().Position() - Transform().Up() * (suspensionDistance - compression);
}

Quaternion WheelCollider::WheelRotation() const
{
    return Transform().Rotation() * Quaternion::Euler(rolled, steerAngle, 0.0f);
}

void WheelCollider::PlaceModel(engine::Transform& model) const
{
    const engine::Transform& own = Transform();
    if (model.Parent() != own.Parent() || !(own.LocalScale() == Vector3::One()))
    {
        model.SetPose(WheelPosition(), WheelRotation());
        return;
    }
    // Side by side: the way through the world and back can be saved.
    model.SetLocalPosition(own.LocalPosition() - own.LocalRotation() * Vector3::Up() *
                                                     (suspensionDistance - compression));
    model.SetLocalRotation(own.LocalRotation() * Quaternion::Euler(rolled, steerAngle, 0.0f));
}

void WheelCollider::FindGround()
{
    const Vector3 up = Transform().Up();
    const Ray ray{Transform().Position() + up * radius, -up};
    const float reach = 2.0f * radius + suspensionDistance;
    if (contact && ++stepsSinceLook < stepsPerLook && contact->collider != nullptr && isOnScenery)
    {
        const float distance =
            Dot(contact->point - ray.origin, contact->normal) / Dot(ray.direction, contact->normal);
        const Vector3 point = ray.origin + ray.direction * distance;
        constexpr float furthest = 1.0f; // that a wheel gets in a step, m, unless it was put there
        if (Distance(point, contact->point) < furthest)
        {
            StandOn({point, contact->normal, contact->collider}, reach - distance);
            return;
        }
    }
    stepsSinceLook = 0;

    const int layer = Object().Layer();

    std::array<RayHit, 16> hits;
    const int count =
        Physics::RayCast(ray, hits, {.length = reach, .triggers = false, .except = body.Get()});
    const RayHit* ground = nullptr;
    for (const RayHit& hit : std::span(hits).first(static_cast<std::size_t>(count)))
    {
        if (Physics::LayersTouch(layer, hit.collider->Object().Layer()) &&
            (ground == nullptr || hit.distance < ground->distance))
        {
            ground = &hit;
        }
    }
    if (ground != nullptr)
    {
        // A wheel stands on the edge of a kerb, not on its side.
        constexpr float steepest = 0.5f; // cosine of the slope
        const Vector3 normal = Dot(ground->normal, up) > steepest ? ground->normal : up;
        isOnScenery = ground->body == nullptr;
        StandOn({ground->point, normal, ground->collider}, reach - ground->distance);
    }
    else
    {
        contact.reset();
        compression = 0.0f;
    }
}

void WheelCollider::StandOn(const WheelContact& ground, float depth)
{
    contact = depth >= 0.0f ? std::optional(ground) : std::nullopt;
    compression = std::clamp(depth, 0.0f, suspensionDistance);
}

void WheelCollider::BeginStep(float seconds)
{
    *state = {};
    if (Carried() == nullptr || body->IsKinematic() || body->IsSleeping())
    {
        return;
    }
    FindGround();
    if (!contact)
    {
        return;
    }
    btRigidBody& bullet = BodyState::Of(*body).bullet;
    const Vector3 up = Transform().Up();
    state->point = ToBullet(contact->point);
    const btVector3 arm = state->point - bullet.getWorldTransform().getOrigin();

    const float sinking = -bullet.getVelocityInLocalPoint(arm).dot(ToBullet(up));
    contact->load = std::max(suspensionSpring * compression + suspensionDamper * sinking, 0.0f);
    bullet.applyImpulse(ToBullet(up * (contact->load * seconds)), arm);

    const Vector3 heading =
        Transform().Rotation() * (Quaternion::Euler(0.0f, steerAngle, 0.0f) * Vector3::Forward());
    const Vector3 forward = ProjectOnPlane(heading, contact->normal).Normalised();
    state->body = &bullet;
    state->forward = state->LineAlong(ToBullet(forward));
    state->sideways = state->LineAlong(ToBullet(Cross(contact->normal, forward)));

    const float greatest = forwardGrip * contact->load;
    const float drive = std::clamp(motorTorque / radius, -greatest, greatest);
    bullet.applyImpulse(state->forward.direction * (drive * seconds), arm);
}

void WheelCollider::Grip(float seconds)
{
    if (state->body != nullptr)
    {
        const float load = contact->load * seconds;
        const float brake = std::min(brakeTorque / radius * seconds, forwardGrip * load);
        state->Hold(state->forward, brake);
        state->Hold(state->sideways, sidewaysGrip * load);
    }
}

void WheelCollider::EndStep(float seconds)
{
    if (state->body != nullptr)
    {
        const btVector3 arm = state->point - state->body->getWorldTransform().getOrigin();
        const float speed = state->body->getVelocityInLocalPoint(arm).dot(state->forward.direction);
        rolled = Repeat(rolled + speed * seconds / radius * radiansToDegrees, 360.0f);
    }
}

} // namespace engine
