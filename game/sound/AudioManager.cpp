/*
 * Plays a scene's music on its first audio source and short sounds on the later ones, and silences
 * both for a pause. A sound request narrows step by step from a Sound to a path, to a cached clip,
 * to a source. The listener's volume carries the fade of ordinary sounds, while the music ignores
 * it and is set to musicVolume times musicFade. FollowPauses, run each frame and by SetPause and
 * SkipFading, compares the wanted state with isPaused and, on a change, replaces the routine held
 * in fade.
 */
#include "game/sound/AudioManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TimeHold.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/ambient/Ambience.h"
#include "game/saving/PrefNames.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/SceneSingleton.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/placement/PlacementManager.h"

using engine::AudioListener;

void AudioManager::Describe(engine::TypeBuilder<AudioManager>& type)
{
    type.Field("defaultSoundVolume", &AudioManager::defaultSoundVolume)
        .Field("pauseFadeTime", &AudioManager::pauseFadeTime);
}

engine::Ref<AudioManager> AudioManager::Instance()
{
    return SceneSingleton<AudioManager>::Find();
}

void AudioManager::OnCreate()
{
    // The listener's pause is shared state that FallSilent may have left set. A new manager starts
    // with isPaused false, so FollowPauses would see no change and not lift it.
    AudioListener::SetPaused(false);
    soundVolume = RemotePrefsAgent::GetFloat("Sound", defaultSoundVolume);
    musicVolume = RemotePrefsAgent::GetFloat("Music", defaultSoundVolume);
    AudioListener::SetVolume(soundVolume);
    sources = GetComponents<engine::AudioSource>();
    if (!sources.empty())
    {
        // From here on the listener's volume no longer reaches the music, so each fade has to move
        // it separately through FadeMusic.
        sources.front()->ignoresListenerVolume = true;
    }
    PlacementManager::Instance().WhenCameraIsThere(this, &AudioManager::PlaceAtCamera);
}

// Dereferences the camera unchecked, which is why OnCreate hands it to WhenCameraIsThere instead
// of calling it.
void AudioManager::PlaceAtCamera()
{
    Transform().SetPosition(PlacementManager::Instance().Cam()->Transform().Position());
}

void AudioManager::OnFirstFrame()
{
    StartMusic();
    SkipFading(); // a level may load behind a window
}

void AudioManager::SetSoundVolume(float volume)
{
    soundVolume = engine::Clamp01(volume);
    AudioListener::SetVolume(soundVolume);
}

void AudioManager::SetMusicVolume(float volume)
{
    musicVolume = volume;
    UpdateMusicVolume();
}

void AudioManager::UpdateMusicVolume()
{
    if (!sources.empty())
    {
        // With musicVolume 0.8 and musicFade 0.5 the source plays at 0.4. Changing the setting
        // during a pause stays inaudible, as musicFade is 0 then.
        sources.front()->volume = musicVolume * musicFade;
    }
}

void AudioManager::ChangeVolume(PrefNames pref, float value)
{
    if (pref == PrefNames::Sound)
    {
        SetSoundVolume(value);
    }
    else if (pref == PrefNames::Music)
    {
        SetMusicVolume(value);
    }
}

void AudioManager::StartMusic()
{
    if (VantorSceneManager::CurrentSceneName() == VantorSceneManager::MenuSceneName())
    {
        PlayMusic("Audio/Music/menu");
        return;
    }
    const engine::Ref<Ambience> place = engine::Find<Ambience>();
    PlayMusic(place != nullptr ? place->music : "Audio/Music/game");
}

void AudioManager::PlayMusic(const std::string& path)
{
    if (sources.empty())
    {
        return;
    }
    engine::AudioSource& music = *sources.front();
    music.SetClip(LoadAudioResource(path));
    music.SetLooping(true);
    // Set before Play, so that music started during a pause begins at the faded volume.
    UpdateMusicVolume();
    music.Play();
}

void AudioManager::StopMusic()
{
    if (!sources.empty())
    {
        sources.front()->Stop();
    }
}

engine::Ref<engine::AudioClip> AudioManager::LoadAudioResource(const std::string& path)
{
    const auto known = resources.find(path);
    if (known != resources.end())
    {
        return known->second;
    }
    // The result is stored whatever it is: a path that yielded null is not loaded again by this
    // manager.
    return resources[path] = engine::Resources::Load<engine::AudioClip>(path);
}

void AudioManager::Play(Sound sound, bool ignorePause)
{
    const std::string path = PathOf(sound);
    if (!path.empty())
    {
        Play(path, ignorePause);
    }
}

