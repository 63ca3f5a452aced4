/*
 * Plays a clip picked by chance from a list through the AudioSource on the same object. The first
 * clip is set on the first frame. PlayAndChangeClip starts the sound and then a routine, which
 * waits for its end and puts in the next clip, ready for the following call. Without a source
 * nothing is played.
 */
#include "game/mission/ObjectSoundManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/common/RandomChoice.h"

void ObjectSoundManager::Describe(engine::TypeBuilder<ObjectSoundManager>& type)
{
    type.Field("clips", &ObjectSoundManager::clips);
}

void ObjectSoundManager::OnFirstFrame()
{
    audioSource = GetComponent<engine::AudioSource>();
    SetNewAudioClip();
}

bool ObjectSoundManager::IsAudioPlaying() const
{
    return audioSource != nullptr && audioSource->IsPlaying();
}

void ObjectSoundManager::SetNewAudioClip()
{
    if (audioSource != nullptr && !clips.empty())
    {
        audioSource->SetClip(OneOf(clips));
    }
}

void ObjectSoundManager::Play()
{
    if (audioSource != nullptr)
    {
        audioSource->Play();
    }
}

void ObjectSoundManager::PlayAndChangeClip()
{
    Play();
    StartRoutine(ChangeClipAfterwards());
}

engine::Routine ObjectSoundManager::ChangeClipAfterwards()
{
    while (IsAudioPlaying())
    {
        co_await engine::NextPhysicsStep();
    }
    SetNewAudioClip();
}
