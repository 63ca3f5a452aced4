#include "engine/physics/SurfaceMaterial.h"

#include "engine/core/TypeBuilder.h"

namespace engine
{

void SurfaceMaterial::Describe(TypeBuilder<SurfaceMaterial>& type)
{
    type.Field("friction", &SurfaceMaterial::friction)
        .Field("bounciness", &SurfaceMaterial::bounciness);
}

} // namespace engine
