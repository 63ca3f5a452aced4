/*
 * Draws the developers' console and opens or closes the tools in its list. OnFrame reads F1, the
 * digits and the corner taps, OnGui draws the list as toggles, and both ways end in ToggleTool,
 * which creates or destroys the tool. A tool's place in the list is its identity: its digit, its
 * entry in openTools and pictureTool depend on it. OnCreate must have sized openTools before a
 * tool is asked about, and Init must have measured the corners before taps are compared with them.
 */
#include "game/devtools/DevGUITools.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/devtools/DebugMode.h"
#include "game/devtools/FlyThrough.h"
#include "game/devtools/HUDFPS.h"
#include "game/devtools/RenderTimeInMs.h"
#include "game/devtools/ScreenShotMaker.h"
#include "game/devtools/TestPanels.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "sdk/config/testing/TesterGUI.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

namespace
{

constexpr const char* allowedMenuName = "Shop";
constexpr const char* testConfigNameAppendix = "_Test";
constexpr const char* localParameterUrlKey = "xmlUrl";
constexpr Key consoleKey = Key::F1;

/// The corners in the order in which they are to be tapped.
enum class Corner
{
    BottomLeft,
    BottomRight,
    TopLeft,
    TopRight
};
constexpr std::array<Corner, 5> accessCode{Corner::TopLeft, Corner::BottomRight, Corner::TopLeft,
                                           Corner::TopRight, Corner::BottomLeft};

// A square with a quarter of the screen's width as its side; y counts from the bottom. On a screen
// of 1600 by 900 the side is 400, and the top right corner begins at x 1200, y 500.
Rect AreaOf(Corner corner)
{
    const auto width = static_cast<float>(Screen::Width());
    const auto height = static_cast<float>(Screen::Height());
    const float side = width / 4.0f;
    const bool isRight = corner == Corner::BottomRight || corner == Corner::TopRight;
    const bool isTop = corner == Corner::TopLeft || corner == Corner::TopRight;
    return {isRight ? width - side : 0.0f, isTop ? height - side : 0.0f, side, side};
}

// The comparisons are strict, so areas that merely share an edge don't overlap: one from y 20 to
// 140 leaves another free to begin at 140.
bool Overlap(const Rect& a, const Rect& b)
{
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height &&
           b.y < a.y + a.height;
}

template <class Tool>
Component& AddTool(SceneObject& object)
{
    return object.AddComponent<Tool>();
}

/// Everything that the console opens. The digits 1 to 9 and 0 stand for the first ten.
struct Tool
{
    const char* name;
    Component& (*add)(SceneObject& object);
    bool isOnCamera = false;
};
constexpr std::array tools{
    Tool{"Frames per second",
         [](SceneObject& object) -> Component& {
             HUDFPS& counter = object.AddComponent<HUDFPS>();
             // Must be set before OnFirstFrame reads it; otherwise the counter would wait for
             // ENABLE_FPS instead of starting at once.
             counter.followsConfiguration = false;
             return counter;
         }},
    Tool{"Drawing time", &AddTool<RenderTimeInMs>, true},
    Tool{"Picture", &AddTool<DebugMode>},
    Tool{"Draw distance", &AddTool<GUICameraFarClipPlane>},
    Tool{"Time scale", &AddTool<GUITimeScale>},
    Tool{"Free camera (mouse, arrows)", &AddTool<FlyThrough>},
    Tool{"Pictures with K", &AddTool<ScreenShotMaker>, true},
    Tool{"Upgrades", &AddTool<GarageUpgradesTest>},
    Tool{"Unlock levels", &AddTool<GUIUnlockAll>},
    Tool{"Load a scene", &AddTool<LoadSceneGUI>},
};
// Place of "Picture" in the list above, counted from 0; it has to move along when an entry is put
// before it.
constexpr std::size_t pictureTool = 2;

// Place 0 gives '1', place 8 gives '9' and place 9 gives '0', since 10 % 10 is 0. An eleventh tool
// would get '1' again and open and close along with the first.
Key KeyOfTool(std::size_t number)
{
    return KeyOf(static_cast<char>('0' + (number + 1) % 10));
}

} // namespace

// --- Start

