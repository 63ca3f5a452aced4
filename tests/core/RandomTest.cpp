/*
 * Checks ranges with a scripted source at its lowest and highest draw, the repeatability of a
 * seeded generator, the text form of identifiers and MD5 digests.
 */
#include "engine/core/Random.h"

#include "engine/core/Digest.h"
#include "engine/core/Guid.h"
#include "tests/support/ScriptedRandom.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;

TEST(Random, RangesKeepTheirEnds)
{
    ScriptedRandom lowest({0});
    ScriptedRandom highest({1});
    constexpr int minimum = std::numeric_limits<int>::min();
    constexpr int maximum = std::numeric_limits<int>::max();

    EXPECT_EQ(lowest.Int(3, 6), 3);
    // Int leaves its upper end out, unlike IntUpTo, so the highest draw is 5. An empty or reversed
    // range gives its first argument.
    EXPECT_EQ(highest.Int(3, 6), 5);
    EXPECT_EQ(highest.Int(3, 3), 3);
    EXPECT_EQ(highest.Int(3, 1), 3);
    EXPECT_EQ(highest.IntUpTo(3, 6), 6);
    // The full range holds 2^32 values, so its width does not fit into an int.
    EXPECT_EQ(lowest.IntUpTo(minimum, maximum), minimum);
    EXPECT_EQ(highest.IntUpTo(minimum, maximum), maximum);
    EXPECT_EQ(highest.Float(-1, 0.1f), 0.1f);
    EXPECT_EQ(lowest.Float(-1, 0.1f), -1.0f);
    EXPECT_LT(highest.Fraction(), 1.0f);
}

TEST(Random, TheSameSeedGivesTheSameEvenlySpreadNumbers)
{
    Random first(7);
    Random second(7);
    int counts[4] = {};
    for (int i = 0; i < 4000; ++i)
    {
        const int number = first.Int(0, 4);
        EXPECT_EQ(number, second.Int(0, 4));
        ++counts[number];
    }
    for (const int count : counts)
    {
        // Each of the four numbers is due 4000 / 4 = 1000 times, give or take 150.
        EXPECT_NEAR(count, 1000, 150);
    }
    EXPECT_EQ(first.Seed(), 7u);
}

TEST(Guid, IsUniqueAndReadsBack)
{
    const Guid guid = Guid::New();
    EXPECT_NE(guid, Guid::New());
    EXPECT_EQ(ToText(guid).size(), 36u);
    EXPECT_EQ(Guid::Parse(ToText(guid)), guid);
    EXPECT_EQ(ToText(*Guid::Parse("00112233-4455-6677-8899-AABBCCDDEEFF")),
              "00112233-4455-6677-8899-aabbccddeeff");
    // Nothing at all, one digit too few, a g among the hexadecimal digits, and the right length
    // with the first hyphen out of place.
    for (const char* text :
         {"", "00112233-4455-6677-8899-aabbccddeef", "00112233-4455-6677-8899-aabbccddeefg",
          "0011223344-55-6677-8899-aabbccddeeff"})
    {
        EXPECT_EQ(Guid::Parse(text), std::nullopt) << text;
    }
}

TEST(Md5, MatchesThePublishedDigests)
{
    const std::pair<std::string, const char*> cases[] = {
        {"", "d41d8cd98f00b204e9800998ecf8427e"},
        {"message digest", "f96b697d7cb7938d525a2f31aaf161d0"},
        {"12345678901234567890123456789012345678901234567890123456789012345678901234567890",
         "57edf4a22be3c955ac49da2e2107b67a"},
    };
    for (const auto& [text, digest] : cases)
    {
        EXPECT_EQ(Md5Hex(text), digest);
        Md5 pieces;
        // Adding single bytes must give the digest of the whole text, also for the 80 characters
        // that do not fit into one 64-byte block.
        for (const char& letter : text)
        {
            pieces.Add(AsBytes({&letter, 1}));
        }
        EXPECT_EQ(pieces.Hex(), digest);
    }
}
