/*
 * Follows the SDK from its start to the point where the game may use it, under different networks,
 * kept files and local parameters. Reports notes the static events in order, and the tests compare
 * that list after stepping a number of frames. Being ready and having a configuration are separate
 * outcomes: "ready" can come with "success", with "fail" or before either. Other tests cover the
 * shipped content, the missing pieces that cause warnings or a quit, and the messages that come
 * from the phone.
 */
#include "device/Java.h"
#include "device/Phone.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "framework/RegisterTypes.h"
#include "framework/core/Core.h"
#include "sdk/RegisterTypes.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/android/DiscoverApps.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "tests/sdk/SdkWorld.h"
#include "tests/support/BuiltContent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace
{

/// Writes down what the SDK reports, in order.
class Reports final : public engine::Referable
{
public:
    // Hears only what happens after it is made, so a test that cares about "ready" creates it
    // before the start.
    Reports()
    {
        PluginManager::PluginManagerIsReadyEvent.Add(this, &Reports::OnReady);
        PluginManager::RefreshConfigSuccessEvent.Add(this, &Reports::OnSuccess);
        PluginManager::RefreshConfigFailEvent.Add(this, &Reports::OnFail);
        PluginManager::BackFromBackgroundEvent.Add(this, &Reports::OnBack);
        PluginManager::PluginManagerMakePauseEvent.Add(this, &Reports::OnPause);
        PluginManager::PopupButtonClickEvent.Add(this, &Reports::OnButton);
    }

    std::vector<std::string> all;

private:
    void OnReady() { all.push_back("ready"); }
    void OnSuccess() { all.push_back("success"); }
    void OnFail() { all.push_back("fail"); }
    void OnBack() { all.push_back("back"); }
    void OnPause() { all.push_back("pause"); }
    void OnButton(const std::string& button) { all.push_back("button " + button); }
};

using Lines = std::vector<std::string>;

/// A service of the framework that takes its time to start.
class SlowService final : public Stavix::AsyncCoreService
{
public:
    static void Describe(engine::TypeBuilder<SlowService>& type)
    {
        type.Base<Stavix::AsyncCoreService>();
    }
    // Keeps the callback instead of answering, which leaves the framework starting until the test
    // calls finish itself.
    void OnInitialize(std::function<void(bool)> callback) override { finish = std::move(callback); }
    // Answers at once, so that shutting down has nothing to wait for.
    void OnDeinitialize(std::function<void()> callback) override { callback(); }

    // Static, because the framework creates the service and the test has no other way to its
    // callback.
    static inline std::function<void(bool isReady)> finish;
};

} // namespace

TEST(Start, TheSdkIsReadyOnceItsConfigurationHasArrived)
{
    // BOTH exists locally and remotely, HERE only locally, which shows both which side wins and
    // when the local value is used.
    SdkWorld sdk("<key>BOTH</key><string>local</string><key>HERE</key><string>local</string>");
    // Three frames of delay leave time to look at the state before the answer.
    sdk.Answer(SdkWorld::configUrl, "<BOTH>remote</BOTH><ENABLE_VIDEO>true</ENABLE_VIDEO>", 3);
    Reports reports;

    EXPECT_FALSE(PluginManager::IsPluginManagerReady()); // which also starts it
    EXPECT_NE(engine::FindObject("PluginManagerStuff/PluginManager/AndroidPluginManager"), nullptr);
    EXPECT_NE(engine::FindObject("PluginManagerStuff/XmlLoader"), nullptr);
    EXPECT_EQ(PluginManager::GetParameter("BOTH"), "local");
    EXPECT_TRUE(PluginManager::IsFirstSession());
    EXPECT_TRUE(reports.all.empty());

    sdk.test.Step(5);
    EXPECT_EQ(reports.all, (Lines{"ready", "success"}));
    EXPECT_TRUE(PluginManager::IsPluginManagerReady());
    EXPECT_TRUE(PluginManager::IsConfigDownloaded());
    EXPECT_EQ(PluginManager::GetParameter("BOTH"), "remote");
    EXPECT_EQ(PluginManager::GetParameter("HERE"), "local");
    // GetParameter falls back to the local value, but GetRemoteParameter does not.
    EXPECT_EQ(PluginManager::GetRemoteParameter("HERE"), "");
    EXPECT_TRUE(PluginManager::IsFunctionalityEnable(PMFunctionality::videos));

    // A refresh reports its success again, but "ready" comes once only.
    PluginManager::RefreshConfig();
    sdk.test.Step(5);
    EXPECT_EQ(reports.all, (Lines{"ready", "success", "success"}));
}

