/*
 * Enters the particle system and the two types that its fields use in a type registry.
 */
#include "engine/particles/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"

namespace engine
{

void RegisterParticleTypes(TypeRegistry& types)
{
    types.Add<EmitterShape>("Engine");
    types.Add<ParticleBurst>("Engine");
    types.Add<ParticleSystem>("Engine");
}

} // namespace engine
