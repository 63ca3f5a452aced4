/*
 * Feeds short JSON lists to a cross-promotion campaign and checks which application it offers
 * next, what it keeps of a damaged list and what it reads about videos and playables. The fixture
 * fixes the screen and the clock, so start days and pauses are tested by moving the time forward.
 * The choice of a picture for a given screen is tested by itself, without a campaign.
 */
#include "engine/files/Json.h"
#include "engine/render/Screen.h"
#include "engine/scene/Preferences.h"
#include "sdk/crosspromo/campaign/PMCrossPromoCampaign.h"
#include "sdk/crosspromo/campaign/PMCrossPromoPlayableData.h"
#include "sdk/crosspromo/campaign/PictureChoice.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using CreativeType = PMCrossPromoCreativeType;

namespace
{

/// A campaign of these applications, on a phone that is held upright.
class CampaignTest : public testing::Test
{
protected:
    CampaignTest()
    {
        Screen::Report({1080, 1920, 60});
        PluginManager::StartPluginManager();
        DateTime::SetClock([this] { return now; });
    }
    // The clock reads a member of this fixture, so it has to be taken away before the fixture is
    // gone.
    ~CampaignTest() override { DateTime::SetClock({}); }

    static PMCrossPromoCampaign Read(const std::string& applications)
    {
        return {ParseJson(applications), {"https://pictures.test/", "https://track.test/"}};
    }

    // Asking does not count as showing: an application's pause begins with WasDisplayed, so this
    // can be called repeatedly without using one up. With videos, however, each request also moves
    // on to the next keyword.
    static std::string NextApp(PMCrossPromoCampaign& campaign,
                               CreativeType type = CreativeType::rect)
    {
        const PMCrossPromoApplicationPointer app = campaign.GetNextCrossPromo(type);
        return app != nullptr ? app->appId : "none";
    }

    SdkWorld sdk;
    DateTime now = DateTime::Of(2026, 5, 1, 10);
};

/// A picture of every kind of creative that suits any screen.
constexpr const char* pictures = R"([[100, [[1.78, 720, 1280, "a.png"]], 2]])";

// The rest holds, in this order, the type, the priority, the first day and how often the
// application may be shown; further fields may follow.
std::string App(const std::string& id, const std::string& rest)
{
    return "[\"" + id + "\", " + pictures + ", " + rest + "]";
}

} // namespace

TEST_F(CampaignTest, ShowsTheLowestPriorityThatMayBeShownNow)
{
    // On the first of May "later" has the lowest priority, 0, but has not begun, so "hourly" with
    // 1 goes before "second" with 2. Once displayed, "hourly" is out for 3600 seconds: 3599 are
    // too few. A day later "later" has begun and wins. The entry that is too short comes last and
    // harms none before it.
    PMCrossPromoCampaign campaign =
        Read("[" + App("later", R"(0, 0, "2026-05-02", 1)") + "," +
             App("second", R"(0, 2, "", 1)") + "," + App("hourly", R"(0, 1, "", 2)") + "," +
             App("other type", R"(1, 0, "", 1)") + ", [\"too short\", []]]");
    EXPECT_EQ(NextApp(campaign), "hourly");
    campaign.GetNextCrossPromo(CreativeType::rect)->WasDisplayed();
    EXPECT_EQ(NextApp(campaign), "second");
    now = now + TimeSpan::FromSeconds(3599);
    EXPECT_EQ(NextApp(campaign), "second");
    now = now + TimeSpan::FromSeconds(1);
    EXPECT_EQ(NextApp(campaign), "hourly");
    now = now + TimeSpan::FromDays(1);
    EXPECT_EQ(NextApp(campaign), "later");
    EXPECT_EQ(NextApp(campaign, CreativeType::banner), "none");
}

TEST_F(CampaignTest, KeepsWhatStandsBeforeAMistake)
{
    for (const char* mistake : {
             "7",
             "null",
             R"(["b", null, 0, 0, "", 1])",
             R"(["b", [[1, 2, 3]], 0, 0, "", 1])",
             R"(["b", [[100, [["x", 1, 1, "p"]], 2]], 0, 0, "", 1])",
             R"(["b", [[100, [[1, 1, 1, "p"]], 4]], 0, 0, "", 1])", // a screen ad without a place
             R"(["b", [], 0, 0, "", 1, "", "", "", {"videoAds": {"s": [{"chance": "often"}]}}])",
         })
    {
        // The application after the mistake has priority -1 and would win if it were read. Getting
        // "a" therefore shows both that reading stops at the mistake and that what came before is
        // kept.
        PMCrossPromoCampaign campaign = Read("[" + App("a", R"(0, 0, "", 1)") + "," + mistake +
                                             "," + App("c", R"(0, -1, "", 1)") + "]");
        EXPECT_EQ(NextApp(campaign), "a") << mistake;
    }
    // An object in place of the list gives an empty campaign, not an exception.
    PMCrossPromoCampaign none = Read(R"({"no": "list"})");
    EXPECT_EQ(NextApp(none), "none");
}

