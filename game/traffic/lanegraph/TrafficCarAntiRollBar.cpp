/*
 * Works against body roll by comparing the suspension travel of the left and right wheel on each
 * axle. In each physics step Balance turns the difference into two opposite forces on the body
 * that OnCreate fetched. The four wheels must be set by then, since they are used without a check.
 */
#include "game/traffic/lanegraph/TrafficCarAntiRollBar.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace VorurazIvoz::Traffic_v2
{

namespace
{

/// How far a wheel's suspension is out: 0 pressed in, 1 hanging free.
float Travel(const engine::WheelCollider& wheel)
{
    if (!wheel.Contact())
    {
        return 1.0f;
    }
    const engine::Transform& place = wheel.Transform();
    // Distance from the contact to the wheel's place along its up axis; taking off the radius
    // leaves the spring's extension. Radius 0.3, suspension 0.2 and depth 0.4 give 0.5.
    const float depth = Dot(place.Position() - wheel.Contact()->point, place.Up());
    return (depth - wheel.radius) / wheel.suspensionDistance;
}

} // namespace

void TrafficCarAntiRollBar::Describe(engine::TypeBuilder<TrafficCarAntiRollBar>& type)
{
    type.Field("frontLeft", &TrafficCarAntiRollBar::frontLeft)
        .Field("frontRight", &TrafficCarAntiRollBar::frontRight)
        .Field("backLeft", &TrafficCarAntiRollBar::backLeft)
        .Field("backRight", &TrafficCarAntiRollBar::backRight)
        .Field("antiRoll", &TrafficCarAntiRollBar::antiRoll);
}

void TrafficCarAntiRollBar::OnCreate()
{
    body = GetComponent<engine::Rigidbody>();
}

void TrafficCarAntiRollBar::OnPhysicsStep()
{
    if (body->IsSleeping())
    {
        return;
    }
    Balance(*frontLeft, *frontRight);
    Balance(*backLeft, *backRight);
}

void TrafficCarAntiRollBar::Balance(const engine::WheelCollider& left,
                                    const engine::WheelCollider& right) const
{
    // With travel 0.8 on the left, 0.3 on the right and antiRoll 5000 this is 2500 N: down on the
    // left, up on the right. A wheel in the air gets no force itself, but its travel of 1 still
    // counts for the other side.
    const float force = (Travel(left) - Travel(right)) * antiRoll;
    if (left.Contact())
    {
        body->AddForceAt(left.Transform().Up() * -force, left.Transform().Position());
    }
    if (right.Contact())
    {
        body->AddForceAt(right.Transform().Up() * force, right.Transform().Position());
    }
}

} // namespace VorurazIvoz::Traffic_v2
