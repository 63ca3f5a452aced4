#pragma once

#include "engine/scene/Layers.h"
#include "game/level/Obstacle.h"

namespace engine
{
class Rigidbody;
}

/// A boat that the player pulls from the start of the level. It must not hit anything.
class TowableBoat final : public Obstacle
{
public:
    static void Describe(engine::TypeBuilder<TowableBoat>& type);

    void OnFirstFrame() override;
    void OnCollisionEnter(const engine::Collision& collision) override;

private:
    void HandleVehicleLoaded();

    engine::Ref<engine::Rigidbody> rigidBody;
    engine::Ref<engine::Transform> connectionAnchor; ///< where the ropes are tied
    engine::LayerMask collisionMask;                 ///< what counts as a crash
};
