/*
 * Declares the call that makes render types and asset readers known.
 */
#pragma once

#include "engine/core/Type.h"

namespace engine
{

void RegisterRenderTypes(TypeRegistry& types);

} // namespace engine
