#pragma once

#include "engine/core/Geometry.h"
#include "game/scenes/TesselSingleton.h"

#include <array>
#include <vector>

class PaxelWindow;

/// The developers' console. F1 opens and closes it, and so does, in the menu's shop, a sequence of
/// taps in the screen's corners. From it the other tools are opened, each by its digit as well;
/// those that are closed don't exist. The publisher can switch all of it off.
class DevGUITools final : public TesselSingleton<DevGUITools>
{
public:
    static void Describe(engine::TypeBuilder<DevGUITools>&) {}

    /// Reads the publisher's switch and measures the screen. Called whenever the services start.
    void Init();

    void OnCreate() override;
    void OnFrame() override;
    void OnGui() override;

    bool IsConsoleOpen() const { return isConsoleOpen; }

    /// Opens or closes one of the tools, by its place in the list.
    void ToggleTool(std::size_t number);
    bool IsToolOpen(std::size_t number) const;

private:
    /// A tool while it is open.
    struct OpenTool
    {
        engine::Ref<engine::Component> component;
        engine::Ref<engine::SceneObject> ownObject; ///< null: it stands on the level's camera
    };

    void HandleLoadSceneFinished(const std::string& sceneName);
    void HandleTesterShown();

    void ReadKeys();
    void ReadTaps();
    void ProcessTouch(const engine::Vector2& touchPosition);
    void OpenDevPrompt();

    /// Where a new window hides none that is open.
    engine::Rect FindPlace(const PaxelWindow& window) const;

    void DrawCommands();
    void DrawTools();
    void Clear() const;

    std::array<engine::Rect, 5> screenRects; ///< of the taps, in their order
    std::size_t lastTouchID = 0;             ///< the tap that comes next
    bool isCorrectScene = false;
    bool isConsoleOpen = false;
    bool isClearAsked = false;       ///< the next press deletes everything
    std::vector<OpenTool> openTools; ///< by their places in the list
};
