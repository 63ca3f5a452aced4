/*
 * Runs one wheel through a physics step: it finds the ground, works out spring and damper, gets
 * the road force from the tyre, turns the wheel and pushes the body. The steps hand values on
 * through fields: Compress sets the load and the hub, RoadForce the grip, the road's torque and
 * the directions, which Spin and HoldOnSlope use. A wheel without ground clears its values and
 * stops there. OnFrame runs apart from this: it moves the models and sets additional_brake for the
 * physics steps that follow.
 */
#include "game/motorbike/BikeWheel.h"

#include "engine/carphysics/SkidMarks.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"

using engine::Clamp01;
using engine::Quaternion;
using engine::Vector3;

void Describe(engine::TypeBuilder<WheelPosition>& type)
{
    type.Value("FRONT_LEFT", WheelPosition::FRONT_LEFT)
        .Value("FRONT_RIGHT", WheelPosition::FRONT_RIGHT)
        .Value("REAR_LEFT", WheelPosition::REAR_LEFT)
        .Value("REAR_RIGHT", WheelPosition::REAR_RIGHT);
}

void BikeWheel::Describe(engine::TypeBuilder<BikeWheel>& type)
{
    type.Order(-20)
        .Field("useSphereCast", &BikeWheel::useSphereCast)
        .Field("model", &BikeWheel::model)
        .Field("fenderModel", &BikeWheel::fenderModel)
        .Field("staticFenderModel", &BikeWheel::staticFenderModel)
        .Field("rearFenderRotation", &BikeWheel::rearFenderRotation)
        .Field("rearFenderRotationPosition", &BikeWheel::rearFenderRotationPosition)
        .Field("steeringBar", &BikeWheel::steeringBar)
        .Field("mass", &BikeWheel::mass)
        .Field("radius", &BikeWheel::radius)
        .Field("width", &BikeWheel::width)
        .Field("rotationalInertia", &BikeWheel::rotationalInertia)
        .Field("wheelFrictionTorque", &BikeWheel::wheelFrictionTorque)
        .Field("rollingFrictionCoefficient", &BikeWheel::rollingFrictionCoefficient)
        .Field("staticFrictionCoefficient", &BikeWheel::staticFrictionCoefficient)
        .Field("gripMaterial", &BikeWheel::gripMaterial)
        .Field("gripSlip", &BikeWheel::gripSlip)
        .Field("gripVelo", &BikeWheel::gripVelo)
        .Field("gripPressure", &BikeWheel::gripPressure)
        .Field("tirePressureEnabled", &BikeWheel::tirePressureEnabled)
        .Field("tirePuncture", &BikeWheel::tirePuncture)
        .Field("bumpStopForceFactor", &BikeWheel::bumpStopForceFactor)
        .Field("slipVeloThreshold", &BikeWheel::slipVeloThreshold);
}

void BikeWheel::OnCreate()
{
    // The force curves multiply by m_gripMaterial, which CalcForces sets only later, so a search
    // for their peaks before the first step needs a value here.
    m_gripMaterial = gripMaterial;
    noSkidMarksLayer = engine::Layers::Number("NoSkidMarks");
}

void BikeWheel::OnFirstFrame()
{
    FindParts();
    MeasureModel();
    localScale = 1.0f / (trs->LocalScale().y * Transform().LocalScale().y);

    // Buttons and windows hang in the same world.
    layerMask = engine::LayerMask::All();
    // The motorbike's own layers are taken out so that a ray that starts inside it does not end at
    // it.
    for (const int layer :
         {trs->Object().Layer(), Object().Layer(), engine::Layers::Number("Crossroad"),
          engine::Layers::Number("GUI"), engine::Layers::Number("GUIInvisible")})
    {
        if (layer >= 0)
        {
            layerMask.bits &= ~(1u << layer);
        }
    }
    if (steeringBar != nullptr)
    {
        // CalcWheelMovement turns the bar from this rest position each frame, so the steering does
        // not add up.
        steeringBarRotation = steeringBar->LocalRotation();
    }
    skidmarks = cardynamics->skidmarks;
    InitWheel();
}

