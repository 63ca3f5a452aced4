#pragma once

#include "engine/animation/Curve.h"
#include "engine/core/Dictionary.h"

#include <string>
#include <vector>

/// What a *.sounds.json file says. Every sound is a stack of layers; a tune plays such stacks as
/// instruments. Times are seconds, pitches Hz, volumes 0 to 1.

enum class Wave
{
    Sine,
    Triangle,
    Square,
    Saw,
    Pulses, ///< single clicks, for engines, bells and drums: give them something to resonate
    Noise
};
void Describe(engine::TypeBuilder<Wave>& type);

/// Something that rings when the wave sets it off: a pipe, a hull, a bell.
struct Resonance
{
    float pitch = 440.0f;
    float ring = 0.1f; ///< until it has faded to a third, s
    float volume = 1.0f;

    static void Describe(engine::TypeBuilder<Resonance>& type);
};

struct Layer
{
    Wave wave = Wave::Sine;

    /// In an instrument a factor: 1 is the note that is played.
    engine::Curve pitch = engine::Curve::Constant(1.0f);
    engine::Curve volume = engine::Curve::Constant(1.0f);
    float start = 0.0f;

    /// Pulses come in groups, one for each cylinder, that differ from each other this much.
    int cylinders = 1;
    float unevenness = 0.0f;

    std::vector<Resonance> resonances;
    engine::Curve lowPass;  ///< takes away what is higher; none leaves all
    engine::Curve highPass; ///< takes away what is lower
    float drive = 0.0f;     ///< how hard it is overdriven

    float waverRate = 0.0f; ///< the volume swells and falls so often in a second
    float waverDepth = 0.0f;

    static void Describe(engine::TypeBuilder<Layer>& type);
};

struct Sound
{
    float length = 1.0f;
    bool isLoop = false;  ///< its end joins its beginning without a break
    float level = -20.0f; ///< loudness of its loudest part, dB below full scale
    float room = 0.0f;    ///< how much a room answers to it
    std::vector<Layer> layers;

    static void Describe(engine::TypeBuilder<Sound>& type);
};

/// Notes for one instrument. They stand in bars, parted by spaces and all equally long: "C4" or
/// "C4+E4+G4" begins, "-" holds, "." is silent, "x" strikes a drum.
struct Part
{
    std::string instrument;
    float volume = 1.0f;
    float side = 0.0f;             ///< -1 left, 1 right
    std::vector<std::string> bars; ///< names of bars, in order; begins anew when it is shorter

    static void Describe(engine::TypeBuilder<Part>& type);
};

struct Instrument
{
    float release = 0.1f; ///< how long a note takes to fall silent when it is over, s
    std::vector<Layer> layers;

    static void Describe(engine::TypeBuilder<Instrument>& type);
};

/// What the instruments play for some bars: a verse, a refrain, a quiet moment.
struct Section
{
    int length = 8; ///< bars
    std::vector<Part> parts;

    static void Describe(engine::TypeBuilder<Section>& type);
};

/// Music that can go round for ever.
struct Tune
{
    float tempo = 100.0f; ///< beats per minute
    int beats = 4;        ///< in a bar
    float level = -20.0f; ///< dB below full scale
    float room = 0.1f;
    engine::Dictionary<std::string, Instrument> instruments;
    engine::Dictionary<std::string, std::string> bars;
    std::vector<Section> sections; ///< one after the other

    static void Describe(engine::TypeBuilder<Tune>& type);
};

struct SoundBook
{
    engine::Dictionary<std::string, Sound> sounds;
    engine::Dictionary<std::string, Instrument> instruments; ///< that all tunes may play
    engine::Dictionary<std::string, Tune> tunes;

    static void Describe(engine::TypeBuilder<SoundBook>& type);
};
