#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// What all entries of one advert sequence share.
struct AdSequence
{
    std::string variant;       ///< the name under which the sequence is asked for
    int impressionCounter = 0; ///< adverts shown through it
};

/// One entry of an advert sequence: the tag of the provider to ask, with options behind it.
///
///     AA@menu&SS&CP%50#1*3$    provider AA, placement "menu", or SS or CP in its place, half of
///     the
///                              time, priority 1, three times a day, as its more-games screen
class Ad
{
public:
    static constexpr int noPriority = -1;
    static constexpr int forcedFirst = 0; ///< before all others, until it has been shown
    static constexpr int wasForced = -2;  ///< and has been shown

    /// @param newSequence null for an entry that stands alone
    explicit Ad(std::string_view token, std::shared_ptr<AdSequence> newSequence = nullptr);

    const std::string& Name() const { return adName; }
    const std::string& Location() const { return adLocation; } ///< empty without a placement
    const std::string& Params() const { return adParams; } ///< all options, as they were written
    const std::vector<std::string>& Alternative() const { return adAlternative; }
    bool AlwaysMoreGames() const { return alwaysMoreGames; }
    float Percentage() const { return percentage; } ///< 0 to 1; 0 when none is given

    /// A day limit without a number: the entry keeps its place while it can be shown.
    bool Forever() const { return forever; }

    /// Whether it names a provider at all.
    bool IsActive() const { return !adName.empty(); }

    /// The name of the entry's sequence; "unrecognized" when it stands alone.
    std::string Variant() const;

    /// Grows with each entry that is made.
    int Id() const { return id; }
    int Priority() const { return priority; }

    /// Only takes the force from a forced entry, which is then like any other; else it is refused.
    void SetPriority(int newPriority);

    /// It names no provider any more.
    void Clear();

    /// Its provider has shown it.
    void AdShowed();

    /// Whether it was shown as often today as it may be.
    bool LimitReached();

    /// The tags of all entries that were ever made in this run.
    static const std::set<std::string>& UsedTags() { return usedTags; }

private:
    /// False once a day, which is noted down.
    bool IsSameDay() const;

    static inline std::set<std::string> usedTags;

    int id;
    std::shared_ptr<AdSequence> sequence;
    std::string adName;
    std::string adLocation;
    std::string adParams;
    std::vector<std::string> adAlternative;
    bool alwaysMoreGames = false;
    float percentage = 0;
    bool forever = false;
    int dayLimit = -1; ///< -1: none
    int counter = 0;   ///< shown today, in this run
    int priority = noPriority;
};

/// Entries are handed from hand to hand: whoever shows one keeps it until it ends.
using AdEntry = std::shared_ptr<Ad>;
