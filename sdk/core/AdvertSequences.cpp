/*
 * Reads the advert sequences out of the configuration and hands out the one for a wanted variant.
 * Load fills the fixed sequences first and then the named variants, whose names are what follows a
 * prefix in the keys. Interstitial variants stay here, banner readers are also registered with
 * their mechanism, and video and offer wall sequences are passed on as plain text.
 */
#include "sdk/core/AdvertSequences.h"

#include "engine/core/Text.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/Mechanisms.h"

#include <functional>

using namespace engine;

namespace
{

constexpr std::string_view countryMark = "___";

// A missing key is read as the sequence ";Empty;", so the reader gets a text to work on in either
// case.
void Read(AdSequencePointer& reader, const TextDictionary& parameters, const std::string& key,
          const std::string& variant, PMSequenceType type)
{
    const std::string* text = parameters.Find(key);
    ReadSequence(reader, text != nullptr ? *text : ";Empty;", variant, type);
}

using Receiver = std::function<void(const std::string& variant, const std::string& sequence)>;

/// Hands over the sequences of all keys with a prefix; those for this country win.
void ForEachVariant(const TextDictionary& parameters, std::string_view prefix,
                    const std::string& country, const Receiver& receive)
{
    constexpr std::size_t mostVariants = 200;
    TextDictionary sequences; // by variant
    const std::string ending = std::string(countryMark) + ToUpper(country);
    // General keys go first, so that those for the country replace them in the second pass. For
    // "de" the ending is "___DE": AD_VARIANT_MENU___DE has 20 characters, end is 15, and 4
    // characters after the prefix of 11 give MENU. Keys of other countries match in neither pass.
    for (const bool isForCountry : {false, true})
    {
        for (const auto& [key, sequence] : parameters)
        {
            const bool namesCountry = key.find(countryMark) != std::string::npos;
            if (!key.starts_with(prefix) || namesCountry != isForCountry ||
                (isForCountry && !key.ends_with(ending)))
            {
                continue;
            }
            const std::size_t end = key.size() - (isForCountry ? ending.size() : 0);
            // Drops keys without a variant name. It also guards the subtraction below, as the
            // underscores of prefix and ending may overlap and put end before the prefix's end.
            if (end > prefix.size() && sequences.Size() < mostVariants)
            {
                sequences.Set(key.substr(prefix.size(), end - prefix.size()), sequence);
            }
        }
    }
    for (const auto& [variant, sequence] : sequences)
    {
        receive(variant, sequence);
    }
}

} // namespace

void AdvertSequences::Load(const TextDictionary& parameters, const std::string& country,
                           IBannersMechanism* banners, IFreePointsEarning* videos)
{
    Read(standard, parameters, "AD_SEQUENCE", "default", PMSequenceType::interstitial);
    Read(save, parameters, "SAVE_ADS_SEQUENCE", "save", PMSequenceType::interstitial);
    Read(moreGames, parameters, "MORE_GAMES_SEQUENCE", "default", PMSequenceType::more_games);
    ForEachVariant(parameters, "AD_VARIANT_", country,
                   [this](const std::string& variant, const std::string& sequence) {
                       ZQLogger::Info("Ad Sequence ", variant, "=", sequence);
                       ReadSequence(variants[variant], sequence, variant,
                                    PMSequenceType::interstitial);
                   });
    if (banners != nullptr)
    {
        AdSequencePointer& usual = bannerVariants["DEFAULT"];
        Read(usual, parameters, "BANNER_SEQUENCE", "default", PMSequenceType::banner);
        banners->AddSequence("DEFAULT", usual);
        ForEachVariant(parameters, "BANNER_VARIANT_", country,
                       [&](const std::string& variant, const std::string& sequence) {
                           ZQLogger::Info("Banner Sequence ", variant, "=", sequence);
                           AdSequencePointer& reader = bannerVariants[variant];
                           ReadSequence(reader, sequence, variant, PMSequenceType::banner);
                           banners->AddSequence(variant, reader);
                       });
    }
    // Either mechanism may be null, and its sequences are then not read at all.
    if (videos != nullptr)
    {
        ForEachVariant(parameters, "VIDEO_VARIANT_", country,
                       std::bind_front(&IFreePointsEarning::AddVideoAdsSequence, videos));
        ForEachVariant(parameters, "OFFER_WALL_VARIANT_", country,
                       std::bind_front(&IFreePointsEarning::AddOfferWallsSequence, videos));
    }
}

// Load has to run first, as it fills the standard sequence returned here for "STANDARD" and for
// unknown names. "STANDARD" is tested before the search result counts, so a variant of that name
// is never used.
AdSequenceReader& AdvertSequences::Interstitial(const std::string& variant) const
{
    const AdSequencePointer* named = variants.Find(variant);
    if (variant == "STANDARD")
    {
        ZQLogger::Info("Using standard sequnece");
        return *standard;
    }
    if (named == nullptr)
    {
        ZQLogger::Info("There is no sequence on server with this name ", variant,
                       ", please check xml with configuration application will use standard "
                       "sequence");
        return *standard;
    }
    ZQLogger::Info("Using ", variant, " sequnece");
    return **named;
}
