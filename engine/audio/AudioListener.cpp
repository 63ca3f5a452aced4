/*
 * Keeps one volume and one pause for the whole game, and a clock that leaves out the pauses, by
 * which sources can time their sounds.
 */
#include "engine/audio/AudioListener.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"

namespace engine
{

namespace
{

struct Hearing
{
    float volume = 1.0f;
    bool isPaused = false;
    double pauseStart = 0.0;
    double pausedTime = 0.0; ///< of all pauses that are over, s
};

Hearing hearing;

} // namespace

void AudioListener::Describe(TypeBuilder<AudioListener>&) {}

float AudioListener::Volume()
{
    return hearing.volume;
}

void AudioListener::SetVolume(float volume)
{
    hearing.volume = Clamp01(volume);
}

bool AudioListener::IsPaused()
{
    return hearing.isPaused;
}

void AudioListener::SetPaused(bool paused)
{
    // Pausing twice must not move the start of the pause, or the time before would count as
    // unpaused.
    if (paused == hearing.isPaused)
    {
        return;
    }
    hearing.isPaused = paused;
    if (paused)
    {
        hearing.pauseStart = Time::Real();
    }
    else
    {
        hearing.pausedTime += Time::Real() - hearing.pauseStart;
    }
}

double AudioListener::UnpausedTime()
{
    // After a pause from 10 s to 14 s, it tells 10 throughout the pause and 11 at 15 s.
    return (hearing.isPaused ? hearing.pauseStart : Time::Real()) - hearing.pausedTime;
}

} // namespace engine
