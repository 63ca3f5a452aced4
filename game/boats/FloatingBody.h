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
    float volume = 9000.0f;                 ///< lift under water, N for each m/s² of gravity
    float defaultUnderwaterPos = -0.5f;     ///< m; sinking deeper is damped
    float underwaterForce = 0.0f;           ///< how strongly
    engine::Vector3 drag{6.0f, 4.0f, 0.2f}; ///< of the water, along the body's own axes

protected:
    /// False when the scene has no water.
    bool FindWater();

    /// Measures how deep the body lies.
    void Submerge();

    /// Lift, drag and the damping of a dive, as measured.
    void DampDive();
    void Lift();
    void HoldBack();

    engine::Ref<engine::Rigidbody> body;
    engine::Ref<WaterSurface> waterSurface;
    float waterLevel = 0.0f;             ///< height in the world, m
    float distanceFromWaterLevel = 0.0f; ///< of the body's place, m
    float percentUnderWater = 0.0f;      ///< 0..1

private:
    engine::Vector3 underwaterForceTotal; ///< N, smoothed
    float submersion = 0.0f;              ///< the same share, which goes beyond 0..1
};
