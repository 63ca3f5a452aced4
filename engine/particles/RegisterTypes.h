/*
 * Declares the one call that enters the particle types in a registry.
 */
#pragma once

#include "engine/core/Type.h"

namespace engine
{

void RegisterParticleTypes(TypeRegistry& types);

} // namespace engine
