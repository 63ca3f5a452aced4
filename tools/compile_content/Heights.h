#pragma once

#include "engine/core/Vector.h"

#include <array>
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

private:
    std::vector<std::array<engine::Vector3, 3>> triangles;
};
