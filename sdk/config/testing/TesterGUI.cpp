/*
 * Runs the testers' overlay: it recognises a path drawn through the corners of the screen, toggles
 * the overlay, and shows one of four screens below a strip of buttons. OnCreate builds the screens
 * and subscribes to events, OnFirstFrame prepares the path, and OnFrame then feeds touches to
 * TrackTouch. The flag hidden decides whether OnGui draws the strip, while displayScreen remembers
 * the last choice so that the buttons can offer the other screens. A changed remote parameter can
 * switch the whole object off, and OnDisable then closes an open overlay.
 */
#include "sdk/config/testing/TesterGUI.h"

#include "engine/core/Application.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/net/AddressOpener.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/NativeDataStorage.h"
#include "sdk/config/testing/ButtonArranger.h"
#include "sdk/config/testing/ConfigEditorGUI.h"
#include "sdk/config/testing/Console.h"
#include "sdk/config/testing/FPSCounter.h"
#include "sdk/config/testing/ProvidersGUI.h"
#include "sdk/config/testing/TextDisplayGUI.h"
#include "sdk/config/testing/XmlDisplayGUI.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>
#include <array>

using namespace engine;

namespace
{

// GetCorner returns these same codes and PrepareSequence accepts no others, so the two must agree.
constexpr std::array<std::string_view, 4> corners{"TL", "TR", "BL", "BR"};

std::vector<std::string> Last10Ads()
{
    const Ref<IActivityTracker> tracker = Find<IActivityTracker>();
    return tracker != nullptr ? tracker->Last10AdsDisplayed() : std::vector<std::string>();
}

void Log(const std::vector<std::string>& adverts)
{
    if (adverts.empty())
    {
        ZQLogger::Info("Last 10 ads: NONE");
    }
    for (std::size_t index = 0; index < adverts.size(); ++index)
    {
        ZQLogger::Info("Ad[", index, "]: ", adverts[index]);
    }
}

} // namespace

Ref<TesterGUI> TesterGUI::instance;

void TesterGUI::Describe(TypeBuilder<TesterGUI>& type)
{
    type.Field("Sequence", &TesterGUI::Sequence)
        .Field("TestConfigSuffix", &TesterGUI::TestConfigSuffix)
        .Field("CornerSize", &TesterGUI::CornerSize);
}

void TesterGUI::OnCreate()
{
    // A second overlay removes its object before it subscribes or builds screens. Its hidden flag
    // is still true, so OnDisable does not touch the screens it never made.
    if (instance != nullptr)
    {
        Destroy(Object());
        return;
    }
    instance = this;
    Gui::SetAutomaticLayout(*this, false); // all buttons have their places
    PluginManager::PluginManagerIsReadyEvent.Add(this, &TesterGUI::UpdateParameters);
    PlatformPluginManager::ConfigurationWasChangedEvent.Add(this, &TesterGUI::UpdateParameters);

    providersGUI = &Object().AddComponent<ProvidersGUI>();
    configEditorGUI = &Object().AddComponent<ConfigEditorGUI>();
    xmlDisplayGUI = &Object().AddComponent<XmlDisplayGUI>();
    textDisplayGUI = &Object().AddComponent<TextDisplayGUI>();
    configEditorGUI->CampaignDownloadedEvent.Add(this, &TesterGUI::ShowDownloadedCampaign);
    configEditorGUI->CrossPromoConfigDownloadedEvent.Add(
        this, &TesterGUI::ShowDownloadedCrossPromoConfig);
}

void TesterGUI::OnFirstFrame()
{
    PrepareSequence();
    UpdateParameters();
}

// Runs on the first frame and again at both events subscribed in OnCreate. Letter case does not
// matter; other values than TRUE switch the object off unless keepEnabled is set.
void TesterGUI::UpdateParameters()
{
    const bool isOn = ToUpper(PluginManager::GetRemoteParameter("PM_TESTER_GUI_ON")) == "TRUE";
    Object().SetActive(isOn || keepEnabled);
}

void TesterGUI::OnDisable()
{
    if (!hidden)
    {
        HideTesterGUI();
    }
}

// --- The path through the corners