void DevGUITools::OnCreate()
{
    // Comes first, because IsToolOpen and ToggleTool index it without a check, and the testers'
    // event below leads to both.
    openTools.resize(tools.size());
    // The event reports later loads; the scene that is already there has to be passed in by hand.
    HandleLoadSceneFinished(VantorSceneManager::CurrentSceneName());
    VantorSceneManager::LoadSceneFinished.Add(this, &DevGUITools::HandleLoadSceneFinished);
    TesterGUI::WasShownEvent.Add(this, &DevGUITools::HandleTesterShown);
}

void DevGUITools::Init()
{
    SetEnabled(!PluginManagerUtil::GetRemoteParamBool(RemoteParamName::DISABLE_CONFIG_GESTURE));
    for (std::size_t step = 0; step < accessCode.size(); ++step)
    {
        screenRects[step] = AreaOf(accessCode[step]);
    }
}

void DevGUITools::HandleLoadSceneFinished(const std::string& sceneName)
{
    isCorrectScene = sceneName == VantorSceneManager::MenuSceneName();
}

void DevGUITools::HandleTesterShown()
{
    // ToggleTool alone would close the window if it were already open.
    if (!IsToolOpen(pictureTool))
    {
        ToggleTool(pictureTool);
    }
}

// --- Opening it

void DevGUITools::OnFrame()
{
    ReadKeys();
    ReadTaps();
}

void DevGUITools::ReadKeys()
{
    if (Input::WasPressed(consoleKey) && Application::Current().isDevelopmentBuild)
    {
        isConsoleOpen ? void(isConsoleOpen = false) : OpenDevPrompt();
    }
    if (!isConsoleOpen || Gui::IsControlActive())
    {
        return; // digits may belong to a text
    }
    for (std::size_t number = 0; number < tools.size(); ++number)
    {
        if (Input::WasPressed(KeyOfTool(number)))
        {
            ToggleTool(number);
        }
    }
}

void DevGUITools::ReadTaps()
{
    if (!isCorrectScene || Input::Touches().empty())
    {
        return;
    }
    const MenuManager& menus = MenuManager::Instance();
    const auto isShop = [](const Ref<MenuWindow>& window) {
        return window != nullptr && window->Name() == allowedMenuName;
    };
    // Only the first touch counts, and only as it ends, so holding a finger down doesn't advance
    // the sequence.
    const Touch& touch = Input::Touches().front();
    if ((isShop(menus.CurrentMenu()) || isShop(menus.CurrentPopupMenu())) &&
        touch.phase == TouchPhase::Ended)
    {
        ProcessTouch(touch.position);
    }
}

// lastTouchID is the step awaited. A tap outside the awaited corner starts the sequence over and
// isn't itself taken as the first step: after top left, top left the step is 0, and top left is
// needed once more. The fifth hit makes it 5, the size of screenRects, which opens the console.
void DevGUITools::ProcessTouch(const Vector2& touchPosition)
{
    if (!screenRects[lastTouchID].Contains(touchPosition))
    {
        lastTouchID = 0;
        return;
    }
    if (++lastTouchID == screenRects.size())
    {
        lastTouchID = 0;
        OpenDevPrompt();
    }
}

void DevGUITools::OpenDevPrompt()
{
    LogInfo("OPEN CONSOLE");
    // An unanswered "Really?" from the last time must not survive, or a single press would delete
    // everything.
    isClearAsked = false;
    isConsoleOpen = true;
}

// --- The tools

bool DevGUITools::IsToolOpen(std::size_t number) const
{
    return openTools[number].component != nullptr;
}

void DevGUITools::ToggleTool(std::size_t number)
{
    OpenTool& open = openTools[number];
    if (open.component != nullptr)
    {
        // A tool on the camera has no ownObject, so only its component goes and the camera stays.
        open.ownObject != nullptr ? Destroy(open.ownObject) : Destroy(open.component);
        open = {};
        return;
    }
    const Tool& tool = tools[number];
    if (tool.isOnCamera)
    {
        // Without a main camera the component stays null, and the tool still counts as closed.
        if (const Ref<Camera> camera = Camera::Main())
        {
            open.component = &tool.add(camera->Object());
        }
    }
    else
    {
        open.ownObject = &SceneObject::Create(tool.name, &Transform());
        open.component = &tool.add(*open.ownObject);
    }
    if (auto* const window = dynamic_cast<PaxelWindow*>(open.component.Get()))
    {
        // The window is already in openTools here, so FindPlace has to leave it out of its search.
        window->screenRect = FindPlace(*window);
    }
}

