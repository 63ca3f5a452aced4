/*
 * Keeps one RenderSettings for each world and describes its fields by name. A SceneLighting
 * carries settings of its own and copies them over the world's when it is enabled.
 */
#include "engine/render/RenderSettings.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace engine
{

void Describe(TypeBuilder<LightmapMode>& type)
{
    type.Value("CombinedDirectional", LightmapMode::CombinedDirectional)
        .Value("NonDirectional", LightmapMode::NonDirectional);
}

RenderSettings& RenderSettings::Current()
{
    return OnePerWorld([] { return new RenderSettings; });
}

void RenderSettings::Describe(TypeBuilder<RenderSettings>& type)
{
    type.Field("ambientSky", &RenderSettings::ambientSky)
        .Field("ambientEquator", &RenderSettings::ambientEquator)
        .Field("ambientGround", &RenderSettings::ambientGround)
        .Field("skyColour", &RenderSettings::skyColour)
        .Field("skybox", &RenderSettings::skybox)
        .Field("hasFog", &RenderSettings::hasFog)
        .Field("fogColour", &RenderSettings::fogColour)
        .Field("fogStart", &RenderSettings::fogStart)
        .Field("fogEnd", &RenderSettings::fogEnd)
        .Field("waves", &RenderSettings::waves)
        .Field("lightmaps", &RenderSettings::lightmaps)
        .Field("lightmapMode", &RenderSettings::lightmapMode);
}

// The whole struct is overwritten, so the SceneLighting enabled last wins. Later changes to its
// settings have no effect until it is enabled again, and switching it off does not bring the
// former values back.
void SceneLighting::OnEnable()
{
    RenderSettings::Current() = settings;
}

void SceneLighting::Describe(TypeBuilder<SceneLighting>& type)
{
    type.Field("settings", &SceneLighting::settings);
}

} // namespace engine
