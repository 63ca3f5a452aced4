/*
 * Collects log messages and shows them to testers in a window over the game. The log subscription
 * only queues messages under a lock; `OnFrame` moves them to `messageStorage`, and
 * `RebuildGUILogLabels` turns the latest of them into the coloured `lines` that `OnGui` draws.
 * `newMessageReceived` asks for such a rebuild, also when a display setting has changed. Drawing
 * measures the lines and fills `linePositionInScroll`, on which searching and staying at the end
 * rely. Nothing is taken in or drawn while `ZQLogger::Debug` is off.
 */
#include "sdk/config/testing/Console.h"

#include "engine/core/Application.h"
#include "engine/core/DateTime.h"
#include "engine/core/Encoding.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMNativeUtils.h"
#include "sdk/config/testing/TesterGUI.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

namespace
{

// This limits what is kept and mailed, counted in pieces of messages. The limits below concern
// only how many of them the window shows.
constexpr std::size_t msgStorageLimit = 800;
constexpr int msgDisplayStep = 100;
constexpr int msgDisplayLimit = 400;
constexpr int weakDeviceLimit = 200;

constexpr int windowId = 12345;
constexpr float windowMargin = 20;      // pixels
constexpr float messageHeight = 0.065f; // part of the screen
constexpr float scrollEnd = 1e9f;       // further down than any line

constexpr const char* sendButton = "Send";
constexpr const char* cancelButton = "Cancel";

// The number is the index in the storage at the time of the rebuild, so it shifts once old entries
// are dropped.
std::string Coloured(const LogMessage& message, std::size_t number)
{
    const std::string line = "[" + std::to_string(number) + "] " + message.text;
    switch (message.kind)
    {
    case LogKind::Error:
    case LogKind::Exception:
        return "<color=#ff8a80><b>" + line + "</b></color>";
    case LogKind::Warning:
        return "<color=yellow>" + line + "</color>";
    default:
        return line;
    }
}

/// The line with the text that was looked for in another colour.
std::string Highlight(const std::string& line, const std::string& text)
{
    // Both texts are compared in upper case, but the position is used in the line itself, so
    // `ToUpper` must keep the length. Only the first match is marked.
    const std::size_t start = ToUpper(line).find(ToUpper(text));
    // An empty text is found at position 0 and would put a pair of empty tags before the line.
    if (start == std::string::npos || text.empty())
    {
        return line;
    }
    return line.substr(0, start) + "<b><color=fuchsia>" + line.substr(start, text.size()) +
           "</color></b>" + line.substr(start + text.size());
}

} // namespace

Ref<Console> Console::instance;

void Console::Describe(TypeBuilder<Console>&) {}

void Console::OnCreate()
{
    instance = this;
    ZQLogger::DebugWasSet.Add(this, &Console::OnDebugSet);
    LimitNumberOfMessages();
}

void Console::OnDebugSet(bool isOn)
{
    Object().SetActive(isOn);
}

void Console::OnDisable()
{
    // Messages already queued stay in `incoming` and are still taken over by a later `OnFrame`.
    StopLog();
    HideConsole(); // nobody could close it any more, and the game would get no touches
    pause.Release();
}

void Console::ChangeDebugButtonPosition(bool isTesterGUIShown)
{
    // Callers need not know whether a console exists; without one the call does nothing.
    if (instance != nullptr)
    {
        instance->isTesterGUIShown = isTesterGUIShown;
    }
}

// --- Taking lines

void Console::StartLog()
{
    continueLogging = true;
    // The callback does no more than queue, so storage and lines are changed only from the frame
    // and the GUI and need no lock of their own. Assigning a new subscription replaces the one
    // before.
    subscription = LogSubscription([this](const LogMessage& message) {
        const std::lock_guard lock(incomingMutex);
        incoming.push_back(message);
    });
}

void Console::StopLog()
{
    continueLogging = false;
    subscription = {};
}

void Console::OnFrame()
{
    if (!ZQLogger::Debug())
    {
        return;
    }
    // The limit is read once, as soon as parameters are available, so that it does not undo a
    // later choice by button. If it is no number, the present value stays.
    if (!haveLimit && PluginManager::IsPluginManagerReady())
    {
        haveLimit = true;
        messagesToDisplay =
            ParseInt(PluginManager::GetParameter("PM_DEBUG_LIMIT")).value_or(messagesToDisplay);
        LimitNumberOfMessages();
    }
    TakeIncoming();
    // The flag is cleared as it is read, and however many messages a frame brought, the lines are
    // rebuilt once.
    if (std::exchange(newMessageReceived, false))
    {
        RebuildGUILogLabels();
    }
}

