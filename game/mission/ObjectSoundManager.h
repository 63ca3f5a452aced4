#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

/// Plays the sounds of a living thing: after each another one, by chance.
class ObjectSoundManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ObjectSoundManager>& type);

    bool IsAudioPlaying() const;
    void SetNewAudioClip();
    void Play();

    /// Chooses the next sound when this one has ended.
    void PlayAndChangeClip();

    void OnFirstFrame() override;

private:
    engine::Routine ChangeClipAfterwards();

    std::vector<engine::Ref<engine::AudioClip>> clips;
    engine::Ref<engine::AudioSource> audioSource;
};
