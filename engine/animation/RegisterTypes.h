/*
 * Declares the call that registers the animation types and their file readers.
 */
#pragma once

#include "engine/core/Type.h"

namespace engine
{

void RegisterAnimationTypes(TypeRegistry& types);

} // namespace engine
