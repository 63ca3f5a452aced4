#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Component.h"

#include <vector>

namespace engine
{

template <class T>
class TypeBuilder;

/// Plays sounds at its place in the world. How far they have come is told by the clock, so that the
/// game runs alike with and without a sound card.
class AudioSource final : public Component
{
public:
    static void Describe(TypeBuilder<AudioSource>& type);

    float volume = 1.0f;        ///< 0 to 1
    float minDistance = 1.0f;   ///< heard at full volume up to here, then ever more softly, m
    float maxDistance = 500.0f; ///< from here on it grows no softer, m
    float dopplerLevel = 1.0f;  ///< 0: its movement does not change its pitch
    bool playOnCreate = true;   ///< starts by itself whenever it is switched on
    bool isInSpace = true;      ///< false: heard everywhere alike
    bool ignoresListenerVolume = false;

    Ref<AudioClip> Clip() const { return clip; }

    /// A clip that plays stops.
    void SetClip(Ref<AudioClip> newClip);

    /// How fast it plays: 2 is an octave higher. At 0 the sound stands still.
    float Pitch() const { return pitch; }
    void SetPitch(float newPitch);

    bool IsLooping() const { return isLooping; }
    void SetLooping(bool looping);

    /// Whether it goes on while the listener is paused.
    bool IgnoresListenerPause() const { return ignoresListenerPause; }
    void SetIgnoresListenerPause(bool ignores);

    /// Plays the clip from its start, once or in a loop. Nothing happens without a clip, or while
    /// the source is switched off.
    void Play();
    void PlayDelayed(float seconds);

    /// The same, but a loop begins anywhere, so that several copies don't sound as one.
    void PlayFromAnywhere();

    /// Plays a clip once, beside whatever else the source plays.
    void PlayOneShot(Ref<AudioClip> shot, float volumeFactor = 1.0f);

    void Stop();
    void Pause();
    void Resume();

    /// Something of it sounds, or waits for its delay. False while it is paused.
    bool IsPlaying() const;

    void OnEnable() override;
    void OnDisable() override { Stop(); }

    /// One sound under way.
    struct Sound
    {
        int number = 0; ///< never used again
        Ref<AudioClip> clip;
        double position = 0.0; ///< s since the clip's start; below 0 it waits
        float volumeFactor = 1.0f;
        bool isShot = false;
    };

    /// All that sounds now, for whoever makes it heard.
    const std::vector<Sound>& Sounds() const;

    /// The source, or the listener that it heeds, is paused.
    bool StandsStill() const;

private:
    void Start(Ref<AudioClip> sound, double position, float volumeFactor, bool isShot);

    /// Moves all sounds on to the present moment, and drops those that are over.
    void CatchUp() const;
    double Now() const;

    Ref<AudioClip> clip;
    float pitch = 1.0f;
    bool isLooping = false;
    bool ignoresListenerPause = false;

    bool isPaused = false;
    mutable std::vector<Sound> sounds;
    mutable double lastMoment = 0.0; ///< up to which the sounds have been moved on
};

} // namespace engine
