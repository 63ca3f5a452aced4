/*
 * Checks what commands attached to buttons do when their button is pressed or switched. Small test
 * commands record their calls, while the menu test uses the game's own commands on a real window.
 * The setting test follows a value from the stored preference to the switch, and from the switch
 * back to the preference and into the level.
 */
#include "engine/core/TypeBuilder.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/commands/MenuCommands.h"
#include "game/ui/commands/PrefSwitchButtonCommand.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class CountingCommand final : public ButtonCommand
{
public:
    static void Describe(TypeBuilder<CountingCommand>& type) { type.Base<ButtonCommand>(); }

    void HandlePressed(Button&) override { ++count; }

    int count = 0;
};

// Appends each applied value to one text, so a test sees the order and the number of calls as well
// as the last value.
class TestSetting final : public PrefSwitchButtonCommand
{
public:
    static void Describe(TypeBuilder<TestSetting>& type) { type.Base<PrefSwitchButtonCommand>(); }

    void SetValue(bool state) override { applied += state ? "on " : "off "; }

    std::string applied;
};

} // namespace

TEST(ButtonCommands, ActOnceWhileTheButtonShowsThePress)
{
    TypeRegistry::Instance().Add<CountingCommand>("Game");
    InterfaceScene scene(Control("Go", 0, R"({"type": "ScenodeAnimation", "animationTime": 0.5},
            {"type": "Button", "scenodeAnimation": "."}, {"type": "CountingCommand"})"));
    CountingCommand& command = scene.Get<CountingCommand>("Go");
    scene.Step(30);
    scene.Tap({0, 0});
    // Ten steps later the press is still being shown, so the second tap is dropped. Twenty more
    // steps let the animation end, and the third tap counts.
    scene.Step(10);
    scene.Tap({0, 0});
    EXPECT_EQ(command.count, 1);
    scene.Step(20);
    scene.Tap({0, 0});
    EXPECT_EQ(command.count, 2);

    // Without an animation nothing holds taps back, so two in a row both count: 2 + 2 = 4.
    command.button->buttonAnimationType = Button::ButtonAnimationType::None;
    scene.Tap({0, 0});
    scene.Tap({0, 0});
    EXPECT_EQ(command.count, 4);
}

TEST(SwitchCommands, RememberTheSettingAndApplyItToEachLevel)
{
    TypeRegistry::Instance().Add<TestSetting>("Game");
    InterfaceScene scene;
    const std::string key = NameOf(PrefNamesInt::Default);
    // The stored value contradicts the button's default below, which shows that the stored one
    // wins.
    RemotePrefsAgent::SetInt(key, 0);

    SceneObject& object = SceneObject::Create("Setting");
    SwitchButton& button = object.AddComponent<SwitchButton>();
    button.defaultState = true;
    TestSetting& setting = object.AddComponent<TestSetting>();
    scene.Step();
    EXPECT_EQ(setting.applied, "off ") << "as it was stored";
    button.SetState(true);
    EXPECT_EQ(RemotePrefsAgent::GetInt(key), 1);
    // Loading a level applies the setting again although it has not changed, hence the second "on
    // ".
    scene.Level().LevelLoaded();
    EXPECT_EQ(setting.applied, "off on on ");
}

TEST(MenuCommands, OpenAndCloseWindows)
{
    const std::string window =
        R"("components": [{"type": "BoxCollider"}, {"type": "MenuWindow"}]})";
    // Both commands sit on one button and name the same window. Closing does nothing to a closed
    // window, and opening follows, so it ends up open.
    InterfaceScene scene(R"({"name": "Map", )" + window + "," +
                         Control("Button", 0, R"({"type": "Button", "buttonAnimationType": "None"},
            {"type": "CloseMenuCommand", "menuName": "Map"},
            {"type": "OpenMenuCommand", "menuName": "Map"})"));
    const Ref<MenuWindow> map = MenuManager::Instance().GetMenu("Map");
    scene.Tap({0, 0});
    EXPECT_EQ(map->CurrentMenuState(), MenuWindow::MenuState::Open) << "it was closed already";
    // An unknown name makes the open command do nothing, so the effect of the close command
    // remains visible.
    scene.Get<OpenMenuCommand>("Button").menuName = "Nowhere";
    scene.Get<CloseMenuCommand>("Button").menuName = "Map";
    scene.Tap({0, 0});
    EXPECT_EQ(map->CurrentMenuState(), MenuWindow::MenuState::Closed);
}
