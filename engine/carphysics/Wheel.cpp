#include "engine/carphysics/Wheel.h"

#include "engine/carphysics/SkidMarks.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace carphysics
{

using engine::Vector3;

namespace
{

/// Where along the wheel the ground is felt, as shares of the radius: ahead, below and behind.
constexpr float feelers[] = {0.65f, 0.0f, -0.65f};

/// The rubber block at the end of the suspension, against its spring.
constexpr float bumpStopFactor = 8.0f;

/// The share of its force that is left when the wheel goes down again at 0.9 m/s or quicker. A
/// block that gave everything back would throw the car up.
constexpr float bumpStopReturn = 0.1f;

/// A hard hit lifts the car at most by this many times the weight that the wheel carries at rest.
constexpr float hardestHit = 5.0f;

} // namespace

void Wheel::Describe(engine::TypeBuilder<Wheel>& type)
{
    type.Field("radius", &Wheel::radius)
        .Field("width", &Wheel::width)
        .Field("mass", &Wheel::mass)
        .Field("tyre", &Wheel::tyre)
        .Field("skidMarks", &Wheel::skidMarks);
}

void Wheel::OnCreate()
{
    if (Transform().ChildCount() > 0)
    {
        model = &Transform().Child(0);
        modelRest = model->LocalRotation();
    }
}

void Wheel::FindGround(const Vector3& up, engine::LayerMask groundLayers)
{
    const Vector3 rest = Transform().Position();
    const Vector3 ahead = Transform().Forward();
    // From the top of the tyre: a wheel that a hard landing has pressed into the ground comes out.
    const float above = suspensionTravel * 0.5f + radius;

    onGround = false;
    float highest = -suspensionTravel * 0.5f;
    for (const float feeler : feelers)
    {
        const float offset = feeler * radius;
        const float depth = std::sqrt(radius * radius - offset * offset);
        const engine::Ray ray{rest + ahead * offset + up * above, -up};
        const engine::QueryFilter filter{.length = above + depth + suspensionTravel * 0.5f,
                                         .layers = groundLayers,
                                         .triggers = false};
        const std::optional<engine::RayHit> hit = engine::Physics::RayCast(ray, filter);
        if (!hit)
        {
            continue;
        }
        // How far this point of the ground pushes the wheel up from where it is at rest.
        const float lift = above + depth - hit->distance;
        if (lift > highest)
        {
            highest = lift;
            onGround = true;
            groundPoint = hit->point;
            groundNormal = hit->normal;
            ground = hit->collider;
        }
    }
    if (!onGround)
    {
        ground = nullptr;
        patch.bend = {};
    }
    compression = highest / suspensionTravel + 0.5f;
}

float Wheel::Suspension(float seconds)
{
    const float lift = (compression - 0.5f) * suspensionTravel;
    const float speed = (compression - lastCompression) * suspensionTravel / seconds;
    lastCompression = compression;
    if (!onGround)
    {
        rimScraping = false;
        return load = 0.0f;
    }
    const float beyondEnd = std::max(0.0f, lift - suspensionTravel * 0.5f);
    rimScraping = beyondEnd > radius * 0.15f;
    const float givenBack = std::clamp(1.0f + speed, bumpStopReturn, 1.0f);
    const float spring =
        restLoad + suspensionRate * (lift + beyondEnd * bumpStopFactor * givenBack);
    const float damper = speed * (speed > 0.0f ? bumpRate : reboundRate);
    return load = std::clamp(spring + damper, 0.0f, restLoad * hardestHit);
}

void Wheel::BeginStep(const engine::Rigidbody& body)
{
    const Vector3 heading =
        engine::Quaternion::AngleAxis(steering, Transform().Up()) * Transform().Forward();
    forward = ProjectOnPlane(heading, groundNormal).Normalised();
    sideways = Cross(groundNormal, forward);

    Vector3 velocity = body.VelocityAt(groundPoint);
    const engine::Ref<engine::Rigidbody> carrier =
        ground != nullptr ? ground->Body() : engine::Ref<engine::Rigidbody>();
    if (carrier != nullptr)
    {
        velocity -= carrier->VelocityAt(groundPoint);
    }
    groundVelocity = {Dot(velocity, sideways), Dot(velocity, forward)};
    forceSum = {};
}

void Wheel::Turn(float brakeTorque, float seconds)
{
    engine::Vector2 force;
    if (onGround)
    {
        const float tread = angularVelocity * radius;
        force = patch.Step(tyre, {groundVelocity.x, groundVelocity.y - tread}, tread, load,
                           {sidewaysGripFactor, forwardGripFactor}, seconds);
        forceSum += force;
    }
    angularVelocity += (driveTorque - force.y * radius) * seconds / Inertia();

    // Brakes only ever hold: they stop the wheel, and do not turn it back.
    const float braked = brakeTorque * seconds / Inertia();
    angularVelocity = engine::MoveTowards(angularVelocity, 0.0f, braked);
    rotation += angularVelocity * seconds;
}

Vector3 Wheel::EndStep(int moments)
{
    wheelTireVelo = angularVelocity * radius;
    const float slip = wheelTireVelo - groundVelocity.y;
    lateralSlip = onGround ? groundVelocity.x : 0.0f;
    slipVelo = onGround ? engine::Vector2{lateralSlip, slip}.Length() : 0.0f;

    constexpr float slowest = 1.0f; // below this speed, m/s, slip is no longer told by ratio
    const float speed = std::max(std::abs(groundVelocity.y), slowest);
    slipRatio = onGround ? slip / speed : 0.0f;
    slipAngle = onGround ? std::atan2(lateralSlip, speed) * engine::radiansToDegrees : 0.0f;

    const engine::Vector2 force = forceSum / static_cast<float>(moments);
    return sideways * force.x + forward * force.y;
}

void Wheel::PlaceModel()
{
    if (model == nullptr)
    {
        return;
    }
    const float lift = (std::min(compression, 1.0f) - 0.5f) * suspensionTravel;
    model->SetLocalPosition(Vector3::Up() * lift);
    model->SetLocalRotation(
        engine::Quaternion::Euler(0.0f, steering, 0.0f) *
        engine::Quaternion::Euler(rotation * engine::radiansToDegrees, 0.0f, 0.0f) * modelRest);
}

void Wheel::LeaveMarks()
{
    constexpr float firstMarkSlip = 2.5f; // m/s
    constexpr float lastMarkSlip = 0.8f;  // a trail goes on until then, instead of in patches
    constexpr float darkestMarkSlip = 9.0f;
    const bool slips = slipVelo > (lastMark == SkidMarks::none ? firstMarkSlip : lastMarkSlip);
    const float slipIntensity =
        slips ? engine::InverseLerp(lastMarkSlip, darkestMarkSlip, slipVelo) : 0.0f;
    const float intensity =
        skidMarks == nullptr ? 0.0f : std::max(slipIntensity, skidMarks->rollingIntensity);
    if (!onGround || intensity == 0.0f)
    {
        lastMark = SkidMarks::none;
        return;
    }
    lastMark = skidMarks->AddMark(groundPoint, groundNormal, width, intensity, lastMark);
}

bool Wheel::IsOnSoftGround() const
{
    return skidMarks != nullptr && skidMarks->rollingIntensity > 0.0f;
}

void Wheel::SetSkidmarks(engine::Ref<SkidMarks> marks)
{
    skidMarks = marks;
    ResetSkidmarks();
}

void Wheel::ResetSkidmarks()
{
    lastMark = SkidMarks::none;
}

} // namespace carphysics
