/*
 * Answers what an application has to show, draws one of it by chance, and limits how often it
 * appears. WasDisplayed stores the time in the preferences under DisplayTimeKey, and
 * CanBeDisplayed measures from that time, so both must use the same key.
 */
#include "sdk/crosspromo/campaign/PMCrossPromoApplication.h"

#include "sdk/config/PMUtils.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/campaign/DrawByChance.h"

using namespace engine;

std::string ToText(PMCrossPromoCreativeType type)
{
    switch (type)
    {
    case PMCrossPromoCreativeType::fullscreen:
        return "fullscreen";
    case PMCrossPromoCreativeType::rect:
        return "rect";
    case PMCrossPromoCreativeType::banner:
        return "banner";
    case PMCrossPromoCreativeType::screen_ad:
        return "screen_ad";
    case PMCrossPromoCreativeType::video:
        return "video";
    case PMCrossPromoCreativeType::interstitialVideo:
        return "interstitialVideo";
    }
    // The reader casts numbers from the document without checking them, so a value outside the
    // enum is possible; 9 gives "9".
    return std::to_string(static_cast<int>(type));
}

bool PMCrossPromoApplication::IsAny(PMCrossPromoCreativeType type) const
{
    switch (type)
    {
    case PMCrossPromoCreativeType::banner:
        return !banners.empty();
    case PMCrossPromoCreativeType::screen_ad:
        return !screenAds.empty();
    case PMCrossPromoCreativeType::video:
        return !videoAds.empty();
    case PMCrossPromoCreativeType::interstitialVideo:
        return !interstitialVideoAds.empty();
    // Fullscreen and rect share one list, so a creative of either kind answers for both.
    default:
        return !creatives.empty();
    }
}

PMCrossPromoCreativePointer PMCrossPromoApplication::Draw(const Creatives& list) const
{
    const PMCrossPromoCreative* drawn = DrawByChance(list, &PMCrossPromoCreative::percentageChance);
    // Shares ownership of the application while pointing at the creative inside it. The list must
    // not change while such a pointer is held, or the creative may move.
    return drawn != nullptr ? PMCrossPromoCreativePointer(shared_from_this(), drawn) : nullptr;
}

const PMCrossPromoVideoData* PMCrossPromoApplication::GetVideo() const
{
    return DrawByChance(videoAds, &PMCrossPromoVideoData::chance);
}

const PMCrossPromoVideoData* PMCrossPromoApplication::GetInterstitialVideo() const
{
    return DrawByChance(interstitialVideoAds, &PMCrossPromoVideoData::chance);
}

std::string PMCrossPromoApplication::DisplayTimeKey() const
{
    // With the priority in the key, entries of one application with different priorities keep
    // separate times: "PMCP_game_1" and "PMCP_game_2".
    return "PMCP_" + appId + "_" + std::to_string(priority);
}

bool PMCrossPromoApplication::CanBeDisplayed() const
{
    const TimeSpan elapsed = DateTime::Now() - PMUtils::PlayerPrefsGetDate(DisplayTimeKey(), {});
    if (elapsed < TimeSpan())
    {
        return true; // the clock was set back
    }
    switch (frequency)
    {
    case PMCrossPromoFrequention::once_per_specified_time:
        // With 90 s, it is refused after 89 s and allowed from 90 s on.
        return elapsed.TotalSeconds() >= specifiedFrequenctionTime;
    case PMCrossPromoFrequention::once_per_hour:
        return elapsed >= TimeSpan::FromHours(1);
    case PMCrossPromoFrequention::once_per_day:
        return elapsed >= TimeSpan::FromDays(1);
    default:
        return true;
    }
}

void PMCrossPromoApplication::WasDisplayed() const
{
    // Null when the application was chosen without a keyword.
    if (lastKeyword != nullptr)
    {
        lastKeyword->AdShowed();
    }
    PMUtils::PlayerPrefsSetDate(DisplayTimeKey(), DateTime::Now());
}

bool PMCrossPromoApplication::AppIsInstalled() const
{
    return PluginManager::AppIsInstalled(appId);
}
