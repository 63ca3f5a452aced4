#pragma once

#include "game/level/LevelElement.h"

#include <vector>

namespace engine
{
class AudioClip;
class ParticleSystem;
} // namespace engine

/// Fireworks for whoever drives in.
class FireworksTrigger final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<FireworksTrigger>& type);

    void ResetObjectState() override {} ///< each load of the level does all that is needed

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void HookLevel();
    void HandleLevelLoaded();

    engine::Ref<engine::Transform> rootAnim; ///< the level says where it stands
    engine::Ref<engine::ParticleSystem> fireworksAnim1;
    engine::Ref<engine::ParticleSystem> fireworksAnim2;
    std::vector<engine::Ref<engine::AudioClip>> fireworksSounds; ///< one at random is heard
    int inZone = 0;                                              ///< colliders of the vehicle
};
