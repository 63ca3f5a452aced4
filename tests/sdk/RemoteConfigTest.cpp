/*
 * Feeds scripted server answers to PluginManager and checks which parameters remain. A
 * configuration may name a campaign, whose file is fetched next and may name another, so the tests
 * let enough steps pass for the whole chain before they read the values. Two answers for the same
 * address are served one after the other, which is how a test changes the server between the start
 * and RefreshConfig. The last test skips the network and calls ChooseCampaign with ready
 * parameters.
 */
#include "sdk/config/RemoteConfig.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "sdk/config/CampaignChoice.h"
#include "sdk/config/XmlLoader.h"
#include "tests/sdk/SdkWorld.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace
{

// The folder in which a campaign given by name is looked for: first.xml becomes this address
// followed by first.xml.
constexpr const char* campaigns = "https://config.test/campaigns/";

} // namespace

TEST(RemoteConfig, WhatAnEarlierConfigurationOfTheChainSaysCounts)
{
    SdkWorld sdk;
    sdk.Answer(SdkWorld::configUrl, "<A>main</A><ADS_CAMPAIGN>first.xml</ADS_CAMPAIGN>");
    sdk.Answer(campaigns + std::string("first.xml"),
               "<A>first</A><B>first</B><ADS_CAMPAIGN>second.xml</ADS_CAMPAIGN>");
    sdk.Answer(campaigns + std::string("second.xml"), "<B>second</B><C>second</C>");
    PluginManager::StartPluginManager();
    sdk.test.Step(10);
    // The order of arrival decides. A is in the main file and in first.xml and keeps "main"; B is
    // in first.xml and second.xml and keeps "first"; C comes from second.xml alone.
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "main");
    EXPECT_EQ(PluginManager::GetRemoteParameter("B"), "first");
    EXPECT_EQ(PluginManager::GetRemoteParameter("C"), "second");
    // The address kept in the preferences is that of the last campaign in the chain.
    EXPECT_EQ(sdk.Preferences().GetText("PMLoadedCampaign"), campaigns + std::string("second.xml"));
}

TEST(RemoteConfig, ACampaignThatNamesItselfEndsTheChain)
{
    SdkWorld sdk;
    sdk.Answer(SdkWorld::configUrl, "<ADS_CAMPAIGN>round.xml</ADS_CAMPAIGN>");
    sdk.Answer(campaigns + std::string("round.xml"),
               "<B>round</B><ADS_CAMPAIGN>round.xml</ADS_CAMPAIGN>");
    PluginManager::StartPluginManager();
    sdk.test.Step(20);
    EXPECT_TRUE(PluginManager::IsPluginManagerReady());
    EXPECT_EQ(PluginManager::GetRemoteParameter("B"), "round");
    // One request for the main file and one for round.xml. Twenty steps would leave room for many
    // more if the chain went on.
    EXPECT_EQ(sdk.http->requests.size(), 2u);
}

TEST(RemoteConfig, AFailedCampaignLeavesNothingBehind)
{
    SdkWorld sdk;
    // No answer is registered for gone.xml, so the chain breaks at its second link.
    sdk.http->Answer(SdkWorld::configUrl, {.body = "<config><A>old</A><ADS_CAMPAIGN>gone.xml"
                                                   "</ADS_CAMPAIGN></config>"});
    sdk.http->Answer(SdkWorld::configUrl, {.body = "<config><A>new</A></config>"});
    PluginManager::StartPluginManager();
    sdk.test.Step(10);
    EXPECT_TRUE(PluginManager::IsPluginManagerReady());
    // The main file did arrive with A, but its values are withheld because the chain was not
    // completed. The manager becomes ready nevertheless.
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "");
    EXPECT_FALSE(sdk.Preferences().Has("PMLoadedCampaign"));

    PluginManager::RefreshConfig();
    sdk.test.Step(10);
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "new");
}

TEST(RemoteConfig, AnAddressCannotLeadOutOfTheFolderOfKeptConfigurations)
{
    SdkWorld sdk;
    const std::string url = "https://config.test/../../../stolen.xml";
    // Also shows how a value is read: the text of nested elements is joined, outer spaces are cut,
    // and the first of two elements with the same name counts.
    sdk.http->Answer(url, {.body = "<config><A> one <b>two</b></A><A>again</A></config>"});
    PluginManager::StartPluginManager();
    sdk.test.Step(3);
    PluginManager::RefreshConfig(url);
    sdk.test.Step(3);
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "one two");
    // The parameters are in use, but no file has been written and the folder for kept
    // configurations has not even been created.
    EXPECT_TRUE(engine::ListFiles(sdk.folder.Path()).empty());
    EXPECT_FALSE(engine::FolderExists(XmlLoader::GetXmlDirectoryPath()));
}

TEST(RemoteConfig, MayBeWrittenInAnotherCharacterSet)
{
    const std::string text =
        "<?xml version=\"1.0\" encoding=\"UTF-16\"?><config><A>yes</A></config>";
    // These two bytes are the byte order mark of little-endian UTF-16.
    std::string wide = "\xff\xfe";
    for (const char letter : text)
    {
        // The text is plain ASCII, so a zero byte after each letter makes it UTF-16. The braces
        // append two characters; a string literal would end at the zero.
        wide += {letter, '\0'};
    }
    SdkWorld sdk;
    // The single byte E9 is é in ISO-8859-1, and the parameter must come out in UTF-8.
    sdk.http->Answer(SdkWorld::configUrl, {.body = "<?xml version=\"1.0\" encoding=\"ISO-8859-1\"?>"
                                                   "<config><A>caf\xe9</A></config>"});
    sdk.http->Answer(SdkWorld::configUrl, {.body = wide});
    PluginManager::StartPluginManager();
    sdk.test.Step(3);
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "café");
    PluginManager::RefreshConfig();
    sdk.test.Step(3);
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "yes");
}

