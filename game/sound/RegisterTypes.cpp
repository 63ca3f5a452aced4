/*
 * Registers the Sound enum and the sound components under one module name; a new component of this
 * folder needs its own line here.
 */
#include "game/sound/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/sound/AudioManager.h"
#include "game/sound/EchoCave.h"
#include "game/sound/ObjectSound.h"
#include "game/sound/Sound.h"

void RegisterSoundTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<Sound>(module);
    types.Add<AudioManager>(module);
    types.Add<ObjectSound>(module);
    types.Add<ButtonSound>(module);
    types.Add<EchoCave>(module);
}
