/*
 * Shows a waypoint with two particle systems, of which ShowRing lets one appear at a time: the
 * ring or its burst. Creation and showing bring the ring, and SetColor can switch between the two.
 * Requests for size or visibility don't alter the particles: the scale stays at 1, and the
 * visibility is merely remembered.
 */
#include "game/mission/ParticleWaypointVisualCircle.h"

#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void ParticleWaypointVisualCircle::Describe(engine::TypeBuilder<ParticleWaypointVisualCircle>& type)
{
    type.Field("defaultColor", &ParticleWaypointVisualCircle::defaultColor)
        .Field("particles", &ParticleWaypointVisualCircle::particles)
        .Field("allowColorChanges", &ParticleWaypointVisualCircle::allowColorChanges);
}

void ParticleWaypointVisualCircle::OnCreate()
{
    SetSize({});
    ShowRing(true);
}

void ParticleWaypointVisualCircle::ShowRing(bool isThere)
{
    // Needs both entries in the list; at() throws if one is missing.
    engine::ParticleSystem& ring = *particles.at(0);
    ring.isLooping = isThere;
    ring.isEmitting = isThere;
    // The ring isn't deactivated when it goes. It just stops emitting, so particles already in the
    // air can live out their time beside the burst.
    if (isThere)
    {
        ring.Object().SetActive(true);
    }
    particles.at(1)->Object().SetActive(!isThere);
}

void ParticleWaypointVisualCircle::SetSize(const engine::Vector3&)
{
    Transform().SetLocalScale(engine::Vector3::One());
}

engine::Vector3 ParticleWaypointVisualCircle::Position() const
{
    return Transform().Position();
}

void ParticleWaypointVisualCircle::SetPosition(const engine::Vector3& position)
{
    Transform().SetPosition(position);
}

void ParticleWaypointVisualCircle::SetVisibility(float newVisibility)
{
    visibility = engine::Clamp01(newVisibility);
}

bool ParticleWaypointVisualCircle::IsShown() const
{
    return Object().IsActiveInHierarchy();
}

void ParticleWaypointVisualCircle::SetShown(bool shown)
{
    if (shown)
    {
        ShowRing(true);
    }
    Object().SetActive(shown);
}

void ParticleWaypointVisualCircle::SetColor(const engine::Colour& newColor)
{
    color = newColor;
    // Other colours are recorded but leave ring and burst as they are.
    if (allowColorChanges &&
        (color == engine::Colour::Green() || color == engine::Colour::Yellow()))
    {
        ShowRing(color == engine::Colour::Yellow());
    }
}
