#pragma once

#include "engine/core/Component.h"
#include "game/sound/Sound.h"

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

enum class PrefNames : std::int32_t;

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

/// Plays the music and the sounds of the interface. There is one in each scene with sound; its
/// object carries the sources: the first for the music, the others take turns.
class AudioManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AudioManager>& type);

    /// Null when the scene has none.
    static engine::Ref<AudioManager> Instance();

    /// 0 to 1; of everything but the music.
    float SoundVolume() const { return soundVolume; }
    void SetSoundVolume(float volume);
    float MusicVolume() const { return musicVolume; }
    void SetMusicVolume(float volume);
    void UpdateMusicVolume();

    /// Changes the volume that a preference is for. Storing it is up to the caller.
    void ChangeVolume(PrefNames pref, float value);

    /// Everything is silent: because somebody asked for it here, or holds the level in silence. It
    /// fades out, and comes back at once; the music almost at once.
    bool Pause() const { return pause; }
    void SetPause(bool value);
    void PauseImmediate();

    /// Leaves out the fading of what is to be silent.
    void SkipFading();

    void PlayMusic(const std::string& path);
    void StartMusic();
    void StopMusic();

    void PlayOneShot(Sound sound) { Play(sound); }
    void Play(Sound sound, bool ignorePause = true);
    void Play(const std::string& path, bool ignorePause = true);
    void Play(engine::Ref<engine::AudioClip> clip, bool ignorePause = true);
    void Play(engine::AudioSource& source, bool ignorePause = true);

    /// Null when there is no such sound.
    engine::Ref<engine::AudioClip> LoadAudioResource(const std::string& path);

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override { FollowPauses(); }

    float defaultSoundVolume = 1.0f;
    float pauseFadeTime = 0.5f; ///< s

private:
    void PlaceAtCamera();
    void ChangeSourceIndex();
    void FollowPauses();
    void FallSilent();
    engine::Routine FadeOut();
    engine::Routine FadeMusicIn();
    void FadeMusic(float share);

    bool isPauseWanted = false; ///< by somebody who asked here
    bool isPaused = false;      ///< silent, or on the way
    bool pause = false;         ///< all is silent
    engine::RoutineHandle fade;
    std::unordered_map<std::string, engine::Ref<engine::AudioClip>> resources;
    float soundVolume = 1.0f;
    float musicVolume = 1.0f;
    float musicFade = 1.0f; ///< how much of its volume a pause leaves it, 0..1
    std::vector<engine::Ref<engine::AudioSource>> sources;
    std::size_t last = 1; ///< the source for the next sound
};
