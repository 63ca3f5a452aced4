#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>
#include <vector>

namespace Orvanta::Gaming::Engine
{

/// One texture of a water surface, and how fast it may flow; texture widths per second.
struct TextureLayer
{
    std::string layerName = "_MainTex";
    engine::Vector2 LeftRight{0.0f, 1.0f};   ///< slowest and fastest, up
    engine::Vector2 ForwardBack{0.0f, 1.0f}; ///< the same to the side

    engine::Vector2 vOffset; ///< how far it has flowed

    static void Describe(engine::TypeBuilder<TextureLayer>& type);
};

/// Lets the textures of its object flow, now faster and now slower.
class PoolWater final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PoolWater>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    std::vector<TextureLayer> TextureLayers{TextureLayer()};
    float xVal = 0.0f; ///< where a texture that has flowed through begins again
    float yVal = 0.0f;
};

} // namespace Orvanta::Gaming::Engine
