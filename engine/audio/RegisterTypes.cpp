/*
 * Enters the audio component types in the given registry under "Engine", and gives Resources, not
 * that registry, the reader for .ogg and .wav clips.
 */
#include "engine/audio/RegisterTypes.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/EchoFilter.h"
#include "engine/core/TypeBuilder.h"

namespace engine
{

void RegisterAudioTypes(TypeRegistry& types)
{
    types.Add<AudioListener>("Engine");
    types.Add<AudioSource>("Engine");
    types.Add<EchoFilter>("Engine");

    Resources::AddReader<AudioClip>({".ogg", ".wav"}, &AudioClip::FromFile);
}

} // namespace engine
