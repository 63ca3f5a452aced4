/*
 * Keeps a list of sounds under way and works out from the clock how far they have come, without a
 * timer of its own. CatchUp() does this whenever the list is asked for, and before a change of
 * pitch, looping or pause, so that the time already passed is counted under the old settings.
 * One-shots share the list with the source's clip, but outlast a new clip or a new start.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void AudioSource::Describe(TypeBuilder<AudioSource>& type)
{
    type.Property("clip", &AudioSource::Clip, &AudioSource::SetClip)
        .Field("volume", &AudioSource::volume)
        .Property("pitch", &AudioSource::Pitch, &AudioSource::SetPitch)
        .Property("isLooping", &AudioSource::IsLooping, &AudioSource::SetLooping)
        .Field("minDistance", &AudioSource::minDistance)
        .Field("maxDistance", &AudioSource::maxDistance)
        .Field("dopplerLevel", &AudioSource::dopplerLevel)
        .Field("playOnCreate", &AudioSource::playOnCreate)
        .Field("isInSpace", &AudioSource::isInSpace)
        .Field("ignoresListenerVolume", &AudioSource::ignoresListenerVolume)
        .Property("ignoresListenerPause", &AudioSource::IgnoresListenerPause,
                  &AudioSource::SetIgnoresListenerPause);
}

double AudioSource::Now() const
{
    return ignoresListenerPause ? Time::Real() : AudioListener::UnpausedTime();
}

void AudioSource::CatchUp() const
{
    if (sounds.empty())
    {
        return;
    }
    const double now = Now();
    // While paused no time passes, yet lastMoment still moves on, so the pause is not made up for
    // later.
    const double passed = isPaused ? 0.0 : now - lastMoment;
    lastMoment = now;
    std::erase_if(sounds, [&](Sound& sound) {
        // A delay passes at the same speed, whatever the pitch.
        const double waited = std::clamp(-sound.position, 0.0, passed);
        // With a position of -0.5, 2 s passed and a pitch of 2, the delay takes 0.5 s and the
        // other 1.5 s count double: the new position is 3.
        sound.position += waited + (passed - waited) * std::max(pitch, 0.0f);
        const double length = sound.clip != nullptr ? sound.clip->Length() : 0.0;
        if (sound.position < length)
        {
            return false;
        }
        // Without a length there is nothing to wrap around, and fmod() by zero would give no
        // number.
        if (!isLooping || sound.isShot || length <= 0.0)
        {
            return true;
        }
        // Several rounds may have passed at once: 5.3 s into a loop of 2 s becomes 1.3 s.
        sound.position = std::fmod(sound.position, length);
        return false;
    });
}

void AudioSource::SetClip(Ref<AudioClip> newClip)
{
    if (newClip != clip)
    {
        std::erase_if(sounds, [](const Sound& sound) { return !sound.isShot; });
        clip = newClip;
    }
}

void AudioSource::SetPitch(float newPitch)
{
    CatchUp();
    pitch = newPitch;
}

void AudioSource::SetLooping(bool looping)
{
    CatchUp();
    isLooping = looping;
}

void AudioSource::SetIgnoresListenerPause(bool ignores)
{
    CatchUp();
    ignoresListenerPause = ignores;
    // The two clocks differ by the time spent in pauses. Without a new starting moment, that
    // difference would count as time played.
    lastMoment = Now();
}

void AudioSource::Start(Ref<AudioClip> sound, double position, float volumeFactor, bool isShot)
{
    static int lastNumber = 0;
    if (sound == nullptr || !IsActiveAndEnabled())
    {
        return;
    }
    CatchUp();
    // CatchUp() leaves lastMoment alone while the list is empty, so the new sound would otherwise
    // skip the time since then.
    lastMoment = Now();
    sounds.push_back({++lastNumber, sound, position, volumeFactor, isShot});
}

void AudioSource::Play()
{
    PlayDelayed(0.0f);
}

void AudioSource::PlayDelayed(float seconds)
{
    std::erase_if(sounds, [](const Sound& sound) { return !sound.isShot; });
    Resume();
    // A delay is a position before the clip's start: 0.5 s begins at -0.5. Negative delays count
    // as none.
    Start(clip, -std::max(seconds, 0.0f), 1.0f, false);
}

void AudioSource::PlayFromAnywhere()
{
    Play();
    if (isLooping && !sounds.empty())
    {
        sounds.back().position = Random(Life().index).Fraction() * clip->Length();
    }
}

void AudioSource::PlayOneShot(Ref<AudioClip> shot, float volumeFactor)
{
    Start(shot, 0.0, volumeFactor, true);
}

void AudioSource::Stop()
{
    sounds.clear();
    isPaused = false;
}

void AudioSource::Pause()
{
    CatchUp();
    isPaused = true;
}

void AudioSource::Resume()
{
    // Must come while isPaused is still set, so that the time of the pause is passed over.
    CatchUp();
    isPaused = false;
}

bool AudioSource::IsPlaying() const
{
    return !isPaused && !Sounds().empty();
}

const std::vector<AudioSource::Sound>& AudioSource::Sounds() const
{
    CatchUp();
    return sounds;
}

bool AudioSource::StandsStill() const
{
    // Unlike IsPlaying(), this also looks at the pitch and the listener: a sound at pitch 0 is
    // playing, yet stands still.
    return isPaused || pitch <= 0.0f || (AudioListener::IsPaused() && !ignoresListenerPause);
}

void AudioSource::OnEnable()
{
    if (playOnCreate)
    {
        PlayFromAnywhere();
    }
}

} // namespace engine
