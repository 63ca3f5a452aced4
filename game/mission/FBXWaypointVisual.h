#pragma once

#include "game/mission/ParticleWaypointVisual.h"

/// A model made elsewhere. It fades, and keeps its colours.
class FBXWaypointVisual final : public ParticleWaypointVisual
{
public:
    static void Describe(engine::TypeBuilder<FBXWaypointVisual>& type);

    void SetColor(const engine::Colour& newColor) override { color = newColor; }
};