TEST(Start, WithoutANetworkTheSdkIsReadyAllTheSame)
{
    // No answer is scripted for the configuration address, so the download fails. That must not
    // keep the game waiting.
    SdkWorld sdk;
    Reports reports;
    PluginManager::StartPluginManager();
    sdk.test.Step(3);
    EXPECT_EQ(reports.all, (Lines{"ready", "fail"}));
    EXPECT_FALSE(PluginManager::IsConfigDownloaded());
    EXPECT_EQ(RemoteConfig::Instance().DelayBetweenAds, 5);
    // The default passed here is 1, so the 0 can only come from a value that has been written.
    EXPECT_EQ(sdk.Preferences().GetInt("HAVE_XML_FROM_SERVER", 1), 0);
}

TEST(Start, TheSdkWaitsForTheFramework)
{
    SdkWorld sdk;
    // The framework needs its configuration, its types and the slow service in place before
    // Initialize, which is what begins to start the services.
    engine::Resources::Provide("Core/config", std::make_unique<engine::TextAsset>("{}"));
    RegisterFrameworkTypes(engine::TypeRegistry::Instance());
    engine::TypeRegistry::Instance().Add<SlowService>("Test");
    Core::Initialize();
    Reports reports;
    PluginManager::StartPluginManager();
    sdk.test.Step(5);
    // The download has already failed, but the "ready" event is held back as long as the framework
    // is starting.
    EXPECT_EQ(reports.all, Lines{"fail"});
    EXPECT_TRUE(PluginManager::IsPluginManagerReady()) << "its parameters can be read already";

    // The event follows inside this call, without another frame.
    SlowService::finish(true);
    EXPECT_EQ(reports.all, (Lines{"fail", "ready"}));
}

TEST(Start, WhatWasKeptServesUntilASlowServerAnswers)
{
    SdkWorld sdk;
    const std::string kept = XmlLoader::GetXmlDirectoryPath() + "/config.test/";
    engine::WriteFile(kept + "main.xml",
                      std::string_view("<config><KEPT>main</KEPT>"
                                       "<ADS_CAMPAIGN>extra.xml</ADS_CAMPAIGN></config>"));
    // The campaign named in main.xml is relative to ftp_url, which ends in "campaigns/", hence
    // this folder. It repeats KEPT to show that the main file wins over a campaign.
    engine::WriteFile(kept + "campaigns/extra.xml",
                      std::string_view("<config><KEPT>extra</KEPT><MORE>yes</MORE></config>"));
    sdk.http->Answer(SdkWorld::configUrl,
                     {.body = "<config><KEPT>new</KEPT></config>", .seconds = 3});
    Reports reports;
    PluginManager::StartPluginManager();
    // 12 frames of 0.09 are 1.08 seconds, well short of the 3 the server takes, so "ready" rests
    // on the kept files.
    sdk.test.Step(12, 0.09);
    EXPECT_EQ(reports.all, Lines{"ready"}) << "the game need not wait for it";
    EXPECT_EQ(PluginManager::GetRemoteParameter("KEPT"), "main");
    EXPECT_EQ(PluginManager::GetRemoteParameter("MORE"), "yes");
    // 2.7 seconds more make 3.78, which is past the server's answer.
    sdk.test.Step(30, 0.09);
    EXPECT_EQ(reports.all, (Lines{"ready", "success"}));
    EXPECT_EQ(PluginManager::GetRemoteParameter("KEPT"), "new");
    // The new configuration replaces the old one as a whole. It names no campaign, so what the
    // kept campaign brought is gone too.
    EXPECT_EQ(PluginManager::GetRemoteParameter("MORE"), "");
}

