/*
 * Cuts paths of assets down to the part that is wanted, by searching the text and without looking
 * at the disk; only DeleteDirectory changes files.
 */
#include "game/common/AssetUtil.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"

#include <filesystem>

namespace
{

// Only the last extension goes, and the folders stay: "Cars/Van.old.prefab" becomes
// "Cars/Van.old".
std::string WithoutExtension(const std::string& path)
{
    return std::filesystem::path(path).replace_extension().string();
}

} // namespace

std::string AssetUtil::GetResourceRelativePath(const std::string& path, bool removeExtension,
                                               bool warnIfNotInResources)
{
    constexpr std::string_view folder = "/Resources/";
    if (path.empty())
    {
        engine::LogError("GetResourceRelativePath failed, path was NullOrEmpty");
        return {};
    }
    const std::size_t place = path.find(folder);
    if (place == std::string::npos && warnIfNotInResources)
    {
        engine::LogError("Item is not contained in Resources: " + path);
    }
    // The folder's name is cut off too: "Assets/Resources/Cars/Van.prefab" gives
    // "Cars/Van.prefab". A path that begins with "Resources/" has no slash before it, so it counts
    // as outside and comes back whole.
    const std::string relative =
        place == std::string::npos ? path : path.substr(place + folder.size());
    return removeExtension ? WithoutExtension(relative) : relative;
}

std::string AssetUtil::GetAssetsRelativePath(const std::string& path, bool removeExtension,
                                             bool warnIfNotInAssets)
{
    const std::size_t place = path.find("Assets/");
    if (place == std::string::npos && warnIfNotInAssets)
    {
        engine::LogError("Item is not contained in Assets: " + path);
    }
    // Here the folder's name stays: "/work/Assets/Van.prefab" gives "Assets/Van.prefab".
    const std::string relative = place == std::string::npos ? path : path.substr(place);
    return removeExtension ? WithoutExtension(relative) : relative;
}

void AssetUtil::DeleteDirectory(const std::string& target_dir)
{
    engine::Delete(target_dir);
}

void AssetUtil::TrimPathsInList(std::vector<std::string>& paths, const std::string& trim)
{
    // Changes the caller's list in place; a path that becomes empty keeps its entry.
    for (std::string& path : paths)
    {
        path = engine::Replace(path, trim, "");
    }
}

std::vector<std::string> AssetUtil::GetFileNamesFromPathsInList(
    const std::vector<std::string>& paths)
{
    std::vector<std::string> names;
    for (const std::string& path : paths)
    {
        std::string name = std::filesystem::path(path).stem().string();
        // A path that ends with a slash has no file name and is left out, so the result can be
        // shorter than the list and indices need not match.
        if (!name.empty())
        {
            names.push_back(std::move(name));
        }
    }
    return names;
}
