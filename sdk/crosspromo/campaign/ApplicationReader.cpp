/*
 * Builds a PMCrossPromoApplication from one list of a campaign document, whose items are known by
 * their place. ReadApplication checks the length, then reads the creatives, the plain values and
 * the optional items at the end. Creatives without a picture for the current screen are left out,
 * and the others are sorted into the application's lists. Videos are stored in the application
 * too, but playable adverts go into collections that all applications share. Malformed values
 * either get a default or throw, depending on the item.
 */
#include "sdk/crosspromo/campaign/ApplicationReader.h"

#include "engine/core/Text.h"
#include "engine/render/Screen.h"
#include "sdk/crosspromo/campaign/DocumentValues.h"
#include "sdk/crosspromo/campaign/PMCrossPromoPlayableData.h"
#include "sdk/crosspromo/campaign/PictureChoice.h"

#include <limits>

using namespace engine;

namespace
{

// Places of what an application consists of.
constexpr std::size_t appIdIndex = 0;
constexpr std::size_t creativesIndex = 1;
constexpr std::size_t typeIndex = 2;
constexpr std::size_t priorityIndex = 3;
constexpr std::size_t startTimeIndex = 4;
constexpr std::size_t frequencyIndex = 5;
constexpr std::size_t trackingIndex = 6;
constexpr std::size_t linkIndex = 7;
constexpr std::size_t keywordsIndex = 8;
constexpr std::size_t extrasIndex = 9;

// Turns the document's percentages into fractions: 25 becomes 0.25.
constexpr float percent = 0.01f;

// --- Creatives

PMCrossPromoScreenAd ReadScreenAd(const JsonValue& config)
{
    // The two values are dropped, but reading them still throws when one is missing or no number.
    RealAt(config, 3); // its place, which follows from the alignment
    RealAt(config, 4);
    return {RealAt(config, 5) * percent,
            static_cast<PMCrossPromoCreativeAligment>(IntegerAt(config, 6))};
}

// For a screen ad the height must have been read already, as the choice depends on it. Types not
// listed here get no picture, which makes ReadCreatives leave the creative out.
PictureChoice::Path ChoosePicture(const PMCrossPromoCreative& creative, const JsonValue& pictures)
{
    const PictureChoice::ScreenSize screen{static_cast<float>(Screen::Width()),
                                           static_cast<float>(Screen::Height())};
    switch (creative.type)
    {
    case PMCrossPromoCreativeType::fullscreen:
        return PictureChoice::ForFullscreen(pictures, screen);
    case PMCrossPromoCreativeType::rect:
        return PictureChoice::ForRect(pictures, screen);
    case PMCrossPromoCreativeType::banner:
        return PictureChoice::ForBanner(pictures, screen);
    case PMCrossPromoCreativeType::screen_ad:
        return PictureChoice::ForScreenAd(pictures, screen, creative.screenAd.screenAdHeight);
    default:
        return std::nullopt;
    }
}

PMCrossPromoApplication::Creatives& ListFor(PMCrossPromoApplication& app,
                                            PMCrossPromoCreativeType type)
{
    switch (type)
    {
    case PMCrossPromoCreativeType::banner:
        return app.banners;
    case PMCrossPromoCreativeType::screen_ad:
        return app.screenAds;
    // Fullscreen and rect creatives share this list.
    default:
        return app.creatives;
    }
}

void ReadCreatives(PMCrossPromoApplication& app, const JsonValue& config,
                   const std::string& domainName)
{
    int place = 0;
    for (const JsonValue& item : config.Array())
    {
        // Counts the items that are left out as well, so the identifier stays the place in the
        // document: when the first has no fitting picture, the second is still "2".
        ++place;
        PMCrossPromoCreative creative;
        creative.id = std::to_string(place);
        // A plain pointer, since the application holds the creative; a shared one would keep both
        // alive for good.
        creative.app = &app;
        // Text that is no number counts as 100, a chance of 1, but a missing item throws.
        creative.percentageChance = ParseFloat(TextAt(item, 0)).value_or(100.0f) * percent;
        const JsonValue& pictures = ValueAt(item, 1);
        // An unreadable type becomes 0, for which ChoosePicture finds nothing, so the creative is
        // skipped.
        creative.type =
            static_cast<PMCrossPromoCreativeType>(ParseInt(TextAt(item, 2)).value_or(0));
        if (creative.type == PMCrossPromoCreativeType::screen_ad)
        {
            creative.screenAd = ReadScreenAd(item);
        }
        if (const PictureChoice::Path path = ChoosePicture(creative, pictures))
        {
            creative.link = domainName + *path;
            ListFor(app, creative.type).push_back(std::move(creative));
        }
    }
}

// --- Videos and playable adverts

/// The entries of a segment are the value of its last member, whatever that is called.
template <class Entry>
std::vector<Entry> ReadSegment(const JsonValue& segment, Entry (*read)(const JsonValue&))
{
    std::vector<Entry> entries;
    if (segment.IsNull() || segment.Object().empty() || segment.Object().back().value.IsNull())
    {
        return entries;
    }
    for (const JsonValue& entry : segment.Object().back().value.Array())
    {
        entry.Object(); // anything else is a mistake
        entries.push_back(read(entry));
    }
    return entries;
}

// A missing member counts as 0, while one that is there but cannot be parsed throws an error at
// its own place in the document.
template <class Number>
Number NumberMember(const JsonValue& object, std::string_view name,
                    std::optional<Number> (*parse)(std::string_view, NumberForm))
{
    const std::optional<std::string> text = TextMember(object, name);
    if (!text)
    {
        return 0;
    }
    const std::optional<Number> number = parse(*text, NumberForm::Plain);
    if (!number)
    {
        throw object.At(name).Error("here should be a number");
    }
    return *number;
}

PMCrossPromoVideoData ReadVideo(const JsonValue& entry)
{
    return {NumberMember<float>(entry, "chance", &ParseFloat) * percent,
            TextMember(entry, "videoURL").value_or(""),
            NumberMember<int>(entry, "videoDuration", &ParseInt<int>),
            NumberMember<int>(entry, "videoExitTime", &ParseInt<int>),
            TextMember(entry, "loop").value_or("")};
}

PMCrossPromoPlayableData ReadPlayable(const JsonValue& entry)
{
    // The chance stays as written, unlike that of a video: 40 remains 40 here and becomes 0.4 in
    // ReadVideo.
    return {NumberMember<float>(entry, "chance", &ParseFloat),
            TextMember(entry, "playableURL").value_or("")};
}

void ReadExtras(PMCrossPromoApplication& app, const JsonValue& extras)
{
    for (const JsonMember& member : extras.Object())
    {
        if (member.name == "videoAds")
        {
            app.videoAds = ReadSegment(member.value, &ReadVideo);
        }
        else if (member.name == "interstitialVideoAds")
        {
            app.interstitialVideoAds = ReadSegment(member.value, &ReadVideo);
        }
        else if (member.name == "playableAds_inter")
        {
            // The collection is static, so an application with this member replaces what an
            // earlier one has put there.
            PMCrossPromoPlayableDataCollection::playableAds_inter =
                ReadSegment(member.value, &ReadPlayable);
        }
        else if (member.name == "playableAds_video")
        {
            PMCrossPromoPlayableDataCollection::playableAds_video =
                ReadSegment(member.value, &ReadPlayable);
        }
    }
}

// --- The application itself

void SetFrequency(PMCrossPromoApplication& app, const std::string& text)
{
    const int code = ParseInt(text).value_or(0);
    // A negative code is a pause in seconds: -90 allows the application once in 90 s. Codes 2 and
    // 3 are the enum's values for an hour and a day; others leave the default, which sets no
    // limit.
    if (code < 0)
    {
        app.frequency = PMCrossPromoFrequention::once_per_specified_time;
        // The lowest int has no positive counterpart, so it is raised by one before the sign is
        // turned.
        app.specifiedFrequenctionTime = -std::max(code, -std::numeric_limits<int>::max());
    }
    else if (code == 2 || code == 3)
    {
        app.frequency = static_cast<PMCrossPromoFrequention>(code);
    }
}

std::set<std::string> ReadKeywords(const std::string& text)
{
    std::set<std::string> keywords;
    // Empty pieces are dropped and the set removes repeats: "chess, cards,,chess" gives "cards"
    // and "chess".
    for (const std::string& word : Split(text, ",", EmptyPieces::Drop))
    {
        keywords.insert(Trim(word));
    }
    return keywords;
}

} // namespace

