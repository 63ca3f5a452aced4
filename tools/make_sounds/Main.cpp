// Makes the game's sounds out of their descriptions.
//
//   make_sounds DESCRIPTION FOLDER
//
// reads a *.sounds.json file (Description.h says what may stand in it) and writes a WAV file for
// each of its sounds and tunes to the folder.

#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/scene/ValueReader.h"
#include "tools/make_sounds/Tune.h"

#include <cmath>
#include <iostream>

namespace
{

/// A WAV file with 16 bits for each value.
engine::Bytes ToWave(const std::vector<Samples>& channels)
{
    std::vector<std::int16_t> values;
    values.reserve(channels.front().size() * channels.size());
    for (std::size_t index = 0; index < channels.front().size(); ++index)
    {
        for (const Samples& samples : channels)
        {
            values.push_back(static_cast<std::int16_t>(std::lround(samples[index] * 32767.0f)));
        }
    }
    return engine::AudioClip(std::move(values), static_cast<int>(channels.size()), sampleRate)
        .ToWave();
}

} // namespace

int main(int argumentCount, char** arguments)
{
    if (argumentCount != 3)
    {
        std::cerr << "usage: make_sounds DESCRIPTION FOLDER\n";
        return 2;
    }
    const std::string folder = arguments[2];
    try
    {
        SoundBook book;
        engine::ValueReader().Read(engine::ReadJsonFile(arguments[1]), engine::TypeOf<SoundBook>(),
                                   &book);
        for (const auto& [name, sound] : book.sounds)
        {
            engine::WriteFile(folder + "/" + name + ".wav", ToWave({Synthesiser::Render(sound)}));
        }
        for (const auto& [name, tune] : book.tunes)
        {
            engine::WriteFile(folder + "/" + name + ".wav",
                              ToWave(RenderTune(tune, book.instruments)));
        }
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << '\n';
        return 1;
    }
    return 0;
}
