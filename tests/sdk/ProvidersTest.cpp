/*
 * Checks how records of advert networks become running providers and how such records are read and
 * written. The tests build an AdvertWorld from record lines, give it a configuration and let
 * frames pass with Step, because providers start in frames and not during the call. Results are
 * read from the registry, from ScriptedNetworkProvider::All and from captured warnings. The tests
 * of ProviderRecords need no world and pass text straight through PMSerializer.
 */
#include "device/Java.h"
#include "device/NativeDialogs.h"
#include "device/Phone.h"
#include "engine/core/Log.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/core/providers/PMSerializer.h"
#include "tests/sdk/AdvertWorld.h"
#include "tests/sdk/ConsentWorld.h"

#include <gtest/gtest.h>

namespace
{

// Looks the manager up at each call, since every test builds its own world. It may be called only
// while such a world exists, because the result is dereferenced at once.
PMProvidersManager& Registry()
{
    return *engine::Find<PMProvidersManager>();
}

/// Misses the client of its service on this phone.
class BrokenProvider final : public IProvider
{
public:
    static void Describe(engine::TypeBuilder<BrokenProvider>& type) { type.Base<IProvider>(); }

    void Initialize(engine::Transform&, const std::vector<std::string>&) override
    {
        // Names a class that no test provides, which is how the start of this provider fails.
        device::JavaClass("com.test.Nothing");
    }
};

/// Agrees to dialogs by their first button and remembers their titles.
struct AgreeingPerson : device::NativeDialogs
{
    // Answers inside Show, so whoever opened the dialog has the answer, button 0, before Show
    // returns.
    void Show(device::NativeDialog dialog) override
    {
        titles.push_back(dialog.title);
        dialog.close({0, "", {}});
    }

    std::vector<std::string> titles;
};

// A warning counts if the subject stands anywhere in it, so the callers pass quoted names or
// longer phrases to keep other warnings out.
long WarningsAbout(const std::string& subject, const engine::LogCapture& log)
{
    return std::ranges::count_if(log.Texts(engine::LogKind::Warning), [&](const std::string& text) {
        return text.find(subject) != std::string::npos;
    });
}

} // namespace

// Two conditions hold the providers back in turn, first the game state and then a rate of 20
// frames a second. With both lifted, the two records need two frames.
TEST(Providers, StartOneInAFrameAndNeverWhileSomebodyPlays)
{
    AdvertWorld world(AdvertWorld::Network("A") + AdvertWorld::Network("B"));
    world.Answer(SdkWorld::configUrl, "<AD_SEQUENCE>A;B</AD_SEQUENCE>");
    PluginManager::SetGameState(PMGameState::gameplay);
    world.test.Step(10);
    EXPECT_EQ(ScriptedNetworkProvider::All.size(), 0u);

    PluginManager::SetGameState(PMGameState::main_menu);
    ScriptedFrameRate::fps = 20;
    world.test.Step(10);
    EXPECT_EQ(ScriptedNetworkProvider::All.size(), 0u) << "frames come too slowly";

    ScriptedFrameRate::fps = 60;
    world.test.Step();
    EXPECT_EQ(ScriptedNetworkProvider::All.size(), 1u);
    world.test.Step();
    EXPECT_EQ(ScriptedNetworkProvider::All.size(), 2u);
    EXPECT_TRUE(Registry().ContainsKey("B"));
    EXPECT_EQ(ScriptedNetworkProvider::All[0]->Transform().Parent()->Name(),
              "AndroidPluginManager");
}

// The 2 announces two keys, BOTH and HERE, and the 0 that there are no alternative tags. BOTH is 3
// in the configuration and 1 in the application, and the configuration wins; HERE is found in the
// application alone and gives 2. The ids keep the order of the keys.
TEST(Providers, TheirIdentifiersComeFromTheConfigurationOrElseFromTheApplication)
{
    AdvertWorld world(AdvertWorld::Network("A", "2,BOTH,HERE,0"),
                      "<key>BOTH</key><string>1</string><key>HERE</key><string>2</string>");
    world.Start("<BOTH>3</BOTH><AD_SEQUENCE>A</AD_SEQUENCE>");
    ASSERT_EQ(ScriptedNetworkProvider::All.size(), 1u);
    EXPECT_EQ(ScriptedNetworkProvider::All[0]->ids, (std::vector<std::string>{"3", "2"}));
    EXPECT_FALSE(ScriptedNetworkProvider::All[0]->consent) << "nobody has agreed to anything";
}

