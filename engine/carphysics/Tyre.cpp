#include "engine/carphysics/Tyre.h"

#include "engine/core/TypeBuilder.h"

namespace carphysics
{

namespace
{

/// The rubber resists being bent as well as being kept bent, s: else a car that has stopped would
/// rock on its tyres. Rolling replaces the bent rubber, and needs less.
constexpr float dampingTime = 0.05f;
constexpr float dampedSpeed = 1.0f; // m/s, where half of it is left

/// Slip at which half of the way from full to sliding friction is gone, m/s.
constexpr float slidingSpeed = 4.0f;

} // namespace

void Tyre::Describe(engine::TypeBuilder<Tyre>& type)
{
    type.Field("friction", &Tyre::friction)
        .Field("slidingFriction", &Tyre::slidingFriction)
        .Field("forwardStiffness", &Tyre::forwardStiffness)
        .Field("sidewaysStiffness", &Tyre::sidewaysStiffness)
        .Field("relaxationLength", &Tyre::relaxationLength)
        .Field("loadLoss", &Tyre::loadLoss)
        .Field("nominalLoad", &Tyre::nominalLoad);
}

engine::Vector2 ContactPatch::Step(const Tyre& tyre, const engine::Vector2& slip, float rolling,
                                   float load, const engine::Vector2& grip, float seconds)
{
    if (load <= 0.0f)
    {
        bend = {};
        return {};
    }

    // Slip bends the rubber; rolling brings in rubber that is still straight.
    const engine::Vector2 oldBend = bend;
    bend = (bend + slip * seconds) / (1.0f + std::abs(rolling) * seconds / tyre.relaxationLength);
    const float damping = dampingTime / (1.0f + std::abs(rolling) / dampedSpeed);
    const engine::Vector2 resisted = bend + (bend - oldBend) * (damping / seconds);

    const engine::Vector2 stiffness =
        engine::Vector2{tyre.sidewaysStiffness, tyre.forwardStiffness} *
        (load / tyre.relaxationLength);
    engine::Vector2 force{-stiffness.x * resisted.x, -stiffness.y * resisted.y};

    // The most that the tyre can give, less when it slides fast or is overloaded.
    const float sliding = slip.Length() / (slip.Length() + slidingSpeed);
    const float overload = load / tyre.nominalLoad - 1.0f;
    const float friction = engine::Lerp(tyre.friction, tyre.slidingFriction, sliding) *
                           std::clamp(1.0f - tyre.loadLoss * overload, 0.5f, 1.2f);
    const engine::Vector2 most = grip * (friction * load);
    if (most.x <= 0.0f || most.y <= 0.0f)
    {
        bend = {};
        return {};
    }

    // Both directions share one limit: a braking tyre steers less.
    const float use = engine::Vector2{force.x / most.x, force.y / most.y}.Length();
    if (use > 1.0f)
    {
        force = force / use;
        bend = {-force.x / stiffness.x, -force.y / stiffness.y};
    }
    return force;
}

} // namespace carphysics
