#pragma once

#include "tools/make_sounds/Description.h"

#include <vector>

/// One channel, full scale is 1.
using Samples = std::vector<float>;

constexpr int sampleRate = 44100;

/// Turns layers into sound, always the same for the same layers.
class Synthesiser
{
public:
    /// A looped sound is computed as a ring: whatever rings on at its end is heard at its
    /// beginning.
    static Samples Render(const Sound& sound);

    /// One layer. All pitches are factors of the given one.
    static Samples Render(const Layer& layer, std::size_t count, bool isLoop, float pitch = 1.0f);

    /// The answer of a room, added to the sound.
    static void AddRoom(Samples& samples, float amount, bool isLoop);

    /// Brings the loudest part of all channels together to a level, and rounds off what is above
    /// full scale.
    static void SetLevel(std::vector<Samples>& channels, float decibels);
};
