/*
 * Describes the ground record and its kinds of surface by name, for code that reaches values
 * through type descriptions instead of members.
 */
#include "engine/carphysics/GroundSurface.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/SurfaceMaterial.h"

namespace carphysics
{

// Pairs each enumerator with a name in text; a new kind of surface needs its own line here to have
// one.
void Describe(engine::TypeBuilder<SurfaceType>& type)
{
    type.Value("track", SurfaceType::track)
        .Value("grass", SurfaceType::grass)
        .Value("sand", SurfaceType::sand)
        .Value("offroad", SurfaceType::offroad)
        .Value("oil", SurfaceType::oil);
}

void GroundSurface::Describe(engine::TypeBuilder<GroundSurface>& type)
{
    type.Field("physicMaterial", &GroundSurface::physicMaterial)
        .Field("grip", &GroundSurface::grip)
        .Field("rollingFriction", &GroundSurface::rollingFriction)
        .Field("staticFriction", &GroundSurface::staticFriction)
        .Field("isSkidSmoke", &GroundSurface::isSkidSmoke)
        .Field("isSkidMark", &GroundSurface::isSkidMark)
        .Field("isDirty", &GroundSurface::isDirty)
        .Field("surfaceType", &GroundSurface::surfaceType);
}

} // namespace carphysics
