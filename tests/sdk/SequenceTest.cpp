/*
 * Covers how the text of an advert sequence becomes a list of entries, how that list gives out its
 * next advert, and how a set of parameters becomes sequences chosen by place and country. The
 * AdSequence tests mostly build a reader through Read and look at it as tags joined by ";", while
 * the AdvertSequences tests go through Load. Asking for the next advert and reporting it as shown
 * are separate steps, and several tests depend on that difference. Each test keeps a TestWorld
 * alive for its whole length.
 */
#include "engine/core/DateTime.h"
#include "sdk/core/AdvertSequences.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

namespace
{

AdSequenceReader Read(std::string_view text)
{
    return AdSequenceReader(text, "test", PMSequenceType::interstitial);
}

/// The tags that come next, ";" between.
std::string Next(AdSequenceReader& sequence, int count)
{
    // Moves the reader on by count entries but reports none of them as shown, so limits and forced
    // entries are not used up by it.
    std::string tags;
    for (int index = 0; index < count; ++index)
    {
        tags += (tags.empty() ? "" : ";") + sequence.GetNextAd()->Name();
    }
    return tags;
}

} // namespace

TEST(AdSequence, ReadsCountsAndLeavesOutWhatItCannotRead)
{
    const TestWorld test;
    EXPECT_EQ(Read("AA;;SS;").ToString(), "AA;SS");
    EXPECT_EQ(Read("2-AA;SS").ToString(), "AA;AA;SS");
    // "0-AA" asks for no copies, "x-AA" has no number and "2-AA-1" has one part too many, so SS
    // alone is left.
    EXPECT_EQ(Read("0-AA;x-AA;2-AA-1;SS").ToString(), "SS");
    EXPECT_LE(Read("2000000000-AA;SS;2000000000-AA#").Count(), 200u) << "nobody can mean that";
    AdSequenceReader empty = Read("");
    // An empty sequence still hands out an entry, an inactive one, so callers can use the result
    // without a check for null.
    EXPECT_FALSE(empty.GetNextAd()->IsActive());
    EXPECT_FALSE(empty.PeekNextAd()->IsActive());
}

TEST(AdSequence, AnEntryCarriesItsOptionsInAnyOrder)
{
    const TestWorld test;
    // The order is mixed on purpose. "%50" becomes 0.5, "&" adds an alternative each time, and "*"
    // without a number means no limit.
    const Ad ad("AA%50@main&SS&CP$#2*");
    EXPECT_EQ(ad.Name(), "AA");
    EXPECT_EQ(ad.Location(), "main");
    EXPECT_EQ(ad.Alternative(), (std::vector<std::string>{"SS", "CP"}));
    EXPECT_EQ(ad.Percentage(), 0.5f);
    EXPECT_TRUE(ad.AlwaysMoreGames());
    EXPECT_EQ(ad.Priority(), 2);
    EXPECT_TRUE(ad.Forever());
    EXPECT_EQ(ad.Variant(), "unrecognized");

    const Ad plain("SS!@x");
    EXPECT_EQ(plain.Name(), "SS");
    EXPECT_EQ(plain.Location(), "x");
    EXPECT_EQ(plain.Priority(), Ad::noPriority);
    // A percentage above 100 is not cut to 1 but counts as 0.
    EXPECT_EQ(Ad("SS%150").Percentage(), 0);
    EXPECT_EQ(Ad("SS#").Priority(), Ad::forcedFirst);
}

TEST(AdSequence, PrioritiesComeFirstAtEachRequest)
{
    const TestWorld test;
    AdSequenceReader sequence = Read("AA;SS#2;CP#1;MG#1");
    sequence.SortByPriorities();
    // Equal priorities keep their written order, so CP and MG (#1) precede SS (#2), and AA without
    // a priority comes last.
    EXPECT_EQ(sequence.ToString(), "CP;MG;SS;AA");
    EXPECT_EQ(Next(sequence, 1), "CP");
    // CP has been handed out, so the next sort puts MG, its equal, in front: entries of one
    // priority take turns.
    sequence.SortByPriorities();
    EXPECT_EQ(sequence.ToString(), "MG;CP;SS;AA");
}

