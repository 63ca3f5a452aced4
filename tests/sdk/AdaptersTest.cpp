/*
 * Tests the adapters between the SDK and its outside clients for mediation, attribution,
 * analytics, revenue and push messages. Scripted clients write each call into a diary, and the
 * tests compare that text, so the order of calls counts as well as their content. Reading a diary
 * through Diary() also empties it, which is why some calls drop the result: they clear the ground
 * for the next comparison. Messages from outside are followed by a step before their effect is
 * checked.
 */
#include "device/Java.h"
#include "engine/core/DateTime.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/render/Screen.h"
#include "sdk/mediation/analytics/GameAnalyticsProvider.h"
#include "sdk/mediation/attribution/AppsFlyerProvider.h"
#include "sdk/mediation/push/IOSPushProvider.h"
#include "sdk/mediation/revenue/ConversionReporter.h"
#include "tests/sdk/ConsentWorld.h"
#include "tests/sdk/MediationWorld.h"

#include <gtest/gtest.h>

using Stavix::Privacy::ConsentType;

namespace
{

/// A day that the test moves on.
class Calendar
{
public:
    Calendar()
    {
        // The lambda reads `now` through `this`, so the clock follows Pass() at once, and the
        // calendar must stay where it is while the clock is in use.
        engine::DateTime::SetClock([this] { return now; });
    }
    // Takes the lambda out of the global clock before the object it points to is gone.
    ~Calendar() { engine::DateTime::SetClock({}); }

    void Pass(double days) { now = now + engine::TimeSpan::FromDays(days); }

private:
    engine::DateTime now = engine::DateTime::Of(2026, 3, 1, 12);
};

} // namespace

TEST(Adapters, ClientsKnowWhatThePlayerAgreesToFromTheFirstCallOn)
{
    MediationWorld world;
    engine::LogCapture log;
    // Set before the start, because the clients must hear of the refusal ahead of their own start
    // call: the diaries below have "no-consent" and "anonymous" before "start".
    device::Phone::Current().limitsAdTracking = true;
    StartFrameworkWithConsent();
    world.Start("<PM_DEBUG_ON>TRUE</PM_DEBUG_ON>");
    EXPECT_EQ(world.mediator->Diary(), "no-consent do_not_sell=true start ");
    EXPECT_EQ(world.mediator->userId, "");
    EXPECT_TRUE(world.attribution->Diary().starts_with("anonymous init start "));
    EXPECT_EQ(world.attribution->userId, "");
    // Without consent the event is dropped, not kept for later: once consent is given, the diary
    // holds the level event and nothing of this one.
    PluginManager::LogGAEvent({"too", "early"});
    EXPECT_EQ(world.gameReports->diary, "");

    LetAdvertisersKnow(true);
    SayConsent(ConsentType::Analytics, true);
    world.test.Step(2);
    EXPECT_TRUE(world.mediator->Diary().ends_with("consent do_not_sell=false "));
    EXPECT_EQ(world.mediator->userId, "device-1");
    EXPECT_TRUE(world.attribution->Diary().ends_with("named "));
    EXPECT_EQ(world.attribution->userId, engine::Device::Current().identifier);
    // Empty parts are left out and the rest is joined with colons, hence "level:5:start".
    PluginManager::LogGAEvent({"", "level", "5", "start"});
    EXPECT_EQ(world.gameReports->diary, "level:5:start ");

    // A withdrawal must reach running clients too: the user ids are emptied again and later events
    // are dropped.
    LetAdvertisersKnow(false);
    SayConsent(ConsentType::Analytics, false);
    world.test.Step(2);
    EXPECT_TRUE(world.mediator->Diary().ends_with("no-consent do_not_sell=true "));
    EXPECT_EQ(world.mediator->userId, "");
    EXPECT_TRUE(world.attribution->Diary().ends_with("anonymous "));
    EXPECT_EQ(world.attribution->userId, "");
    PluginManager::LogGAEvent({"too", "late"});
    EXPECT_EQ(world.gameReports->diary, "level:5:start ");

    EXPECT_EQ(world.mediator->settings.key, "secret-1");
    EXPECT_EQ(world.attribution->key, "secret-2");
    EXPECT_EQ(world.gameReports->settings.secretKey, "secret-3");
    EXPECT_EQ(world.gameReports->settings.currencies,
              (std::vector<std::string>{"coins", "", "gems"}));
    // The three keys share a prefix, so one search per line finds whichever of them reached the
    // log.
    for (const engine::LogMessage& line : log.Messages())
    {
        EXPECT_EQ(line.text.find("secret-"), std::string::npos) << line.text;
    }
}

