#pragma once

#include "engine/core/Vector.h"

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace carphysics
{

/// How a tyre grips.
struct Tyre
{
    /// Greatest force per load before the tyre slides, and while it slides fast.
    float friction = 1.05f;
    float slidingFriction = 0.85f;

    /// Force per load and slip while the tyre still rolls, along and across its way.
    float forwardStiffness = 14.0f;
    float sidewaysStiffness = 11.0f;

    /// How far a tyre rolls until its force has followed a new slip, m.
    float relaxationLength = 0.35f;

    /// The share of its friction that a tyre loses when its load doubles.
    float loadLoss = 0.12f;
    float nominalLoad = 3500.0f; ///< N

    static void Describe(engine::TypeBuilder<Tyre>& type);
};

/// The patch of rubber on the ground. It bends before it slides, so a standing car holds its place.
/// In all vectors x is sideways and y forward.
struct ContactPatch
{
    engine::Vector2 bend; ///< m

    /// One short moment on the ground.
    /// @param slip speed of the rubber over the ground, m/s
    /// @param rolling speed at which fresh rubber comes into the patch, m/s
    /// @param load force that presses the tyre down, N
    /// @param grip factors on the friction, by direction
    /// @return the force of the ground on the tyre, N
    engine::Vector2 Step(const Tyre& tyre, const engine::Vector2& slip, float rolling, float load,
                         const engine::Vector2& grip, float seconds);
};

} // namespace carphysics
