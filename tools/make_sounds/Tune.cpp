/*
 * Turns a written tune into two channels of samples. The sections are laid end to end in bars; for
 * each part, ReadNotes makes notes out of the text of its bars, and AddPart renders them and adds
 * them to a ring as long as the tune. Room and level come last, over the whole mix. Times are
 * counted in bars until AddPart turns them into samples. A wrong note, bar or instrument name
 * throws and ends the tune.
 */
#include "tools/make_sounds/Tune.h"

#include "engine/core/Maths.h"
#include "engine/core/Text.h"

#include <cmath>
#include <map>
#include <stdexcept>

namespace
{

/// "C4", "F#3", "Bb2" in Hz.
float PitchOf(const std::string& note)
{
    constexpr std::string_view letters = "C D EF G A B"; // the place is the half-tone
    const std::size_t halfTone = letters.find(note.empty() ? ' ' : note.front());
    const std::optional<int> octave =
        engine::ParseInt(note.empty() ? "" : note.substr(note.size() - 1));
    // The gaps between the letters are spaces, so a space would be found among them and has to be
    // refused by itself.
    if (halfTone == std::string_view::npos || note.front() == ' ' || !octave || note.size() > 3)
    {
        throw std::runtime_error("\"" + note + "\" is no note");
    }
    // Half-tones above C4. "F#3" is 5 - 12 + 1 = -6, which is 15 below A4 and so 185 Hz.
    int place = static_cast<int>(halfTone) + 12 * (*octave - 4);
    if (note.size() == 3)
    {
        place += note[1] == '#' ? 1 : -1;
    }
    constexpr int a4 = 9;
    return 440.0f * std::exp2(static_cast<float>(place - a4) / 12.0f);
}

struct Note
{
    std::vector<float> pitches; ///< Hz; a struck drum has the pitch 1
    float start = 0.0f;         ///< bars
    float length = 0.0f;        ///< bars
};

std::vector<Note> ReadNotes(const Tune& tune, const Section& section, const Part& part,
                            int firstBar)
{
    std::vector<Note> notes;
    for (int bar = 0; bar < section.length; ++bar)
    {
        // A part with 2 bars in a section of 8 is played four times. RenderTune has made sure that
        // there is at least one bar.
        const std::string& name = part.bars.at(static_cast<std::size_t>(bar) % part.bars.size());
        const std::string* const text = tune.bars.Find(name);
        if (text == nullptr)
        {
            throw std::runtime_error("there is no bar \"" + name + "\"");
        }
        const std::vector<std::string> steps = engine::Split(*text, " ", engine::EmptyPieces::Drop);
        // The steps share the bar evenly: four are quarters of it, eight are eighths. Additional
        // spaces make no steps, as empty pieces are dropped.
        const float length = 1.0f / static_cast<float>(steps.size());
        bool isHeld = !notes.empty();
        for (std::size_t index = 0; index < steps.size(); ++index)
        {
            const std::string& step = steps[index];
            if (step == "-" && isHeld)
            {
                // "C4 - - ." is one note of 0.75 bars.
                notes.back().length += length;
                continue;
            }
            isHeld = step != "." && step != "-";
            if (!isHeld)
            {
                continue;
            }
            // The third of four steps in the tune's bar 5, counted from 0, starts at 5.5.
            Note note{{},
                      static_cast<float>(firstBar + bar) + static_cast<float>(index) * length,
                      length};
            for (const std::string& pitch : engine::Split(step, "+"))
            {
                // With a factor of 1, the pitch curves of a drum's layers are plain Hz, as in a
                // sound.
                note.pitches.push_back(pitch == "x" ? 1.0f : PitchOf(pitch));
            }
            notes.push_back(std::move(note));
        }
    }
    return notes;
}

Samples RenderNote(const Instrument& instrument, float pitch, float length)
{
    const std::size_t held = static_cast<std::size_t>(length * sampleRate);
    // At least one sample, so that the fade has something to divide by and a rendered note is
    // never empty; AddPart takes an empty one for not yet rendered.
    const std::size_t release = static_cast<std::size_t>(instrument.release * sampleRate) + 1;
    Samples sum(held + release);
    for (const Layer& layer : instrument.layers)
    {
        // The layers run on through the release, so a note fades out of a sound that is still
        // going.
        const Samples samples = Synthesiser::Render(layer, sum.size(), false, pitch);
        for (std::size_t index = 0; index < sum.size(); ++index)
        {
            sum[index] += samples[index];
        }
    }
    for (std::size_t index = 0; index < release; ++index)
    {
        // Starts at 1, so it joins the held part without a step. Squared, it is down to a quarter
        // halfway through.
        const float left = 1.0f - static_cast<float>(index) / static_cast<float>(release);
        sum[held + index] *= left * left;
    }
    return sum;
}

/// Plays a part into both channels. What sounds on beyond the end of the tune goes to its start.
void AddPart(const std::vector<Note>& notes, const Part& part, const Instrument& instrument,
             float barLength, std::vector<Samples>& channels)
{
    // From 0 at the far left to a quarter circle at the far right. In the middle both sides get
    // 0.71; the squares add up to 1 everywhere, so a part is equally loud wherever it stands.
    const float toTheRight = (part.side + 1.0f) * engine::pi / 4.0f;
    const float sides[] = {std::cos(toTheRight), std::sin(toTheRight)};

    // Most notes come back many times.
    std::map<std::pair<float, float>, Samples> rendered;
    for (const Note& note : notes)
    {
        const std::size_t start = static_cast<std::size_t>(note.start * barLength * sampleRate);
        for (const float pitch : note.pitches)
        {
            // The instrument is not in the key, so the map may only live as long as this one part.
            // A new key gets empty samples, which are filled below.
            Samples& samples = rendered[{pitch, note.length}];
            if (samples.empty())
            {
                samples = RenderNote(instrument, pitch, note.length * barLength);
            }
            for (std::size_t side = 0; side < channels.size(); ++side)
            {
                Samples& channel = channels[side];
                for (std::size_t index = 0; index < samples.size(); ++index)
                {
                    channel[(start + index) % channel.size()] +=
                        samples[index] * sides[side] * part.volume;
                }
            }
        }
    }
}

} // namespace

