/*
 * Reads the remote parameters that name unwanted providers and hands their tags to the registry.
 * Device entries come first, then the plain list of tags, then nine version parameters: three
 * kinds, each for system, application and SDK. An entry of the wrong form is skipped and leaves
 * the others in force.
 */
#include "sdk/core/providers/ProviderExclusions.h"

#include "engine/core/Text.h"
#include "engine/core/Version.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/PMProvidersManager.h"

#include <algorithm>
#include <functional>

using namespace engine;

namespace
{

using Exclude = void (PMProvidersManager::*)(const std::string& tag);

/// Calls something for each entry "tag-rest" of a remote parameter. All others are left out.
void ForEachEntry(const std::string& key,
                  const std::function<void(const std::string& tag, const std::string& rest)>& visit)
{
    for (const std::string& entry :
         Split(PluginManager::GetRemoteParameter(key), ";", EmptyPieces::Drop))
    {
        // Exactly one hyphen may separate: "AA-1.5" is visited as "AA" and "1.5", while "AA" and
        // "AA-1.5-2" are dropped. A tag that holds a hyphen itself can't be named this way.
        const std::vector<std::string> parts = Split(entry, "-", EmptyPieces::Drop);
        if (parts.size() == 2)
        {
            visit(parts[0], parts[1]);
        }
    }
}

void ExcludeByDevice(PMProvidersManager& providers)
{
    ForEachEntry(
        "PM_EXCLUDE_PROVIDER_BY_DEVICE", [&](const std::string& tag, const std::string& list) {
            const std::vector<std::string> devices = Split(list, ",");
            // The device has to equal a whole item of the list, letter case included.
            if (std::ranges::find(devices, PluginManager::GetDeviceTypeString()) != devices.end())
            {
                providers.ExcludeProvider(tag);
            }
        });
}

void ExcludeByVersion(PMProvidersManager& providers, const std::string& key, const Version& current,
                      Exclude exclude)
{
    ForEachEntry(key, [&](std::string tag, const std::string& text) {
        const std::optional<Version> version = Version::Parse(text);
        // A lone ">" stays a tag, so erasing the sign never leaves an empty one.
        const bool isFromHereOn = tag.size() > 1 && tag.starts_with('>');
        if (isFromHereOn)
        {
            tag.erase(0, 1);
        }
        // Both limits include the version itself: "AA-1.5" matches 1.4 and 1.5, ">SS-2.0" matches
        // 2.0 and 2.1. Text that is no version matches nothing.
        if (version && (isFromHereOn ? current >= *version : current <= *version))
        {
            (providers.*exclude)(tag);
            providers.ExcludeAdProvider(tag);
        }
    });
}

/// A whole number counts as one with a part behind it.
Version SystemVersion()
{
    const std::string text = ToText(PMNativeUtils::GetOSVersion());
    ZQLogger::Info("OS version string: ", text);
    const bool isWhole = text.find('.') == std::string::npos;
    // "17" is parsed as "17.0". Text that still can't be read yields a default Version, which then
    // takes part in the comparisons.
    return Version::Parse(isWhole ? text + ".0" : text).value_or(Version());
}

} // namespace

void ExcludePlugins(PMProvidersManager& providers)
{
    ZQLogger::Info("PM ExcludePlugins");
    ExcludeByDevice(providers);
    for (const std::string& tag :
         Split(PluginManager::GetRemoteParameter("PM_EXCLUDE_PROVIDERS"), ";", EmptyPieces::Drop))
    {
        providers.ExcludeProvider(tag);
    }

    // Gathered before the loops, so the system version is asked for and logged once, not for each
    // kind. The SDK's version is dereferenced directly and therefore has to parse.
    const std::pair<const char*, Version> versions[] = {
        {"IOS", SystemVersion()},
        {"APP", PlistLocalConfig::Instance().ActualAppVersion()},
        {"PM", *Version::Parse(PluginManager::version)}};
    const std::pair<const char*, Exclude> kinds[] = {
        {"", &PMProvidersManager::ExcludeAdProvider},
        {"_VIDEO", &PMProvidersManager::ExcludeVideoProvider},
        {"_BANNER", &PMProvidersManager::ExcludeBannerProvider}};
    for (const auto& [kind, exclude] : kinds)
    {
        for (const auto& [name, version] : versions)
        {
            // "_VIDEO" with "APP" gives PM_EXCLUDE_VIDEO_PROVIDER_WITH_APP_VERSION.
            ExcludeByVersion(providers,
                             Format("PM_EXCLUDE{0}_PROVIDER_WITH_{1}_VERSION", kind, name), version,
                             exclude);
        }
    }
}