void BikeWheel::FindParts()
{
    cardynamics = GetComponentInParent<BikeDynamics>();
    body = GetComponentInParent<engine::Rigidbody>();
    trs = &cardynamics->Transform();
    drivetrain = trs->GetComponent<BikeDrivetrain>();
    controller = trs->GetComponent<BikeController>();
    if (model == nullptr)
    {
        model = &engine::SceneObject::Create("temp_model", &Transform()).Transform();
        engine::LogWarning("VantorCar: wheel model in " + engine::NameOf(wheelPos) +
                           " is missing. Using empty object (" + trs->Name() + ")");
    }
}

void BikeWheel::MeasureModel()
{
    if (const auto renderer = GetComponentInChildren<engine::MeshRenderer>())
    {
        engine::LogInfo("[BIKEPHYSICS] Calulating wheel radius: " + renderer->Name());
        // Its own box: that in the world is larger for a motorbike that stands at an angle.
        const Vector3 size =
            renderer->LocalBounds().size.Scaled(renderer->Transform().LossyScale());
        radius = 0.5f * std::max({size.x, size.y, size.z});
    }
    constexpr float rimPart = 0.6f;
    constexpr float lightest = 50.0f; // kg; lighter wheels would turn too nervously for a step
    rimRadius = rimPart * radius;
    radiusLoaded = radius;
    // The scalar is 1 for steps of 0.02 s, so steps of 0.01 s allow 25 kg.
    mass = std::max(mass, lightest * cardynamics->InvFixedTimeStepScalar());
    rotationalInertia = std::max(rotationalInertia, 0.5f * mass * radius * radius);
}

void BikeWheel::InitWheel()
{
    isRear = wheelPos >= WheelPosition::REAR_LEFT;
    constexpr float usualRimPart = 0.735f;
    // SetTireStiffness divides by the rim's radius, so a 0 must be replaced before it runs.
    rimRadius = rimRadius == 0.0f ? usualRimPart * radius : rimRadius;
    SetTireStiffness();
}

void BikeWheel::OnPhysicsStep()
{
    // A kinematic body is not moved by forces, and BumpStopForce divides by axlesNumber.
    if (axlesNumber == 0 || body->IsKinematic())
    {
        return;
    }
    const float seconds = engine::Time::Delta();
    velo = cardynamics->velo * 3.6f;
    dampAbsRoadVelo = cardynamics->dampAbsRoadVelo;
    // Raised by its radius, the sphere travels as far as a ray from the hub would measure: with
    // level ground 0.5 m below, 0.5 + 0.34 - 0.34.
    pos = Transform().Position() + Vector3::Up() * (useSphereCast ? radius : 0.0f);
    wheelVelo = body->VelocityAt(pos);
    MeasureFriction();

    onGroundDown = FindGround();
    if (!onGroundDown)
    {
        // The wheel keeps its spin in the air, as neither this branch nor LoseGround changes
        // angularVelocity.
        LoseGround();
        return;
    }
    Compress(seconds);
    const Vector3 roadForce = RearWheelIsDown() ? RoadForce(normalForce, groundNormal) : Vector3();
    Spin(seconds);
    body->AddForceAt(roadForce + groundNormal * suspensionForce, hub);
    HoldOnSlope();
    CalcSkidmarks();
}

// Runs before the ground is found, so the load is that of the step before, and 0 after time in the
// air. Both parts of the foot brake share one limit: 0.9 and 0.2 count as 1.
void BikeWheel::MeasureFriction()
{
    totalRotationalInertia = rotationalInertia + drivetrainInertia;
    totalFrictionTorque = wheelFrictionTorque +
                          normalForce * rollingFrictionCoefficient * radiusLoaded +
                          2.0f * handbrakeFrictionTorque * handbrake +
                          2.0f * brakeFrictionTorque * Clamp01(brake + additional_brake);
}

