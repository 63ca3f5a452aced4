#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Material;
}

/// Gives materials their textures as they are created: fine ones for a large screen on a device
/// with enough memory, coarse ones for all others.
class TextureQualityLoader final : public engine::Component
{
public:
    /// Resource paths of the textures; "alpha" is for shaders that keep opacity apart.
    struct MaterialData
    {
        engine::Ref<engine::Material> material;
        std::string pathHiResAndroid_alpha;
        std::string pathHiResAndroid_no_alpha;
        std::string pathLowResAndroid_alpha;
        std::string pathLowResAndroid_no_alpha;

        static void Describe(engine::TypeBuilder<MaterialData>& type);
    };

    static void Describe(engine::TypeBuilder<TextureQualityLoader>& type);

    void OnCreate() override;

    bool isEnabled = true;
    std::vector<MaterialData> materialData;
};
