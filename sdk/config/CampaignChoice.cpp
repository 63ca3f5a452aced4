/*
 * Walks down a ranked list of configuration keys and returns the first campaign it finds. Keys
 * bound to the country's tier or to memory come first, then those for the device's model and kind,
 * and last the general ones. Only the general ones pass through the replacement by country.
 * Nothing is stored between calls: each helper reads the same dictionary and the device's
 * properties.
 */
#include "sdk/config/CampaignChoice.h"

#include "engine/core/Device.h"
#include "engine/core/Text.h"
#include "engine/files/Json.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

namespace
{

/// The name of the first tier that lists a country; empty when none does.
std::string FindTier(const std::string& tiers, const std::string& country)
{
    const JsonValue json = ParseJson(tiers, "PM_TIERS");
    for (const JsonMember& tier : json.Object())
    {
        const JsonValue::Items& countries = tier.value.Array();
        // The comparison is exact, so a country in another case does not match; items that are no
        // text are passed over.
        if (std::ranges::any_of(countries, [&](const JsonValue& item) {
                return item.IsText() && item.Text() == country;
            }))
        {
            return tier.name;
        }
    }
    return {};
}

std::string CampaignOfTier(const TextDictionary& config)
{
    const std::string* tiers = config.Find("PM_TIERS");
    if (tiers == nullptr)
    {
        return {};
    }
    try
    {
        const std::string tier = FindTier(*tiers, PluginManager::GetDeviceLocalization());
        if (tier.empty())
        {
            return {};
        }
        // A tier "tier1" gives "ADS_CAMPAIGN_TIER1_" if the configuration has that key, and
        // "ADS_CAMPAIGN_TIER1" otherwise.
        const std::string key = "ADS_CAMPAIGN_" + ToUpper(tier);
        return StringUtils::GetString(config, config.Contains(key + "_") ? key + "_" : key);
    }
    catch (const JsonError& error)
    {
        // A broken tier list counts as no tier, so the choice goes on with the device's memory.
        ZQLogger::Warning("Cannot parse PM_TIERS: ", error.what());
        return {};
    }
}

/// The campaign of the largest step that has one, from this device's memory upwards.
std::string CampaignOfMemory(const TextDictionary& config)
{
    std::string campaign;
    // The steps must rise, since a later hit overwrites an earlier one. With a memory of 1500, the
    // steps 512 and 1024 are out, and 4096 wins over 2048 if both are named. Above 4096 the result
    // is empty.
    for (const int megabytes : {512, 1024, 2048, 4096})
    {
        const std::string* named = config.Find("ADS_CAMP_MEMORY_" + std::to_string(megabytes));
        if (named != nullptr && megabytes >= Device::Current().memorySize)
        {
            campaign = *named;
        }
    }
    return campaign;
}

/// Some countries have a campaign of their own in place of the usual one.
std::string ChangeCampaignForLocation(const std::string& campaign, const TextDictionary& config)
{
    const std::string country = ToUpper(PluginManager::GetDeviceLocalization());
    // A key for this very country wins over the shared list below.
    if (const std::string* own = config.Find("LOCATION_CAMPAIGN_" + country))
    {
        return *own;
    }
    const std::vector<std::string> countries =
        Split(StringUtils::GetString(config, "LOCATIONS_FOR_CHANGE_CAMPAIGN"), ";");
    const std::string* others = config.Find("LOCATION_CAMPAIGN");
    const bool isListed = std::ranges::any_of(
        countries, [&](const std::string& listed) { return ToUpper(listed) == country; });
    return others != nullptr && isListed ? *others : campaign;
}

} // namespace

CampaignChoice ChooseCampaign(const TextDictionary& config)
{
    // An empty name falls through to the next rank here; further down, a key that is present
    // decides even when its value is empty.
    for (const std::string& campaign : {CampaignOfTier(config), CampaignOfMemory(config)})
    {
        if (!campaign.empty())
        {
            return {campaign, {}};
        }
    }

    // Keys hold no commas: the model "iPhone8,1" is looked up as "ADS_CAMPAIGN_iPhone8_1".
    const std::string model = Replace(PluginManager::GetDeviceTypeString(), ",", "_");
    const std::string kind = engine::NameOf(PluginManager::GetDeviceType());
    for (const std::string& key : {"ADS_CAMPAIGN_" + model, "ADS_CAMPAIGN_" + kind})
    {
        if (const std::string* campaign = config.Find(key))
        {
            return {*campaign, {}};
        }
    }

    if (const std::string* campaign = config.Find("ADS_CAMPAIGN"))
    {
        return {ChangeCampaignForLocation(*campaign, config), {}};
    }
    if (const std::string* url = config.Find("ADS_CAMPAIGN_URL"))
    {
        const std::string campaign = ChangeCampaignForLocation(*url, config);
        // A replacement by country is the name of a campaign, while the untouched value is a whole
        // address, so the comparison decides which field is filled.
        return campaign != *url ? CampaignChoice{campaign, {}} : CampaignChoice{{}, *url};
    }
    return {StringUtils::GetString(config, "OVERRIDED_URL"), {}};
}
