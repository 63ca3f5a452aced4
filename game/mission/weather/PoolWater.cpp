/*
 * Lets the textures of a material drift by moving their offsets a little each frame. OnFirstFrame
 * takes over the offsets that the material has, and OnFrame moves each on and writes it back.
 */
#include "game/mission/weather/PoolWater.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/common/RandomChoice.h"

namespace Orvanta::Gaming::Engine
{

namespace
{

/// Moves on by one frame; back to the start once the whole texture has passed.
float Flow(float offset, const engine::Vector2& speeds, float start)
{
    // Drawn anew for each axis in each frame, so the flow trembles around the middle of the range:
    // 0 to 1 gives about 0.5 over time.
    const float speed = Chance().Float(speeds.x, speeds.y);
    // An offset that steps from 0.995 to 1.011 is shown once, and the next frame returns to the
    // start. That start must itself lie from -1 to below 1, or the texture would stand still
    // there.
    const bool isWithin = offset >= -1.0f && offset < 1.0f;
    return isWithin ? offset + speed * engine::Time::Delta() : start;
}

} // namespace

void TextureLayer::Describe(engine::TypeBuilder<TextureLayer>& type)
{
    type.Field("layerName", &TextureLayer::layerName)
        .Field("LeftRight", &TextureLayer::LeftRight)
        .Field("ForwardBack", &TextureLayer::ForwardBack);
}

void PoolWater::Describe(engine::TypeBuilder<PoolWater>& type)
{
    type.Field("TextureLayers", &PoolWater::TextureLayers)
        .Field("xVal", &PoolWater::xVal)
        .Field("yVal", &PoolWater::yVal);
}

void PoolWater::OnFirstFrame()
{
    const engine::Material& water = GetComponent<engine::Renderer>()->OwnMaterial();
    for (TextureLayer& layer : TextureLayers)
    {
        layer.vOffset = water.TextureOffset(layer.layerName);
    }
}

void PoolWater::OnFrame()
{
    engine::Material& water = GetComponent<engine::Renderer>()->OwnMaterial();
    for (TextureLayer& layer : TextureLayers)
    {
        // ForwardBack drives x and LeftRight drives y.
        layer.vOffset = {Flow(layer.vOffset.x, layer.ForwardBack, xVal),
                         Flow(layer.vOffset.y, layer.LeftRight, yVal)};
        water.SetTextureOffset(layer.layerName, layer.vOffset);
    }
}

} // namespace Orvanta::Gaming::Engine