bool BikeWheel::FindGround()
{
    const Vector3 down = -Vector3::Up();
    const engine::QueryFilter filter{
        .length = suspensionTravel + radiusLoaded, .layers = layerMask, .triggers = false};
    std::optional<engine::RayHit> hit =
        useSphereCast ? engine::Physics::SphereCast({pos, down}, radiusLoaded, filter)
                      : engine::Physics::RayCast({pos, down}, filter);

    // Its hub is never higher than here. What the wheel touches above that is a wall and carries
    // nothing: what is straight below the hub does.
    const Vector3 highestHub = Transform().Position();
    if (hit && hit->point.y > highestHub.y)
    {
        hit = engine::Physics::RayCast({highestHub, down}, filter);
    }
    if (!hit)
    {
        return false;
    }
    ground = hit->collider;
    groundPoint = hit->point;
    groundNormal = hit->normal;
    cosine = Dot(groundNormal, Vector3::Up());
    roadDistance = hit->distance;
    return true;
}

void BikeWheel::LoseGround()
{
    ground = nullptr;
    compression = normalForce = suspensionForce = 0.0f;
    roadTorqueImpulse = wheelImpulse = 0.0f;
    wheelRoadVelo = wheelRoadVeloLat = absRoadVelo = wheelTireVelo = 0.0f;
    relaxLong = relaxLat = 0.0f;
    idealSlipRatio = idealSlipAngle = slipRatio = slipAngle = 0.0f;
    longitudinalSlip = lateralSlip = slipVelo = 0.0f;
    radiusLoaded = radius;
    // With the spring at full length, the next landing starts from no compression.
    springLength = suspensionTravel;
    ResetSkidmarks();
}

void BikeWheel::OnDisable()
{
    // Nobody sees or hears it roll on.
    onGroundDown = false;
    angularVelocity = 0.0f;
    LoseGround();
}

void BikeWheel::Compress(float seconds)
{
    // How fast the wheel is pushed into the ground, and how fast it will be in the next step.
    constexpr float almostLevel = 0.99f;
    const float oldNormalVelocity = normalVelocity;
    // Positive while the wheel sinks towards the ground. On slopes above about 8 degrees, where
    // the cosine falls below 0.99, the plain downward speed is used.
    normalVelocity = cosine >= almostLevel ? -cosine * Dot(wheelVelo, groundNormal)
                                           : -Dot(wheelVelo, Vector3::Up());
    deltaVelocity = normalVelocity - oldNormalVelocity;
    const float nextVelocity = normalVelocity + deltaVelocity;

    const bool isRigid = pressure == 0.0f || tirePuncture || !tirePressureEnabled;
    if (isRigid)
    {
        // A rigid wheel has no movement of its own, so its spring fills what the road leaves: 0.54
        // m less 0.34 m is 0.2 m. Otherwise the length is the one SuspensionForce left in the step
        // before.
        springLength = roadDistance - radiusLoaded;
    }
    compression = suspensionTravel - springLength;
    const float nextCompression = compression + nextVelocity * seconds;
    overTravel = compression - suspensionTravel;
    hub = Transform().Position() - Vector3::Up() * springLength;

    // On the ground the tyre itself does not give way.
    lateralTireStiffness = longitudinalTireStiffness = verticalTireStiffness = 0.0f;
    radiusLoaded = radius;
    compression = std::clamp(compression, 0.0f, suspensionTravel + radius);

    constexpr float weakest = 2000.0f; // N
    constexpr float strongest = 25000.0f;
    // A wheel on the ground carries at least 2000 N, even with its spring at full length, so the
    // tyre keeps a load to grip with.
    suspensionForce = std::clamp(SuspensionForce(compression), weakest, strongest);

    float bumpStopForce = 0.0f;
    if (bumpStopForceFactor > 0.0f && (overTravel >= 0.0f || nextCompression >= suspensionTravel))
    {
        // Only what exceeds the spring counts: a stop of 14000 N over a spring of 10000 N adds
        // 4000 N, and the tyre's load becomes 14000 N. Testing nextCompression lets the stop act a
        // step before the travel is used up.
        bumpStopForce = std::max(BumpStopForce(overTravel) - suspensionForce, 0.0f);
        body->AddForceAt(Vector3::Up() * (bumpStopForceFactor * bumpStopForce), pos);
    }
    normalForce = suspensionForce + bumpStopForce;
}

