#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class MeshFilter;
}

/// The moving surface of a flood: a breaker with foam, thin water that runs ahead of it along the
/// forward axis, and much more water behind.
class FloodWave final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FloodWave>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    /// A point of a row, from its left end at -1 to its right end at 1.
    engine::Vector3 PointAt(std::size_t row, float column) const;

    /// Between water and foam.
    engine::Colour ColourAt(std::size_t row, const engine::Vector3& place) const;

    float width = 380.0f; ///< m
    float height = 7.0f;  ///< of the breaker, m
    engine::Colour water;
    engine::Colour foam;
    engine::Ref<engine::MeshFilter> meshFilter;
    float time = 0.0f; ///< of the movement, s
};
