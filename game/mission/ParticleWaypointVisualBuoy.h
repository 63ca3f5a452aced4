#pragma once

#include "game/mission/ParticleWaypointVisual.h"

class FrameVisualSquare;

/// A buoy with an outline on the water around it. Its colour stays.
class ParticleWaypointVisualBuoy final : public ParticleWaypointVisual
{
public:
    static void Describe(engine::TypeBuilder<ParticleWaypointVisualBuoy>& type);

    /// Grows sideways with its meshes; its height is a factor.
    void SetSize(const engine::Vector3& size) override;
    void SetColor(const engine::Colour& newColor) override { color = newColor; }

    void OnCreate() override;

private:
    void CreateOutline();

    engine::Ref<FrameVisualSquare> frame; ///< a template
};