void Console::TakeIncoming()
{
    std::vector<LogMessage> taken;
    {
        const std::lock_guard lock(incomingMutex);
        // Swapping empties the queue and keeps the lock short. The messages are handled after it
        // is released, so a line logged meanwhile can be queued without waiting.
        taken.swap(incoming);
    }
    for (const LogMessage& message : taken)
    {
        HandleLog(message);
    }
}

void Console::HandleLog(const LogMessage& message)
{
    // Each piece of a long message is an entry of its own. If 799 are stored and a message gives
    // three, the two oldest are dropped.
    for (std::string& piece : StringUtils::CutIntoPieces(message.text))
    {
        messageStorage.push_back({message.kind, std::move(piece), message.context});
    }
    while (messageStorage.size() > msgStorageLimit)
    {
        messageStorage.pop_front();
    }
    newMessageReceived = true;
}

void Console::ClearConsole()
{
    messageStorage.clear();
    RebuildGUILogLabels();
}

void Console::ChangeNumberOfLoggedMessages()
{
    // Where 400 lines are allowed, repeated presses lead from 100 over 200, 300 and 400 back to
    // 100.
    messagesToDisplay += msgDisplayStep;
    if (messagesToDisplay > msgDisplayLimit)
    {
        messagesToDisplay = msgDisplayStep;
    }
    LimitNumberOfMessages();
}

void Console::LimitNumberOfMessages()
{
    const int most = PluginManager::IsGoodDevice(false) ? msgDisplayLimit : weakDeviceLimit;
    // Brings any value into range: 20 becomes 100, and 1000 becomes 400, or 200 on a weaker
    // device.
    messagesToDisplay = std::clamp(messagesToDisplay, msgDisplayStep, most);
    newMessageReceived = true;
}

void Console::ToggleLogLevel()
{
    const ShowLogs level = ZQLogger::LogsToShow();
    // Goes to the next level by adding one to its number, and from `ALL` back to `NONE`. This
    // needs the values of `ShowLogs` to follow one another without gaps.
    ZQLogger::SetLogsToShow(level >= ShowLogs::ALL
                                ? ShowLogs::NONE
                                : static_cast<ShowLogs>(static_cast<int>(level) + 1));
    ZQLogger::Info(LogPriority::High, "ShowLogs set to: ", NameOf(ZQLogger::LogsToShow()));
}

void Console::RebuildGUILogLabels()
{
    // Whoever reads the end goes on reading there.
    const bool isAtEnd =
        lines.empty() || scrollPos.y + windowRect.height >= linePositionInScroll.back();

    // The test above must come before this, as it needs the old lines and positions. The last
    // position is the lower end of the last line: with a window of 800 and an end at 5000, a
    // scroll position of 4300 still counts as the end.
    lines.clear();
    const std::size_t count = messageStorage.size();
    // The minimum keeps the unsigned difference from wrapping: of 800 entries with 200 wanted it
    // starts at 600, of 50 with 100 wanted at 0.
    const std::size_t first = count - std::min(count, static_cast<std::size_t>(messagesToDisplay));
    for (std::size_t index = first; index < count; ++index)
    {
        // Only direct neighbours count as repeats, so a run of equal messages shows its first. The
        // first entry in range has no neighbour to compare with and is always shown.
        const bool isRepeated =
            index > first && messageStorage[index].text == messageStorage[index - 1].text;
        if (!collapse || !isRepeated)
        {
            lines.push_back(Coloured(messageStorage[index], index));
        }
    }
    // One position more than there are lines, the extra one for the end of the last. All are zero
    // until `DrawLines` has measured the new lines.
    linePositionInScroll.assign(lines.size() + 1, 0);
    // Keeps the found line within the new list; with no lines it becomes -1, which means none.
    lastFound = std::min(lastFound, static_cast<int>(lines.size()) - 1);
    if (isAtEnd)
    {
        // The heights are not known yet, so a place beyond any line stands for the end.
        scrollPos.y = scrollEnd;
    }
}

// --- Searching

int Console::FindLine(const std::string& text, int step) const
{
    const int count = static_cast<int>(lines.size());
    if (text.empty() || count == 0)
    {
        return -1;
    }
    const std::string wanted = ToUpper(text);
    int index = step < 0 && lastFound < 0 ? 0 : lastFound;
    for (int tried = 0; tried < count; ++tried)
    {
        // Adding `count` keeps the remainder from being negative, and the search runs round both
        // ends. The line found last is tried last, so it is found again if it is the only match.
        index = (index + step + count) % count;
        if (ToUpper(lines[static_cast<std::size_t>(index)]).find(wanted) != std::string::npos)
        {
            return index;
        }
    }
    return -1;
}

void Console::ScrollToFound()
{
    if (lastFound >= 0)
    {
        scrollPos.y = linePositionInScroll[static_cast<std::size_t>(lastFound)];
    }
}

