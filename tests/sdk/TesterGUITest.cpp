/*
 * Works the screens for testers through simulated touches: the hidden overlay with its
 * configuration editor, the log console, the frame counter and the screen of advert providers. The
 * Tester fixture starts the SDK with a scripted configuration, finds controls by their text and
 * counts whether the game has its touches. Opening the overlay takes the touches away from the
 * game, and each way of closing it has to give them back. Changes happen over frames, so the
 * helpers step the world after their input.
 */
#include "sdk/config/testing/TesterGUI.h"

#include "engine/RegisterTypes.h"
#include "engine/core/Time.h"
#include "engine/gui/GuiSystem.h"
#include "engine/render/Screen.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/testing/ConfigEditorGUI.h"
#include "sdk/config/testing/Console.h"
#include "sdk/config/testing/FPSCounter.h"
#include "sdk/config/testing/ProvidersGUI.h"
#include "sdk/config/testing/XmlDisplayGUI.h"
#include "tests/sdk/AdvertWorld.h"
#include "tests/support/BuiltContent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using engine::Vector2;

namespace
{

/// A tester in front of a screen of 1280 by 720 pixels.
class Tester : public testing::Test, public engine::Referable
{
protected:
    // Screen and types are set before the GUI system is added. The size reported here has to match
    // the 1280 and 720 used in Draw and Press.
    Tester()
    {
        engine::RegisterEngineTypes();
        engine::Resources::SetFolders({BuiltContentFolder()});
        engine::Screen::Report({1280, 720, 60});
        gui = &test().world.AddSystem(std::make_unique<engine::GuiSystem>());
        PluginManager::DisableAllTouchesEvent.Add(this, &Tester::OnTaken);
        PluginManager::EnableAllTouchesEvent.Add(this, &Tester::OnGiven);
    }

    TestWorld& test() { return sdk.test; }

    // The answer has to be scripted before the start, which sends the request. Ten frames are
    // enough for it to arrive and for the overlay to take note of it.
    void StartSdk(const std::string& configuration)
    {
        sdk.Answer(SdkWorld::configUrl, configuration);
        PluginManager::StartPluginManager();
        test().Add<TesterGUI>("TesterGUI");
        test().Step(10);
    }

    /// Draws with a finger through places of the screen, given as parts of it from the bottom left.
    void Draw(const std::vector<Vector2>& places)
    {
        // The touch begins and ends in the middle, so only the places between count as the
        // drawing. One frame for each move lets every place be noticed: (0.1, 0.9) becomes (128,
        // 648), near the top left.
        test().input->TouchDown({640, 360});
        test().Step();
        for (const Vector2& place : places)
        {
            test().input->TouchMove({place.x * 1280, place.y * 720});
            test().Step();
        }
        test().input->TouchUp({640, 360});
        test().Step();
    }

    void Press(const std::string& text)
    {
        const std::optional<engine::Rect> place = gui->FindControl(text);
        ASSERT_TRUE(place.has_value()) << "no control says " << text;
        // Controls are measured from the top and touches from the bottom: a control at y 20 with
        // height 40 is touched at 720 - 20 - 20 = 680.
        const Vector2 centre{place->x + place->width / 2, 720 - place->y - place->height / 2};
        test().input->TouchDown(centre);
        test().Step();
        test().input->TouchUp(centre);
        test().Step(2);
    }

    bool Sees(const std::string& text) const { return gui->FindControl(text).has_value(); }

    // Top middle, top right, top left, bottom right, centre, top right again, then bottom left,
    // all within one touch.
    const std::vector<Vector2> path{{0.5f, 0.9f}, {0.9f, 0.9f}, {0.1f, 0.9f}, {0.9f, 0.1f},
                                    {0.5f, 0.5f}, {0.9f, 0.9f}, {0.1f, 0.1f}};
    SdkWorld sdk{"<key>PM_REWARD_PRIVKEY</key><string>secretkey</string>"
                 "<key>gameKey</key><string>secretkey</string>"};
    engine::GuiSystem* gui = nullptr;
    // Goes up when the touches are taken and down when they are given back. 0 means the game has
    // them, and giving them back twice would show as -1.
    int takenTouches = 0;

private:
    void OnTaken() { ++takenTouches; }
    void OnGiven() { --takenTouches; }
};

} // namespace

