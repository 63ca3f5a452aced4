#pragma once

#include "game/mission/WaypointVisual.h"

#include <vector>

namespace engine
{
class ParticleSystem;
}

/// A ring of particles, which bursts when it has been driven through.
class ParticleWaypointVisualCircle final : public WaypointVisual
{
public:
    static void Describe(engine::TypeBuilder<ParticleWaypointVisualCircle>& type);

    /// The ring has the size that its particles give it.
    engine::Vector3 Size() const override { return engine::Vector3::One(); }
    void SetSize(const engine::Vector3& size) override;
    engine::Vector3 Position() const override;
    void SetPosition(const engine::Vector3& position) override;
    float Visibility() const override { return visibility; }
    void SetVisibility(float newVisibility) override;
    bool IsShown() const override;
    void SetShown(bool shown) override;
    engine::Colour Color() const override { return color; }

    /// Green: the ring bursts. Yellow: it is there again.
    void SetColor(const engine::Colour& newColor) override;
    engine::Colour DefaultColor() const override { return defaultColor; }

    void OnCreate() override;

    std::vector<engine::Ref<engine::ParticleSystem>> particles; ///< the ring, then its burst

private:
    void ShowRing(bool isThere);

    engine::Colour defaultColor = engine::Colour::Clear();
    bool allowColorChanges = false;
    float visibility = 1.0f;
    engine::Colour color;
};
