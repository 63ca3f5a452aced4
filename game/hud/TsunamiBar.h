#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

/// The flood that rises as the time runs out. Takes the place of the clock in flood levels, and
/// people scream when it is near.
class TsunamiBar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TsunamiBar>& type);

    void OnFirstFrame() override;

private:
    void HandleLevelPreload();
    void HandleTsunamiAvalable(bool isAvailable);
    void Show(bool shown);
    engine::Routine Fill();
    void PlayScream();

    engine::Ref<engine::Transform> bar;       ///< is as wide as the time that has gone
    engine::Ref<engine::Transform> timeValue; ///< the clock
    std::vector<engine::Ref<engine::AudioClip>> screamSounds;
    engine::Ref<engine::AudioSource> audioSource;
    float amoutOfScreamsPerLevel = 4.0f;

    engine::RoutineHandle filling;
};
