/*
 * Checks three helpers around the stores over scripted HTTP answers: the reporter that opens a
 * store page or a click address, the client that learns from a server which apps are installed,
 * and the table that turns app ids into schemes. Each test sets parameters, starts the plugin
 * manager and steps the world, as requests and openings take effect in later steps.
 */
#include "sdk/crosspromo/store/AppsFlyerReporter.h"
#include "sdk/crosspromo/store/PMIOSApplicationInfo.h"
#include "sdk/crosspromo/store/WhitelistMechanism.h"
#include "tests/sdk/ConsentWorld.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

using Stavix::Privacy::ConsentType;

TEST(AppsFlyerReporter, GoesByWayOfTheAttributionOnlyWhereThatIsWanted)
{
    device::Phone::Current().advertisingId = "some body";
    device::Phone::Current().limitsAdTracking = true;
    SdkWorld sdk(Parameter("PM_CLICK_URL", "https://click.test/") +
                 Parameter("APPS_FLAYER_COUNTRIES", "ALL") +
                 Parameter("APPS_FLAYER_USE_APP_LIST", "true") +
                 Parameter("APPS_FLAYER_APPS", "com.x;com.a?b"));
    StartFrameworkWithConsent();
    PluginManager::StartPluginManager();
    const auto open = [&](const std::string& appId) {
        AppsFlyerReporter::OpenStoreAndReport(appId, "promotion", "icons", "ii");
        sdk.test.Step(3);
        // Needs at least one opened address, as back() on an empty list is undefined.
        return std::static_pointer_cast<RecordingAddressOpener>(sdk.test.world.Outside().addresses)
            ->opened.back();
    };
    // Not in the list of apps, so the store is opened directly.
    EXPECT_EQ(open("com.other"), "market://details?id=com.other");
    EXPECT_EQ(open("com.a?b"), "https://click.test/com.a%3Fb?pid=promotion&c=icons"
                               "&af_siteid=com.test.game&idfa=some%20body&idfv=0");

    device::Phone::Current().advertisingId.clear();
    EXPECT_TRUE(open("com.x").starts_with("https://click.test/com.x")) << "it needs no identifier";

    auto& opened =
        std::static_pointer_cast<RecordingAddressOpener>(sdk.test.world.Outside().addresses)
            ->opened;
    opened.clear();
    // No step lies between this call and the one inside open, so the second replaces the first and
    // a single address is opened.
    AppsFlyerReporter::OpenStoreAndReport("com.a?b", "promotion", "icons", "ii");
    open("com.x");
    EXPECT_EQ(opened.size(), 1u) << "the last of several taps counts";
    sdk.http->requests.clear();
    // Report sends a request in place of opening a page. Of the two, only the app in the list
    // causes one.
    AppsFlyerReporter::Report("com.x", "promotion", "icons");
    AppsFlyerReporter::Report("com.other", "promotion", "icons");
    sdk.test.Step(3);
    ASSERT_EQ(sdk.http->requests.size(), 1u);
    EXPECT_TRUE(sdk.http->requests[0].url.starts_with("https://click.test/com.x?pid=promotion"));
}

TEST(PMIOSApplicationInfo, AsksTheServerOnceThePlayerHasAgreed)
{
    SdkWorld sdk(Parameter("app_info_server", "https://apps.test"));
    StartFrameworkWithConsent();
    PluginManager::StartPluginManager();
    sdk.test.Step(5);
    // Forgets the requests of the start, so that the client's own can be counted.
    sdk.http->requests.clear();
    auto& client = sdk.test.Add<PMIOSApplicationInfo>();
    client.Initialize(nullptr, "");
    sdk.test.Step(3);
    EXPECT_TRUE(sdk.http->requests.empty());

    sdk.http->Answer("https://apps.test/cpdev/register", {.body = R"({"Ss": true})"});
    // Two answers for the same address: a proper list for the first reading, then a number where
    // an object belongs.
    sdk.http->Answer("https://apps.test/cpdev/read",
                     {.body = R"({"Ss": true, "Data": {"As": ["com.a"]}})"});
    sdk.http->Answer("https://apps.test/cpdev/read", {.body = R"({"Ss": true, "Data": 5})"});
    SayConsent(ConsentType::Analytics, true);
    sdk.test.Step(3);
    ASSERT_EQ(sdk.http->requests.size(), 1u);
    // Registering alone makes the game itself known; com.a follows with the first reading.
    EXPECT_TRUE(PMIOSApplicationInfo::AppIsInstalled("com.test.game"));
    EXPECT_FALSE(PMIOSApplicationInfo::AppIsInstalled("com.a"));
    // The second reading gets the unusable answer. It still counts as updated, and com.a stays
    // known from the first.
    for (int reading = 0; reading < 2; ++reading)
    {
        PMIOSApplicationInfo::UpdateRegisteredApps();
        sdk.test.Step(3);
        EXPECT_TRUE(PMIOSApplicationInfo::RegisteredAppsUpdated());
        EXPECT_TRUE(PMIOSApplicationInfo::AppIsInstalled("com.a")) << "it keeps what it knows";
    }
}

TEST(WhitelistMechanism, TranslatesWhatStandsInItsTable)
{
    SdkWorld sdk(Parameter("PM_SCHEMES_URL", "https://schemes.test/"));
    PluginManager::StartPluginManager();
    // Of two rows for com.a the first wins. The blank line and the row of three fields are passed
    // over without stopping the reading, and the last row counts without a line end.
    sdk.http->Answer("https://schemes.test/default.translation.csv",
                     {.body = "com.a,one\ncom.a,two\n\nx,y,z\ncom.b,b"});
    auto& table = sdk.test.Add<WhitelistMechanism>();
    table.Initialize();
    sdk.test.Step(3);
    EXPECT_EQ(table.TranslateAppIdToScheme("com.a"), "one");
    EXPECT_EQ(table.TranslateAppIdToScheme("com.b"), "b");
    EXPECT_EQ(table.TranslateAppIdToScheme("x"), "");
}