std::vector<Samples> RenderTune(const Tune& tune,
                                const engine::Dictionary<std::string, Instrument>& shared)
{
    // 4 beats at a tempo of 100 are 2.4 s.
    const float barLength = static_cast<float>(tune.beats) * 60.0f / tune.tempo;
    int length = 0;
    for (const Section& section : tune.sections)
    {
        length += section.length;
    }
    const std::size_t count =
        static_cast<std::size_t>(barLength * static_cast<float>(length) * sampleRate);
    std::vector<Samples> channels(2, Samples(count));
    int firstBar = 0;
    for (const Section& section : tune.sections)
    {
        for (const Part& part : section.parts)
        {
            // A tune's own instrument hides a shared one of the same name.
            const Instrument* const own = tune.instruments.Find(part.instrument);
            const Instrument* const instrument =
                own != nullptr ? own : shared.Find(part.instrument);
            if (instrument == nullptr || part.bars.empty())
            {
                throw std::runtime_error("a part needs bars and an instrument, not \"" +
                                         part.instrument + "\"");
            }
            AddPart(ReadNotes(tune, section, part, firstBar), part, *instrument, barLength,
                    channels);
        }
        firstBar += section.length;
    }
    for (Samples& samples : channels)
    {
        // Always as a loop: the echo of the last bar is heard in the first.
        Synthesiser::AddRoom(samples, tune.room, true);
    }
    // Both channels are measured together, so that the parts stay where their sides put them.
    Synthesiser::SetLevel(channels, tune.level);
    return channels;
}
