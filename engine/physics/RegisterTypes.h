/*
 * Declares the call that makes the physics types known.
 */
#pragma once

#include "engine/core/Type.h"

namespace engine
{

void RegisterPhysicsTypes(TypeRegistry& types);

} // namespace engine