float BikeWheel::SuspensionForce(float pressedIn)
{
    const float seconds = engine::Time::Delta();
    // Takes back a twentieth of the change before the damper uses it: going from 0.4 to 0.5 m/s
    // leaves 0.495. The field itself changes, so the next step compares with this value.
    normalVelocity -= 0.05f * deltaVelocity;
    const float speed = normalVelocity;

    // The damper is softer beyond a certain speed, so that bumps do not shake the rider.
    const float slow = cardynamics->transitionDamperVelo;
    const float slowPart = std::clamp(speed, -slow, slow);
    // With a bumpRate of 4000, a limit of 0.2 m/s and a factor of 0.5, a speed of 0.5 m/s gives
    // 4000 * (0.2 + 0.3 * 0.5) = 1400 N instead of 2000 N.
    const float damper = speed > 0.0f
                             ? bumpRate * (slowPart + (speed - slowPart) * fastBumpFactor)
                             : reboundRate * (slowPart + (speed - slowPart) * fastReboundFactor);
    const float force = std::max(suspensionRate * pressedIn + damper, 0.0f);
    if (pressure == 0.0f || tirePuncture || !tirePressureEnabled)
    {
        return force;
    }

    // With air in the tyre the wheel moves between ground and spring as a mass of its own.
    constexpr float lightest = 150.0f; // kg
    const float wheelMass = std::max(mass, lightest * cardynamics->InvFixedTimeStepScalar());
    // The spring drives the wheel out and the ground drives it in: 3000 N on 150 kg for 0.02 s
    // make 0.4 m/s, less 0.3 m/s inwards, so the spring lengthens by 0.002 m.
    springLength += (seconds * force / wheelMass - normalVelocity) * seconds;
    const float extra = springLength <= 0.0f ? std::max(damper - force, 0.0f) : 0.0f;
    springLength = std::clamp(springLength, 0.0f, suspensionTravel);
    return force + extra;
}

float BikeWheel::BumpStopForce(float overtravel) const
{
    constexpr float stiffness = 32.0f;    // times the weight, for each metre
    constexpr float beginsBefore = 0.01f; // m
    const float scalar = 1.0f / cardynamics->InvFixedTimeStepScalar();
    const float carried = body->Mass() / static_cast<float>(axlesNumber);
    // With 100 kg carried this is about 31400 N/m. Steps longer than 0.04 s soften it, as a stiff
    // spring overshoots in long steps.
    const float rate = stiffness * -engine::Physics::Gravity().y * carried * Clamp01(2.0f * scalar);
    const float damping = 2.0f * std::sqrt(carried * rate);
    const float speed =
        cosine >= 0.8f ? cosine * Dot(wheelVelo, groundNormal) : Dot(wheelVelo, Vector3::Up());
    return (overtravel + beginsBefore) * rate - scalar * damping * speed;
}

bool BikeWheel::RearWheelIsDown() const
{
    // Standing on its front wheel, a motorbike is neither steered nor braked.
    const engine::Ref<BikeWheel>& rear = cardynamics->Axles()->rearAxle.wheel;
    // Without a rear wheel the answer is no, and the front wheel gets no road force either.
    return rear != nullptr && rear->onGroundDown;
}

