// Makes the game's sounds out of their descriptions.
//
//   make_sounds DESCRIPTION FOLDER
//
// reads a *.sounds.json file (Description.h says what may stand in it) and writes a WAV file for
// each of its sounds and tunes to the folder.

#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/scene/ValueReader.h"
#include "tools/make_sounds/Tune.h"

#include <cmath>
#include <iostream>

namespace
{

void Append(engine::Bytes& bytes, std::uint32_t number, int size)
{
    for (int place = 0; place < size; ++place)
    {
        bytes.push_back(static_cast<std::uint8_t>(number >> (8 * place)));
    }
}

void Append(engine::Bytes& bytes, std::string_view text)
{
    bytes.insert(bytes.end(), text.begin(), text.end());
}

/// A WAV file with 16 bits for each value.
engine::Bytes ToWave(const std::vector<Samples>& channels)
{
    constexpr std::uint32_t valueSize = 2;
    constexpr std::uint32_t headerSize = 36;
    const std::uint32_t channelCount = static_cast<std::uint32_t>(channels.size());
    const std::uint32_t frameSize = channelCount * valueSize;
    const std::uint32_t size = static_cast<std::uint32_t>(channels.front().size()) * frameSize;
    engine::Bytes bytes;
    Append(bytes, "RIFF");
    Append(bytes, headerSize + size, 4);
    Append(bytes, "WAVEfmt ");
    Append(bytes, 16, 4); // size of the format, up to "data"
    Append(bytes, 1, 2);  // plain numbers
    Append(bytes, channelCount, 2);
    Append(bytes, sampleRate, 4);
    Append(bytes, sampleRate * frameSize, 4);
    Append(bytes, frameSize, 2);
    Append(bytes, valueSize * 8, 2);
    Append(bytes, "data");
    Append(bytes, size, 4);
    for (std::size_t index = 0; index < channels.front().size(); ++index)
    {
        for (const Samples& samples : channels)
        {
            const long value = std::lround(samples[index] * 32767.0f);
            Append(bytes, static_cast<std::uint32_t>(value), valueSize);
        }
    }
    return bytes;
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