void TesterGUI::PrepareSequence()
{
    sequenceArray = Split(ToUpper(Sequence), ";", EmptyPieces::Drop);

    // Earlier names of the corners.
    std::ranges::replace(sequenceArray, "UL", "TL");
    std::ranges::replace(sequenceArray, "UR", "TR");
    std::ranges::replace(sequenceArray, "DL", "BL");
    std::ranges::replace(sequenceArray, "DR", "BR");

    const bool isValid = std::ranges::all_of(sequenceArray, [](const std::string& code) {
        return std::ranges::find(corners, code) != corners.end();
    });
    // One unknown code spoils the whole path. Emptiness is checked apart because all_of is true
    // for an empty list. A cleared path turns the gesture off, as TrackTouch returns early on it.
    if (!isValid || sequenceArray.empty())
    {
        ZQLogger::Warning(From(*this), "Sequence is invalid. Use only tags: TL;TR;BL;BR;");
        sequenceArray.clear();
    }
}

void TesterGUI::OnFrame()
{
    for (const Touch& touch : Input::Touches())
    {
        // Lifting the finger clears nothing; the next touch does, so the path has to be drawn in
        // one stroke.
        if (touch.phase == TouchPhase::Began)
        {
            ResetTracking();
        }
        else if (touch.phase == TouchPhase::Moved)
        {
            TrackTouch(touch.position);
        }
        return; // the other fingers don't count
    }
}

void TesterGUI::ResetTracking()
{
    inputSequence.clear();
    lastCorner.clear();
}

std::string TesterGUI::GetCorner(const Vector2& position) const
{
    // With CornerSize 0.2 on a screen of 1000 by 500, the place (100, 450) gives x = 0.1 and y =
    // 0.9, hence TL; (500, 450) gives x = 0.5 and no corner.
    const float x = position.x / static_cast<float>(Screen::Width());
    const float y = position.y / static_cast<float>(Screen::Height()); // from the bottom
    const bool isLeft = x <= CornerSize;
    const bool isRight = x >= 1 - CornerSize;
    if (y >= 1 - CornerSize)
    {
        return isLeft ? "TL" : isRight ? "TR" : "";
    }
    if (y <= CornerSize)
    {
        return isLeft ? "BL" : isRight ? "BR" : "";
    }
    return "";
}

void TesterGUI::TrackTouch(const Vector2& position)
{
    const std::string corner = GetCorner(position);
    // The exchange stores the new corner and returns the former one, so moves within a corner
    // count once. The middle is stored too, as an empty code, so coming back to a corner counts
    // again.
    if (corner == std::exchange(lastCorner, corner) || corner.empty() || sequenceArray.empty())
    {
        return;
    }
    // Only the latest corners count.
    inputSequence.push_back(corner);
    // With the default path, a finger that passes BL, TL, BR, TR, BL drops the first BL at the
    // fifth corner, and the remaining four match.
    if (inputSequence.size() > sequenceArray.size())
    {
        inputSequence.erase(inputSequence.begin());
    }
    if (inputSequence == sequenceArray)
    {
        // Cleared before the toggle, so the next one needs the complete path again.
        ResetTracking();
        hidden ? ShowTesterGUI() : HideTesterGUI();
    }
}

// --- Opening and closing

void TesterGUI::ShowTesterGUI(bool newKeepEnabled)
{
    ZQLogger::Info(From(*this), "ShowTesterGUI");
    hidden = false;
    keepEnabled = newKeepEnabled;
    Object().SetActive(true);
    Console::ChangeDebugButtonPosition(true);
    ShowScreen(DisplayScreen::ConfigEditor);
    PlatformPluginManager::DisableTouchesforTesterGUI();
    WasShown = true;
    WasShownEvent();
}

// Does not switch the object off, so that the path can open the overlay again.
void TesterGUI::HideTesterGUI()
{
    ZQLogger::Info(From(*this), "HideTesterGUI");
    hidden = true;
    HideAllScreens();
    Console::ChangeDebugButtonPosition(false);
    PlatformPluginManager::EnableTouchesforTesterGUI();
    if (FPSCounter::IsFpsShown())
    {
        FPSCounter::ResetMinimumFPS(1.5f, 3);
    }
    WasHiddenEvent();
}

void TesterGUI::HideAllScreens()
{
    configEditorGUI->Hide();
    providersGUI->Hide();
    xmlDisplayGUI->Hide();
    textDisplayGUI->Hide();
}

void TesterGUI::ShowScreen(DisplayScreen screen)
{
    HideAllScreens();
    displayScreen = screen;
    switch (screen)
    {
    case DisplayScreen::Plist:
        // Without local parameters nothing is shown below the strip, yet displayScreen is already
        // Plist, so the buttons still lead to the other screens.
        if (const TextDictionary* parameters = PlatformPluginManager::GetLocalParameters())
        {
            xmlDisplayGUI->Show(*parameters);
        }
        break;
    case DisplayScreen::ProvidersList:
        providersGUI->ShowProvidersGUI();
        break;
    // Campaign and CrossPromoConfig need downloaded content, which only the ShowDownloaded methods
    // have; asked for here, they give the config editor.
    default:
        configEditorGUI->ShowConfigEditorGUI(TestConfigSuffix);
        break;
    }
}

