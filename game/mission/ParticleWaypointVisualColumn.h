#pragma once

#include "game/mission/ParticleWaypointVisual.h"

/// A waving column, made of meshes with bones.
class ParticleWaypointVisualColumn final : public ParticleWaypointVisual
{
public:
    static void Describe(engine::TypeBuilder<ParticleWaypointVisualColumn>& type);

    /// What the column fills when it waves.
    engine::Vector3 Size() const override;
    void SetPosition(const engine::Vector3& position) override;

protected:
    engine::Bounds MeasureMeshes() const override;
};