TEST_F(Tester, OpensTheOverlayWithASecretPathAndClosesItAgain)
{
    StartSdk("<PM_TESTER_GUI_ON>true</PM_TESTER_GUI_ON>");
    // The four corners are visited, but spread over two touches, so no single touch contains the
    // whole path.
    Draw({{0.1f, 0.9f}, {0.9f, 0.1f}});
    Draw({{0.9f, 0.9f}, {0.1f, 0.1f}});
    EXPECT_FALSE(TesterGUI::IsShown()) << "each touch begins anew";

    Draw(path);
    EXPECT_TRUE(TesterGUI::IsShown());
    EXPECT_EQ(takenTouches, 1) << "the game behind it gets none";
    Draw(path);
    EXPECT_FALSE(TesterGUI::IsShown());
    EXPECT_EQ(takenTouches, 0);

    Draw(path);
    sdk.Answer(SdkWorld::configUrl, "<A>1</A>");
    // Switching the overlay off while it is open has to close it and return the touches as well.
    PluginManager::RefreshConfig(TextDictionary{{"PM_TESTER_GUI_ON", "no"}});
    test().Step(3);
    EXPECT_FALSE(TesterGUI::IsShown());
    EXPECT_EQ(takenTouches, 0);
    Draw(path);
    EXPECT_FALSE(TesterGUI::IsShown()) << "it has been switched off from afar";
}

TEST_F(Tester, ChangesTheConfigurationOfTheRunningGame)
{
    StartSdk("<PM_TESTER_GUI_ON>TRUE</PM_TESTER_GUI_ON><A>1</A>");
    Draw(path);
    test().Step(5);
    auto& editor = *engine::Find<ConfigEditorGUI>();
    EXPECT_EQ(editor.Table().at("A"), "1");
    EXPECT_TRUE(Sees("PM_TESTER_GUI_ON"));

    // This changes the editor's own table only; the running game sees the value after "Apply
    // changes". The signs in it have a meaning in XML, so they must survive being written and read
    // again.
    editor.AddToConfig("B", "<2> & more");
    EXPECT_EQ(PluginManager::GetRemoteParameter("B"), "");
    test().Step();
    Press("Apply changes");
    EXPECT_EQ(PluginManager::GetRemoteParameter("B"), "<2> & more");

    // Stores three keys: PM_TESTER_GUI_ON, A and B.
    editor.SaveToFile();
    // An XML name can't begin with a digit, so this key spoils the whole set: ApplyChanges takes
    // over nothing, not even the valid change of A.
    editor.AddToConfig("1st", "no name");
    editor.AddToConfig("A", "3");
    editor.ApplyChanges();
    EXPECT_EQ(PluginManager::GetRemoteParameter("A"), "1") << "one key cannot be written";
    editor.LoadFromFile();
    EXPECT_EQ(editor.Table().size(), 3u);

    // Only asks. The key goes when the dialog reports "REMOVE", and the test raises that event
    // itself in place of a press.
    editor.RemoveConfirm("B");
    PluginManager::PopupButtonClickEvent("CANCEL");
    EXPECT_TRUE(editor.Table().contains("B"));
    editor.RemoveConfirm("B");
    PluginManager::PopupButtonClickEvent("REMOVE");
    EXPECT_FALSE(editor.Table().contains("B"));
}

