/*
 * Computes a sine wave as 16-bit samples in one channel and registers it as an audio resource.
 */
#pragma once

#include "engine/audio/AudioClip.h"

#include <cmath>
#include <memory>
#include <string>
#include <vector>

/// A clip of a steady tone, as a resource of that path.
inline engine::Ref<engine::AudioClip> ProvideTone(const std::string& path, float seconds,
                                                  float frequency = 440.0f)
{
    constexpr int rate = 22050;
    constexpr float loudness = 16000.0f;
    // Half a second gives 11025 samples; a fraction of a sample is dropped.
    std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds * rate));
    for (std::size_t index = 0; index < samples.size(); ++index)
    {
        const float time = static_cast<float>(index) / rate;
        // The factor is two pi, and 16000 stays well within the 32767 that a sample can hold.
        samples[index] =
            static_cast<std::int16_t>(loudness * std::sin(time * frequency * 6.2831853f));
    }
    return engine::Resources::Provide<engine::AudioClip>(
        path, std::make_unique<engine::AudioClip>(std::move(samples), 1, rate));
}
