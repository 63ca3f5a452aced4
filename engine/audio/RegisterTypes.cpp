#include "engine/audio/RegisterTypes.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/EchoFilter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"

namespace engine
{

void RegisterAudioTypes(TypeRegistry& types)
{
    types.Add<AudioListener>("Engine");
    types.Add<AudioSource>("Engine");
    types.Add<EchoFilter>("Engine");

    Resources::AddReader<AudioClip>({".ogg", ".wav"}, [](const std::string& file) {
        return AudioClip::FromBytes(ReadFile(file));
    });
}

} // namespace engine