TEST(Start, WhatIsNoConfigurationIsAFailureUnlessThereIsOnlyTheKeptOne)
{
    SdkWorld sdk;
    Reports reports;
    const std::string file = XmlLoader::GetXmlDirectoryPath() + "/config.test/main.xml";
    const std::string kept = "<config><A>1</A></config>";
    engine::WriteFile(file, std::string_view(kept));
    // Neither body is a configuration: this one lacks its closing tag, and the next is a
    // well-formed web page, as a network with a login may send.
    sdk.http->Answer(SdkWorld::configUrl, {.body = "<config><A>2</A>"});
    sdk.http->Answer(SdkWorld::configUrl, {.body = "<html><p>Please log in</p></html>"});
    PluginManager::StartPluginManager();
    sdk.test.Step(3);
    // The answer was unusable, but nothing newer than the kept file was in use, so that file
    // serves and counts as a success.
    EXPECT_EQ(reports.all, (Lines{"ready", "success"}));
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "1");

    PluginManager::RefreshConfig({{"A", "3"}}); // newer than what is kept
    const engine::LogCapture log;
    // Now the values in use are newer than the file. Falling back to it would undo them, so this
    // refresh fails and A stays "3".
    PluginManager::RefreshConfig();
    sdk.test.Step(3);
    EXPECT_EQ(reports.all, (Lines{"ready", "success", "success", "fail"}));
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "3");
    EXPECT_EQ(log.Texts(engine::LogKind::Warning).size(), 1u);
    EXPECT_FALSE(PluginManager::IsConfigDownloaded());
    // A bad answer must not overwrite the good file on disk.
    EXPECT_EQ(engine::ReadTextFile(file), kept);
}

TEST(Start, WarnsWhenTypesAndRecordsAreMissing)
{
    SdkWorld sdk;
    const engine::LogCapture log;
    PluginManager::StartPluginManager();
    // Checks number and order as well: these two warnings and no others.
    EXPECT_THAT(log.Texts(engine::LogKind::Warning),
                testing::ElementsAre(testing::StartsWith("RegisterSdkTypes"),
                                     testing::HasSubstr("pm_android_providers_data")));
}

TEST(Start, WithoutItsLocalConfigurationTheApplicationQuits)
{
    SdkWorld sdk;
    // This list holds nothing but the orientation, so the SDK finds no address for its
    // configuration in it.
    engine::Resources::Provide("PluginManager/AndroidParams/androidLocalParameters",
                               std::make_unique<engine::TextAsset>(
                                   "<plist><dict><key>isLandscape</key><true/></dict></plist>"));
    engine::LogCapture log;
    PluginManager::StartPluginManager();
    EXPECT_TRUE(engine::Application::Current().IsQuitting());
    EXPECT_TRUE(log.Has(engine::LogKind::Error, "Application quit!"));

    // Frames may still run after the application has been told to quit. They must not make the SDK
    // ready, and reading a parameter has to stay harmless.
    sdk.test.Step(3);
    EXPECT_FALSE(PluginManager::IsPluginManagerReady());
    EXPECT_EQ(PluginManager::GetParameter("ANY"), "");
}

TEST(Start, TheConfigurationThatShipsWithTheGameIsEnough)
{
    TemporaryFolder folder;
    engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
    // Uses the real content of the repository instead of an SdkWorld with its made-up parameters.
    engine::Resources::SetFolders({RepositoryFolder() + "/content"});
    engine::Application::Current().version = "1.0.0";
    TestWorld test;
    Reports reports;
    PluginManager::StartPluginManager();
    test.Step(3);
    // No answer is scripted here, so the success comes from the configuration that is shipped.
    EXPECT_EQ(reports.all, (Lines{"ready", "success"}));
    EXPECT_FALSE(PluginManager::IsInReview());
    EXPECT_EQ(PluginManager::GetRemoteParameter("CHECK_ONLINE_CONNECTION"), "false");
}