// Starting from the window's own place, drops below whichever open window is in the way, and
// begins a new column 430 pixels to the right once the bottom is passed. With a window from y 20
// to 140 in the way, the next try is at 150. Each step goes down or to the right, so the search
// ends.
Rect DevGUITools::FindPlace(const PaxelWindow& window) const
{
    constexpr float gap = 10.0f;
    constexpr float columnWidth = 430.0f;
    const auto hidden = [&](const Rect& place) -> const PaxelWindow* {
        for (const OpenTool& open : openTools)
        {
            const auto* const other = dynamic_cast<const PaxelWindow*>(open.component.Get());
            if (other != nullptr && other != &window && Overlap(place, other->screenRect))
            {
                return other;
            }
        }
        return nullptr;
    };
    Rect place = window.screenRect;
    while (const PaxelWindow* const other = hidden(place))
    {
        place.y = other->screenRect.y + other->screenRect.height + gap;
        if (place.y + place.height > static_cast<float>(Screen::Height()))
        {
            place.y = window.screenRect.y;
            place.x += columnWidth;
        }
        if (place.x + place.width > static_cast<float>(Screen::Width()))
        {
            return window.screenRect; // the screen is full
        }
    }
    return place;
}

// --- What it shows

void DevGUITools::OnGui()
{
    if (!isConsoleOpen)
    {
        return;
    }
    const auto width = static_cast<float>(Screen::Width());
    const auto height = static_cast<float>(Screen::Height());
    Gui::SetDepth(-2);
    const GuiArea area({width * 0.58f, height * 0.03f, width * 0.41f, height * 0.72f},
                       GuiSkin::Current().window);
    DrawCommands();
    DrawTools();
}

void DevGUITools::DrawCommands()
{
    const GuiOptions size{.width = static_cast<float>(Screen::Width()) * 0.125f,
                          .height = static_cast<float>(Screen::Height()) * 0.125f};
    const GuiRow row;
    if (Gui::Button(
            {isClearAsked ? "Really?" : "Clear", "Deletes all saved data, and ends the game"},
            size))
    {
        if (isClearAsked)
        {
            isConsoleOpen = false;
            Clear();
        }
        isClearAsked = !isClearAsked;
    }
    if (Gui::Button({"PM 1", "Loads the configuration again"}, size))
    {
        isConsoleOpen = false;
        LogInfo("DEV CMD REFRESHING CONFIG");
        PluginManager::RefreshConfig();
    }
    if (Gui::Button({"PM 2", "Loads the test configuration"}, size))
    {
        isConsoleOpen = false;
        LogInfo(std::string("DEV CMD REFRESHING TEST CONFIG: ") + testConfigNameAppendix);
        PluginManager::RefreshConfig(PluginManager::GetLocalParameter(localParameterUrlKey) +
                                     testConfigNameAppendix);
    }
}

void DevGUITools::DrawTools()
{
    for (std::size_t number = 0; number < tools.size(); ++number)
    {
        const std::string label =
            std::string(1, static_cast<char>(KeyOfTool(number))) + "  " + tools[number].name;
        const bool isOpen = IsToolOpen(number);
        // Toggle returns the state after this pass, so a difference means a click; openTools alone
        // keeps the state, which lets digits and toggles agree.
        if (Gui::Toggle(isOpen, label) != isOpen)
        {
            ToggleTool(number);
        }
    }
}

void DevGUITools::Clear() const
{
    LogInfo("DEV CMD CLEARING");
    RemotePrefsAgent::DeleteAll();
    const std::string& data = Folders::Current().persistent;
    if (FolderExists(data))
    {
        for (const std::string& folder : ListFolders(data))
        {
            Delete(PathInside(data, folder));
        }
    }
    Application::Current().Quit();
}
