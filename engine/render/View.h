#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/render/DrawList.h"

#include <optional>
#include <vector>

namespace engine
{

class Camera;

/// Everything that a graphics device needs to draw one camera's picture.
struct View
{
    struct Sun
    {
        Vector3 direction; ///< from the sun to the world
        Colour colour;
        float shadowStrength = 0.0f; ///< 0: no shadow is drawn
    };

    struct PointLight
    {
        Vector3 position;
        Colour colour;
        float range = 0.0f; ///< m
    };

    /// No more point lights than this reach one picture.
    static constexpr std::size_t mostPointLights = 4;

    /// A picture of the world as the sun sees it, or a part of it: what it does not see lies in
    /// shadow.
    struct ShadowMap
    {
        Matrix fromWorld; ///< x, y and z from -1 to 1
        DrawList casters; ///< what throws a shadow into the camera's picture
    };

    explicit View(const engine::Camera& newCamera) : camera(newCamera), shown(newCamera) {}

    const engine::Camera& camera;
    DrawList shown;

    std::optional<Sun> sun;
    std::vector<PointLight> pointLights; ///< those that matter most first

    /// A sharp one for what is near, and a wide one; both look the same way. None without a shadow.
    std::vector<ShadowMap> shadowMaps;
};

} // namespace engine
