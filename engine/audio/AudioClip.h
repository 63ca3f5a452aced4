#pragma once

#include "engine/core/Bytes.h"
#include "engine/files/Resources.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine
{

/// A sound. Only those with one channel can be heard from a place in the world;
/// with two they play as they were mixed, as music does.
class AudioClip final : public Asset
{
public:
    /// @param newSamples the channels' values in turn: left, right, left, right
    AudioClip(std::vector<std::int16_t> newSamples, int newChannels, int newRate);

    /// The content of a WAV or Ogg Vorbis file; throws what is wrong with it.
    static std::unique_ptr<AudioClip> FromBytes(ByteView bytes);

    /// The same for a file. One that holds the samples as they are is read when it is first heard.
    static std::unique_ptr<AudioClip> FromFile(const std::string& file);

    /// The content of a WAV file.
    Bytes ToWave() const;

    /// Seconds.
    float Length() const;

    const std::vector<std::int16_t>& Samples() const;

    /// Frees the samples, where they can be read again from the clip's file.
    void Unload() const;

    int Channels() const { return channels; }

    /// Values per second and channel.
    int Rate() const { return rate; }

private:
    static std::unique_ptr<AudioClip> FromPlainWave(const std::string& file);

    mutable std::vector<std::int16_t> samples;
    std::size_t sampleCount = 0;
    std::string plainFile; ///< has the samples, after a header; empty: they are only here
    int channels;
    int rate;
};

} // namespace engine