TEST(Providers, AMissingIdentifierEndsTheApplicationUnlessThatIsSwitchedOff)
{
    const auto person = std::make_shared<AgreeingPerson>();
    device::NativeDialogs::SetCurrent(person);
    AdvertWorld world(AdvertWorld::Network("A", "1,GONE,0"));
    ZQLogger::DisableDebug(); // as in a release: its log says nothing then
    const engine::LogCapture log;
    // GONE is in neither the configuration nor the application. With the switch at FALSE, A starts
    // all the same and one warning is the whole consequence.
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE><PM_FORCE_QUIT_ON>FALSE</PM_FORCE_QUIT_ON>");
    EXPECT_TRUE(Registry().ContainsKey("A"));
    EXPECT_TRUE(person->titles.empty());
    EXPECT_EQ(WarningsAbout("parameter \"GONE\"", log), 1);

    PluginManager::RefreshConfig({{"PM_FORCE_QUIT_ON", "false"}}); // not exactly that word
    // B is handed over as a record of its own and lacks the same key as A, so what differs now is
    // the spelling of the switch.
    engine::Find<PlatformPluginManager>()->InitProvider(
        {.tag = "B", .className = "ScriptedNetworkProvider", .keys = {"GONE"}});
    world.test.Step(3);
    EXPECT_EQ(person->titles, std::vector<std::string>{"YOU FORGOT KEY \"GONE\" IN PLIST"});
    EXPECT_TRUE(engine::Application::Current().IsQuitting());
}

TEST(Providers, WaitForTheConsentThatTheyNeed)
{
    using Stavix::Privacy::ConsentType;

    AdvertWorld world("A,A,ScriptedNetworkProvider,on_start,ad,0,0,0,0,0,1,0,0\n" +
                      AdvertWorld::Network("C"));
    // Makes the consent that is passed to providers false even after the privacy policy has been
    // accepted.
    device::Phone::Current().limitsAdTracking = true;
    StartFrameworkWithConsent();
    world.Start("<AD_SEQUENCE>A;C</AD_SEQUENCE>");
    EXPECT_TRUE(Registry().ContainsKey("C")) << "it stands behind one that waits";
    EXPECT_FALSE(Registry().ContainsKey("A"));

    SayConsent(ConsentType::PrivacyPolicy, true);
    world.test.Step(3);
    ASSERT_TRUE(Registry().ContainsKey("A"));
    // All keeps the order of starts, so C is at 0 and A, which had to wait, at 1. The reference
    // reaches into the provider and shows later what SetConsent or ChangeConsent has written.
    bool& isTracked = ScriptedNetworkProvider::All[1]->consent;
    EXPECT_FALSE(isTracked) << "the phone says no to advertisers";
    // The value was false already, so it is set to true by hand; otherwise the check below would
    // pass without any new call.
    isTracked = true;
    SayConsent(ConsentType::Analytics, true);
    EXPECT_FALSE(isTracked) << "each change is passed on";
}

TEST(Providers, ThatNeedAConsentStartOnceTheFrameworkKnowsOfIt)
{
    using Stavix::Privacy::ConsentStatus;

    AdvertWorld world("A,A,ScriptedNetworkProvider,on_start,ad,0,0,0,0,0,1,0,0");
    world.Preferences().SetInt("consent_status_PrivacyPolicy",
                               static_cast<int>(ConsentStatus::Granted)); // in an earlier run
    world.Start("<AD_SEQUENCE>A</AD_SEQUENCE>");
    // The grant kept from the earlier run starts nothing by itself. The framework has to be
    // started too, and then three frames are enough.
    EXPECT_TRUE(ScriptedNetworkProvider::All.empty());

    // No news of any other consent may come to help.
    device::JavaClass("com.stavix.gaid.GoogleAdvertisingId").Accept({"fetchAdvertisingIdInfo"});
    StartFrameworkWithConsent();
    world.test.Step(3);
    EXPECT_EQ(ScriptedNetworkProvider::All.size(), 1u);
}

