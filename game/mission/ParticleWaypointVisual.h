#pragma once

#include "engine/core/Geometry.h"
#include "game/mission/WaypointVisual.h"

#include <string>
#include <utility>
#include <vector>

namespace engine
{
class Material;
class Renderer;
} // namespace engine

/// A marker made of meshes, which fades and changes colour with their materials.
class ParticleWaypointVisual : public WaypointVisual
{
public:
    static void Describe(engine::TypeBuilder<ParticleWaypointVisual>& type);

    engine::Vector3 Size() const override;
    void SetSize(const engine::Vector3& size) override;
    engine::Vector3 Position() const override;

    /// A little above the ground, so that the marker isn't lost in it.
    void SetPosition(const engine::Vector3& position) override;

    float Visibility() const override { return visibility; }
    void SetVisibility(float newVisibility) override;
    bool IsShown() const override;
    void SetShown(bool shown) override;
    engine::Colour Color() const override { return color; }
    void SetColor(const engine::Colour& newColor) override;
    engine::Colour DefaultColor() const override { return defaultColor; }

    void OnCreate() override;

    std::vector<engine::Ref<engine::Renderer>> renderers;  ///< whose materials change
    engine::Colour defaultColor = engine::Colour::Clear(); ///< clear: that of the first material
    bool allowColorChanges = false;
    bool overrideDefaultMaterialColor = false; ///< all materials have the default colour
    std::string materialColorPorperty = "_TintColor";

protected:
    /// Gives the marker materials of its own, and notes their colours.
    void InitMaterials();

    /// The scale at which the marker has a size.
    engine::Vector3 ScaleFor(const engine::Vector3& size) const;

    /// The box around the marker's meshes in the world.
    virtual engine::Bounds MeasureMeshes() const;

    engine::Bounds startingBounds; ///< at scale 1
    float visibility = 1.0f;
    engine::Colour color;

private:
    std::vector<std::pair<engine::Ref<engine::Material>, engine::Colour>> defaultColors;
};
