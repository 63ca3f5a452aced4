/*
 * Draws the address of one playable advert, from the interstitial or the video list, by the
 * chances of the entries.
 */
#include "sdk/crosspromo/campaign/PMCrossPromoPlayableData.h"

#include "sdk/crosspromo/campaign/DrawByChance.h"

namespace
{

std::string DrawAddress(const std::vector<PMCrossPromoPlayableData>& playables)
{
    // A miss comes back as null and turns into an empty address.
    const auto* drawn = DrawOrMiss(playables, &PMCrossPromoPlayableData::chance, 100.0f);
    return drawn != nullptr ? drawn->playableURL : std::string();
}

} // namespace

std::string PMCrossPromoPlayableDataCollection::getPlayableAdURL_inter()
{
    return DrawAddress(playableAds_inter);
}

std::string PMCrossPromoPlayableDataCollection::getPlayableAdURL_video()
{
    return DrawAddress(playableAds_video);
}
