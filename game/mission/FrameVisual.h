#pragma once

#include "game/mission/ParticleWaypointVisual.h"

#include <array>

/// The outline of a parking bay: a rectangle of four corners and four sides, which are stretched.
class FrameVisual : public ParticleWaypointVisual
{
public:
    static void Describe(engine::TypeBuilder<FrameVisual>& type);

    engine::Vector3 Size() const override { return size; }
    void SetSize(const engine::Vector3& newSize) override;
    void SetPosition(const engine::Vector3& position) override;

    void OnCreate() override;

protected:
    /// Lays the tiles out for the present size.
    void LayOutTiles(bool hasCorners);

    engine::Vector3 size;

private:
    using Tile = engine::Ref<engine::SceneObject>;

    /// A template's bounds, seen from itself.
    static engine::Bounds Measure(const engine::SceneObject& original);
    void Place(Tile& tile, const engine::SceneObject& original, const char* name,
               const engine::Vector3& position, float yaw);
    void PlaceSide(Tile& tile, const char* name, const engine::Vector3& position, float length,
                   float yaw);

    Tile frameSide;   ///< a template, long in z
    Tile frameCorner; ///< a template: the corner at the front right

    std::array<Tile, 4> corners;
    std::array<Tile, 4> sides;
    engine::Bounds corner; ///< of the template, m
    engine::Vector3 sideSize;
};
