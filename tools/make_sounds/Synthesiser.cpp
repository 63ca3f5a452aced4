/*
 * Computes sound as plain samples. A layer starts as a wave or noise, goes through its resonances
 * and filters, is brought to a peak of 1 and only then gets its drive and volume; a sound adds up
 * its layers, then gets its room, its fade and at last its level. Loops are treated as rings
 * throughout: waves come out in whole turns, filters run round twice and what passes the end is
 * written to the beginning. Nothing is kept between calls, so several threads can render at once.
 */
#include "tools/make_sounds/Synthesiser.h"

#include "engine/core/Maths.h"
#include "engine/core/Random.h"

#include <cmath>
#include <numbers>

using engine::Curve;
using engine::Random;

namespace
{

/// What lies below only moves the loudspeaker, Hz.
constexpr float lowestHeard = 25.0f;

constexpr float twoPi = 2.0f * std::numbers::pi_v<float>;

float TimeOf(std::size_t index)
{
    return static_cast<float>(index) / sampleRate;
}

/// A filter sees a loop twice, so that its state at the end is the one that it began with.
template <class Step>
void Filter(Samples& samples, bool isLoop, Step step)
{
    // The first round only warms up the state that the step keeps in its captured variables. Its
    // results are dropped, because the second round needs the same input again.
    if (isLoop)
    {
        for (std::size_t index = 0; index < samples.size(); ++index)
        {
            step(samples[index], index);
        }
    }
    for (std::size_t index = 0; index < samples.size(); ++index)
    {
        samples[index] = step(samples[index], index);
    }
}

/// How many turns the wave has made at each moment. In a loop they come out whole, and in whole
/// groups of cylinders.
std::vector<double> Turns(const Layer& layer, std::size_t count, bool isLoop, float pitch)
{
    // One more than there are samples: the last sample needs a next value too, and the back is the
    // total.
    std::vector<double> turns(count + 1);
    for (std::size_t index = 0; index < count; ++index)
    {
        // Added up step by step, so that a gliding pitch never makes the wave jump. For a sound
        // the factor is 1 and the curve is in Hz; for a note the curve is the factor.
        turns[index + 1] = turns[index] + layer.pitch.Evaluate(TimeOf(index)) * pitch / sampleRate;
    }
    if (isLoop && turns.back() > 0.0)
    {
        const double group = std::max(layer.cylinders, 1);
        // With 4 cylinders, 101 turns are 25.25 groups, which become 25 groups or 100 turns; all
        // moments shrink by 100/101. At least one group stays, however short the loop is.
        const double whole = std::max(std::round(turns.back() / group), 1.0) * group;
        const double factor = whole / turns.back();
        for (double& turn : turns)
        {
            turn *= factor;
        }
    }
    return turns;
}

/// Clicks, each at its own moment between two samples and each cylinder a little different.
void AddPulses(Samples& samples, const std::vector<double>& turns, const Layer& layer, bool isLoop,
               Random& random)
{
    struct Cylinder
    {
        float strength;
        float delay; ///< share of a turn
    };
    std::vector<Cylinder> cylinders(static_cast<std::size_t>(std::max(layer.cylinders, 1)));
    for (Cylinder& cylinder : cylinders)
    {
        cylinder.strength = 1.0f - layer.unevenness * random.Fraction();
        // With an unevenness of up to 1 the delay stays below a third of a turn, so the pulses
        // keep their order. The search below relies on that, as its index only goes forward.
        cylinder.delay = 0.3f * layer.unevenness * random.Fraction();
    }
    std::size_t index = 0;
    for (std::size_t pulse = 0; static_cast<double>(pulse) < turns.back(); ++pulse)
    {
        const Cylinder& cylinder = cylinders[pulse % cylinders.size()];
        const double moment = static_cast<double>(pulse) + cylinder.delay;
        while (index + 1 < turns.size() && turns[index + 1] <= moment)
        {
            ++index;
        }
        // A delayed last pulse can fall behind the end, where there is no sample left for it.
        if (index + 1 >= turns.size())
        {
            break;
        }
        // The click is shared out between its two neighbours by distance. At 2.5 turns, between
        // samples at 2.4 and 2.8, it is a quarter of the way: the first gets 0.75 of it, the
        // second 0.25.
        const float after =
            static_cast<float>((moment - turns[index]) / (turns[index + 1] - turns[index]));
        samples[index] += cylinder.strength * (1.0f - after);
        if (index + 1 < samples.size() || isLoop)
        {
            samples[(index + 1) % samples.size()] += cylinder.strength * after;
        }
    }
}

Samples RenderWave(const Layer& layer, std::size_t count, bool isLoop, float pitch, Random& random)
{
    Samples samples(count);
    if (layer.wave == Wave::Noise)
    {
        for (float& sample : samples)
        {
            sample = random.Fraction() * 2.0f - 1.0f;
        }
        return samples;
    }
    const std::vector<double> turns = Turns(layer, count, isLoop, pitch);
    if (layer.wave == Wave::Pulses)
    {
        AddPulses(samples, turns, layer, isLoop, random);
        return samples;
    }

    // Sums of sines, so that nothing above the highest pitch folds back as a false note.
    for (std::size_t index = 0; index < count; ++index)
    {
        // Only the fraction goes into the sine; as a float, a large number of turns would lose its
        // fine steps.
        const float turn = static_cast<float>(turns[index] - std::floor(turns[index]));
        const double step = turns[index + 1] - turns[index];
        // The step is the pitch as a share of the sample rate, and 0.5 is where folding begins.
        // 440 Hz allows 35 harmonics, 4000 Hz only 3, and 100 Hz stops at the cap of 40. The small
        // minimum keeps a pitch of 0 from dividing by zero.
        const int highest = layer.wave == Wave::Sine
                                ? 1
                                : std::min(static_cast<int>(0.35 / std::max(step, 1e-6)), 40);
        const bool isOdd = layer.wave != Wave::Saw;
        float value = 0.0f;
        for (int harmonic = 1; harmonic <= std::max(highest, 1); harmonic += isOdd ? 2 : 1)
        {
            const float number = static_cast<float>(harmonic);
            // A triangle is 1, -1/9, 1/25 of the odd harmonics; a square takes 1, 1/3, 1/5 of
            // them, and a saw 1, 1/2, 1/3 of all.
            const float share = layer.wave == Wave::Triangle
                                    ? (harmonic % 4 == 1 ? 1.0f : -1.0f) / (number * number)
                                    : 1.0f / number;
            value += share * std::sin(twoPi * turn * number);
        }
        samples[index] = value;
    }
    return samples;
}

void Resonate(Samples& samples, const std::vector<Resonance>& resonances, bool isLoop)
{
    // Without resonances the wave stays as it is; with them, only their ringing is left of it.
    if (resonances.empty())
    {
        return;
    }
    Samples sum(samples.size());
    for (const Resonance& resonance : resonances)
    {
        // The loss per sample: after ring seconds it has multiplied up to exp(-1), about 0.37.
        const float decay = std::exp(-1.0f / (resonance.ring * sampleRate));
        const float angle = twoPi * resonance.pitch / sampleRate;
        const float back = 2.0f * decay * std::cos(angle);
        float last = 0.0f;
        float lastButOne = 0.0f;
        // Each resonance hears the wave itself, not what another has made of it, so their order
        // does not matter.
        Samples ringing = samples;
        Filter(ringing, isLoop, [&](float value, std::size_t) {
            const float now = value * std::sin(angle) + back * last - decay * decay * lastButOne;
            lastButOne = last;
            last = now;
            return now;
        });
        for (std::size_t index = 0; index < sum.size(); ++index)
        {
            sum[index] += ringing[index] * resonance.volume;
        }
    }
    samples = std::move(sum);
}

/// Twice a simple filter, in turn.
void Pass(Samples& samples, const Curve& limit, bool isHighPass, bool isLoop)
{
    if (limit.Keys().empty())
    {
        return;
    }
    for (int round = 0; round < 2; ++round)
    {
        float slow = 0.0f;
        Filter(samples, isLoop, [&](float value, std::size_t index) {
            const float pitch = std::max(limit.Evaluate(TimeOf(index)), 1.0f);
            // The share of the way that the slow value goes towards the sample: about 0.13 at 1000
            // Hz. It stays below or at 1 however high the limit is, so the filter cannot
            // overshoot.
            slow += (value - slow) * (1.0f - std::exp(-twoPi * pitch / sampleRate));
            // What is high is what the slow value cannot follow.
            return isHighPass ? value - slow : slow;
        });
    }
}

void Normalise(Samples& samples)
{
    float peak = 0.0f;
    for (const float sample : samples)
    {
        peak = std::max(peak, std::abs(sample));
    }
    for (float& sample : samples)
    {
        sample = peak > 0.0f ? sample / peak : 0.0f;
    }
}

} // namespace

