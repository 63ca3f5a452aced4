/*
 * Gives materials with the "Sprite" shader their separate opacity texture. OnCreate looks for a
 * TextureQualityLoader on the same object and starts SetTextures, which waits two frames and then
 * goes once through the renderers it finds. The path of the opacity texture comes from the name of
 * the main texture, by the loader's table or, without a loader, by a fixed pattern.
 */
#include "game/performance/ExClippingShaderHandler.h"

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "game/common/Util.h"
#include "game/performance/TextureQualityLoader.h"

namespace
{

/// The engine cuts sprites off whatever their shader; this one can have opacity apart.
constexpr const char* clippingShader = "Sprite";

} // namespace

void ExClippingShaderHandler::OnCreate()
{
    textureQualityLoader = GetComponent<TextureQualityLoader>();
    StartRoutine(SetTextures());
}

engine::Routine ExClippingShaderHandler::SetTextures()
{
    static const engine::PropertyId alphaTexture("_AlphaTex");
    static const engine::PropertyId hasAlphaChannel("_HasAlphaChannel");
    co_await VorurazIvoz::Util::WaitForFrames(2);
    for (const engine::Ref<engine::Renderer>& renderer : engine::FindAll<engine::Renderer>())
    {
        const engine::Ref<engine::Material> material = renderer->SharedMaterial();
        if (material == nullptr || material->Shader() == nullptr ||
            material->Shader()->Name() != clippingShader || material->MainTexture() == nullptr)
        {
            continue;
        }
        const auto texture = engine::Resources::Load<engine::Texture>(
            GetAlphaTexturePath(material->MainTexture()->Name()));
        if (texture == nullptr || !material->HasProperty(alphaTexture))
        {
            continue;
        }
        // This property is optional: a material without it still gets the texture, whereas one
        // without "_AlphaTex" has been skipped above.
        if (material->HasProperty(hasAlphaChannel))
        {
            material->SetFloat(hasAlphaChannel, 0.0f);
        }
        material->SetTexture(alphaTexture, texture);
    }
}

std::string ExClippingShaderHandler::GetAlphaTexturePath(
    const std::string& noAlphaTextureName) const
{
    if (textureQualityLoader == nullptr)
    {
        // For a texture named "hud" this is "2D/Atlases/hud/hud_alpha".
        return "2D/Atlases/" + noAlphaTextureName + "/" + noAlphaTextureName + "_alpha";
    }
    for (const auto& entry : textureQualityLoader->materialData)
    {
        // The table holds paths and the texture knows only its name, so the ends are compared. The
        // first match counts, and the low resolution is searched through before the high one.
        if (entry.pathLowResAndroid_no_alpha.ends_with(noAlphaTextureName))
        {
            return entry.pathLowResAndroid_alpha;
        }
    }
    for (const auto& entry : textureQualityLoader->materialData)
    {
        if (entry.pathHiResAndroid_no_alpha.ends_with(noAlphaTextureName))
        {
            return entry.pathHiResAndroid_alpha;
        }
    }
    return "";
}
