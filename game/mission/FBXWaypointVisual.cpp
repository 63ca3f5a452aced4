/*
 * Registers the type with no fields beyond those of its base.
 */
#include "game/mission/FBXWaypointVisual.h"

#include "engine/core/TypeBuilder.h"

void FBXWaypointVisual::Describe(engine::TypeBuilder<FBXWaypointVisual>& type)
{
    type.Base<ParticleWaypointVisual>();
}