TEST(Adapters, AClientThatBreaksDoesNotKeepAWithdrawalFromTheOthers)
{
    // Throws on request, so that the start can go through undisturbed and just the later
    // withdrawal meets a broken client.
    struct BreakingAttribution final : ScriptedAttribution
    {
        void SetAnonymous(bool) override
        {
            if (isBroken)
            {
                throw std::runtime_error("gone");
            }
        }
        bool isBroken = false;
    };
    MediationWorld world;
    const auto attribution = std::make_shared<BreakingAttribution>();
    // Must be in place before world.Start(), so that the SDK starts with this client.
    device::Attribution::SetCurrent(attribution);
    StartFrameworkWithConsent();
    world.Start();
    EXPECT_EQ(world.mediator->Diary(), "consent do_not_sell=false start ");

    attribution->isBroken = true;
    const engine::LogCapture log;
    LetAdvertisersKnow(false);
    world.test.Step(2);
    // The mediator still hears of the withdrawal although the attribution client threw while being
    // told the same.
    EXPECT_TRUE(world.mediator->Diary().ends_with("no-consent do_not_sell=true "));
}

TEST(Attribution, WhatIsReportedEarlyWaitsAndMilestonesCountOnce)
{
    MediationWorld world;
    // An event logged before the start is held back and sent right after it, as "start early(x)"
    // shows.
    AppsFlyerProvider::LogEvent("early", "x");
    AppsFlyerProvider::TrackWatchedAds(PMAdType::interstitial); // not counted yet
    world.Start();
    EXPECT_TRUE(world.attribution->Diary().ends_with("start early(x) "));

    // Nine adverts here and one below make ten. Had the early one counted, the tenth would fall
    // inside this loop and its report would be thrown away with the diary.
    for (int count = 1; count < 10; ++count)
    {
        AppsFlyerProvider::TrackWatchedAds(PMAdType::interstitial);
    }
    world.attribution->Diary();
    AppsFlyerProvider::TrackWatchedAds(PMAdType::interstitial);
    // The tenth advert sends two events, and both carry the count.
    EXPECT_EQ(world.attribution->Diary(),
              "af_number_of_interstitials(10) PM_AF_af_number_of_interstitial_ads10(10) ");
    AppsFlyerProvider::TrackTutorial(true, "x");
    // The same milestone again sends nothing, so the diary below has it once.
    AppsFlyerProvider::TrackTutorial(true, "x");
    EXPECT_EQ(world.attribution->Diary(), "PM_AF_af_tutorial_completion(True)(x) ");

    const auto campaign = &AppsFlyerProvider::GetCampaignInfoFromConversionData;
    EXPECT_EQ(campaign(), "NO DATA");
    // The origin arrives as JSON and is read back as text: the number 2 gives "2" and true gives
    // "True". A key that is absent gives "no key" and its name, unlike "NO DATA" before anything
    // has arrived.
    world.attribution->tellOrigin(
        R"({"campaign": "spring", "clicks": 2, "is_first_launch": true})");
    world.test.Step();
    EXPECT_EQ(campaign(), "spring");
    EXPECT_EQ(AppsFlyerProvider::GetValueFromRecivedConversionData("clicks"), "2");
    EXPECT_EQ(AppsFlyerProvider::GetValueFromRecivedConversionData("is_first_launch"), "True");
    EXPECT_EQ(AppsFlyerProvider::GetStatusInfoFromConversionData(), "no key af_status");
    // Unreadable data replaces the earlier answer instead of leaving it in place, so "spring" is
    // gone afterwards.
    world.attribution->tellOrigin("{damaged");
    world.test.Step();
    EXPECT_EQ(campaign(), "no key campaign");
}

