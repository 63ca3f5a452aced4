#pragma once

#include "sdk/mediation/Ad.h"

#include <deque>

/// What kind of advert a sequence is for.
enum class PMSequenceType
{
    interstitial = 0,
    video = 1,
    banner = 2,
    more_games = 3,
};

/// The order in which providers are asked for adverts of one kind, read from a text of the
/// configuration: entries with ";" between, "3-AA" for three times the same.
///
/// Whoever wants an advert sorts the sequence and then takes entries until a provider shows one.
/// The entries come round: each one taken goes to the end.
class AdSequenceReader
{
public:
    /// Reads a text into a sequence of its own. What cannot be understood is left out.
    AdSequenceReader(std::string_view newText, std::string variant, PMSequenceType newType);

    /// The next entry that may be shown today. One named "Empty" when all have had their share, and
    /// one without a name when there is no entry.
    AdEntry GetNextAd();

    /// The entry that comes next, even if it has had its share; it keeps its place.
    AdEntry PeekNextAd() const;

    /// Brings to the front what is forced there, once, and what has a priority, lowest number
    /// first.
    void SortByPriorities();

    const std::string& Text() const { return text; } ///< as it was read
    const std::string& Variant() const { return sequence->variant; }
    PMSequenceType SequenceType() const { return type; }
    int ImpressionCounter() const { return sequence->impressionCounter; }
    std::size_t Count() const { return adQueue.size(); }
    const AdEntry& Item(std::size_t index) const { return adQueue.at(index); }

    /// An entry that counts as one of this sequence without standing in it.
    AdEntry MakeEntry(std::string_view token) const
    {
        return std::make_shared<Ad>(token, sequence);
    }

    /// The tags in their present order, ";" between.
    std::string ToString() const;

private:
    void Add(std::string_view token);

    std::string text;
    std::shared_ptr<AdSequence> sequence;
    PMSequenceType type;
    std::deque<AdEntry> adQueue;
    bool havePriorities = false;
    bool prioritiesMayChange = true; ///< since the last sorting
};

using AdSequencePointer = std::shared_ptr<AdSequenceReader>;

/// Reads the text of a new configuration. Where it is the same as before the reader stays: its
/// entries count how often they were shown today.
void ReadSequence(AdSequencePointer& reader, const std::string& text, const std::string& variant,
                  PMSequenceType type);
