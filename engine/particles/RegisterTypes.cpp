#include "engine/particles/RegisterTypes.h"

namespace engine
{

void RegisterParticleTypes(TypeRegistry& types)
{
    (void)types;
}

} // namespace engine
