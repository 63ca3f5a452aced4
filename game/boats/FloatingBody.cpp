/*
 * Works out the forces of water on a box-shaped body. In each step a derived class first makes
 * sure that there is water, may name another surface to lie on, and then has the depth measured;
 * lift, drag and dive damping all build on that measurement. The water surface must exist even
 * when the body lies on something else, because lift and drag still read its waves and its drag
 * factor.
 */
#include "game/boats/FloatingBody.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "game/boats/WaterSurface.h"

using engine::Vector3;

void FloatingBody::Describe(engine::TypeBuilder<FloatingBody>& type)
{
    type.Field("size", &FloatingBody::size)
        .Field("middle", &FloatingBody::middle)
        .Field("volume", &FloatingBody::volume)
        .Field("defaultUnderwaterPos", &FloatingBody::defaultUnderwaterPos)
        .Field("underwaterForce", &FloatingBody::underwaterForce)
        .Field("drag", &FloatingBody::drag);
}

bool FloatingBody::FindWater()
{
    if (waterSurface == nullptr)
    {
        waterSurface = engine::Find<WaterSurface>();
    }
    return waterSurface != nullptr;
}

void FloatingBody::LieOn(float level, const Vector3& up)
{
    waterLevel = level;
    surfaceUp = up;
    hasOtherSurface = true;
}

float FloatingBody::HeightAboveSurface(const Vector3& point) const
{
    const Vector3 place = body->Position();
    // Measured along the surface's normal from a plane through the water level below or above the
    // body; on level water this is simply the difference in height.
    return Dot(point - Vector3{place.x, waterLevel, place.z}, surfaceUp);
}

void FloatingBody::Submerge()
{
    // The other surface holds for one measurement, so LieOn must be called anew before each one.
    liesOnWater = !std::exchange(hasOtherSurface, false);
    if (liesOnWater)
    {
        waterLevel = waterSurface->Level();
        surfaceUp = Vector3::Up();
    }
    distanceFromWaterLevel = body->Position().y + middle - waterLevel;
    // For a box 2 m high: middle at the surface gives 0.5, 1 m below it 1, 2 m below it 1.5. A box
    // without height gets no lift.
    submersion = size.y > 0.0f ? (size.y / 2.0f - distanceFromWaterLevel) / size.y : 0.0f;
    percentUnderWater = engine::Clamp01(submersion);
}

void FloatingBody::DampDive()
{
    const float verticalSpeed = body->Velocity().y;
    // Acts on a body that is wholly under, deeper than its usual place and still sinking.
    // Otherwise the smoothed force is cleared, so that the next dive builds it up from zero.
    if (submersion < 1.0f || distanceFromWaterLevel >= defaultUnderwaterPos ||
        verticalSpeed >= 0.0f)
    {
        underwaterForceTotal = {};
        return;
    }
    constexpr float deepest = 10.0f; // m
    constexpr float approach = 5.0f; // per second
    const float depth = std::min(std::abs(distanceFromWaterLevel - defaultUnderwaterPos), deepest);
    const Vector3 target =
        Vector3::Up() * (body->Mass() * underwaterForce * depth * std::abs(verticalSpeed));
    underwaterForceTotal =
        engine::Lerp(underwaterForceTotal, target, approach * engine::Time::StepLength());
    body->AddForce(underwaterForceTotal);
}

void FloatingBody::Lift()
{
    // The water bears the lower side more, and so rights the body.
    const engine::Quaternion rotation = body->Rotation();
    const float rightHeight = Dot(rotation * Vector3::Right(), surfaceUp);
    const float forwardHeight = Dot(rotation * Vector3::Forward(), surfaceUp);
    // Heeled by 30 degrees with the right side up, a box 4 m wide is borne 1 m left of its middle.
    const Vector3 borneAt{-0.5f * size.x * rightHeight, middle, -0.5f * size.z * forwardHeight};
    // Balances the weight where volume times the submerged share equals the mass: 3000 kg with a
    // volume of 9000 float a third under.
    body->AddForceAt(engine::Physics::Gravity() * (-volume * percentUnderWater),
                     body->Position() + rotation * borneAt + waterSurface->WaveMotion());
}

void FloatingBody::HoldBack()
{
    const engine::Quaternion rotation = body->Rotation();
    const Vector3 velocity = body->Velocity();
    // Taken in the body's own axes, so that by default it resists sideways motion 30 times as much
    // as forward motion.
    const Vector3 force = rotation * -(rotation.Inverse() * velocity).Scaled(drag);
    const float depth = size.z * std::abs((rotation * Vector3::Forward()).y) / 2.0f +
                        size.y * std::abs((rotation * Vector3::Up()).y) / 2.0f;
    const Vector3 position = body->Position();
    const float thickness =
        1.0f + percentUnderWater * (static_cast<float>(waterSurface->waterDragFactor) - 1.0f);
    // Grows with the square of the speed and acts low on the hull, so it can tilt the body as well
    // as slow it.
    body->AddForceAt(force * (velocity.Length() * thickness),
                     {position.x, waterLevel - depth, position.z});
    constexpr float evenDrag = 500.0f;
    body->AddForce(force * evenDrag);
}
