#pragma once

#include "game/rewind/GameStateRecorder.h"

namespace engine
{
class AudioSource;
class ParticleSystem;
} // namespace engine
class EmergencyCheckpoint;

/// The water cannon of a fire engine: turns to what burns and sprays while the vehicle works at an
/// emergency.
class WaterCannon final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaterCannon>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void StartParticle(EmergencyCheckpoint& checkpoint);
    void StopParticle(EmergencyCheckpoint& checkpoint);
    void HandleRecorderState(RecorderState state);
    void Aim();

    engine::Ref<engine::ParticleSystem> particle; ///< the jet
    engine::Ref<engine::ParticleSystem> steam;    ///< where the jet hits; may be absent
    engine::Ref<engine::AudioSource> sound;       ///< of the jet; may be absent
    float rotationSpeed = 20.0f;                  ///< how quickly it turns

    engine::Ref<engine::Transform> target;
};
