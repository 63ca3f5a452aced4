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
    void SetupFrame(bool hasCorners);

    engine::Vector3 size;

private:
    struct Tile
    {
        engine::Ref<engine::SceneObject> object;
        engine::Vector3 baseSize; ///< as the template has it
    };

    void PlaceCorner(std::size_t slot, const char* name, const engine::Vector3& position,
                     float yaw);
    void PlaceSide(std::size_t slot, const char* name, const engine::Vector3& position,
                   float length, float yaw);
    Tile& Provide(std::size_t slot, const char* name, engine::SceneObject& original);
    void Place(Tile& tile, const engine::SceneObject& original, engine::Vector3 position,
               float yaw);

    engine::Ref<engine::SceneObject> frameSide;   ///< a template, long in z
    engine::Ref<engine::SceneObject> frameCorner; ///< a template, that of the front right
    std::array<Tile, 8> frameObjects;             ///< corners, then sides
    engine::Vector3 cornerSize;
};
