#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <memory>
#include <vector>

namespace engine
{
class Material;
class Mesh;
} // namespace engine

namespace VorurazIvoz::Traffic_v2
{

/// Draws the way to the target as a ribbon: above the land, for the minimap's camera, or flat in a
/// canvas, on the full map.
class GPSPath final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSPath>& type);

    GPSPath();
    ~GPSPath() override;

    void UpdatePath();

    /// Where a place of the world lies on the full map, in canvas units.
    engine::Vector3 TransformPosition(const engine::Vector3& position) const
    {
        return {position.x * modifier, position.z * modifier, 0.0f};
    }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    int chunkCount = 100;  ///< corners of the way that can be drawn
    bool isMap = false;    ///< in a canvas
    float modifier = 0.5f; ///< canvas units for a metre
    engine::Ref<engine::Material> pathMaterial;

private:
    std::vector<engine::Vector3> Ribbon() const;

    std::unique_ptr<engine::Mesh> mesh;
};

} // namespace VorurazIvoz::Traffic_v2
