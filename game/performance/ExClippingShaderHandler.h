#pragma once

#include "engine/core/Component.h"

#include <string>

class TextureQualityLoader;

/// Gives sprites that are cut off at an edge the texture with their opacity, where that is kept
/// apart, in the fineness that the loader beside it has chosen.
class ExClippingShaderHandler final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ExClippingShaderHandler>&) {}

    void OnCreate() override;

private:
    engine::Routine SetTextures();

    /// The resource that belongs to a texture; empty when there is none.
    std::string GetAlphaTexturePath(const std::string& noAlphaTextureName) const;

    engine::Ref<TextureQualityLoader> textureQualityLoader;
};