TEST(Start, EveryProviderThatShipsWithTheGameCanStart)
{
    TemporaryFolder folder;
    engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
    engine::Resources::SetFolders({RepositoryFolder() + "/content"});
    // The providers are created from their registered types, so this has to precede the start.
    RegisterSdkTypes(engine::TypeRegistry::Instance());
    TestWorld test;
    const engine::LogCapture log;
    PluginManager::StartPluginManager();
    test.Step(3);
    const PMProvidersManager& registry = *engine::Find<PMProvidersManager>();
    const auto records = registry.GetProvidersData();
    // Without this check an empty list of records would skip the loop and the test would pass
    // without trying anything.
    EXPECT_FALSE(records.IsEmpty());
    for (const auto& [tag, record] : records)
    {
        engine::Find<PlatformPluginManager>()->InitProvider(record); // unless it runs already
        EXPECT_TRUE(registry.GetProviders().Contains(tag)) << tag;
    }
    test.Step(3);
    EXPECT_FALSE(engine::Application::Current().IsQuitting()) << "an identifier is missing";
    // The framework is not started here, which explains the one warning. Any provider that adds
    // its own makes the test fail.
    EXPECT_THAT(log.Texts(engine::LogKind::Warning),
                testing::ElementsAre(testing::HasSubstr("Core::StartWithFirstScene")));
}

TEST(Start, OnceItsObjectIsGoneNothingStartsTheSdkAgain)
{
    SdkWorld sdk;
    PluginManager::StartPluginManager();
    // Removes the object at once and not at the end of a frame, so the next call already meets a
    // scene without it.
    engine::DestroyNow(*engine::FindObject("PluginManagerStuff"));
    PluginManager::StartPluginManager();
    EXPECT_EQ(PluginManager::Instance(), nullptr);
    EXPECT_EQ(engine::FindObject("PluginManagerStuff"), nullptr);
    // The static calls still answer with harmless defaults, but the list of pushes is null, so
    // callers have to check it.
    EXPECT_TRUE(PluginManager::DoIHaveNewestVersion());
    EXPECT_EQ(PluginManager::GetGameState(), PMGameState::main_menu);
    EXPECT_EQ(PluginManager::PMPushes(), nullptr);
}

TEST(Start, ThePhoneReportsToTheGame)
{
    SdkWorld sdk;
    PluginManager::StartPluginManager();
    sdk.test.Step(3);
    // Made after the start on purpose, so that the list begins with what the phone sends.
    Reports reports;

    // A message from Java arrives with the next frame, not inside the call.
    device::SendJavaMessage("AndroidPauseCollector", "CollectPause");
    sdk.test.Step();
    EXPECT_EQ(reports.all, Lines{"pause"});

    engine::LogCapture log;
    // Set before DiscoverApps is added, since that object asks for the list as it starts.
    device::Phone::Current().installedApps = {"com.one", "com.two"};
    sdk.test.Add<DiscoverApps>("DiscoverApps");
    sdk.test.Step(2);
    EXPECT_TRUE(log.Has(engine::LogKind::Log, "Received appData: com.one;com.two"));

    // Going away and coming back is reported directly, with no frame in between.
    sdk.test.world.SetPaused(true);
    sdk.test.world.SetPaused(false);
    EXPECT_EQ(reports.all, (Lines{"pause", "back"}));

    // A dialog of the phone takes the game to the background, but the player was never away.
    PluginManager::ShowPopup("Quit?", "Really?", {"Yes", "No"});
    sdk.test.world.SetPaused(true);
    sdk.test.world.SetPaused(false);
    device::SendJavaMessage("AndroidUtilitiesManager", "onPopupButtonPressed", "No");
    sdk.test.Step();
    EXPECT_EQ(reports.all.back(), "button No");
    // Still the one from the first return: the trip behind the open popup has added none.
    EXPECT_EQ(std::ranges::count(reports.all, "back"), 1);
}
