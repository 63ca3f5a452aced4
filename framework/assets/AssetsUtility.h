#pragma once

#include <string>
#include <string_view>

/// Where things lie in the cache, and on the server. Cache paths are relative to the folder of what
/// the player would miss, and have no extension: see Cache.
namespace Stavix::Assets::AssetsUtility
{

inline constexpr std::string_view namedFolder = "AssetBundles";
inline constexpr std::string_view temporaryFolder = "Temp";

std::string GetFilePathInCache(std::string_view relativePath);

/// @param variant empty for the only one
std::string GetVariantCachePath(std::string_view resource, std::string_view variant);

/// For what is known by its address only.
std::string GetTemporaryCachePathForUrl(std::string_view url);

/// An empty server address is an error.
std::string CombineUri(std::string_view serverUrl, std::string_view relativePath);

} // namespace Stavix::Assets::AssetsUtility