TEST_F(CampaignTest, ReadsVideosAndAsksForKeywords)
{
    PMCrossPromoCampaign campaign =
        Read(R"([["a", [], 0, 0, "", -60, "t", "https://l.test", " cars,,boats ", {
        "videoAds": {"x": null, "y": [{"chance": 30, "videoURL": "v", "videoDuration": "5"}]},
        "playableAds_inter": {"s": [{"chance": 20, "playableURL": "p"}]}}]])");
    // Each request for a video takes the next keyword. Nobody has "planes", so the first finds
    // nothing; the second asks for "boats", which matches in spite of the space behind it and the
    // empty keyword before it.
    CrossPromoKeywords::videos =
        std::make_shared<AdSequenceReader>("planes;boats", "", PMSequenceType::video);
    EXPECT_EQ(NextApp(campaign, CreativeType::video), "none") << "planes";
    const auto app = campaign.GetNextCrossPromo(CreativeType::video);
    ASSERT_NE(app, nullptr) << "boats";
    EXPECT_EQ(app->GetVideo()->videoURL, "v");
    // The duration is given as text and read as a number.
    EXPECT_EQ(app->GetVideo()->videoDuration, 5);
    EXPECT_EQ(app->trackingLink, "https://track.test/t");
    // A negative frequency, here -60, is the application's own pause, kept without its sign.
    EXPECT_EQ(app->specifiedFrequenctionTime, 60);
    // Playables are collected for the whole program, not in the application. None was given for
    // videos, so that address is empty.
    EXPECT_EQ(PMCrossPromoPlayableDataCollection::playableAds_inter->at(0).chance, 20);
    EXPECT_EQ(PMCrossPromoPlayableDataCollection::getPlayableAdURL_video(), "");
}

TEST(PictureChoice, SuitsTheScreen)
{
    using namespace PictureChoice;
    // The height divided by the width is 1920 / 1080 = 1.78, the shape that the first number of
    // each picture is compared with.
    const ScreenSize phone{1080, 1920};
    const auto choose = [&](auto function, const char* pictures, auto... more) {
        return function(ParseJson(pictures), phone, more...).value_or("none");
    };
    EXPECT_EQ(choose(ForFullscreen, R"([[1.78,1080,1920,"exact"],[1.78,720,1280,"shape"]])"),
              "exact");
    EXPECT_EQ(choose(ForFullscreen, R"([[1.33,768,1024,"a"],[1.78,720,1280,"shape"]])"), "shape");
    EXPECT_EQ(choose(ForFullscreen, R"([[1.33,768,1024,"a"]])"), "none");
    // A picture wider than it is high is out. Of the others 1.5 is 0.28 away from the screen's
    // shape and 1.2 is 0.58 away, so "near" wins.
    EXPECT_EQ(choose(ForRect, R"([[0.5,900,450,"lying"],[1.5,900,1350,"near"],[1.2,1,1,"far"]])"),
              "near");
    EXPECT_EQ(choose(ForRect, R"([[1.78,720,1280,"small"],[1.78,1080,1920,"wide"]])"), "wide");
    EXPECT_EQ(choose(ForRect, R"([[0.5,900,450,"lying"]])"), "none");
    EXPECT_EQ(choose(ForBanner, R"([[0.5,900,450,"high"],[0.18,900,162,"strip"]])"), "strip");
    // Half of the height is 960. A picture 1200 wide does not fit a screen of 1080, so the square
    // is taken; below, one that is exactly 960 high goes before it.
    EXPECT_EQ(choose(ForScreenAd, R"([[1,1200,960,"too wide"],[1,500,500,"scaled"]])", 0.5f),
              "scaled");
    EXPECT_EQ(choose(ForScreenAd, R"([[1,500,500,"scaled"],[1,900,960,"exact"]])", 0.5f), "exact");
}