Samples Synthesiser::Render(const Layer& layer, std::size_t count, bool isLoop, float pitch)
{
    constexpr std::uint32_t seed = 7;
    // A new generator for each layer, so the noise does not depend on what was rendered before.
    Random random(seed);
    Samples samples = RenderWave(layer, count, isLoop, pitch, random);
    Resonate(samples, layer.resonances, isLoop);
    Pass(samples, layer.lowPass, false, isLoop);
    Pass(samples, layer.highPass, true, isLoop);
    // Filters and resonances change the loudness a lot. Drive and volume below count on a peak of
    // 1.
    Normalise(samples);

    const float length = TimeOf(count);
    // A loop needs whole swells: 2.3 a second for 2 s would be 4.6, so it becomes 5, or 2.5 a
    // second.
    const float waverRate =
        isLoop ? std::round(layer.waverRate * length) / length : layer.waverRate;
    for (std::size_t index = 0; index < count; ++index)
    {
        const float time = TimeOf(index);
        const float waver = 0.5f - 0.5f * std::cos(twoPi * waverRate * time);
        float& sample = samples[index];
        if (layer.drive > 0.0f)
        {
            // The divisor keeps a full sample at 1 while quieter ones come up: with a drive of 3,
            // 0.5 becomes about 0.91.
            sample = std::tanh(sample * layer.drive) / std::tanh(layer.drive);
        }
        sample *= layer.volume.Evaluate(time) * (1.0f - layer.waverDepth * waver);
    }
    return samples;
}

