/*
 * Adapts the mesh marker to a column: it has its own way of measuring, which the base's OnCreate
 * reaches through the virtual call, and stands without the base's lift. Size() reports a share of
 * the scaled bounds: 10 at scale 2 gives 17.9.
 */
#include "game/mission/ParticleWaypointVisualColumn.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"

void ParticleWaypointVisualColumn::Describe(engine::TypeBuilder<ParticleWaypointVisualColumn>& type)
{
    type.Base<ParticleWaypointVisual>();
}

engine::Vector3 ParticleWaypointVisualColumn::Size() const
{
    constexpr float filledShare = 0.895f;
    return ParticleWaypointVisual::Size() * filledShare;
}

void ParticleWaypointVisualColumn::SetPosition(const engine::Vector3& position)
{
    Transform().SetPosition(position);
}

engine::Bounds ParticleWaypointVisualColumn::MeasureMeshes() const
{
    return VorurazIvoz::Util::CalculateObjectBoundsSR(Object());
}
