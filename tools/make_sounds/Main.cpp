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
#include <future>
#include <iostream>
#include <utility>
#include <vector>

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
        // Tunes take seconds each, and the whole build may wait for them: all are made at once.
        // Clips are objects of the engine, and so belong to this thread.
        using Channels = std::vector<Samples>;
        std::vector<std::pair<std::string, std::future<Channels>>> files;
        for (const auto& [name, sound] : book.sounds)
        {
            files.emplace_back(name, std::async(std::launch::async, [&sound] {
                                   return Channels{Synthesiser::Render(sound)};
                               }));
        }
        for (const auto& [name, tune] : book.tunes)
        {
            files.emplace_back(name, std::async(std::launch::async, [&tune, &book] {
                                   return RenderTune(tune, book.instruments);
                               }));
        }
        for (auto& [name, channels] : files)
        {
            engine::WriteFile(folder + "/" + name + ".wav", ToWave(channels.get()));
        }
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << '\n';
        return 1;
    }
    return 0;
}