float BikeWheel::TireForce()
{
    const float sidewall = radius - rimRadius;
    radiusLoaded = std::clamp(roadDistance - springLength, radius - sidewall, radius);
    return std::max(verticalTireStiffness * (radius - radiusLoaded), 0.0f);
}

Vector3 BikeWheel::RoadForce(float load, const Vector3& normal)
{
    const float seconds = engine::Time::Delta();
    ReadSurface();
    right = Transform().ToWorldDirection(
        Quaternion::Euler(0.0f, maxSteeringAngle * steering, 0.0f) * Vector3::Right());
    const float inclination_sin = Dot(normal, right);
    // Taking out the part along the normal lays the axle's direction flat on the road, so the
    // tyre's forces act along the ground and not into it.
    rightNormal = right - normal * inclination_sin;
    const Vector3 forwardNormal = Cross(rightNormal, normal);

    constexpr float mostInclination = 15.0f;
    // Rounding can push the sine just past 1, for which asin gives no number. A lean of 40 degrees
    // counts as 15.
    inclination =
        -std::clamp(std::asin(std::clamp(inclination_sin, -1.0f, 1.0f)) * engine::radiansToDegrees,
                    -mostInclination, mostInclination);
    wheelRoadVelo = Dot(forwardNormal, wheelVelo);
    wheelRoadVeloLat = Dot(rightNormal, wheelVelo);

    const BikeTyreForces forces =
        CalcForces(load, {.seconds = seconds,
                          .invFixedTimeStepScalar = cardynamics->InvFixedTimeStepScalar(),
                          .factor = cardynamics->factor,
                          .enableForceFeedback = cardynamics->enableForceFeedback});
    roadTorqueImpulse = forces.Fx * radiusLoaded * seconds;
    wheelImpulse = 0.0f;
    if (drivetrain != nullptr && drivetrain->ratio != 0.0f && drivetrain->clutch.position != 0.0f)
    {
        wheelImpulse = CalcWheelImpulse(totalFrictionTorque * seconds, roadTorqueImpulse,
                                        totalRotationalInertia, angularVelocity);
    }
    return forwardNormal * forces.Fx + rightNormal * forces.Fy;
}

float BikeWheel::CalcWheelImpulse(float totalFrictionTorqueImpulse, float roadTorqueImpulse,
                                  float totalRotationalInertia, float angularVelocity)
{
    // Friction can take no more than the wheel's own momentum: 3 kg*m^2 at 10 rad/s hold 30 Nms,
    // so 4 Nms of friction count in full, but for a wheel at rest they count as 0.
    return -(roadTorqueImpulse + std::clamp(totalRotationalInertia * angularVelocity,
                                            -totalFrictionTorqueImpulse,
                                            totalFrictionTorqueImpulse));
}

void BikeWheel::ReadSurface()
{
    const std::vector<carphysics::GroundSurface>& surfaces = cardynamics->physicMaterials;
    if (surfaces.empty() || isDirty)
    {
        return;
    }
    const auto isBelow = [this](const carphysics::GroundSurface& surface) {
        return surface.physicMaterial == ground->Material();
    };
    const auto found = std::find_if(surfaces.begin(), surfaces.end(), isBelow);
    // A ground whose material is not listed counts as the first surface, so the order of the list
    // matters.
    const carphysics::GroundSurface& surface = found != surfaces.end() ? *found : surfaces.front();
    gripMaterial = surface.grip;
    rollingFrictionCoefficient = surface.rollingFriction;
    staticFrictionCoefficient = surface.staticFriction;
    isSkidSmoke = surface.isSkidSmoke;
    isSkidMark = surface.isSkidMark;
    isDirty = surface.isDirty;
    surfaceType = surface.surfaceType;
}

