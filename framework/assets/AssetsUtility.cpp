#include "framework/assets/AssetsUtility.h"

#include "engine/core/Encoding.h"
#include "framework/utility/Exceptions.h"
#include "framework/utility/FileUtility.h"

#include <cstdint>
#include <stdexcept>

namespace Stavix::Assets::AssetsUtility
{
namespace
{

std::string_view WithoutLeading(std::string_view text, char unwanted)
{
    const std::size_t start = text.find_first_not_of(unwanted);
    return start != text.npos ? text.substr(start) : std::string_view();
}

/// Names of files that are stored already depend on this very sum.
std::int32_t HashOf(std::string_view text)
{
    constexpr std::uint32_t start = 5381;
    constexpr std::uint32_t secondWeight = 1566083941;
    std::uint32_t sums[] = {start, start};
    std::size_t index = 0;
    for (const char16_t unit : engine::ToUtf16(text))
    {
        if (unit == 0)
        {
            break;
        }
        std::uint32_t& sum = sums[index++ % 2];
        sum = (sum * 33) ^ unit;
    }
    return static_cast<std::int32_t>(sums[0] + sums[1] * secondWeight);
}

} // namespace

std::string GetFilePathInCache(std::string_view relativePath)
{
    return FileUtility::CombinePath({namedFolder, WithoutLeading(relativePath, '/')});
}

std::string GetVariantCachePath(std::string_view resource, std::string_view variant)
{
    return GetFilePathInCache(FileUtility::CombinePath({resource, variant}));
}

std::string GetTemporaryCachePathForUrl(std::string_view url)
{
    const std::string_view file = url.substr(url.rfind('/') + 1);
    // The longest name that leaves room for all that is added to it, in bytes.
    constexpr std::size_t longestName = 160;
    const std::string_view name = file.substr(0, file.rfind('.')).substr(0, longestName);
    std::int64_t hash = HashOf(url);
    if (hash < 0 && hash != INT32_MIN) // the lowest number has always kept its sign
    {
        hash = -hash;
    }
    return FileUtility::CombinePath(
        {temporaryFolder, std::string(name) + "_" + std::to_string(hash)});
}

std::string CombineUri(std::string_view serverUrl, std::string_view relativePath)
{
    if (serverUrl.empty())
    {
        Exceptions::Throw(std::invalid_argument("Server url cannot be empty."));
    }
    const std::string_view server = serverUrl.substr(0, serverUrl.find_last_not_of('/') + 1);
    return std::string(server) + "/" + std::string(WithoutLeading(relativePath, '/'));
}

} // namespace Stavix::Assets::AssetsUtility