TEST_F(Tester, SwitchesToTheTestConfigurationAndItsCampaigns)
{
    // The test configuration lies at the usual address with "_TEST" behind it.
    sdk.http->Answer(SdkWorld::configUrl + std::string("_TEST"),
                     {.body = "<config><PM_TESTER_GUI_ON>TRUE</PM_TESTER_GUI_ON>"
                              "<ADS_CAMPAIGN_XX>../other/one.xml</ADS_CAMPAIGN_XX></config>"});
    sdk.http->Answer("https://config.test/other/one.xml", {.body = "<config><Z>26</Z></config>"});
    StartSdk("<PM_TESTER_GUI_ON>TRUE</PM_TESTER_GUI_ON>");
    Draw(path);
    test().Step(5);
    Press("Load Test config");
    test().Step(5);
    Press("ADS_CAMPAIGN_XX");
    test().Step(5);
    EXPECT_EQ(engine::Find<XmlDisplayGUI>()->Rows(), (XmlDisplayGUI::Table{{"Z", "26"}}));
}

TEST_F(Tester, SeesTheLocalParametersWithoutTheirSecrets)
{
    StartSdk("<PM_TESTER_GUI_ON>TRUE</PM_TESTER_GUI_ON>");
    Draw(path);
    Press("Show Plist");
    const XmlDisplayGUI::Table& rows = engine::Find<XmlDisplayGUI>()->Rows();
    EXPECT_THAT(rows, testing::Contains(testing::Pair("appId", "com.test.game")));
    // The secret entries stay visible by name, but their values are replaced, while a harmless one
    // such as appId is shown in full.
    EXPECT_THAT(rows, testing::Contains(testing::Pair("PM_REWARD_PRIVKEY", "***")));
    EXPECT_THAT(rows, testing::Contains(testing::Pair("gameKey", "***")));
}

TEST_F(Tester, ReadsAndSearchesTheLogOnTheScreen)
{
    StartSdk("");
    auto& console = test().Add<Console>();
    ZQLogger::EnableDebug();
    for (int number = 0; number < 900; ++number)
    {
        engine::LogInfo("Line " + std::to_string(number));
    }
    test().Step(2);
    EXPECT_EQ(console.Messages().size(), 800u);
    EXPECT_EQ(console.Lines().back(), "[799] Line 899");

    Press("DEBUG");
    test().Step(2);
    const int found = console.FindNext("line 850");
    // Stops here on -1, which would otherwise become a huge index in the next line.
    ASSERT_GE(found, 0);
    EXPECT_EQ(console.Lines()[static_cast<std::size_t>(found)], "[750] Line 850");
    // There is a single match, so searching backwards from it runs round the end and returns to
    // the same line, whatever the case of the letters.
    EXPECT_EQ(console.FindPrevious("LINE 850"), found) << "around the end";
    EXPECT_EQ(console.FindNext("nowhere"), -1);

    console.ClearConsole();
    // One text of 20000 characters is divided and kept as three messages.
    console.HandleLog({engine::LogKind::Log, std::string(20000, 'x'), ""});
    EXPECT_EQ(console.Messages().size(), 3u);
    Press("Hide");
    EXPECT_TRUE(Sees("DEBUG"));

    Press("DEBUG");
    EXPECT_EQ(takenTouches, 1);
    // Stops the game's time, which makes the next step matter: if the console vanished without
    // undoing this, the game would stand still.
    Press("Pause");
    EXPECT_EQ(engine::Time::Scale(), 0);
    ZQLogger::DisableDebug(); // as a new configuration may
    EXPECT_EQ(takenTouches, 0) << "the game can be played on";
    EXPECT_EQ(engine::Time::Scale(), 1);
    ZQLogger::EnableDebug();
    test().Step(2);
    EXPECT_TRUE(Sees("DEBUG"));
}

TEST_F(Tester, MeasuresFramesWhetherTheyAreShownOrNot)
{
    auto& counter = test().Add<FPSCounter>();
    counter.Initialize();
    // 100 frames of 0.02 seconds are 50 frames a second.
    test().Step(100, 0.02);
    EXPECT_NEAR(counter.AverageFPS(), 50, 2);
    // Frames of 0.1 seconds pull the minimum down to 10, while the maximum still remembers the 50
    // from before.
    test().Step(20, 0.1);
    EXPECT_NEAR(counter.MinFPS(), 10, 2);
    EXPECT_NEAR(counter.MaxFPS(), 50, 3);
    EXPECT_FALSE(FPSCounter::IsFpsShown());
    FPSCounter::ShowFPS();
    EXPECT_EQ(counter.MinFPS(), 0) << "showing starts the numbers anew";

    EXPECT_EQ(ReadDisplayPosition("tleft", DisplayPositionEnum::BottomLeft),
              DisplayPositionEnum::TopLeft);
    // The spelling is not among the known ones, so the fallback given by the caller comes back.
    EXPECT_EQ(ReadDisplayPosition("TOPLEFT", DisplayPositionEnum::BottomLeft),
              DisplayPositionEnum::BottomLeft);
}

