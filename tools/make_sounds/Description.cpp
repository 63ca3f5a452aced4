/*
 * Ties the names that stand in a sound description to the members they fill, so that the engine's
 * reader can build a whole SoundBook from JSON. It starts at SoundBook and finds its way down
 * through the types of the fields: tunes to sections to parts, sounds and instruments to layers.
 * The strings are the file format: changing one makes existing files unreadable, while a member
 * can be renamed freely in C++.
 */
#include "tools/make_sounds/Description.h"

#include "engine/core/TypeBuilder.h"

using engine::TypeBuilder;

// An enum can have no static member, so its description is a free function beside it.
void Describe(TypeBuilder<Wave>& type)
{
    type.Value("Sine", Wave::Sine)
        .Value("Triangle", Wave::Triangle)
        .Value("Square", Wave::Square)
        .Value("Saw", Wave::Saw)
        .Value("Pulses", Wave::Pulses)
        .Value("Noise", Wave::Noise);
}

void Resonance::Describe(TypeBuilder<Resonance>& type)
{
    type.Field("pitch", &Resonance::pitch)
        .Field("ring", &Resonance::ring)
        .Field("volume", &Resonance::volume);
}

void Layer::Describe(TypeBuilder<Layer>& type)
{
    type.Field("wave", &Layer::wave)
        .Field("pitch", &Layer::pitch)
        .Field("volume", &Layer::volume)
        .Field("start", &Layer::start)
        .Field("cylinders", &Layer::cylinders)
        .Field("unevenness", &Layer::unevenness)
        .Field("resonances", &Layer::resonances)
        .Field("lowPass", &Layer::lowPass)
        .Field("highPass", &Layer::highPass)
        .Field("drive", &Layer::drive)
        .Field("waverRate", &Layer::waverRate)
        .Field("waverDepth", &Layer::waverDepth);
}

void Sound::Describe(TypeBuilder<Sound>& type)
{
    type.Field("length", &Sound::length)
        .Field("isLoop", &Sound::isLoop)
        .Field("level", &Sound::level)
        .Field("room", &Sound::room)
        .Field("layers", &Sound::layers);
}

// These bars are a list of names; their notes stand in the tune's own bars, where ReadNotes looks
// them up.
void Part::Describe(TypeBuilder<Part>& type)
{
    type.Field("instrument", &Part::instrument)
        .Field("volume", &Part::volume)
        .Field("side", &Part::side)
        .Field("bars", &Part::bars);
}

void Instrument::Describe(TypeBuilder<Instrument>& type)
{
    type.Field("release", &Instrument::release).Field("layers", &Instrument::layers);
}

void Section::Describe(TypeBuilder<Section>& type)
{
    type.Field("length", &Section::length).Field("parts", &Section::parts);
}

void Tune::Describe(TypeBuilder<Tune>& type)
{
    type.Field("tempo", &Tune::tempo)
        .Field("beats", &Tune::beats)
        .Field("level", &Tune::level)
        .Field("room", &Tune::room)
        .Field("instruments", &Tune::instruments)
        .Field("bars", &Tune::bars)
        .Field("sections", &Tune::sections);
}

// RenderTune turns to these instruments only when the tune has none of that name itself.
void SoundBook::Describe(TypeBuilder<SoundBook>& type)
{
    type.Field("sounds", &SoundBook::sounds)
        .Field("instruments", &SoundBook::instruments)
        .Field("tunes", &SoundBook::tunes);
}