void BikeWheel::Spin(float seconds)
{
    // In rad/s: 100 Nm for 0.02 s at 3 kg*m^2 take 0.67. MoveTowards ends at 0, so friction stops
    // the wheel but does not turn it back.
    const float friction = totalFrictionTorque * seconds / totalRotationalInertia;
    const float turned = engine::MoveTowards(
        angularVelocity + (lockingTorqueImpulse - roadTorqueImpulse) / totalRotationalInertia, 0.0f,
        friction);
    // In long steps only a part of the change counts: the tyre would answer too hard.
    constexpr float heldBack = 0.85f;
    // At a scalar of 1 only 0.15 of the change remains: from 40 to 38 rad/s gives 39.7. At 0.5 it
    // is 0.575 of it, giving 38.85.
    angularVelocity = turned - heldBack * (turned - angularVelocity) *
                                   Clamp01(cardynamics->InvFixedTimeStepScalar());
}

void BikeWheel::HoldOnSlope()
{
    // Tyres do not hold a standing motorbike by their slip: this does, against its weight.
    constexpr float fastest = 2.0f; // m/s
    constexpr float almostStanding = 1.0f;
    const float speed = body->Velocity().Length();
    if (speed > fastest)
    {
        return;
    }
    const float weight = CalculateFractionalMass() * -engine::Physics::Gravity().y;
    const float foot = Clamp01(brake + additional_brake);
    const float held = std::max(foot, handbrake);
    const bool isHeld = speed < almostStanding && held != 0.0f;
    const Vector3 ahead = Transform().Forward();

    const Vector3 side =
        isHeld ? right * (1.0f - held) - Cross(ahead, groundNormal) * held : rightNormal;
    const float most = staticFrictionCoefficient * m_gripMaterial * sidewaysGripFactor * weight;
    const float sideways = std::clamp(-cosine * weight * side.y, -most, most);
    // The two minus signs cancel, so the force points to the higher side: a weight of 1000 N and a
    // side.y of 0.1 give about 100 N, as far as the grip allows.
    body->AddForceAt(side * -sideways, hub);
    if (!isHeld)
    {
        return;
    }
    const float balance =
        isRear ? 1.0f - cardynamics->frontRearBrakeBalance : cardynamics->frontRearBrakeBalance;
    const float handBalance = isRear ? 1.0f - cardynamics->frontRearHandBrakeBalance
                                     : cardynamics->frontRearHandBrakeBalance;
    const bool isOneSided = balance >= 0.9f || balance <= 0.1f;
    // An axle that brakes nearly alone may hold more than its own share of the weight: a front
    // balance of 0.95 gives 1.9 at full foot brake, while the rear stays at 1.
    const float share =
        std::max({isOneSided ? foot * 2.0f * balance : 1.0f, handbrake * 2.0f * handBalance, 1.0f});
    // Points ahead along the ground. With the nose down its y is negative, which turns the force
    // backwards, so the force still acts uphill.
    const Vector3 uphill = Cross(Transform().Right(), groundNormal);
    const float along = std::clamp(uphill.y * weight * m_gripMaterial * forwardGripFactor * share,
                                   -totalFrictionTorque, totalFrictionTorque);
    body->AddForceAt(uphill * (along * held), hub);
}

float BikeWheel::CalculateFractionalMass() const
{
    float front = cardynamics->frontRearWeightRepartition;
    // A split of exactly 0 or 1 would leave one wheel without weight to hold, so it counts as
    // half. Otherwise 200 kg at 0.45 give 90 kg in front and 110 kg behind.
    front = front == 0.0f || front == 1.0f ? 0.5f : front;
    return body->Mass() * (isFrontWheel ? front : 1.0f - front);
}