TEST(Providers, StartPastRecordsThatMakeNone)
{
    engine::TypeRegistry::Instance().Add<BrokenProvider>("Test");
    // A names a class that is no provider, B a class that does not exist, and D one that fails
    // while it starts. C is sound but has a second record with another class, which must not
    // replace the first.
    AdvertWorld world("A,A,XmlLoader,on_start,utility,0,0\nB,B,Nothing,on_start,utility,0,0\n"
                      "D,D,BrokenProvider,on_start,utility,0,0\n" +
                      AdvertWorld::Network("C") + "C,C,Another,on_start,ad,0,0\n");
    ZQLogger::DisableDebug();
    const engine::LogCapture log;
    world.Start("<AD_SEQUENCE>C</AD_SEQUENCE>");
    PluginManager::RefreshConfig();
    world.test.Step(10);
    EXPECT_FALSE(Registry().ContainsKey("A"));
    EXPECT_FALSE(Registry().ContainsKey("B"));
    EXPECT_TRUE(engine::FindAll<BrokenProvider>().empty()) << "a broken one goes again";
    EXPECT_EQ(ScriptedNetworkProvider::All.size(), 1u);
    EXPECT_FALSE(Registry().ContainsKey("D"));
    // For A and B the number of warnings is left open, whereas the double record of C must be told
    // exactly once.
    EXPECT_GT(WarningsAbout("class \"XmlLoader\"", log), 0) << "it is no provider";
    EXPECT_GT(WarningsAbout("class \"Nothing\"", log), 0);
    EXPECT_EQ(WarningsAbout("ScriptedNetworkProvider", log), 0);
    EXPECT_EQ(WarningsAbout("\"C\" is listed twice", log), 1);
    // The first call returns false, so the || makes the second one as well. The missing tag is
    // thus asked for twice, and the next check wants a single warning.
    EXPECT_FALSE(Registry().ContainsKey("E") || Registry().ContainsKey("E"));
    EXPECT_EQ(WarningsAbout("\"E\", but no provider", log), 1) << "a sequence asks all the time";
}

TEST(Providers, AreExcludedByTagDeviceAndVersion)
{
    std::string records;
    for (const char* tag : {"A", "B", "C", "D", "E", "F", "G"})
    {
        records += AdvertWorld::Network(tag);
    }
    AdvertWorld world(records); // the application's version is 1.2.0, the system's level 33
    // A goes by its tag and B because the device's model is "Unknown". C stays: its device entry
    // names only Tablet, and 1.1.9 is not the running version. D matches 1.2.0 exactly, and E with
    // the sign before it is excluded at 1.2.0 too. The entry of F holds no version and has no
    // effect. G goes because 33.0 matches the system's level 33.
    world.Start("<PM_EXCLUDE_PROVIDERS>A</PM_EXCLUDE_PROVIDERS>"
                "<PM_EXCLUDE_PROVIDER_BY_DEVICE>B-Tablet,Unknown;C-Tablet"
                "</PM_EXCLUDE_PROVIDER_BY_DEVICE>"
                "<PM_EXCLUDE_PROVIDER_WITH_APP_VERSION>C-1.1.9;D-1.2.0;&gt;E-1.2.0;F-no"
                "</PM_EXCLUDE_PROVIDER_WITH_APP_VERSION>"
                "<PM_EXCLUDE_VIDEO_PROVIDER_WITH_IOS_VERSION>G-33.0"
                "</PM_EXCLUDE_VIDEO_PROVIDER_WITH_IOS_VERSION>");
    std::string running;
    for (const auto& [tag, provider] : Registry().GetProviders())
    {
        // A provider that was registered but switched off would leave a dash, so "CF" also proves
        // that the other five are not in the registry.
        running += provider->IsProviderEnable ? tag : "-";
    }
    EXPECT_EQ(running, "CF");
}

