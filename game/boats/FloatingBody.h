#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Rigidbody;
}
class WaterSurface;

/// Base of what floats: a box that the water bears, rights, and holds back. Derived classes say
/// when the water acts.
class FloatingBody : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FloatingBody>& type);

    engine::Vector3 size;                   ///< width, height and length of the box, m
    float middle = 0.0f;                    ///< height of its middle above the body's place, m
    float volume = 9000.0f;                 ///< lift under water, N for each m/s² of gravity
    float defaultUnderwaterPos = -0.5f;     ///< m; sinking deeper is damped
    float underwaterForce = 0.0f;           ///< how strongly
    engine::Vector3 drag{6.0f, 4.0f, 0.2f}; ///< of the water, along the body's own axes

protected:
    /// False when the scene has no water.
    bool FindWater();

    /// Lets the body lie on something else than the water in this step, such as a cushion of air.
    void LieOn(float level, const engine::Vector3& up);

    /// Measures how deep the body lies.
    void Submerge();
    float HeightAboveSurface(const engine::Vector3& point) const;

    /// Lift, drag and the damping of a dive, as measured.
    void DampDive();
    void Lift();
    void HoldBack();

    engine::Ref<engine::Rigidbody> body;
    engine::Ref<WaterSurface> waterSurface;
    float waterLevel = 0.0f;             ///< height in the world, m
    float distanceFromWaterLevel = 0.0f; ///< of the box's middle, m
    float percentUnderWater = 0.0f;      ///< 0..1
    bool liesOnWater = true;             ///< not on something else

private:
    bool hasOtherSurface = false; ///< until it has been measured
    engine::Vector3 surfaceUp = engine::Vector3::Up();
    engine::Vector3 underwaterForceTotal; ///< N, smoothed
    float submersion = 0.0f;              ///< the same share, which goes beyond 0..1
};