TEST(RemoteConfig, ACharacterSetThatIsUnknownIsToldAndSpoilsNoParameters)
{
    SdkWorld sdk;
    sdk.Answer(SdkWorld::configUrl, "<A>caf\xc3\xa9</A>");
    sdk.http->Answer(SdkWorld::configUrl,
                     {.body = "<?xml version=\"1.0\" encoding=\"windows-1250\"?>"
                              "<config><A>\xb3\xf3\x9f</A></config>"});
    PluginManager::StartPluginManager();
    sdk.test.Step(5);
    // The capture begins after the first configuration has been loaded, so it holds what the
    // refresh says.
    const engine::LogCapture log;
    PluginManager::RefreshConfig();
    sdk.test.Step(5);
    // The value is still that of the first configuration, as the unreadable one replaces nothing.
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "café");
    EXPECT_THAT(log.Texts(engine::LogKind::Warning),
                testing::Contains(testing::HasSubstr("windows-1250")));
}

TEST(RemoteConfig, ANewerVersionThanTheStoresGetsTheReviewersCampaign)
{
    SdkWorld sdk; // version 1.2.0
    // 1.2.0 must count as newer than 1.2, although the parts they share are equal. No answer
    // exists for usual.xml, so choosing it would leave FOR empty.
    sdk.Answer(SdkWorld::configUrl, "<ACTUAL_VERSION_ON_APPSTORE>1.2</ACTUAL_VERSION_ON_APPSTORE>"
                                    "<REVIEW_CAMPAIGN>review.xml</REVIEW_CAMPAIGN>"
                                    "<ADS_CAMPAIGN>usual.xml</ADS_CAMPAIGN>");
    sdk.Answer(campaigns + std::string("review.xml"), "<FOR>reviewers</FOR>");
    PluginManager::StartPluginManager();
    sdk.test.Step(10);
    EXPECT_TRUE(PluginManager::IsInReview());
    EXPECT_EQ(PluginManager::GetRemoteParameter("FOR"), "reviewers");
}

TEST(RemoteConfig, AVersionThatIsNoneIsPassedOver)
{
    SdkWorld sdk;
    // No answer exists for review.xml either. If "soon" led to the review campaign, the chain
    // would fail and A would stay empty.
    sdk.Answer(SdkWorld::configUrl, "<ACTUAL_VERSION_ON_APPSTORE>soon</ACTUAL_VERSION_ON_APPSTORE>"
                                    "<REVIEW_CAMPAIGN>review.xml</REVIEW_CAMPAIGN><A>1</A>");
    PluginManager::StartPluginManager();
    sdk.test.Step(5);
    EXPECT_TRUE(PluginManager::IsPluginManagerReady());
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "1");
}

TEST(RemoteConfig, DevicesAreSortedIntoCampaigns)
{
    SdkWorld sdk;
    engine::Device::Current().region = "DE";
    // Lies between 512 and 1024, so the limits of 1024 and 4096 apply to this device and that of
    // 512 does not.
    engine::Device::Current().memorySize = 800;
    PluginManager::StartPluginManager();

    // A campaign for the model beats the general one. Of several memory limits that apply, the
    // highest wins, here 4096 with "c"; a limit of 512 alone falls back to "all". DE is in tier
    // "two", which is looked up in capitals as ADS_CAMPAIGN_TWO, and broken tiers are passed over.
    // The list of locations ignores case but not spaces: "de" matches, " DE" does not. A campaign
    // address counts until a location gives a name, and then the url is empty.
    const struct
    {
        TextDictionary config;
        std::string name;
        std::string url;
    } cases[] = {
        {{}, "", ""},
        {{{"ADS_CAMPAIGN", "all"}, {"ADS_CAMPAIGN_Unknown", "model"}}, "model", ""},
        {{{"ADS_CAMP_MEMORY_512", "a"},
          {"ADS_CAMP_MEMORY_1024", "b"},
          {"ADS_CAMP_MEMORY_4096", "c"}},
         "c",
         ""},
        {{{"ADS_CAMP_MEMORY_512", "a"}, {"ADS_CAMPAIGN", "all"}}, "all", ""},
        {{{"PM_TIERS", R"({"one": ["US"], "two": ["PL", "DE"]})"}, {"ADS_CAMPAIGN_TWO", "tier"}},
         "tier",
         ""},
        {{{"PM_TIERS", "{broken"}, {"ADS_CAMPAIGN", "all"}}, "all", ""},
        {{{"ADS_CAMPAIGN", "all"},
          {"LOCATION_CAMPAIGN", "near"},
          {"LOCATIONS_FOR_CHANGE_CAMPAIGN", "PL;de"}},
         "near",
         ""},
        {{{"ADS_CAMPAIGN", "all"},
          {"LOCATION_CAMPAIGN", "near"},
          {"LOCATIONS_FOR_CHANGE_CAMPAIGN", "PL; DE"}},
         "all",
         ""},
        {{{"ADS_CAMPAIGN_URL", "https://x"}}, "", "https://x"},
        {{{"ADS_CAMPAIGN_URL", "https://x"}, {"LOCATION_CAMPAIGN_DE", "here"}}, "here", ""},
    };
    for (const auto& [config, name, url] : cases)
    {
        // The region and memory are not arguments; they come from the current device set above.
        const CampaignChoice choice = ChooseCampaign(config);
        EXPECT_EQ(choice.name, name);
        EXPECT_EQ(choice.url, url);
    }
}
