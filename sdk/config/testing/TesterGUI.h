#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/gui/GuiStyle.h"
#include "sdk/core/SdkTypes.h"

#include <string>
#include <vector>

class ConfigEditorGUI;
class ProvidersGUI;
class TextDisplayGUI;
class XmlDisplayGUI;

/// The testers' overlay. While the configuration allows it, a finger that draws a secret path
/// through the corners of the screen opens and closes it.
class TesterGUI final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TesterGUI>& type);

    static constexpr const char* version = "3.1.0";

    static engine::Ref<TesterGUI> Instance() { return instance; }

    static inline engine::Event<> WasShownEvent;
    static inline engine::Event<> WasHiddenEvent;
    static inline bool WasShown = false; ///< at least once in this run
    static bool IsShown() { return instance != nullptr && !instance->hidden; }

    /// @param keepEnabled whether it stays when the configuration does not allow it
    void ShowTesterGUI(bool keepEnabled = false);
    void HideTesterGUI();

    enum class DisplayScreen
    {
        ConfigEditor = 0,
        ProvidersList = 1,
        Plist = 2,
        Campaign = 3,
        CrossPromoConfig = 4,
    };
    void ShowScreen(DisplayScreen screen);

    void OnCreate() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnGui() override;

    /// The path: "TL;", "TR;", "BL;" and "BR;" in the order of the corners.
    std::string Sequence = "TL;BR;TR;BL;";

    /// What the address of a test configuration has more than the usual one.
    std::string TestConfigSuffix = "_TEST";

    /// How far a corner reaches, part of the screen.
    float CornerSize = 0.2f;

private:
    void UpdateParameters();
    void PrepareSequence();

    /// The code of the corner at a place on the screen; empty between the corners.
    std::string GetCorner(const engine::Vector2& position) const;
    void TrackTouch(const engine::Vector2& position);
    void ResetTracking();

    void DrawCommands();
    void ClearPrefs();
    void ForceDebugLog();
    void HideAllScreens();
    void ShowDownloadedCampaign(const std::string& key, const std::string& url,
                                const TextDictionary& table);
    void ShowDownloadedCrossPromoConfig(const std::string& url, const std::string& text);

    static engine::Ref<TesterGUI> instance;

    bool hidden = true;
    bool keepEnabled = false;
    DisplayScreen displayScreen = DisplayScreen::ConfigEditor;

    std::vector<std::string> sequenceArray; ///< empty when the path is none
    std::vector<std::string> inputSequence; ///< corners since the finger went down
    std::string lastCorner;

    engine::Ref<ConfigEditorGUI> configEditorGUI;
    engine::Ref<ProvidersGUI> providersGUI;
    engine::Ref<XmlDisplayGUI> xmlDisplayGUI;
    engine::Ref<TextDisplayGUI> textDisplayGUI;
};
