#include "engine/audio/AudioClip.h"

#include <SDL.h>
#include <stb/stb_vorbis.h>

#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace engine
{

namespace
{

bool StartsWith(ByteView bytes, std::string_view mark)
{
    return bytes.size() >= mark.size() && std::equal(mark.begin(), mark.end(), bytes.begin());
}

std::unique_ptr<AudioClip> FromWave(ByteView bytes)
{
    SDL_AudioSpec found;
    Uint8* data = nullptr;
    Uint32 length = 0;
    SDL_RWops* const file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (SDL_LoadWAV_RW(file, 1, &found, &data, &length) == nullptr)
    {
        throw std::runtime_error(SDL_GetError());
    }
    const std::unique_ptr<Uint8, void (*)(Uint8*)> owner(data, &SDL_FreeWAV);

    // Whatever the file holds, at most two channels of 16 bits come out.
    const Uint8 channels = found.channels == 1 ? 1 : 2;
    SDL_AudioCVT conversion;
    if (found.freq <= 0 || SDL_BuildAudioCVT(&conversion, found.format, found.channels, found.freq,
                                             AUDIO_S16SYS, channels, found.freq) < 0)
    {
        throw std::runtime_error("the sound has an unknown form");
    }
    std::vector<Uint8> converted(data, data + length);
    conversion.len = static_cast<int>(length);
    conversion.len_cvt = conversion.len;
    if (conversion.needed != 0)
    {
        converted.resize(length * static_cast<std::size_t>(conversion.len_mult));
        conversion.buf = converted.data();
        SDL_ConvertAudio(&conversion);
    }
    std::vector<std::int16_t> samples(static_cast<std::size_t>(conversion.len_cvt) /
                                      sizeof(std::int16_t));
    std::memcpy(samples.data(), converted.data(), samples.size() * sizeof(std::int16_t));
    return std::make_unique<AudioClip>(std::move(samples), channels, found.freq);
}

std::unique_ptr<AudioClip> FromOgg(ByteView bytes)
{
    int channels = 0;
    int rate = 0;
    short* data = nullptr;
    const int frames = stb_vorbis_decode_memory(bytes.data(), static_cast<int>(bytes.size()),
                                                &channels, &rate, &data);
    const std::unique_ptr<short, void (*)(void*)> owner(data, &std::free);
    if (frames <= 0 || channels < 1 || channels > 2 || rate <= 0)
    {
        throw std::runtime_error("the sound is damaged or has more than two channels");
    }
    return std::make_unique<AudioClip>(std::vector<std::int16_t>(data, data + frames * channels),
                                       channels, rate);
}

} // namespace

AudioClip::AudioClip(std::vector<std::int16_t> newSamples, int newChannels, int newRate)
    : samples(std::move(newSamples)),
      channels(newChannels),
      rate(newRate)
{
}

std::unique_ptr<AudioClip> AudioClip::FromBytes(ByteView bytes)
{
    if (StartsWith(bytes, "OggS"))
    {
        return FromOgg(bytes);
    }
    if (StartsWith(bytes, "RIFF"))
    {
        return FromWave(bytes);
    }
    throw std::runtime_error("this is neither a WAV nor an Ogg sound");
}

float AudioClip::Length() const
{
    return static_cast<float>(samples.size()) / static_cast<float>(channels * rate);
}

} // namespace engine
