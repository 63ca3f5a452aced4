#pragma once

#include "framework/config/ConfigNode.h"

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace Stavix::Assets
{

struct AssetsServerConfig
{
    static void Describe(engine::TypeBuilder<AssetsServerConfig>& type);

    std::string url;
};

/// One form of a file, such as for one kind of screen.
struct AssetsResourceVariant
{
    static void Describe(engine::TypeBuilder<AssetsResourceVariant>& type);

    std::string identifier;            ///< empty for the only one
    std::string resourceName;          ///< of a bundle that may be in memory already
    std::uint32_t requiredVersion = 1; ///< copies of lower versions are of no use
    std::string serverRelativePath;
    AssetsServerConfig customServerConfig; ///< in place of the usual server when it has an address

    std::string streamingAssetsPath; ///< of a copy that comes with the program; empty for none
    std::uint32_t versionInStreamingAssets = 1;
};

/// A file that is known by name.
struct AssetsResource
{
    static void Describe(engine::TypeBuilder<AssetsResource>& type);

    /// Its variants; where there are none, the default one.
    std::span<const AssetsResourceVariant> AllVariants() const
    {
        return variants.empty() ? std::span(&defaultVariant, 1) : std::span(variants);
    }

    std::string identifier;
    AssetsResourceVariant defaultVariant;
    std::vector<AssetsResourceVariant> variants;
};

class AssetsConfigNode : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "CoreAssets";
    static void Describe(engine::TypeBuilder<AssetsConfigNode>& type);

    int timeout = 60000;                 ///< of downloads without any data, ms
    int temporaryResourcesRetention = 7; ///< days without use
    AssetsServerConfig serverConfig;
    std::vector<AssetsResource> resources;
};

} // namespace Stavix::Assets