Samples Synthesiser::Render(const Sound& sound)
{
    Samples mix(static_cast<std::size_t>(sound.length * sampleRate));
    for (const Layer& layer : sound.layers)
    {
        const std::size_t start = static_cast<std::size_t>(layer.start * sampleRate);
        // Also keeps the subtraction below from wrapping round, as sizes have no sign.
        if (start >= mix.size())
        {
            continue;
        }
        // In a loop the layer fills the whole ring and is then turned by its start. Otherwise it
        // gets just the samples that remain, so the modulo below changes nothing.
        const Samples samples =
            Render(layer, sound.isLoop ? mix.size() : mix.size() - start, sound.isLoop);
        for (std::size_t index = 0; index < samples.size(); ++index)
        {
            mix[(start + index) % mix.size()] += samples[index];
        }
    }
    AddRoom(mix, sound.room, sound.isLoop);
    Pass(mix, Curve::Constant(lowestHeard), true, sound.isLoop);

    // No click where a single sound breaks off.
    constexpr std::size_t fade = sampleRate / 200;
    // The last 220 samples, 5 ms, fall to 0. This comes after the room, so that its echoes are
    // faded too.
    for (std::size_t index = 0; !sound.isLoop && index < std::min(fade, mix.size()); ++index)
    {
        mix[mix.size() - 1 - index] *= static_cast<float>(index) / fade;
    }
    std::vector<Samples> channels{std::move(mix)};
    SetLevel(channels, sound.level);
    return channels.front();
}

void Synthesiser::AddRoom(Samples& samples, float amount, bool isLoop)
{
    if (amount <= 0.0f)
    {
        return;
    }
    // Four walls that throw the sound back, each after another time, a little duller every time.
    constexpr float walls[] = {0.0297f, 0.0371f, 0.0411f, 0.0437f};
    // Must stay below 1, or the echo would grow with every round instead of dying away.
    constexpr float answer = 0.78f;
    constexpr float dullness = 0.4f;
    Samples room(samples.size());
    for (const float wall : walls)
    {
        Samples delayed(static_cast<std::size_t>(wall * sampleRate));
        std::size_t place = 0;
        float dull = 0.0f;
        Samples reflected = samples;
        Filter(reflected, isLoop, [&](float value, std::size_t) {
            // Read before the new value overwrites it, this is what was put in one full length of
            // the delay ago: 1309 samples for the first wall.
            const float now = delayed[place];
            dull = now * (1.0f - dullness) + dull * dullness;
            delayed[place] = value + dull * answer;
            place = (place + 1) % delayed.size();
            return now;
        });
        for (std::size_t index = 0; index < room.size(); ++index)
        {
            room[index] += reflected[index] / static_cast<float>(std::size(walls));
        }
    }
    for (std::size_t index = 0; index < samples.size(); ++index)
    {
        samples[index] += room[index] * amount;
    }
}

void Synthesiser::SetLevel(std::vector<Samples>& channels, float decibels)
{
    // The loudest tenth of a second, as the ear takes it.
    constexpr std::size_t window = sampleRate / 10;
    const std::size_t count = channels.front().size();
    // A sound that is shorter than the window is measured over its own length. All channels must
    // be as long as the first.
    const float scale = 1.0f / static_cast<float>(std::min(window, count) * channels.size());
    double energy = 0.0;
    double loudest = 0.0;
    for (std::size_t index = 0; index < count; ++index)
    {
        for (const Samples& samples : channels)
        {
            energy += static_cast<double>(samples[index]) * samples[index];
            // The window slides: the new sample comes in and the one that has become too old goes
            // out, so one pass is enough.
            if (index >= window)
            {
                energy -= static_cast<double>(samples[index - window]) * samples[index - window];
            }
        }
        loudest = std::max(loudest, energy);
    }
    const float level = std::sqrt(static_cast<float>(loudest) * scale);
    // -20 dB is a level of 0.1, so a sound measured at 0.25 is multiplied by 0.4. Silence stays
    // silent. One factor for all channels keeps the balance between them.
    const float factor = level > 0.0f ? std::pow(10.0f, decibels / 20.0f) / level : 0.0f;

    // Peaks bend down softly before they reach full scale.
    constexpr float straight = 0.7f;
    constexpr float rest = 0.97f - straight;
    for (Samples& samples : channels)
    {
        for (float& sample : samples)
        {
            sample *= factor;
            const float above = std::abs(sample) - straight;
            if (above > 0.0f)
            {
                // Below 0.7 nothing changes; above it, values approach 0.97 without reaching full
                // scale: 1.0 becomes about 0.92. The curve leaves the straight part at the same
                // slope, so there is no kink.
                sample = std::copysign(straight + rest * std::tanh(above / rest), sample);
            }
        }
    }
}
