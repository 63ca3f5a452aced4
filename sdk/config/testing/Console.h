#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/core/Log.h"
#include "engine/gui/GuiStyle.h"
#include "engine/scene/TimeHold.h"

#include <deque>
#include <mutex>
#include <string>
#include <vector>

/// Shows the log to testers, in a window over the game that a button opens. There is one as long as
/// the SDK's debug switch is on.
class Console final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Console>& type);

    static engine::Ref<Console> Instance() { return instance; }

    /// Puts the button that opens the window where the tester overlay leaves room for it.
    static void ChangeDebugButtonPosition(bool isTesterGUIShown);

    void ShowConsole();
    void HideConsole();
    void ClearConsole();

    /// Takes a line of the log; very long ones in pieces. Only the latest lines are kept.
    void HandleLog(const engine::LogMessage& message);
    void StartLog();
    void StopLog();

    /// Finds a line with this text in any letter case, from the last one found on and around the
    /// end; -1 when there is none.
    int FindNext(const std::string& text) { return lastFound = FindLine(text, 1); }
    int FindPrevious(const std::string& text) { return lastFound = FindLine(text, -1); }

    /// Goes on to the next number of lines, as many as the device can show.
    void ChangeNumberOfLoggedMessages();
    static void ToggleLogLevel();

    /// Asks whether to send all lines to the testers' address, and opens the mail.
    void SendLogToMail();

    /// What is shown, one text for each line.
    const std::vector<std::string>& Lines() const { return lines; }
    const std::deque<engine::LogMessage>& Messages() const { return messageStorage; }

    void OnCreate() override;
    void OnEnable() override { StartLog(); }
    void OnDisable() override;
    void OnFrame() override;
    void OnGui() override;

private:
    void OnDebugSet(bool isOn);
    void TakeIncoming();
    void LimitNumberOfMessages();
    void RebuildGUILogLabels();
    int FindLine(const std::string& text, int step) const;
    void ScrollToFound();

    // --- Drawing
    void PrepareStyles();
    void DrawWindow();
    void DrawLines();
    void DrawFirstRow();
    void DrawSecondRow();

    // --- Sending
    void SendDebugButtonClicked(const std::string& button);
    void Send() const;

    void DisableTouch();
    void EnableTouch();

    static engine::Ref<Console> instance;

    engine::LogSubscription subscription; ///< while lines are taken
    std::mutex incomingMutex;
    std::vector<engine::LogMessage> incoming; ///< from all threads, since the last frame

    std::deque<engine::LogMessage> messageStorage;
    int messagesToDisplay = 200;
    bool haveLimit = false; ///< the configuration has been asked for that number
    bool continueLogging = false;
    bool collapse = false; ///< equal lines in a row are shown once
    bool newMessageReceived = false;

    std::vector<std::string> lines;
    std::vector<float> linePositionInScroll; ///< pixels; one more than there are lines
    int lastFound = -1;
    std::string findText = "Plugin";

    bool show = false;
    bool isTesterGUIShown = false;
    engine::TimeHold pause{"testers' console"};
    bool isTouchDisabled = false;
    engine::Vector2 scrollPos;
    engine::Vector2 screenSize; ///< pixels, as window and styles were made for
    engine::Rect windowRect;
    engine::GuiStyle buttonStyle;
    engine::GuiStyle labelStyle;
    engine::GuiStyle fieldStyle;
    engine::GuiStyle toggleStyle;
    engine::GuiStyle windowStyle;
};
