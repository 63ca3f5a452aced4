#pragma once

#include "engine/core/Vector.h"

#include <string>
#include <vector>

/// How high the ground of a place is, as its meshes say.
class Heights
{
public:
    Heights() = default;

    /// @param folder the place's meshes; one without any is flat
    explicit Heights(const std::string& folder);

    /// The highest surface there; 0 where there is none.
    float At(const engine::Vector2& place) const;

    /// Whether that is water.
    bool IsWater(const engine::Vector2& place) const;

    /// How something flat lies on the ground.
    struct Rest
    {
        float height = 0.0f; ///< of its middle, m
        engine::Vector3 up = engine::Vector3::Up();
        float gap = 0.0f; ///< the widest below it, m
    };
    Rest RestOn(const engine::Vector2& place, float heading, const engine::Vector2& size) const;

private:
    struct Surface
    {
        float height = 0.0f; ///< m
        bool isWater = false;
    };

    struct Triangle
    {
        engine::Vector3 a;
        engine::Vector3 b;
        engine::Vector3 c;
        bool isWater = false;
    };

    Surface Highest(const engine::Vector2& place) const;

    std::vector<Triangle> triangles;
};