// The key and the address take the place of the column headings KEY and VALUE. As displayScreen is
// then neither editor nor plist, the buttons offer both of these.
void TesterGUI::ShowDownloadedCampaign(const std::string& key, const std::string& url,
                                       const TextDictionary& table)
{
    HideAllScreens();
    displayScreen = DisplayScreen::Campaign;
    xmlDisplayGUI->Show(table, key, url);
}

void TesterGUI::ShowDownloadedCrossPromoConfig(const std::string& url, const std::string& text)
{
    HideAllScreens();
    displayScreen = DisplayScreen::CrossPromoConfig;
    textDisplayGUI->Show("Cross Promo Config", url, text);
}

// --- The buttons

void TesterGUI::OnGui()
{
    if (!hidden)
    {
        // The height 0.15 equals TesterScreen::top, where the screens begin; the two have to
        // change together.
        Gui::Box(PMUtils::MakeRect(0, 0, 1, 0.15f), "",
                 PMUtils::CreateBackgroundBoxStyle(Colour{0, 0.35f, 0.38f}, 1));
        DrawCommands();
    }
}

void TesterGUI::DrawCommands()
{
    ButtonArranger buttons(6, 0.075f, PMUtils::CreateStyle(GuiSkin::Current().button), 0);
    if (buttons.FirstGUIButton("Open HELP"))
    {
        World::Current().Outside().addresses->Open(
            PluginManager::GetParameter("PM_TESTER_HELP_URL"));
    }
    if (buttons.NextGUIButton("Clear all Prefs"))
    {
        ClearPrefs();
    }
    if (buttons.NextGUIButton("Back From Background Event"))
    {
        PluginManager::TriggerBackFromBackground();
    }
    if (buttons.NextGUIButton("Toggle FPS"))
    {
        FPSCounter::IsFpsShown() ? FPSCounter::HideFPS() : FPSCounter::ShowFPS();
    }
    const bool isClosed = buttons.NextGUIButton(std::string("HIDE Tester GUI ") + version);
    if (ZQLogger::Debug())
    {
        // Keeps the place empty so that the buttons after it do not move.
        buttons.SkipButton();
    }
    else if (buttons.NextGUIButton("FORCE DEBUG LOG"))
    {
        ForceDebugLog();
    }

    // Both are read before either button acts, so the labels of one pass agree. The editor offers
    // providers and plist, the plist offers editor and providers, and the other screens offer
    // editor and plist.
    const bool isEditor = displayScreen == DisplayScreen::ConfigEditor;
    const bool isPlist = displayScreen == DisplayScreen::Plist;
    if (buttons.NextGUIButton(isEditor ? "Show Providers" : "Show Config Editor"))
    {
        ShowScreen(isEditor ? DisplayScreen::ProvidersList : DisplayScreen::ConfigEditor);
    }
    if (buttons.NextGUIButton(isPlist ? "Show Providers" : "Show Plist"))
    {
        ShowScreen(isPlist ? DisplayScreen::ProvidersList : DisplayScreen::Plist);
    }
    if (buttons.NextGUIButton("Quit game"))
    {
        Application::Current().Quit();
    }
    const std::vector<std::string> adverts = Last10Ads();
    if (buttons.NextGUIButton("Log Last 10 Ads (" + (adverts.empty() ? "" : adverts.back()) + ")"))
    {
        Log(adverts);
    }
    // Closing waits until here, so that a pass in which HIDE is pressed still declares all its
    // buttons.
    if (isClosed)
    {
        HideTesterGUI();
    }
}

void TesterGUI::ClearPrefs()
{
    Preferences().DeleteAll();
    NativeDataStorage::ResetValues();
    ZQLogger::Info("Prefs cleared!");
}

void TesterGUI::ForceDebugLog()
{
    ZQLogger::EnableDebug();
    // An existing console is reused. A new one hangs below this object and did not exist when
    // ShowTesterGUI moved the debug button, so the move is repeated.
    if (Console::Instance() == nullptr)
    {
        SceneObject::Create("ZQSDKConsole", &Transform()).AddComponent<Console>();
    }
    Console::ChangeDebugButtonPosition(true);
    ZQLogger::Info("Force enabled DEBUG log");
}