TEST(ProvidersScreen, TriesOutTheAdvertsOfOneNetwork)
{
    engine::RegisterEngineTypes();
    engine::Screen::Report({1280, 720, 60});
    // The second network names a class that doesn't exist, so only one provider is created, and
    // the screen has to cope with the other record.
    AdvertWorld sdk(AdvertWorld::Network("N1") + "N2,N2,NoSuchClass,never,ad,0,0,0,0,0,0,0,0\n");
    engine::Resources::SetFolders({BuiltContentFolder()});
    const auto& gui = sdk.test.world.AddSystem(std::make_unique<engine::GuiSystem>());
    sdk.Start("<A/>");
    ASSERT_EQ(ScriptedNetworkProvider::All.size(), 1u);
    ScriptedNetworkProvider& network = *ScriptedNetworkProvider::All.front();

    auto& screen = sdk.test.Add<ProvidersGUI>();
    screen.ShowProvidersGUI();
    sdk.test.Step(2);
    EXPECT_TRUE(gui.FindControl("Cache AD").has_value());
    network.isCached = true;
    // 4.5 seconds in three frames give the screen time to ask the provider again and exchange the
    // button.
    sdk.test.Step(3, 1.5);
    EXPECT_TRUE(gui.FindControl("Show AD").has_value());

    screen.ShowAd("N1", network, PMAdType::interstitial);
    EXPECT_EQ(network.shownVariant, "TesterGUI");
    sdk.test.Step(2);
    EXPECT_FALSE(gui.FindControl("Refresh Providers").has_value()) << "the advert has the screen";
    // The provider's own report of the end brings the screen back; nobody has to open it again.
    network.EndOfAdEvent();
    sdk.test.Step(2);
    EXPECT_TRUE(gui.FindControl("Refresh Providers").has_value());
}

TEST_F(Tester, IsToldThatACustomConfigurationIsNone)
{
    StartSdk("<PM_TESTER_GUI_ON>TRUE</PM_TESTER_GUI_ON>");
    Draw(path);
    test().Step(5);
    const engine::Rect button = gui->FindControl("Load custom config").value();
    // The text field has no label to search for, so it is found from the button: 1.5 widths from
    // its left edge is half a width past its right one. With x 100 and width 200 that is 400.
    const Vector2 field{button.x + button.width * 1.5f, 720 - button.y - button.height / 2};
    test().input->TouchDown(field);
    test().Step();
    test().input->TouchUp(field);
    test().Step();
    // Control is held before A joins it, which selects the text already in the field, so that
    // typing replaces it.
    for (const engine::Key key : {engine::Key::LeftControl, engine::Key::A})
    {
        test().input->Hold(key);
        test().Step();
    }
    test().input->Release(engine::Key::A);
    test().input->Release(engine::Key::LeftControl);
    test().Step();
    const std::string noXml = "documents"; // a list of names
    test().input->next.typedText = noXml;
    test().Step();
    // Emptied after one frame, so that the text is typed once.
    test().input->next.typedText.clear();
    test().Step(2);

    engine::LogCapture log;
    Press("Load custom config");
    const std::vector<std::string> errors = log.Texts(engine::LogKind::Error);
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].starts_with("Download of config FAILED!!! Config: " + noXml))
        << errors[0];
    // That message belongs to an empty field, so finding it would mean the typed text had not been
    // taken.
    EXPECT_EQ(errors[0].find("Provide config url"), std::string::npos) << "there is such a text";
}