// --- The window

void Console::ShowConsole()
{
    show = true;
    DisableTouch();
}

void Console::HideConsole()
{
    show = false;
    // The tester may have given the touches back already with the button in the second row.
    if (isTouchDisabled)
    {
        EnableTouch();
    }
}

void Console::DisableTouch()
{
    isTouchDisabled = true;
    PlatformPluginManager::DisableTouchesforTesterGUI();
}

void Console::EnableTouch()
{
    isTouchDisabled = false;
    if (!TesterGUI::IsShown()) // it still needs them
    {
        PlatformPluginManager::EnableTouchesforTesterGUI();
    }
}

void Console::OnGui()
{
    if (!ZQLogger::Debug())
    {
        return;
    }
    const Vector2 size{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // Sizes of text and window depend on the screen, so a change, such as a rotation, rebuilds
    // both. A window that was moved then returns to its usual place.
    if (size != screenSize)
    {
        screenSize = size;
        PrepareStyles();
    }
    Gui::SetDepth(-1); // in front of the overlay, which has a free place for the button
    if (show)
    {
        DrawWindow();
        return;
    }
    const Rect button = isTesterGUIShown ? PMUtils::MakeRect(0.834f, 0.075f, 0.166f, 0.075f)
                                         : PMUtils::MakeRect(3.0f / 7, 0, 1.0f / 7, 0.075f);
    if (Gui::Button(button, "DEBUG", buttonStyle))
    {
        ShowConsole();
    }
}

void Console::PrepareStyles()
{
    const GuiSkin& skin = GuiSkin::Current();
    buttonStyle = PMUtils::CreateStyle(skin.button);
    labelStyle = PMUtils::CreateStyle(skin.label, Colour::White(), GuiAlign::UpperLeft);
    fieldStyle = PMUtils::CreateStyle(skin.textField);
    toggleStyle = PMUtils::CreateStyle(skin.toggle);
    toggleStyle.SetTextColour(Colour::White());
    windowStyle = PMUtils::CreateStyle(skin.window, Colour{0.06f, 0.2f, 0.21f, 0.98f},
                                       Colour::White(), GuiAlign::UpperCentre);
    // A margin on all sides: a screen of 1920 by 1080 gives a window of 1880 by 1040.
    windowRect = {windowMargin, windowMargin, screenSize.x - 2 * windowMargin,
                  screenSize.y - 2 * windowMargin};
}

void Console::DrawWindow()
{
    GuiStyle& bar = GuiSkin::Current().verticalScrollbar;
    // The skin is shared and `bar` is a reference into it. The usual style is put back after the
    // window, or the wide scrollbar would appear in other GUIs too.
    const GuiStyle usualBar = bar;
    bar = PMUtils::CreateVerticalScrollbarStyle(0.036f);
    windowRect = Gui::Window(
        windowId, windowRect, std::string("Console & PM v. ") + PluginManager::version,
        [this] {
            DrawLines();
            DrawFirstRow();
            DrawSecondRow();
        },
        windowStyle);
    bar = usualBar;
}

void Console::DrawLines()
{
    const float width = windowRect.width - GuiSkin::Current().verticalScrollbar.fixedWidth - 20;
    // What the title and the two rows of buttons leave over, with half a row to spare. In a window
    // of 1040 with a title of 30 and rows of 70 that is 1040 - 30 - 175 - 20 = 815.
    const float room = windowRect.height - windowStyle.Size("Console").y -
                       2.5f * static_cast<float>(PMUtils::GetPixelHeight(messageHeight)) - 20;
    const GuiScrollView view(scrollPos, {.height = room, .expandWidth = true});
    for (std::size_t index = 0; index < lines.size(); ++index)
    {
        const bool isFound = static_cast<int>(index) == lastFound;
        const std::string& line = lines[index];
        const float height = labelStyle.Height(line, width);
        Gui::Label(isFound ? Highlight(line, findText) : line, {.width = width, .height = height},
                   labelStyle);
        // Each line ends where the next begins, so the positions add up from 0. Heights differ
        // from line to line, which is why this is done while drawing and not in the rebuild.
        linePositionInScroll[index + 1] =
            linePositionInScroll[index] + height + labelStyle.margin.y * 2;
    }
}

void Console::DrawFirstRow()
{
    const GuiOptions cell{.height = static_cast<float>(PMUtils::GetPixelHeight(messageHeight)),
                          .expandWidth = true};
    const float scrollStep = 2 * cell.height * Time::FramesAt60();
    const GuiRow row({.height = cell.height});
    if (Gui::Button({"Clear", "Clear the contents of the console."}, cell, buttonStyle))
    {
        ClearConsole();
    }
    if (Gui::Button("Find Prev", cell, buttonStyle))
    {
        FindPrevious(findText);
        ScrollToFound();
    }
    findText = Gui::TextField(findText, cell, fieldStyle);
    if (Gui::Button("Find Next", cell, buttonStyle))
    {
        FindNext(findText);
        ScrollToFound();
    }
    if (Gui::Button("Log " + NameOf(ZQLogger::LogsToShow()), cell, buttonStyle))
    {
        ToggleLogLevel();
    }
    if (Gui::Button("Log " + std::to_string(messagesToDisplay), cell, buttonStyle))
    {
        ChangeNumberOfLoggedMessages();
    }
    if (Gui::RepeatButton("Up", cell, buttonStyle))
    {
        scrollPos.y = std::max(0.0f, scrollPos.y - scrollStep);
    }
}

void Console::DrawSecondRow()
{
    const GuiOptions cell{.height = static_cast<float>(PMUtils::GetPixelHeight(messageHeight)),
                          .expandWidth = true};
    const float scrollStep = 2 * cell.height * Time::FramesAt60();
    const GuiRow row({.height = cell.height});
    if (Gui::Button("Hide", cell, buttonStyle))
    {
        HideConsole();
    }
    if (Gui::Toggle(collapse, {"Collapse", "Hide repeated messages."}, cell, toggleStyle) !=
        collapse)
    {
        collapse = !collapse;
        // The lines are rebuilt in the next frame, not in the middle of drawing.
        newMessageReceived = true;
    }
    if (Gui::Button(pause.IsHeld() ? "Unpause" : "Pause", cell, buttonStyle))
    {
        pause.IsHeld() ? pause.Release() : pause.Stop();
    }
    if (Gui::Button(isTouchDisabled ? "Enable Touch" : "Disable Touch", cell, buttonStyle))
    {
        isTouchDisabled ? EnableTouch() : DisableTouch();
    }
    if (Gui::Button(continueLogging ? "Stop Log" : "Start Log", cell, buttonStyle))
    {
        continueLogging ? StopLog() : StartLog();
    }
    if (Gui::Button("Send Log", cell, buttonStyle))
    {
        SendLogToMail();
    }
    if (Gui::RepeatButton("Down", cell, buttonStyle))
    {
        scrollPos.y += scrollStep;
    }
}

// --- Sending

void Console::SendLogToMail()
{
    HideConsole();
    // Removed before it is added, so that asking twice does not register the handler twice and
    // send two mails.
    PluginManager::PopupButtonClickEvent.Remove(this, &Console::SendDebugButtonClicked);
    PluginManager::PopupButtonClickEvent.Add(this, &Console::SendDebugButtonClicked);
    PluginManager::ShowPopup("Send Logs", "Do you want to send the debug logs?",
                             std::vector<std::string>{cancelButton, sendButton});
}

void Console::SendDebugButtonClicked(const std::string& button)
{
    // One answer ends the registration, whichever it is. Otherwise the buttons of later popups
    // would arrive here and open the console.
    PluginManager::PopupButtonClickEvent.Remove(this, &Console::SendDebugButtonClicked);
    // "Send" stands at index 1 in the list given to `ShowPopup`, and "1" is accepted as well as
    // the caption.
    if (button == sendButton || button == "1")
    {
        Send();
    }
    ShowConsole();
}

void Console::Send() const
{
    constexpr std::size_t longestMail = 100'000; // bytes that can be handed to a mail program

    const std::string subject = std::string("ZQSDK v.") + PluginManager::version +
                                " Debug Log of " + PMNativeUtils::GetBundleIdentifier();
    // The latest lines first, in case there is no room for all.
    std::vector<std::string> rows;
    std::size_t length = 0;
    // Counts down from the size and uses `index - 1`, as an unsigned index could not go below 0 to
    // end the loop.
    for (std::size_t index = messageStorage.size(); index > 0; --index)
    {
        std::string row = "[" + std::to_string(index - 1) + "] " +
                          StringUtils::ChangeLinkPrefixes(messageStorage[index - 1].text);
        // Measured in its escaped form, which is longer: a line break alone becomes three
        // characters. The row that passes the limit is left out along with all older ones; subject
        // and heading are not counted.
        length += EscapeUrl(row + "\n").size();
        if (length > longestMail)
        {
            break;
        }
        rows.push_back(std::move(row));
    }
    // Back to the order of the window, oldest first.
    std::ranges::reverse(rows);
    // The number of messages in the text is that of all stored entries, even if not all of them
    // had room.
    PluginManager::ShowMailComposer(
        PluginManager::GetParameter("PM_LOG_MAIL"), subject,
        Format("{0}\nDebug has: {1} messages. Time created: {2}\n\n\n{3}\n", subject,
               messageStorage.size(), ToText(DateTime::Now()), Join(rows, "\n")));
}