TEST(Attribution, ReturningPlayersAreReportedOncePerSpanOfDays)
{
    Calendar calendar;
    MediationWorld world;
    world.Start();
    // Plays a later launch by initialising a further provider in the same world after the days
    // have passed. The diary is emptied first, so the result covers this launch alone.
    const auto startAgainAfter = [&](double days) {
        calendar.Pass(days);
        world.attribution->Diary();
        AppsFlyerProvider& next = world.test.Add<AppsFlyerProvider>();
        next.Initialize(world.test.Add<GameAnalyticsProvider>().Transform(), {"", "key"});
        return world.attribution->Diary();
    };
    // The calendar begins at noon, so half a day later is already the next date, which is enough
    // for the span 2_3.
    EXPECT_EQ(startAgainAfter(0.5), "anonymous init start PM_AF_user_return_day_2_3 ");
    EXPECT_EQ(startAgainAfter(9.5), "anonymous init start PM_AF_user_return_day_8_14 ");
    // Twelve days in all still lie in the span 8_14, which the launch before has reported. After
    // 1012 days no span is reported either.
    EXPECT_EQ(startAgainAfter(2), "anonymous init start ");
    EXPECT_EQ(startAgainAfter(1000), "anonymous init start ");
}

TEST(Revenue, IsAnnouncedInStepsAndSentUntilTheServerTakesIt)
{
    const std::string server = "https://impressions.test/send-data/ironsource/v1";
    MediationWorld world;
    world.Preferences().SetText("HC_LIFETIME_REVENUE", "0.35");
    // The answers are used up in order: the first attempt fails with 500, the second is taken.
    world.http->Answer(server, {.body = "", .status = 500});
    world.http->Answer(server, {.body = R"({"status": "ok"})"});
    world.Start("<AF_TRACKING_IMPRESSION>true</AF_TRACKING_IMPRESSION>");
    world.attribution->Diary();

    device::AdvertMediator::Impression impression{
        .revenue = 0.2, .network = "net", .adUnit = "unit", .instance = "one"};
    impression.data.Set("auctionId", "a1");
    // The impression is told from another thread, which has ended before the step that brings it
    // into the diary.
    std::thread([&] { world.mediator->tellImpression(impression); }).join();
    world.mediator->tellImpression({}); // without revenue
    world.test.Step();
    // 0.35 from before and 0.2 now make 0.55, so the steps 0.3, 0.4 and 0.5 are announced
    // together. The impression without revenue leaves no trace.
    EXPECT_EQ(world.attribution->Diary(),
              "ad_revenue_over_0_3 ad_revenue_over_0_4 ad_revenue_over_0_5 revenue-net ");
    // Without its data the impression still goes to attribution, but the lifetime sum stays at
    // 0.35 + 0.2 = 0.55.
    impression.data = {};
    world.mediator->tellImpression(impression);
    world.test.Step();
    EXPECT_EQ(world.attribution->Diary(), "revenue-net ") << "although it tells nothing else";
    EXPECT_EQ(world.Preferences().GetText("HC_LIFETIME_REVENUE"), "0.55");

    const auto sent = [&] {
        return std::ranges::count(world.http->requests, server, &engine::HttpRequest::url);
    };
    world.test.Step(3);
    EXPECT_EQ(sent(), 1);
    // The refused record stays in the preferences until a later attempt succeeds, and is removed
    // then.
    EXPECT_TRUE(world.Preferences().Has("MP_IMP_LIST"));
    world.After(2);
    EXPECT_EQ(sent(), 2) << "a second later";
    EXPECT_FALSE(world.Preferences().Has("MP_IMP_LIST"));
    const engine::JsonValue record = engine::ParseJson(world.http->requests.back().body);
    EXPECT_EQ(record.At("auctionId").Text(), "a1");
    EXPECT_EQ(record.At("app_id").Text(), "com.test.game");
    EXPECT_EQ(record.At("appsflyer_id").Text(), "") << "the player has not agreed to be known";
    EXPECT_EQ(record.At("ad_mediation").Text(), "IronSource");
}

