#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

std::string Window(const std::string& name, const std::string& fields = {})
{
    return R"({"name": ")" + name +
           R"(", "components": [{"type": "BoxCollider", "size": [400, 200, 1]},
                                {"type": "MenuWindow")" +
           fields + "}]}";
}

bool IsOpen(const std::string& name)
{
    return MenuManager::Instance().GetMenu(name)->CurrentMenuState() == MenuWindow::MenuState::Open;
}

} // namespace

TEST(Menus, OneWindowReplacesAnotherAndBackLeadsThere)
{
    GameScene scene(Window("Main", R"(, "isDefault": true)") + "," + Window("Map") + "," +
                    Window("Warning", R"(, "windowType": "PopupWindow")"));
    MenuManager& menus = MenuManager::Instance();
    scene.Step(3);
    EXPECT_TRUE(IsOpen("Main"));

    menus.OpenMenu("Map");
    scene.Step(3);
    EXPECT_TRUE(IsOpen("Map"));
    EXPECT_FALSE(IsOpen("Main"));

    menus.OpenMenu("Warning");
    scene.Step(3);
    EXPECT_TRUE(IsOpen("Map")) << "a pop-up lies above it";
    EXPECT_EQ(menus.OpenPopups(), 1);
    menus.CloseMenu("Warning");
    scene.Step(3);
    EXPECT_EQ(menus.OpenPopups(), 0);

    menus.GoBack();
    scene.Step(3);
    EXPECT_TRUE(IsOpen("Main"));
    EXPECT_FALSE(IsOpen("Map"));

    menus.OpenMenu("Nowhere"); // changes nothing
    EXPECT_TRUE(IsOpen("Main"));
}

TEST(Menus, AWindowSlidesInAndIsOutOfSightWhileClosed)
{
    GameScene scene(R"({"name": "Map", "components": [
        {"type": "MenuWindow"},
        {"type": "BoundsObject", "boundsMode": "BoundsRelative", "bounds": {"centre": [0, 0, 0], "size": [300, 200, 1]}},
        {"type": "ScenodeAnimation", "animationTime": 0.2, "boundsObject": ".", "animationData": [
            {"isUsed": true, "positionFromType": "ScreenEdgeOutside", "positionFromEdge": "Bottom"}]}]})");
    scene.Step(3);
    const Ref<MenuWindow> map = MenuManager::Instance().GetMenu("Map");
    EXPECT_LE(map->Transform().Position().y, -200.0f);

    MenuManager::Instance().OpenMenu("Map");
    scene.Step(5);
    EXPECT_TRUE(map->IsAnimating());
    scene.Step(10);
    EXPECT_TRUE(IsOpen("Map"));
    EXPECT_NEAR(map->Transform().Position().y, 0.0f, 0.1f);
}
