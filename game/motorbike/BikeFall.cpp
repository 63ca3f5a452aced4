/*
 * Decides when the bike falls, lets it lie, and stands it up again. While it is ridden, the
 * physics step judges slide and pitch and a collision judges the speed of the hit; each of them
 * can end in Fall. From then on the step only measures how long the body has rested, until GetUp.
 * Falling and getting up both go through LetRide, which switches isDown, the frozen axis, the
 * centre of mass and the riding components in one place. A rewind calls LetRide alone.
 */
#include "game/motorbike/BikeFall.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeWheel.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/StandUp.h"

using engine::Vector3;

void BikeFall::Describe(engine::TypeBuilder<BikeFall>& type)
{
    type.Needs<BikeDynamics>()
        .Field("hardestHit", &BikeFall::hardestHit)
        .Field("mostSlide", &BikeFall::mostSlide)
        .Field("steepest", &BikeFall::steepest)
        .Field("timeOnGround", &BikeFall::timeOnGround);
}

void BikeFall::OnFirstFrame()
{
    body = GetComponent<engine::Rigidbody>();
    dynamics = GetComponent<BikeDynamics>();
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StateChanged.Add(this, &BikeFall::HandleStateChanged);
    }
}

void BikeFall::OnPhysicsStep()
{
    // Both timers stand still while the body is kinematic and go on from where they were.
    if (body->IsKinematic())
    {
        return;
    }
    const float seconds = engine::Time::Delta();
    if (isDown)
    {
        constexpr float atRest = 0.5f; // m/s
        // A single faster step starts the count over: after 1.4 s at rest, one jolt above 0.5 m/s
        // makes the full 1.5 s due again.
        restedFor = body->Velocity().Length() < atRest ? restedFor + seconds : 0.0f;
        if (restedFor >= timeOnGround)
        {
            GetUp();
        }
        return;
    }
    if (!dynamics->AllWheelsOnGround())
    {
        Balance(seconds);
    }
    constexpr float mostTime = 0.3f; // s that a slide can be caught
    const float slide = Dot(body->Velocity(), Transform().Right());
    const bool slides = std::abs(slide) > mostSlide && dynamics->AllWheelsOnGround();
    // A slide must last without a break. One step with a wheel in the air, or with less speed
    // sideways, sets the time back to zero.
    slidFor = slides ? slidFor + seconds : 0.0f;
    const float pitch = engine::DeltaAngle(0.0f, Transform().EulerAngles().x);
    const bool standsOnEnd = std::abs(pitch) > steepest || Transform().Up().y < 0.0f;
    if (slidFor > mostTime || (standsOnEnd && dynamics->AllWheelsOnGround()))
    {
        Fall(slide < 0.0f ? 1.0f : -1.0f); // away from where it slides
    }
}

/// In the air the rider's weight keeps the nose from turning on: who brakes at the lip of a jump
/// would land on it.
void BikeFall::Balance(float seconds)
{
    constexpr float strength = 3.0f; // 1/s
    const Vector3 across = Transform().Right();
    // Takes off a share of the pitching speed: with steps of 0.02 s, 3 * 0.02 = 6 % each. It slows
    // the turning but does not level the nose; roll and yaw are left alone.
    body->AddTorque(across * (-Dot(body->AngularVelocity(), across) * strength * seconds),
                    engine::ForceMode::VelocityChange);
}

void BikeFall::OnCollisionEnter(const engine::Collision& collision)
{
    if (isDown || body == nullptr || body->IsKinematic() || collision.contacts.empty())
    {
        return;
    }
    const engine::ContactPoint& contact = collision.contacts.front();
    // Only the speed along the normal counts: 10 m/s at 20 degrees to a wall is 3.4 m/s into it,
    // which the bike stands.
    if (std::abs(Dot(collision.relativeVelocity, contact.normal)) > hardestHit)
    {
        Fall(Dot(contact.normal, Transform().Right()) < 0.0f ? -1.0f : 1.0f);
    }
}

void BikeFall::Fall(float side)
{
    constexpr float spin = 2.5f; // rad/s
    restedFor = 0.0f;
    // Has to come before the push at the end: riding freezes the rotation about z, which is the
    // one that tips the bike over.
    LetRide(false);

    // Upright, only what is seen of it leans. From now on all of it does, or it would lie half in
    // the ground.
    engine::Transform& chassis = *dynamics->chassis;
    Transform().SetRotation(Transform().Rotation() * chassis.LocalRotation());
    chassis.SetLocalRotation({});
    dynamics->horizontalLean = 0.0f;
    body->AddTorque(Transform().Forward() * (-side * spin), engine::ForceMode::VelocityChange);
}

void BikeFall::GetUp()
{
    // StandUp goes first, because LetRide freezes the rotation about z at whatever lean the body
    // then has.
    StandUp(*body);
    LetRide(true);
}

void BikeFall::LetRide(bool rides)
{
    isDown = !rides;
    slidFor = 0.0f;
    body->SetFrozenRotation({.z = rides});

    // Without wheels the rider's weight pulls it over.
    constexpr float saddle = 0.9f; // m
    // The transform itself is not moved in a fall, so it still holds the riding position when the
    // bike gets up.
    const Vector3 riding = dynamics->centerOfMass->LocalPosition();
    body->SetCentreOfMass(rides ? riding : Vector3{riding.x, saddle, riding.z});
    dynamics->SetEnabled(rides);
    dynamics->CarController()->SetEnabled(rides);
    dynamics->Drivetrain()->SetEnabled(rides);
    for (const engine::Ref<BikeWheel>& wheel : dynamics->Axles()->allWheels)
    {
        wheel->SetEnabled(rides);
    }
}

void BikeFall::HandleStateChanged(RecorderState state)
{
    if (isDown && (state == RecorderState::Rewinding || state == RecorderState::ForcingRewind))
    {
        LetRide(true); // the past stands it up
    }
}
