#pragma once

#include "game/mission/ParticleWaypointVisual.h"

/// A letterbox, or another thing that stands in the middle of its waypoint and is smaller than it.
class ParticleWaypointVisualLetter final : public ParticleWaypointVisual
{
public:
    ParticleWaypointVisualLetter() { materialColorPorperty = "_Color"; }

    static void Describe(engine::TypeBuilder<ParticleWaypointVisualLetter>& type);

    /// Takes a third of the width and a fifth of the height.
    void SetSize(const engine::Vector3& size) override;
    void SetPosition(const engine::Vector3& position) override;
};
