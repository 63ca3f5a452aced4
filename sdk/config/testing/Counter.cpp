/*
 * Draws a small text box over the game, with the text that a derived class puts in displayString.
 * OnCreate ties taps to Reset and changes of the configuration to UpdateParameters, which calls
 * Show or Hide. Show renews the text and places the box, OnFrame places it again when the screen
 * changes size, and OnGui draws it. The touch area is enabled only while the box is shown.
 */
#include "sdk/config/testing/Counter.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/device/DeviceInfo.h"
#include "sdk/config/testing/TouchArea.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

namespace
{

Vector2 SizeOfScreen()
{
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

} // namespace

// The index of the word becomes the enum value, so PM_COUNTER_POS must keep the order of
// DisplayPositionEnum. An unknown word gives the fallback.
DisplayPositionEnum ReadDisplayPosition(std::string_view word, DisplayPositionEnum otherwise)
{
    const auto& words = ParameterValues::PM_COUNTER_POS;
    const auto found = std::ranges::find(words, ToUpper(word));
    return found != words.end() ? static_cast<DisplayPositionEnum>(found - words.begin())
                                : otherwise;
}

void Counter::Describe(TypeBuilder<Counter>&) {}

void Counter::OnCreate()
{
    Gui::SetAutomaticLayout(*this, false); // one label with a place of its own
    touchArea = &Object().AddComponent<TouchArea>();
    touchArea->SetEnabled(false);
    touchArea->AreaTouchUpEvent.Add(this, &Counter::Reset);
    PlatformPluginManager::ConfigurationWasChangedEvent.Add(this, &Counter::UpdateParameters);
    // Needs touchArea, so it comes after AddComponent.
    PlaceBox();
    if (PluginManager::IsPluginManagerReady())
    {
        UpdateParameters();
    }
}

void Counter::UpdateParameters()
{
    if (ToUpper(PluginManager::GetRemoteParameter(layout.showKey)) == "TRUE")
    {
        Show();
    }
    else
    {
        Hide();
    }
}

void Counter::Show()
{
    Reset();
    show = true;
    touchArea->SetEnabled(true);
    // The configuration may have brought another position since the last time.
    PlaceBox();
}

void Counter::Hide()
{
    show = false;
    touchArea->SetEnabled(false);
}

void Counter::PlaceBox()
{
    const auto place = static_cast<int>(ReadDisplayPosition(
        PluginManager::GetRemoteParameter(layout.positionKey), layout.defaultPosition));
    constexpr float lineHeight = 1.3f; // of a letter's
    const int fontSize = DeviceInfo::GetFontSizeForGUI();
    screenSize = SizeOfScreen();
    const Vector2 size{screenSize.x * layout.width,
                       lineHeight * static_cast<float>(fontSize * layout.linesCount) + 8};
    const Vector2 room = screenSize - size;
    // The remainder is the column and the quotient the row, each worth half of the free room:
    // BottomCenter is 7, so column 1 and row 2 give room.x / 2 and room.y.
    backgroundRect = {room.x * static_cast<float>(place % 3) / 2,
                      room.y * static_cast<float>(place / 3) / 2, size.x, size.y};
    touchArea->SetAreaToMonitor(backgroundRect);

    counterStyle = GuiStyle();
    counterStyle.fontSize = fontSize;
    counterStyle.alignment = GuiAlign::UpperCentre;
    counterStyle.normal.fill = Colour{0, 0.5f, 0.5f, 0.8f};
}

void Counter::OnFrame()
{
    if (show && SizeOfScreen() != screenSize)
    {
        PlaceBox();
    }
}

void Counter::OnGui()
{
    if (show && !displayString.empty())
    {
        Gui::SetDepth(2); // behind the testers' overlay
        Gui::Label(backgroundRect, displayString, counterStyle);
    }
}
