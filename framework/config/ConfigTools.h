#pragma once

#include "engine/core/OnePerWorld.h"
#include "framework/config/Config.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Stavix::Config
{

/// Loads the configuration that comes with the program, and changes it by patches.
///
/// A patch is JSON of the same shape as the file. A permanent one is stored and is in force at the
/// next start too, as long as the program comes with the same file; the next one takes its place.
/// For that a counter-patch is kept, with the values that the file has where the patch changes
/// them.
class ConfigTools
{
public:
    static constexpr std::string_view RelativeConfigPath = "Core/config.json";
    static constexpr std::string_view LastPatchFilename = "lastPatch.json";
    static constexpr std::string_view LastCounterPatchFilename = "lastCounterPatch.json";

    /// Preferences: the digests of the stored patch, and of the configuration file that it is for.
    static constexpr std::string_view LastPatchIdKey = "Core_LastPatchId";
    static constexpr std::string_view PatchedConfigHashKey = "Core_PatchedConfigHash";

    /// The one configuration of this process, with the stored patch. Throws an
    /// InvalidJsonFormatException when the file is damaged.
    static std::shared_ptr<Config> LoadConfig(bool forceReload = false);

    /// A configuration of its own from the text of a file, with the stored patch; an empty one
    /// without a text.
    static std::shared_ptr<Config> LoadConfig(const std::optional<std::string>& configText);
    static std::shared_ptr<Config> LoadConfig(const char*) = delete; ///< would pass for a flag
    static std::shared_ptr<Config> LoadConfigFromFile() { return LoadConfig(LoadConfigText()); }

    /// The next call loads anew.
    static void ResetConfigCache();

    /// The text of the file; none when there is no file.
    /// @param checkStreamingAssets whether a loose file beside the program comes first
    static std::optional<std::string> LoadConfigText(bool checkStreamingAssets = false);

    /// Changes the configuration, and the objects made from it, at once.
    static void ApplyPatch(std::string_view patchText, bool permanent);

    /// What takes a patch back: each of its keys with the value of the first of two trees that has
    /// it, or null. Either tree may be null.
    static PropertyTreePtr ThreeWayMerge(const PropertyTree& source, const PropertyTree* firstCheck,
                                         const PropertyTree* secondCheck);

    /// The digest of the file that the program was built with.
    static const std::string& GetConfigHash();
    static bool ValidateHash(std::string_view configText);

    /// Whether the file that was loaded is the one that the program was built with.
    static bool IsConfigFileUnchanged() { return isConfigFileUnchanged; }

private:
    static void ApplyStoredPatch(Config& config);
    static void DiscardStoredPatch();
    static bool StorePatch(std::string_view patchText, const PropertyTree& counterPatch);

    static inline engine::PerWorld<std::shared_ptr<Config>> lastLoadedConfig;
    static inline bool isConfigFileUnchanged = false;
};

} // namespace Stavix::Config