PMCrossPromoApplicationPointer ReadApplication(const JsonValue& config,
                                               const PMCrossPromoCampaign::Prefixes& prefixes)
{
    const std::size_t length = config.Array().size();
    // The six items up to the frequency are required; a shorter list is passed over without an
    // error.
    if (length <= frequencyIndex)
    {
        return nullptr;
    }
    // Must be owned by a shared pointer, because Draw calls shared_from_this, and must stay at its
    // address, because the creatives point back to it.
    auto app = std::make_shared<PMCrossPromoApplication>();
    app->appId = TextAt(config, appIdIndex);
    ReadCreatives(*app, ValueAt(config, creativesIndex), prefixes.pictures);
    // Checked after the creatives, so a malformed creative throws even in an application of
    // another type.
    if (ParseInt(TextAt(config, typeIndex)).value_or(0) != 0)
    {
        return nullptr;
    }
    app->priority = ParseInt(TextAt(config, priorityIndex)).value_or(0);
    // Without a readable date the application may start at once.
    app->startTime = ParseDate(TextAt(config, startTimeIndex)).value_or(DateTime::Now());
    SetFrequency(*app, TextAt(config, frequencyIndex));
    // Going by length makes a null here an error, whereas a null link or null keywords count as
    // left out.
    if (length > trackingIndex)
    {
        app->trackingLink = prefixes.tracking + TextAt(config, trackingIndex);
    }
    if (const JsonValue* link = FindAt(config, linkIndex))
    {
        app->link = TextOf(*link);
    }
    if (const JsonValue* keywords = FindAt(config, keywordsIndex))
    {
        app->keywords = ReadKeywords(TextOf(*keywords));
    }
    if (length > extrasIndex)
    {
        ReadExtras(*app, ValueAt(config, extrasIndex));
    }
    return app;
}
