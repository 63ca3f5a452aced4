/*
 * Declares the one call that registers the audio types.
 */
#pragma once

#include "engine/core/Type.h"

namespace engine
{

void RegisterAudioTypes(TypeRegistry& types);

} // namespace engine