void AudioManager::Play(const std::string& path, bool ignorePause)
{
    // Tested here as well as in the clip overload, so that a muted game does not even load the
    // clip.
    if (soundVolume > 0.0f)
    {
        Play(LoadAudioResource(path), ignorePause);
    }
}

void AudioManager::Play(engine::Ref<engine::AudioClip> clip, bool ignorePause)
{
    // Because last starts at 1, this also turns away an object with no source or with the music's
    // alone.
    if (soundVolume <= 0.0f || last >= sources.size())
    {
        return;
    }
    engine::AudioSource& source = *sources[last];
    // A source that ignores the listener's volume needs the setting on itself.
    source.volume = soundVolume;
    source.ignoresListenerVolume = ignorePause; // which fades before a pause
    source.SetClip(clip);
    Play(source, ignorePause);
    ChangeSourceIndex();
}

// Takes a source of the caller's own: it neither uses the rotation nor looks at soundVolume.
void AudioManager::Play(engine::AudioSource& source, bool ignorePause)
{
    source.SetIgnoresListenerPause(ignorePause);
    source.Play();
}

void AudioManager::ChangeSourceIndex()
{
    // The result lies between 1 and size - 1, so index 0 stays with the music. The guard in Play
    // ensures at least two sources, which keeps the divisor above zero.
    last = (last + 1) % (sources.size() - 1) + 1;
}

// Withdrawing the request does not end the silence while a level is still held silent by TimeHold.
void AudioManager::SetPause(bool value)
{
    isPauseWanted = value;
    FollowPauses();
}

void AudioManager::PauseImmediate()
{
    SetPause(true);
    SkipFading();
}

void AudioManager::FollowPauses()
{
    const bool isInLevel = VorurazIvoz::Gameplay::GameManager::Instance() != nullptr;
    const bool shouldPause = isPauseWanted || (isInLevel && engine::TimeHold::IsSilent());
    // Stores the new state and compares the old one in one step, so the per-frame call acts only
    // on a change and does not restart a running fade.
    if (std::exchange(isPaused, shouldPause) == shouldPause)
    {
        return;
    }
    // Both routines write musicFade, so the old one must stop before another starts.
    StopRoutine(fade);
    if (!shouldPause)
    {
        pause = false;
        AudioListener::SetVolume(soundVolume);
        AudioListener::SetPaused(false);
        fade = StartRoutine(FadeMusicIn());
    }
    else if (soundVolume > 0.0f)
    {
        fade = StartRoutine(FadeOut());
    }
    else
    {
        FallSilent();
    }
}

// FollowPauses comes first so that a pause wanted just now is already noticed; the fade it may
// have started is then cut short.
void AudioManager::SkipFading()
{
    FollowPauses();
    if (isPaused)
    {
        StopRoutine(fade);
        FallSilent();
    }
}

void AudioManager::FallSilent()
{
    pause = true;
    AudioListener::SetPaused(true);
    // Restored only after the listener is paused; the other way round, faded sounds would jump
    // back to full volume for a moment.
    AudioListener::SetVolume(soundVolume);
    FadeMusic(0.0f);
}

void AudioManager::FadeMusic(float share)
{
    musicFade = share;
    UpdateMusicVolume();
}

engine::Routine AudioManager::FadeOut()
{
    // Real time, so the fade also advances while game time stands still.
    const double start = engine::Time::Real();
    const float fullVolume = AudioListener::Volume();
    // May be below 1 when the pause interrupts FadeMusicIn; the fade then goes down from there
    // without a jump.
    const float fullMusic = musicFade;
    float elapsed = 0.0f;
    while (elapsed < pauseFadeTime)
    {
        // With pauseFadeTime 0.5 and 0.125 s elapsed, 0.75 of the volume is left. A time of 0
        // skips the loop, and with it the division.
        const float left = 1.0f - elapsed / pauseFadeTime;
        AudioListener::SetVolume(fullVolume * left);
        FadeMusic(fullMusic * left);
        co_await engine::NextFrame();
        elapsed = static_cast<float>(engine::Time::Real() - start);
    }
    FallSilent();
}

engine::Routine AudioManager::FadeMusicIn()
{
    constexpr float fadeTime = 0.05f; // s
    while (musicFade < 1.0f)
    {
        co_await engine::NextFrame();
        // Frames of 0.02 s add 0.4 each: 0.4, 0.8, then capped at 1, which ends the loop.
        FadeMusic(std::min(musicFade + engine::Time::UnscaledDelta() / fadeTime, 1.0f));
    }
}
