#pragma once

#include "engine/core/Dictionary.h"
#include "sdk/core/SdkTypes.h"
#include "sdk/mediation/AdSequenceReader.h"

#include <string>

class IBannersMechanism;
class IFreePointsEarning;

/// The advert sequences of the configuration. Before the first one has come, all are empty.
class AdvertSequences
{
public:
    /// Takes the interstitials' and more games' sequences over and hands the others to their
    /// mechanisms. What an earlier configuration named, and this one doesn't, stays.
    ///
    /// "AD_VARIANT_menu" is the variant "menu"; "AD_VARIANT_menu___DE" takes its place in Germany.
    /// @param country two capitals
    /// @param banners, videos null where there is no such mechanism
    void Load(const TextDictionary& parameters, const std::string& country,
              IBannersMechanism* banners, IFreePointsEarning* videos);

    /// The standard one when there is no such variant.
    AdSequenceReader& Interstitial(const std::string& variant) const;
    AdSequenceReader& Standard() const { return *standard; }
    AdSequenceReader& Save() const { return *save; } ///< for when an advert fails
    AdSequenceReader& MoreGames() const { return *moreGames; }

private:
    static AdSequencePointer Empty(PMSequenceType type)
    {
        return std::make_shared<AdSequenceReader>("", "default", type);
    }

    AdSequencePointer standard = Empty(PMSequenceType::interstitial);
    AdSequencePointer save = Empty(PMSequenceType::interstitial);
    AdSequencePointer moreGames = Empty(PMSequenceType::more_games);
    engine::Dictionary<std::string, AdSequencePointer> variants;
    engine::Dictionary<std::string, AdSequencePointer> bannerVariants;
};
