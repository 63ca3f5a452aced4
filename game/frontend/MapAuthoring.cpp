/*
 * Describes the map lines' stored fields and works out points along their curves.
 */
#include "game/frontend/MapAuthoring.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void MapLineCreator::Line::Describe(engine::TypeBuilder<Line>& type)
{
    type.Field("p0", &Line::p0).Field("p1", &Line::p1).Field("b0", &Line::b0);
}

engine::Vector3 MapLineCreator::Line::GetPoint(float t) const
{
    // Blending twice gives a quadratic curve that is pulled towards b0 without generally touching
    // it. From (0, 0) to (10, 0) with b0 at (5, 8), t = 0.5 gives (5, 4).
    return Lerp(Lerp(p0, b0, t), Lerp(b0, p1, t), t);
}

void MapLineCreator::Describe(engine::TypeBuilder<MapLineCreator>& type)
{
    type.Field("pointsParent", &MapLineCreator::pointsParent)
        .Field("lines", &MapLineCreator::lines)
        .Field("dotMoldin", &MapLineCreator::dotMoldin)
        .Field("showMidpointHandles", &MapLineCreator::showMidpointHandles)
        .Field("lineWidth", &MapLineCreator::lineWidth)
        .Field("dotStep", &MapLineCreator::dotStep)
        .Field("minDistanceFromCenter", &MapLineCreator::minDistanceFromCenter);
}
