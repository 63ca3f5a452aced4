/*
 * Drives a menu with keys and a pad and checks which button is chosen and what a press reaches.
 * The MenuKeys fixture builds a window with buttons at x -60, 0 and 60 and a MenuNavigation beside
 * it. Press feeds a key through the scene's input, Selected reads the choice back, and Releases
 * counts the ups that arrive at a button. Input takes effect as the scene steps, so the checks
 * follow those steps.
 */
#include "engine/physics/Collider.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/navigation/MenuNavigation.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The text of fields lands right behind isDefault, so it must be empty or begin with a comma;
// children is the bare list without its brackets.
std::string DefaultWindow(const std::string& fields, const std::string& children)
{
    return R"({"name": "Window", "components": [{"type": "BoxCollider", "size": [400, 200, 0]},
        {"type": "MenuWindow", "isDefault": true)" +
           fields + R"(}], "children": [)" + children + "]}";
}

struct Releases : Referable
{
    explicit Releases(Button& button) { button.ButtonUp.Add(this, &Releases::HandleUp); }
    void HandleUp(Button&) { ++count; }
    int count = 0;
};

/// Three buttons in a row, of which a panel covers the last.
class MenuKeys : public testing::Test
{
protected:
    // One step sees the key held and another sees it let go, so the same key pressed twice counts
    // as two presses.
    void Press(Key key)
    {
        scene.input->Hold(key);
        scene.Step();
        scene.input->Release(key);
        scene.Step();
    }

    std::string Selected() const
    {
        const Ref<Button> selected = navigation.Selected();
        return selected != nullptr ? selected->Name() : "";
    }

    // Middle stands between the others but is listed last, which makes it the button meant while
    // nothing is chosen. The scene must stay declared before navigation, since that reference is
    // taken from it.
    InterfaceScene scene{
        DefaultWindow("", Control("Left", -60, R"({"type": "Button"})") + "," +
                              Control("Right", 60, R"({"type": "SwitchButton"})") + "," +
                              Control("Middle", 0, R"({"type": "Button"})")) +
        R"(,{"name": "Keys", "components": [{"type": "MenuNavigation", "frame": "Frame"}], "children": [
            {"name": "Frame", "active": false, "components": [{"type": "SpriteBorder"}, {"type": "ButtonHighlightController"}]}]})"};
    MenuNavigation& navigation = scene.Get<MenuNavigation>("Keys");
};

} // namespace

TEST_F(MenuKeys, ArrowsGoFromButtonToButtonAndReturnPresses)
{
    scene.Step(3);
    const Releases middle(scene.Get<Button>("Middle"));
    Press(Key::Return);
    EXPECT_EQ(middle.count, 1) << "without a choice the window's last button is meant";
    EXPECT_EQ(Selected(), "") << "the frame comes with the first arrow";

    // The first arrow brings up the choice without moving it: it lands on Middle and does not go
    // on to Left at -60.
    Press(Key::Left);
    EXPECT_EQ(Selected(), "Middle");
    Press(Key::Right);
    EXPECT_EQ(Selected(), "Right");
    Press(Key::Right);
    EXPECT_EQ(Selected(), "Right") << "there is none beyond";
    const Transform& frame = FindObject("Keys/Frame")->Transform();
    EXPECT_LT(frame.Position().x, 50.0f) << "the frame glides there";
    scene.Step(15);
    EXPECT_NEAR(frame.Position().x, 60, 0.1f);

    Press(Key::Return);
    EXPECT_TRUE(scene.Get<SwitchButton>("Right").State()) << "as a finger would";

    Press(PadButton(0));
    EXPECT_FALSE(scene.Get<SwitchButton>("Right").State());
}

TEST_F(MenuKeys, PassOverWhatAFingerCouldNotPress)
{
    scene.Step(3);
    Press(Key::Left);
    scene.Get<Button>("Right").Object().SetActive(false);
    Press(Key::Right);
    EXPECT_EQ(Selected(), "Middle");

    const Releases middle(scene.Get<Button>("Middle"));
    TouchBlock block;
    block.Take();
    Press(Key::Return);
    block.Release();
    EXPECT_EQ(middle.count, 0);

    MenuManager::Instance().GoBack();
    scene.Step(5);
    Press(Key::Left);
    EXPECT_EQ(Selected(), "") << "no window is open";
}

TEST(MenuKeysInZigzag, GoToTheNextOne)
{
    InterfaceScene scene{DefaultWindow("", Control("Far", -96, R"({"type": "Button"})") + "," +
                                               Control("Next", -48, R"({"type": "Button"})") + "," +
                                               Control("First", 0, R"({"type": "Button"})")) +
                         R"(,{"name": "Keys", "components": [{"type": "MenuNavigation"}]})"};
    // Next now lies about 61 units from First (48 across, 38 up) and Far 96 straight to the left,
    // so the second press must take the nearer one although it is out of line.
    FindObject("Window/Next")->Transform().SetLocalPosition({-48, 38, 0});
    scene.Step(3);
    for (int time = 0; time < 2; ++time)
    {
        scene.input->Hold(Key::Left);
        scene.Step();
        scene.input->Release(Key::Left);
        scene.Step();
    }
    EXPECT_EQ(scene.Get<MenuNavigation>("Keys").Selected()->Name(), "Next");
}

TEST_F(MenuKeys, ShowPlayersWithAPadWhereTheyAreFromTheStart)
{
    scene.input->next.pads.push_back({.id = 1, .name = "Pad"});
    scene.Step(3);
    EXPECT_EQ(Selected(), "Middle");
    EXPECT_TRUE(FindObject("Keys/Frame")->IsActive());

    // Left and Right are equally far from Middle; Right is the later of the two in the window's
    // list.
    scene.Get<Collider>("Middle").SetEnabled(false);
    scene.Step(2);
    EXPECT_EQ(Selected(), "Right") << "some buttons go by letting no finger touch them";
}
