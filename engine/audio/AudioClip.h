#pragma once

#include "engine/core/Bytes.h"
#include "engine/files/Resources.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine
{

/// A sound, fully in memory. Only those with one channel can be heard from a place in the world;
/// with two they play as they were mixed, as music does.
class AudioClip final : public Asset
{
public:
    /// @param newSamples the channels' values in turn: left, right, left, right
    AudioClip(std::vector<std::int16_t> newSamples, int newChannels, int newRate);

    /// The content of a WAV or Ogg Vorbis file; throws what is wrong with it.
    static std::unique_ptr<AudioClip> FromBytes(ByteView bytes);

    /// Seconds.
    float Length() const;

    const std::vector<std::int16_t>& Samples() const { return samples; }
    int Channels() const { return channels; }

    /// Values per second and channel.
    int Rate() const { return rate; }

private:
    std::vector<std::int16_t> samples;
    int channels;
    int rate;
};

} // namespace engine
