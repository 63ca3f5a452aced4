/*
 * Tells the engine's type builder the text name of each field in the assets settings, from a
 * server address up through variants and resources to the whole config node.
 */
#include "framework/assets/AssetsConfig.h"

#include "engine/core/TypeBuilder.h"

namespace Stavix::Assets
{

void AssetsServerConfig::Describe(engine::TypeBuilder<AssetsServerConfig>& type)
{
    type.Field("url", &AssetsServerConfig::url);
}

void AssetsResourceVariant::Describe(engine::TypeBuilder<AssetsResourceVariant>& type)
{
    using Variant = AssetsResourceVariant;
    // The quoted names stand apart from the members, so renaming a member does not change its text
    // name. A field added to the struct stays unknown to the type builder until it is listed here
    // too.
    type.Field("identifier", &Variant::identifier)
        .Field("resourceName", &Variant::resourceName)
        .Field("requiredVersion", &Variant::requiredVersion)
        .Field("serverRelativePath", &Variant::serverRelativePath)
        .Field("customServerConfig", &Variant::customServerConfig)
        .Field("streamingAssetsPath", &Variant::streamingAssetsPath)
        .Field("versionInStreamingAssets", &Variant::versionInStreamingAssets);
}

void AssetsResource::Describe(engine::TypeBuilder<AssetsResource>& type)
{
    type.Field("identifier", &AssetsResource::identifier)
        .Field("defaultVariant", &AssetsResource::defaultVariant)
        .Field("variants", &AssetsResource::variants);
}

void AssetsConfigNode::Describe(engine::TypeBuilder<AssetsConfigNode>& type)
{
    type.Base<ConfigNode>()
        .Field("timeout", &AssetsConfigNode::timeout)
        .Field("temporaryResourcesRetention", &AssetsConfigNode::temporaryResourcesRetention)
        .Field("serverConfig", &AssetsConfigNode::serverConfig)
        .Field("resources", &AssetsConfigNode::resources);
}

} // namespace Stavix::Assets
