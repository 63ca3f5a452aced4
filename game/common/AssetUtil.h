#pragma once

#include "engine/core/Ref.h"

#include <string>
#include <vector>

/// Paths of assets, for editing tools.
class AssetUtil
{
public:
    static constexpr const char* spriteSuffix = "_Sprite";

    /// The part after the first "/Resources/"; the whole path when it has none.
    static std::string GetResourceRelativePath(const std::string& path, bool removeExtension,
                                               bool warnIfNotInResources);

    /// The part from the first "Assets/" on; the whole path when it has none.
    static std::string GetAssetsRelativePath(const std::string& path, bool removeExtension,
                                             bool warnIfNotInAssets);

    /// Deletes the folder with all that is in it.
    static void DeleteDirectory(const std::string& target_dir);

    /// Takes every occurrence of a text out of each path.
    static void TrimPathsInList(std::vector<std::string>& paths, const std::string& trim);

    /// The names of the files, without folder and extension.
    static std::vector<std::string> GetFileNamesFromPathsInList(
        const std::vector<std::string>& paths);

    /// There is no list of all assets outside of an editor.
    template <class T>
    static engine::Ref<T> LoadFirstOrDefaultAsset()
    {
        return nullptr;
    }
};