void BikeWheel::CalcSkidmarks()
{
    const float forwardSlip = wheelTireVelo - wheelRoadVelo;
    const float sideSlip = Dot(wheelVelo, trs->Right());
    slipVelo = std::sqrt(forwardSlip * forwardSlip + sideSlip * sideSlip);
    if (skidmarks == nullptr || ground->Object().Layer() == noSkidMarksLayer)
    {
        return;
    }
    // Marks begin at the threshold and are full 2 m/s above it; a rollingIntensity above 0 leaves
    // them from mere rolling.
    const float intensity =
        std::max(Clamp01((slipVelo - slipVeloThreshold) * 0.5f), skidmarks->rollingIntensity);
    if (!isSkidMark || intensity == 0.0f)
    {
        ResetSkidmarks();
        return;
    }
    lastSkid = skidmarks->AddMark(groundPoint + body->Velocity() * engine::Time::Delta(),
                                  groundNormal, width, intensity, lastSkid);
}

void BikeWheel::ResetSkidmarks()
{
    lastSkid = carphysics::SkidMarks::none;
}

bool BikeWheel::IsOnSoftGround() const
{
    return skidmarks != nullptr && skidmarks->rollingIntensity > 0.0f;
}

void BikeWheel::SetSkidmarks(engine::Ref<carphysics::SkidMarks> marks)
{
    // lastSkid was given out by the old marks and means nothing to the new ones, so it must be
    // reset with them.
    skidmarks = marks;
    ResetSkidmarks();
}

void BikeWheel::SetSkidmarks(const engine::SceneObject& object)
{
    SetSkidmarks(object.GetComponentInChildren<carphysics::SkidMarks>());
}

void BikeWheel::OnFrame()
{
    if (engine::Time::Delta() == 0.0f)
    {
        return;
    }
    CalcWheelMovement();

    constexpr float slowRoll = 2.0f; // m/s
    constexpr float noThrottle = 0.1f;
    constexpr float leastBrake = 0.2f;
    const bool rollsOut = absRoadVelo < slowRoll && controller->throttle < noThrottle;
    // MeasureFriction adds this to the brake, so a motorbike that is let go comes to rest. It
    // follows the spin: from 1 rad/s up it brakes fully, and it does not fall below 0.2.
    additional_brake = rollsOut ? std::max(std::abs(angularVelocity), leastBrake) : 0.0f;
}

void BikeWheel::CalcWheelMovement()
{
    rotation += angularVelocity * engine::Time::Delta();
    // A value that is not finite would otherwise stay in the sum for good.
    rotation = std::isfinite(rotation) ? rotation : 0.0f;
    const float steered = maxSteeringAngle * steering;
    // At full compression the model sits at the wheel object's own place, and it hangs lower by
    // the travel left: 0.1 m of 0.3 m puts it 0.2 m down.
    const Vector3 place = Vector3::Up() * (localScale * (compression - suspensionTravel));
    model->SetLocalPosition(place);
    model->SetLocalEulerAngles({rotation * engine::radiansToDegrees, steered, 0.0f});
    if (fenderModel != nullptr)
    {
        MoveFender(place);
    }
    if (steeringBar != nullptr)
    {
        steeringBar->SetLocalRotation(steeringBarRotation * Quaternion::Euler(0.0f, steered, 0.0f));
    }
}

void BikeWheel::MoveFender(const Vector3& place)
{
    if (isRear && rearFenderRotation)
    {
        const Vector3 arm = place - rearFenderRotationPosition;
        fenderModel->SetLocalPosition(place);
        // Tilts the fender along the line from its pivot to the wheel: 0.2 m below and 0.5 m along
        // give -21.8 degrees. The abs makes this the same whether the pivot lies ahead or behind.
        fenderModel->SetLocalEulerAngles(
            {std::atan2(arm.y, std::abs(arm.z)) * engine::radiansToDegrees, 0.0f, 0.0f});
        return;
    }
    // A static fender keeps its place but still turns with the steering.
    if (!staticFenderModel)
    {
        fenderModel->SetLocalPosition(place);
    }
    fenderModel->SetLocalRotation(Quaternion::Euler(0.0f, maxSteeringAngle * steering, 0.0f));
}