TEST(AdSequence, AForcedEntryStaysFirstUntilItHasBeenShown)
{
    const TestWorld test;
    AdSequenceReader sequence = Read("AA#0;CP;SS#1;XX#0");
    for (int request = 0; request < 2; ++request)
    {
        sequence.SortByPriorities();
        EXPECT_EQ(sequence.ToString(), "AA;SS;CP") << "what is forced later doesn't count";
        // The entry is taken but not reported as shown, so the second round has to begin with AA
        // again.
        Next(sequence, 1);
    }
    sequence.SortByPriorities();
    sequence.GetNextAd()->AdShowed();
    sequence.SortByPriorities();
    EXPECT_EQ(sequence.ToString(), "SS;CP");
    EXPECT_EQ(sequence.ImpressionCounter(), 1);
}

TEST(AdSequence, ADayLimitEndsWithTheDay)
{
    const TestWorld test;
    engine::DateTime now = engine::DateTime::Of(2026, 3, 1, 12);
    // The clock reads the local variable by reference, so changing it moves the time, and the
    // clock has to be reset before the variable goes out of scope.
    engine::DateTime::SetClock([&] { return now; });
    AdSequenceReader sequence = Read("AA*2");
    sequence.GetNextAd()->AdShowed();
    sequence.GetNextAd()->AdShowed();
    // Two impressions use up "AA*2", and the reader answers with the entry named "Empty".
    EXPECT_EQ(Next(sequence, 1), "Empty");
    now = now + engine::TimeSpan::FromDays(1);
    EXPECT_EQ(Next(sequence, 1), "AA");
    engine::DateTime::SetClock({});
}

TEST(AdvertSequences, ACountrysOwnVariantTakesThePlaceOfTheCommonOne)
{
    const TestWorld test;
    AdvertSequences sequences;
    EXPECT_EQ(sequences.Interstitial("menu").Count(), 0u) << "nothing before a configuration";

    // For DE the key ending in "___DE" beats the common one, and "___FR" is left aside. The two
    // NAMELESS keys have no place in them, so asking for "" must give the standard sequence
    // instead.
    sequences.Load({{"AD_VARIANT_menu___DE", "GERMAN"},
                    {"AD_VARIANT_menu", "COMMON"},
                    {"AD_VARIANT_menu___FR", "FRENCH"},
                    {"AD_VARIANT_", "NAMELESS"},
                    {"AD_VARIANT___DE", "NAMELESS"},
                    {"AD_SEQUENCE", "STANDARD"}},
                   "DE", nullptr, nullptr);
    EXPECT_EQ(sequences.Interstitial("menu").ToString(), "GERMAN");
    EXPECT_EQ(sequences.Interstitial("").ToString(), "STANDARD");
    EXPECT_EQ(sequences.Interstitial("other").ToString(), "STANDARD");
    EXPECT_EQ(sequences.Save().ToString(), "Empty");
}

TEST(AdvertSequences, GoOnCountingTheDayAfterARefresh)
{
    const TestWorld test;
    AdvertSequences sequences;
    TextDictionary parameters{
        {"AD_SEQUENCE", "AA*1"}, {"AD_VARIANT_menu", "CP*1"}, {"AD_VARIANT_menu___DE", "SS*1"}};
    // Loads the parameters again on each call, as a refresh does, then shows one advert from each
    // sequence. On the second call AdShowed also reaches the "Empty" entry, which has to bear it.
    const auto showOne = [&] {
        sequences.Load(parameters, "DE", nullptr, nullptr);
        std::string shown;
        for (AdSequenceReader* sequence : {&sequences.Standard(), &sequences.Interstitial("menu")})
        {
            const AdEntry ad = sequence->GetNextAd();
            ad->AdShowed();
            shown += ad->Name() + " ";
        }
        return shown;
    };
    EXPECT_EQ(showOne(), "AA SS ");
    EXPECT_EQ(showOne(), "Empty Empty ");
    // Only the standard sequence has a new text, so it starts counting afresh, while the unchanged
    // one for the menu stays used up.
    parameters.Set("AD_SEQUENCE", "XX*1");
    EXPECT_EQ(showOne(), "XX Empty ");
}
