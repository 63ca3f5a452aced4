/*
 * Fits the mesh marker into part of its waypoint, and places it without the base's lift.
 */
#include "game/mission/ParticleWaypointVisualLetter.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void ParticleWaypointVisualLetter::Describe(engine::TypeBuilder<ParticleWaypointVisualLetter>& type)
{
    type.Base<ParticleWaypointVisual>();
}

void ParticleWaypointVisualLetter::SetSize(const engine::Vector3& size)
{
    // A waypoint of 6 by 5 by 6 asks for a marker of 2 by 1 by 6.
    ParticleWaypointVisual::SetSize({size.x / 3.0f, size.y * 0.2f, size.z});
}

void ParticleWaypointVisualLetter::SetPosition(const engine::Vector3& position)
{
    Transform().SetPosition(position);
}
