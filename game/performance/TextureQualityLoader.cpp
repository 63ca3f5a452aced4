/*
 * Fills the main texture, and where the shader has one the opacity texture, of the listed
 * materials. The choice between fine and coarse is made once and holds for the whole list. As the
 * list carries paths and not textures, it is only the chosen set that gets loaded here.
 */
#include "game/performance/TextureQualityLoader.h"

#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/render/Material.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "game/common/Util.h"

#include <algorithm>

using VorurazIvoz::Util;

void TextureQualityLoader::MaterialData::Describe(engine::TypeBuilder<MaterialData>& type)
{
    type.Field("material", &MaterialData::material)
        .Field("pathHiResAndroid_alpha", &MaterialData::pathHiResAndroid_alpha)
        .Field("pathHiResAndroid_no_alpha", &MaterialData::pathHiResAndroid_no_alpha)
        .Field("pathLowResAndroid_alpha", &MaterialData::pathLowResAndroid_alpha)
        .Field("pathLowResAndroid_no_alpha", &MaterialData::pathLowResAndroid_no_alpha);
}

void TextureQualityLoader::Describe(engine::TypeBuilder<TextureQualityLoader>& type)
{
    type.Field("isEnabled", &TextureQualityLoader::isEnabled)
        .Field("materialData", &TextureQualityLoader::materialData);
}

void TextureQualityLoader::OnCreate()
{
    if (!isEnabled)
    {
        return;
    }
    constexpr int largeScreen = 960;  // pixels
    constexpr int littleMemory = 512; // MB
    // Taking the longer side gives the same answer whether the device is held upright or sideways.
    const int longerSide = std::max(engine::Screen::Width(), engine::Screen::Height());
    // Little memory overrules any screen. Otherwise HD is enough, or a longer side above the
    // limit: 961 pixels pass, 960 do not.
    const bool isFine =
        (Util::IsScreenHD() || longerSide > largeScreen) && !Util::IsLoMemory(littleMemory);
    for (const MaterialData& data : materialData)
    {
        // A material that already has a texture keeps it, so one that is listed twice is loaded
        // once.
        if (data.material == nullptr || data.material->MainTexture() != nullptr)
        {
            continue;
        }
        data.material->SetMainTexture(engine::Resources::Load<engine::Texture>(
            isFine ? data.pathHiResAndroid_no_alpha : data.pathLowResAndroid_no_alpha));
        // Made when first needed and then shared by all loaders.
        static const engine::PropertyId opacity("_AlphaTex");
        if (data.material->HasProperty(opacity))
        {
            data.material->SetTexture(
                opacity, engine::Resources::Load<engine::Texture>(
                             isFine ? data.pathHiResAndroid_alpha : data.pathLowResAndroid_alpha));
        }
    }
}