TEST(Providers, AreExcludedByAConfigurationThatComesAfterTheStart)
{
    AdvertWorld world(AdvertWorld::Network("A") + AdvertWorld::Network("B"));
    // The answer takes three seconds. The first twenty steps cover two, so the manager reports
    // ready without it; the next twenty reach four seconds and let it arrive.
    world.http->Answer(
        SdkWorld::configUrl,
        {.body = "<config><PM_EXCLUDE_PROVIDERS>A</PM_EXCLUDE_PROVIDERS></config>", .seconds = 3});
    PluginManager::StartPluginManager();
    world.test.Step(20, 0.1);
    EXPECT_EQ(world.Diary(), "ready ");
    world.test.Step(20, 0.1);
    // Destroyed providers leave All, so a size of 1 means that A is not running, whether or not it
    // ever was.
    EXPECT_EQ(ScriptedNetworkProvider::All.size(), 1u);
    EXPECT_TRUE(Registry().ContainsKey("B"));
}

TEST(ProviderRecords, ReadBackAsTheyWereWritten)
{
    PMProvider record{.tag = "A",
                      .providerName = "Name",
                      .className = "Class",
                      .priority = PMProviderPriority::on_demand,
                      .type = PMProviderType::mix,
                      .keys = {"K1", "K2"},
                      .alternativeTag = {"B"}};
    record.privacyConsent = true;
    // The empty record in second place shows that blank fields and empty lists keep their
    // positions.
    const std::string text = PMSerializer::Serialize({record, {}});
    const std::vector<PMProvider> read = PMSerializer::Deserialize(text);
    ASSERT_EQ(read.size(), 2u);
    EXPECT_EQ(read[0].keys, record.keys);
    EXPECT_EQ(read[0].alternativeTag, record.alternativeTag);
    EXPECT_TRUE(read[0].privacyConsent);
    EXPECT_FALSE(read[0].ageConsent);
    // Comparing the whole text also covers the fields that are not checked one by one above.
    EXPECT_EQ(PMSerializer::Serialize(read), text);

    // The value has no name in the enumeration, and yet the record must neither be dropped nor
    // changed on its way through the text.
    record.type = static_cast<PMProviderType>(7); // of a later version
    EXPECT_EQ(PMSerializer::Deserialize(PMSerializer::Serialize({record})).at(0).type, record.type);
}

TEST(ProviderRecords, DamagedOnesAreLeftOutWithAWarning)
{
    const engine::LogCapture log;
    // Counts afresh at each call and from the start of the capture, so the expected numbers add
    // up: 0, then 3, then 4.
    const auto warnings = [&] { return log.Texts(engine::LogKind::Warning).size(); };
    const auto count = [](const std::string& lines) {
        // The heading has spaces around it and a Windows line end, so each of these calls also
        // checks that both are tolerated.
        return PMSerializer::Deserialize(" PMProviderList \r\n" + lines).size();
    };
    EXPECT_EQ(count("A,A,C,on_start,ad,0,0\n"), 1u);
    EXPECT_EQ(count("A,A,C,1,2,0,0"), 1u) << "values may be numbers";
    // A line that ends before the key counts is left out silently; the three damaged lines further
    // down cost one warning each.
    EXPECT_EQ(count("A,A,C,on_start,ad"), 0u);
    EXPECT_EQ(warnings(), 0u);
    EXPECT_EQ(count("A,A,C,sometimes,ad,0,0"), 0u);
    EXPECT_EQ(count("A,A,C,on_start,ad,5,K"), 0u) << "fewer keys than announced";
    EXPECT_EQ(count("A,A,C,on_start,ad,-1,0"), 0u);
    EXPECT_EQ(warnings(), 3u);
    // With a different heading the whole text is refused, although its record would be valid, and
    // that costs one warning.
    EXPECT_TRUE(PMSerializer::Deserialize("Other\nA,A,C,on_start,ad,0,0").empty());
    EXPECT_EQ(warnings(), 4u);
    EXPECT_TRUE(PMSerializer::Deserialize("").empty());
}
