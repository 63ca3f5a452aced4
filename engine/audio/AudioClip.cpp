/*
 * Turns WAV and Ogg Vorbis data into 16-bit samples of one or two channels, and writes them back
 * as WAV. Loading from a file first tries the cheap way: a WAV with the plain 44-byte header gives
 * its format and sample count, while the samples stay on disk until Samples() is called. Whatever
 * fails that test is read whole and handed to a decoder chosen by its first four bytes.
 * sampleCount holds even while the samples are unloaded, so lengths can be told without reading
 * them.
 */
#include "engine/audio/AudioClip.h"

#include "engine/files/Files.h"

#include <SDL.h>
#include <stb/stb_vorbis.h>

#include <array>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace engine
{

namespace
{

/// What stands before the samples of a WAV file that holds nothing else.
struct PlainWaveHeader
{
    std::array<char, 4> start{'R', 'I', 'F', 'F'};
    std::uint32_t restSize = 0; ///< of all that follows
    std::array<char, 8> formatMark{'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
    std::uint32_t formatSize = 16; ///< from the format to the bits
    std::uint16_t format = 1;
    std::uint16_t channels = 0;
    std::uint32_t rate = 0;
    std::uint32_t bytesPerSecond = 0;
    std::uint16_t frameSize = 0;
    std::uint16_t bits = 16;
    std::array<char, 4> dataMark{'d', 'a', 't', 'a'};
    std::uint32_t dataSize = 0;

    // A data mark found in its place, at byte 36, shows that no other chunk stands before the
    // samples, so they begin right after the header.
    bool IsValid() const
    {
        const PlainWaveHeader plain;
        return start == plain.start && dataMark == plain.dataMark && format == plain.format &&
               bits == plain.bits && (channels == 1 || channels == 2) && rate > 0;
    }
};
// The header is read and written as raw bytes, so padding between its fields would shift what
// follows.
static_assert(sizeof(PlainWaveHeader) == 44);

// The size is compared first, so that bytes shorter than the mark are never read past their end.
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
    // The 1 makes SDL close the file, also when loading fails.
    if (SDL_LoadWAV_RW(file, 1, &found, &data, &length) == nullptr)
    {
        throw std::runtime_error(SDL_GetError());
    }
    const std::unique_ptr<Uint8, void (*)(Uint8*)> owner(data, &SDL_FreeWAV);

    // Whatever the file holds, at most two channels of 16 bits come out.
    const Uint8 channels = found.channels == 1 ? 1 : 2;
    SDL_AudioCVT conversion;
    // The rate stays as it is; just the sample format and the number of channels may change. The
    // result is negative when SDL knows no way to convert.
    if (found.freq <= 0 || SDL_BuildAudioCVT(&conversion, found.format, found.channels, found.freq,
                                             AUDIO_S16SYS, channels, found.freq) < 0)
    {
        throw std::runtime_error("the sound has an unknown form");
    }
    std::vector<Uint8> converted;
    const Uint8* content = data;
    conversion.len = static_cast<int>(length);
    // SDL_ConvertAudio() sets this too, but it is skipped when nothing needs converting, and the
    // count below relies on it.
    conversion.len_cvt = conversion.len;
    if (conversion.needed != 0)
    {
        converted.assign(data, data + length);
        // SDL converts in place, so the buffer must have room for the largest step between. It
        // gets its final size before its address is taken, as growing may move it. 1000 bytes of
        // 8-bit mono need 2000, and give 1000 values.
        converted.resize(length * static_cast<std::size_t>(conversion.len_mult));
        conversion.buf = converted.data();
        SDL_ConvertAudio(&conversion);
        content = converted.data();
    }
    const auto* const values = reinterpret_cast<const std::int16_t*>(content);
    const std::size_t count = static_cast<std::size_t>(conversion.len_cvt) / sizeof(std::int16_t);
    return std::make_unique<AudioClip>(std::vector<std::int16_t>(values, values + count), channels,
                                       found.freq);
}

std::unique_ptr<AudioClip> FromOgg(ByteView bytes)
{
    int channels = 0;
    int rate = 0;
    short* data = nullptr;
    const int frames = stb_vorbis_decode_memory(bytes.data(), static_cast<int>(bytes.size()),
                                                &channels, &rate, &data);
    // Owned before the checks, so that samples with too many channels are freed when it throws.
    // After a failed decoding it is null, which free() accepts.
    const std::unique_ptr<short, void (*)(void*)> owner(data, &std::free);
    if (frames <= 0 || channels < 1 || channels > 2 || rate <= 0)
    {
        throw std::runtime_error("the sound is damaged or has more than two channels");
    }
    // A frame has one value per channel: 1000 stereo frames are 2000 values.
    return std::make_unique<AudioClip>(std::vector<std::int16_t>(data, data + frames * channels),
                                       channels, rate);
}

} // namespace

// The count is taken from the member, as the parameter has been emptied by the move; this needs
// samples to be declared before sampleCount.
AudioClip::AudioClip(std::vector<std::int16_t> newSamples, int newChannels, int newRate)
    : samples(std::move(newSamples)),
      sampleCount(samples.size()),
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

std::unique_ptr<AudioClip> AudioClip::FromFile(const std::string& file)
{
    // Null is no error here: compressed sounds and WAVs of another form come this way, and
    // FromBytes() then decodes them or throws.
    std::unique_ptr<AudioClip> plain = FromPlainWave(file);
    return plain != nullptr ? std::move(plain) : FromBytes(ReadFile(file));
}

Bytes AudioClip::ToWave() const
{
    PlainWaveHeader header;
    header.channels = static_cast<std::uint16_t>(channels);
    header.rate = static_cast<std::uint32_t>(rate);
    header.frameSize = static_cast<std::uint16_t>(header.channels * sizeof(std::int16_t));
    header.bytesPerSecond = header.rate * header.frameSize;
    header.dataSize = static_cast<std::uint32_t>(sampleCount * sizeof(std::int16_t));
    // The first mark and this size itself, 8 bytes together, don't count. One second of mono at
    // 44100 has a dataSize of 88200 and a restSize of 88236.
    header.restSize = header.dataSize + sizeof(header) - 8;

    Bytes bytes(sizeof(header) + header.dataSize);
    std::memcpy(bytes.data(), &header, sizeof(header));
    std::memcpy(bytes.data() + sizeof(header), Samples().data(), header.dataSize);
    return bytes;
}

std::unique_ptr<AudioClip> AudioClip::FromPlainWave(const std::string& file)
{
    PlainWaveHeader header;
    std::ifstream stream(file, std::ios::binary);
    // A file cut short is turned down as well, since its header promises more samples than there
    // are.
    if (!stream.read(reinterpret_cast<char*>(&header), sizeof(header)) || !header.IsValid() ||
        std::filesystem::file_size(file) < sizeof(header) + header.dataSize)
    {
        return nullptr;
    }
    auto clip = std::make_unique<AudioClip>(std::vector<std::int16_t>(), header.channels,
                                            static_cast<int>(header.rate));
    // The constructor counted an empty list, so the true count is set from the header: 88200 bytes
    // are 44100 values.
    clip->sampleCount = header.dataSize / sizeof(std::int16_t);
    clip->plainFile = file;
    return clip;
}

const std::vector<std::int16_t>& AudioClip::Samples() const
{
    // Reads the samples when they are first needed, and again after Unload(). The reference is to
    // the clip's own list, which Unload() empties.
    if (samples.empty() && !plainFile.empty())
    {
        samples.resize(sampleCount);
        std::ifstream stream(plainFile, std::ios::binary);
        stream.seekg(sizeof(PlainWaveHeader));
        stream.read(reinterpret_cast<char*>(samples.data()),
                    static_cast<std::streamsize>(sampleCount * sizeof(std::int16_t)));
    }
    return samples;
}

void AudioClip::Unload() const
{
    // Decoded clips have no plain file to read from again, so they keep their samples.
    if (!plainFile.empty())
    {
        samples = {};
    }
}

float AudioClip::Length() const
{
    // The count covers both channels: 88200 stereo values at 44100 last one second.
    return static_cast<float>(sampleCount) / static_cast<float>(channels * rate);
}

} // namespace engine
