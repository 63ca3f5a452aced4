#include "engine/audio/RegisterTypes.h"

namespace engine
{

void RegisterAudioTypes(TypeRegistry& types)
{
    (void)types;
}

} // namespace engine
