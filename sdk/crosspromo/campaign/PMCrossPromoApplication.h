#pragma once

#include "engine/core/DateTime.h"
#include "sdk/mediation/Ad.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

class PMCrossPromoApplication;

enum class PMCrossPromoCreativeType
{
    fullscreen = 1,
    rect = 2,
    banner = 3,
    screen_ad = 4,
    video = 5,
    interstitialVideo = 6,
};

std::string ToText(PMCrossPromoCreativeType type);

/// On which side of the screen's middle a screen ad stands.
enum class PMCrossPromoCreativeAligment
{
    center = 1,
    left = 2,
    right = 3,
};

/// What a creative of the type `screen_ad` has beside its picture.
struct PMCrossPromoScreenAd
{
    float screenAdHeight = 0; ///< of the screen's height, 0 to 1
    PMCrossPromoCreativeAligment aligment = PMCrossPromoCreativeAligment::center;
};

/// One picture that promotes an application, chosen for the screen as it was then.
struct PMCrossPromoCreative
{
    std::string id; ///< its place in the document, from "1"
    PMCrossPromoCreativeType type = PMCrossPromoCreativeType::rect;
    float percentageChance = 1; ///< 0 to 1
    std::string link;           ///< address of the picture
    PMCrossPromoScreenAd screenAd;
    PMCrossPromoApplication* app = nullptr; ///< the one that holds it
};

/// Keeps the creative's application alive as well.
using PMCrossPromoCreativePointer = std::shared_ptr<const PMCrossPromoCreative>;

/// A video that the native player shows; it alone knows what the last three mean.
struct PMCrossPromoVideoData
{
    float chance = 0; ///< 0 to 1
    std::string videoURL;
    int videoDuration = 0;
    int videoExitTime = 0;
    std::string loop;
};

/// How often an application may be shown.
enum class PMCrossPromoFrequention
{
    once_per_specified_time = -1,
    everytime = 1,
    once_per_hour = 2,
    once_per_day = 3,
};

/// An application that a campaign promotes, with all that can be shown of it.
class PMCrossPromoApplication : public std::enable_shared_from_this<PMCrossPromoApplication>
{
public:
    using Creatives = std::vector<PMCrossPromoCreative>;
    using Videos = std::vector<PMCrossPromoVideoData>;

    std::string appId;   ///< in the store
    Creatives creatives; ///< interstitials
    Creatives banners;
    Creatives screenAds;
    Videos videoAds;
    Videos interstitialVideoAds;

    engine::DateTime startTime; ///< not shown before, local time
    PMCrossPromoFrequention frequency = PMCrossPromoFrequention::everytime;
    int specifiedFrequenctionTime = 1; ///< s, for `once_per_specified_time`
    int priority = 0;                  ///< lower ones are shown first

    /// Is told of clicks where the platform has a tracker that opens addresses behind the game;
    /// this one has none.
    std::string trackingLink;

    std::string link; ///< opened in place of the store page; empty: the store page

    /// Words that it answers to; none: to all.
    std::optional<std::set<std::string>> keywords;
    AdEntry lastKeyword; ///< for which it was chosen last; null without one

    int id = -1; ///< within its campaign

    bool IsAny(PMCrossPromoCreativeType type) const;

    /// One by their chances; the first where chance leaves them all out. Null when there is none.
    PMCrossPromoCreativePointer GetCreative() const { return Draw(creatives); }
    PMCrossPromoCreativePointer GetBanner() const { return Draw(banners); }
    PMCrossPromoCreativePointer GetScreenAd() const { return Draw(screenAds); }
    const PMCrossPromoVideoData* GetVideo() const;
    const PMCrossPromoVideoData* GetInterstitialVideo() const;

    /// Whether enough time has passed since it was shown.
    bool CanBeDisplayed() const;

    /// Notes in the preferences when it was shown, and counts that for its keyword.
    void WasDisplayed() const;

    bool AppIsInstalled() const;

private:
    PMCrossPromoCreativePointer Draw(const Creatives& list) const;
    std::string DisplayTimeKey() const;
};

using PMCrossPromoApplicationPointer = std::shared_ptr<PMCrossPromoApplication>;
