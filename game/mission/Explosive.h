#pragma once

#include "game/level/Obstacle.h"

namespace engine
{
class ParticleSystem;
}

/// Blows up when a vehicle touches it, which counts as a crash. After a rewind it is whole again.
class Explosive final : public Obstacle
{
public:
    static void Describe(engine::TypeBuilder<Explosive>& type);

    void OnFirstFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void HandleTimeSet(float time);

    engine::Ref<engine::ParticleSystem> explosion;
};
