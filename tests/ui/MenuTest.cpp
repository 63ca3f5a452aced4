#include "game/ui/touch/DragObserver.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "tests/support/GameScene.h"
#include "tests/support/Windows.h"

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

/// A window that slides in from an edge of the screen within 0.2 s.
std::string SlidingWindow(const std::string& name, const std::string& children = {},
                          const std::string& edge = "Right")
{
    return R"({"name": ")" + name + R"(", "components": [{"type": "MenuWindow"},
        {"type": "BoundsObject", "boundsMode": "BoundsRelative",
         "bounds": {"centre": [0, 0, 0], "size": [300, 200, 1]}},
        {"type": "ScenodeAnimation", "animationTime": 0.2, "boundsObject": ".", "animationData": [
            {"isUsed": true, "positionFromType": "ScreenEdgeOutside",
             "positionFromEdge": ")" +
           edge + R"("}]}], "children": [)" + children + "]}";
}

} // namespace

TEST(Menus, OneWindowReplacesAnotherAndBackLeadsThere)
{
    GameScene scene(Window("Main", R"(, "isDefault": true)") + "," + Window("Map") + "," +
                    Window("Warning", R"(, "windowType": "PopupWindow")"));
    MenuManager& menus = MenuManager::Instance();
    scene.Step(3);
    EXPECT_TRUE(IsWindowOpen("Main"));

    menus.OpenMenu("Map");
    scene.Step(3);
    EXPECT_TRUE(IsWindowOpen("Map"));
    EXPECT_FALSE(IsWindowOpen("Main"));

    menus.OpenMenu("Warning");
    scene.Step(3);
    EXPECT_TRUE(IsWindowOpen("Map")) << "a pop-up lies above it";
    EXPECT_EQ(menus.OpenPopups(), 1);
    menus.CloseMenu("Warning");
    scene.Step(3);
    EXPECT_EQ(menus.OpenPopups(), 0);

    menus.GoBack();
    scene.Step(3);
    EXPECT_TRUE(IsWindowOpen("Main"));
    EXPECT_FALSE(IsWindowOpen("Map"));

    menus.OpenMenu("Nowhere"); // changes nothing
    EXPECT_TRUE(IsWindowOpen("Main"));
}

TEST(Menus, AWindowSlidesInAndIsOutOfSightWhileClosed)
{
    GameScene scene(SlidingWindow("Map", "", "Bottom"));
    scene.Step(3);
    const Ref<MenuWindow> map = MenuManager::Instance().GetMenu("Map");
    EXPECT_LE(map->Transform().Position().y, -200.0f);

    MenuManager::Instance().OpenMenu("Map");
    scene.Step(5);
    EXPECT_TRUE(map->IsAnimating());
    scene.Step(10);
    EXPECT_TRUE(IsWindowOpen("Map"));
    EXPECT_NEAR(map->Transform().Position().y, 0.0f, 0.1f);
}

TEST(Menus, AWindowThatIsReplacedLeavesAcrossAndComesBackFromThere)
{
    GameScene scene(SlidingWindow("Main") + "," + SlidingWindow("Map"));
    MenuManager& menus = MenuManager::Instance();
    const Transform& main = menus.GetMenu("Main")->Transform();
    menus.OpenMenu("Main");
    EXPECT_TRUE(DragObserver::BlockTouches()) << "until it stands still";
    scene.Step(15);
    EXPECT_FALSE(DragObserver::BlockTouches());

    menus.OpenMenu("Map");
    scene.Step(15);
    EXPECT_LT(main.Position().x, -300);
    menus.GoBack();
    scene.Step(3);
    EXPECT_LT(main.Position().x, 0);
    scene.Step(15);
    EXPECT_NEAR(main.Position().x, 0, 0.1f);
    menus.CloseMenu("Main");
    scene.Step(15);
    EXPECT_GT(main.Position().x, 300);
    EXPECT_EQ(menus.CurrentMenu(), nullptr);
    EXPECT_EQ(menus.WindowsInCycle(), 0);
}

TEST(Menus, OpeningAnotherWindowCutsAnOpeningShort)
{
    GameScene scene(SlidingWindow("Main") + "," + SlidingWindow("Map"));
    MenuManager& menus = MenuManager::Instance();
    menus.OpenMenu("Main");
    scene.Step(5);
    menus.OpenMenu("Map");
    EXPECT_EQ(menus.GetMenu("Main")->CurrentMenuState(), MenuWindow::MenuState::Closing);
    scene.Step(15);
    EXPECT_EQ(menus.GetMenu("Main")->CurrentMenuState(), MenuWindow::MenuState::Closed);
    EXPECT_TRUE(IsWindowOpen("Map"));
    EXPECT_GT(std::abs(menus.GetMenu("Main")->Transform().Position().x), 300);
    EXPECT_FALSE(DragObserver::BlockTouches());

    menus.CloseMenu("Map");
    scene.Step(2);
    menus.OpenMenu("Map", false);
    scene.Step(15);
    EXPECT_TRUE(IsWindowOpen("Map"));
    EXPECT_NEAR(menus.GetMenu("Map")->Transform().Position().x, 0, 0.1f);
}

TEST(Menus, WhatIsInsideFollowsTheWindow)
{
    const std::string star = R"({"name": "Star", "components": [{"type": "MenuElement"},
        {"type": "ScenodeAnimation", "animationTime": 0.2, "animationData": [
            {}, {"isUsed": true, "scaleFrom": [0, 0, 0]}]}]})";
    GameScene scene(SlidingWindow("End", star + R"(, {"name": "Text", "components": [
        {"type": "MenuElement"}]})"));
    const Transform& starPlace = FindObject("Star")->Transform();
    MenuManager::Instance().OpenMenu("End");
    scene.Step(11);
    EXPECT_LT(starPlace.LocalScale().x, 0.1f) << "first the window";
    EXPECT_FALSE(IsWindowOpen("End"));
    scene.Step(13);
    EXPECT_EQ(starPlace.LocalScale().x, 1);
    EXPECT_TRUE(IsWindowOpen("End"));

    MenuManager::Instance().CloseMenu("End");
    scene.Step(8);
    EXPECT_LT(starPlace.LocalScale().x, 1);
    EXPECT_NEAR(FindObject("End")->Transform().Position().x, 0, 0.1f) << "last the window";
    scene.Step(20);
    EXPECT_FALSE(MenuManager::Instance().GetMenu("End")->IsAnimating());
}

TEST(Menus, AWindowThatIsDestroyedLeavesNothingBehind)
{
    GameScene scene(SlidingWindow("Main") + "," + SlidingWindow("Main"));
    MenuManager& menus = MenuManager::Instance();
    const Ref<MenuWindow> second = menus.GetMenu("Main");
    const std::vector<Ref<MenuWindow>> windows = FindAll<MenuWindow>();
    const Ref<MenuWindow> first = windows[0] == second ? windows[1] : windows[0];

    Destroy(first->Object());
    scene.Step();
    EXPECT_EQ(menus.GetMenu("Main"), second);
    menus.OpenMenu("Main");
    scene.Step(3);
    Destroy(second->Object());
    scene.Step();
    EXPECT_EQ(menus.GetMenu("Main"), nullptr);
    EXPECT_FALSE(DragObserver::BlockTouches());
}