TEST(Revenue, OfTheFirstDayBecomesASmallNumber)
{
    // The value climbs ever more slowly: between 0.1 and 0.9 one point stands for 0.02, so 0.5
    // gives 10 + 0.4 / 0.02 = 30. From 0.9 to 1.5 it takes 0.1, which gives 56. Negative revenue
    // gives 0, and 61 is the top.
    const std::pair<float, int> values[] = {{-1, 0},     {0.05f, 5},  {0.1f, 10},  {0.11f, 11},
                                            {0.5f, 30},  {0.9f, 50},  {0.95f, 50}, {1.5f, 56},
                                            {1.94f, 60}, {1.95f, 61}, {50, 61}};
    for (const auto& [revenue, value] : values)
    {
        EXPECT_EQ(ConversionReporter::ConversionValueOf(revenue), value) << revenue;
    }

    struct Listener : engine::Referable
    {
        void Hear(int value) { heard.push_back(value); }
        std::vector<int> heard;
    } listener;
    Calendar calendar;
    const MediationWorld world;
    ConversionReporter::ConversionValueUpdate.Add(&listener, &Listener::Hear);
    ConversionReporter().UpdateConversionValue(0.5f);
    const ConversionReporter later;
    later.UpdateConversionValue(2.5f);
    calendar.Pass(1);
    later.UpdateConversionValue(3);
    // The leading 0 is heard once although there are two reporters, so what was told outlives the
    // reporter. 0.5 gives 30, 2.5 gives the top value 61, and the update a day later adds nothing.
    EXPECT_EQ(listener.heard, (std::vector<int>{0, 30, 61}));
}

TEST(PushNotifications, ArriveByNameWithTheirOrigin)
{
    struct Listener : engine::Referable
    {
        void OnPush(const std::string&, const std::string& origin) { diary += origin + " "; }
        void OnText(const std::string& text, const std::string& data, const std::string& type)
        {
            diary += text + "|" + data + "|" + type + " ";
        }
        void OnLocal(const std::string& origin, const engine::JsonValue& info)
        {
            diary += origin + engine::WriteJson(info) + " ";
        }
        std::string diary;
    } listener;
    TestWorld test;
    engine::LogCapture log;
    IOSPushProvider& provider = test.Add<IOSPushProvider>();
    provider.Initialize(test.Add<GameAnalyticsProvider>().Transform(), {});
    provider.ReceivePushEvent.Add(&listener, &Listener::OnPush);
    provider.ReceivePushWithParamsEvent.Add(&listener, &Listener::OnText);
    provider.ReceivedLocalNotifEvent.Add(&listener, &Listener::OnLocal);
    // Sends a message by receiver and method name, steps the world and hands over what the
    // listener heard, leaving its diary empty for the next call.
    const auto tell = [&](const char* method, const char* argument) {
        device::SendJavaMessage("PushNotificationsIOS", method, argument);
        test.Step();
        return std::exchange(listener.diary, {});
    };

    // Two events answer one message: first the origin, then text, data and type. The object under
    // "u" arrives without its braces, and without "t" the type is "PW_" and the origin.
    EXPECT_EQ(tell("onPushNotificationsReceived", R"({"alert":"Hi","u":{"a":1}})"),
              R"(NORMAL Hi|"a":1|PW_NORMAL )");
    // A given "t" is put in capitals and followed by the origin; without "u" the data is empty.
    EXPECT_EQ(tell("onStartPushNotificationsReceived", R"({"t":"qlnzt","alert":"Hi"})"),
              "START Hi||QLNZT_START ");
    // Cut JSON still tells the origin, but the event with text and data is left out.
    EXPECT_EQ(tell("onPausePushNotificationsReceived", R"({"alert":"cut)"), "BACKGROUND ");
    // Empty and cut arguments both reach the listener as an empty object, while valid JSON that is
    // no object arrives as null.
    EXPECT_EQ(tell("onLocalNotificationsReceived", ""), "NORMAL{} ");
    EXPECT_EQ(tell("onLocalNotificationsReceived", "[1]"), "NORMALnull ");
    EXPECT_EQ(tell("onLocalNotificationsReceived", "{cut"), "NORMAL{} ");

    tell("onRegisteredForPushNotifications", "token-1");
    EXPECT_EQ(PushNotificationsIOS::PushToken(), "token-1");
    // The token may be asked for but must not appear in a log line.
    for (const engine::LogMessage& line : log.Messages())
    {
        EXPECT_EQ(line.text.find("token-1"), std::string::npos);
    }
}
