/*
 * Opens and closes windows through MenuManager and checks their state, their place and whether
 * touches are blocked. The helpers write windows as JSON: plain ones, ones that slide in from an
 * edge, and stars inside them that grow. A frame lasts 0.02 s, so an animation of 0.2 s takes 10
 * frames, and the tests choose their steps to look before, during or after it. Later tests
 * interrupt animations by new requests, by hiding objects and by destroying them, and one does so
 * at random. Its final states are judged by ExpectInPlace.
 */
#include "game/ui/touch/DragObserver.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "tests/support/GameScene.h"
#include "tests/support/Windows.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The fields are pasted in behind the type, so they must begin with a comma unless they are empty.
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
    // The bounds tell the animation how large the window is, so that it can start wholly outside
    // the screen. The children are pasted into an array and need commas between them.
    return R"({"name": ")" + name + R"(", "components": [{"type": "MenuWindow"},
        {"type": "BoundsObject", "boundsMode": "BoundsRelative",
         "bounds": {"centre": [0, 0, 0], "size": [300, 200, 1]}},
        {"type": "ScenodeAnimation", "animationTime": 0.2, "boundsObject": ".", "animationData": [
            {"isUsed": true, "positionFromType": "ScreenEdgeOutside",
             "positionFromEdge": ")" +
           edge + R"("}]}], "children": [)" + children + "]}";
}

/// A part of a window that grows within 0.2 s.
std::string Star(const std::string& name)
{
    // The first entry of animationData stays empty because the place belongs there, as in
    // SlidingWindow; the scale is the second.
    return R"({"name": ")" + name + R"(", "components": [{"type": "MenuElement"},
        {"type": "ScenodeAnimation", "animationTime": 0.2, "animationData": [
            {}, {"isUsed": true, "scaleFrom": [0, 0, 0]}]}]})";
}

/// Whether a window and its star stand where their state wants them.
void ExpectInPlace(const std::string& name)
{
    // Expects an object called Star and the name of the window, which must be active when the
    // window is open. A window that is still opening or closing fails here, since anything but
    // Open has to be Closed.
    const Ref<MenuWindow> window = MenuManager::Instance().GetMenu(name);
    const Vector3 place = window->Transform().Position();
    if (window->CurrentMenuState() == MenuWindow::MenuState::Open)
    {
        EXPECT_NEAR(place.x, 0, 0.1f) << name;
        EXPECT_NEAR(place.y, 0, 0.1f) << name;
        EXPECT_NEAR(FindObject("Star" + name)->Transform().LocalScale().x, 1, 0.01f) << name;
    }
    else
    {
        EXPECT_EQ(window->CurrentMenuState(), MenuWindow::MenuState::Closed) << name;
        // Either axis will do, because the windows leave by different edges.
        EXPECT_TRUE(std::abs(place.x) > 300 || std::abs(place.y) > 190) << name;
    }
}

} // namespace

TEST(Menus, OneWindowReplacesAnotherAndBackLeadsThere)
{
    GameScene scene(Window("Main", R"(, "isDefault": true)") + "," + Window("Map") + "," +
                    Window("Warning", R"(, "windowType": "PopupWindow")"));
    MenuManager& menus = MenuManager::Instance();
    // Nobody opens Main: isDefault lets it open by itself in the first frames.
    scene.Step(3);
    EXPECT_TRUE(IsWindowOpen("Main"));

    menus.OpenMenu("Map");
    scene.Step(3);
    EXPECT_TRUE(IsWindowOpen("Map"));
    EXPECT_FALSE(IsWindowOpen("Main"));

    menus.OpenMenu("Warning");
    scene.Step(3);
    EXPECT_TRUE(IsWindowOpen("Map")) << "a pop-up lies above it";
    // The pop-up is counted apart from the windows that replace each other, so closing it leaves
    // Map open and GoBack afterwards leads from Map to Main.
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
    // 5 frames are half of the 0.2 s, so the window must be on its way; the 10 that follow carry
    // it past the end.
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
    // The block is there before any frame passes, so no touch can slip in between the request and
    // the first movement.
    EXPECT_TRUE(DragObserver::BlockTouches()) << "until it stands still";
    scene.Step(15);
    EXPECT_FALSE(DragObserver::BlockTouches());

    menus.OpenMenu("Map");
    scene.Step(15);
    // Main came from the right and makes room to the left, so it crosses the screen.
    EXPECT_LT(main.Position().x, -300);
    menus.GoBack();
    scene.Step(3);
    // Three frames into its return Main is still left of the middle, which shows the side it comes
    // from.
    EXPECT_LT(main.Position().x, 0);
    scene.Step(15);
    EXPECT_NEAR(main.Position().x, 0, 0.1f);
    menus.CloseMenu("Main");
    scene.Step(15);
    // Closed without a successor, Main goes back to the right edge it first came from, and no
    // window is left in the cycle.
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
    // Main is halfway in when Map is asked for. It has to turn round at once instead of finishing
    // its opening first.
    EXPECT_EQ(menus.GetMenu("Main")->CurrentMenuState(), MenuWindow::MenuState::Closing);
    scene.Step(15);
    EXPECT_EQ(menus.GetMenu("Main")->CurrentMenuState(), MenuWindow::MenuState::Closed);
    EXPECT_TRUE(IsWindowOpen("Map"));
    EXPECT_GT(std::abs(menus.GetMenu("Main")->Transform().Position().x), 300);
    // Main's opening was cut off, so the block it took must have been given back as well.
    EXPECT_FALSE(DragObserver::BlockTouches());

    menus.CloseMenu("Map");
    scene.Step(2);
    // Map is two frames into its closing when it is opened without animation. The closing that was
    // under way may not go on and carry it off afterwards.
    menus.OpenMenu("Map", false);
    scene.Step(15);
    EXPECT_TRUE(IsWindowOpen("Map"));
    EXPECT_NEAR(menus.GetMenu("Map")->Transform().Position().x, 0, 0.1f);
}

TEST(Menus, APopupThatIsClosedWhileItOpensUncoversTheOneBelow)
{
    // The text closes the window's component and begins its children, which is why the scene below
    // adds just the end of the array and of the object.
    const std::string star = R"(, "windowType": "PopupWindow"}], "children": [)" + Star("Star");
    GameScene scene(Window("Pause", R"(, "windowType": "PopupWindow")") +
                    R"(,{"name": "Settings", "components": [{"type": "MenuWindow")" + star + "]}");
    MenuManager& menus = MenuManager::Instance();
    menus.OpenMenu("Pause");
    scene.Step(2);
    menus.OpenMenu("Settings");
    scene.Step(2);
    EXPECT_EQ(menus.TopWindow(), menus.GetMenu("Settings"));
    menus.CloseMenu("Settings");
    // No frame has passed since the closing began and the star has yet to shrink, but Pause must
    // already count as the top.
    EXPECT_EQ(menus.CurrentPopupMenu(), menus.GetMenu("Pause"));
    EXPECT_EQ(menus.TopWindow(), menus.GetMenu("Pause"));
}

TEST(Menus, AWindowThatMakesRoomIsClosedBeforeTheOtherIsOpen)
{
    struct Order : Referable
    {
        // MenuManager must exist before this is built, so it has to come after the scene.
        Order()
        {
            MenuManager::Instance().MenuOpened.Add(this, &Order::HandleOpened);
            MenuManager::Instance().MenuClosed.Add(this, &Order::HandleClosed);
        }
        void HandleOpened(MenuWindow& window) { text += "+" + window.Name(); }
        void HandleClosed(MenuWindow& window) { text += "-" + window.Name(); }
        std::string text;
    };
    GameScene scene(SlidingWindow("A") + "," + SlidingWindow("B"));
    MenuManager& menus = MenuManager::Instance();
    // B is opened before anybody listens, so the text does not begin with +B.
    menus.OpenMenu("B", false);
    Order order;
    menus.OpenMenu("A");
    scene.Step(15);
    menus.OpenMenu("B");
    scene.Step(15);
    menus.GoBack();
    scene.Step(15);
    // Opening A gives -B+A, opening B gives -A+B and going back gives -B+A.
    EXPECT_EQ(order.text, "-B+A-A+B-B+A");
}

TEST(Menus, WhatIsInsideFollowsTheWindow)
{
    // Text is a part without an animation. It has nothing to finish, and the window may not wait
    // for it.
    GameScene scene(SlidingWindow("End", Star("Star") + R"(, {"name": "Text", "components": [
        {"type": "MenuElement"}]})"));
    const Transform& starPlace = FindObject("Star")->Transform();
    MenuManager::Instance().OpenMenu("End");
    // The window needs 10 frames, so after 11 the star has just begun to grow. Until it is done
    // the window does not count as open.
    scene.Step(11);
    EXPECT_LT(starPlace.LocalScale().x, 0.1f) << "first the window";
    EXPECT_FALSE(IsWindowOpen("End"));
    scene.Step(13);
    EXPECT_EQ(starPlace.LocalScale().x, 1);
    EXPECT_TRUE(IsWindowOpen("End"));

    MenuManager::Instance().CloseMenu("End");
    // Closing runs the other way round: after 8 frames the star is shrinking and the window has
    // not moved yet.
    scene.Step(8);
    EXPECT_LT(starPlace.LocalScale().x, 1);
    EXPECT_NEAR(FindObject("End")->Transform().Position().x, 0, 0.1f) << "last the window";
    scene.Step(20);
    EXPECT_FALSE(MenuManager::Instance().GetMenu("End")->IsAnimating());
}

TEST(Menus, WhatIsHiddenOnItsWayArrivesAndLeavesTouchesFree)
{
    GameScene scene(SlidingWindow("Main", Star("StarMain")));
    MenuManager& menus = MenuManager::Instance();
    // The objects are held in references from the start, since FindObject does not find an object
    // that is hidden.
    const Ref<SceneObject> window = &menus.GetMenu("Main")->Object();
    const Ref<SceneObject> star = FindObject("StarMain");

    menus.OpenMenu("Main");
    // The window has arrived after 10 frames, and the star is halfway through its own 10.
    scene.Step(15);
    EXPECT_TRUE(DragObserver::BlockTouches()) << "the star still grows";
    // A hidden star cannot finish its animation. The window must stop waiting for it, or touches
    // would stay blocked for good.
    star->SetActive(false);
    scene.Step();
    EXPECT_FALSE(DragObserver::BlockTouches());
    EXPECT_TRUE(IsWindowOpen("Main"));
    star->SetActive(true);
    // The star is back at its full size without another frame: being hidden completed its growth
    // instead of pausing it.
    ExpectInPlace("Main");

    menus.CloseMenu("Main");
    // The star takes the first 10 frames, so the window is halfway out when it is hidden.
    scene.Step(15);
    window->SetActive(false);
    // Checked without a frame in between, as the block has to be released while the window is
    // being hidden.
    EXPECT_FALSE(DragObserver::BlockTouches());
    window->SetActive(true);
    EXPECT_FALSE(IsWindowOpen("Main"));
    ExpectInPlace("Main");
}

TEST(Menus, EndAsWasAskedLastWhateverHappensOnTheWay)
{
    const std::vector<std::string> names{"Main", "Map", "Shop", "Pause"};
    // Pause has no animation of its own, just a star that has one, and must be out of sight while
    // closed like the others.
    const std::string pause =
        R"({"name": "Pause", "components": [{"type": "BoxCollider", "size": [400, 200, 0]},
            {"type": "MenuWindow", "windowType": "PopupWindow",
             "animationMode": "ChildrenSimultaneous"}], "children": [)" +
        Star("StarPause") + "]}";
    GameScene scene(SlidingWindow("Main", Star("StarMain")) + "," +
                    SlidingWindow("Map", Star("StarMap"), "Bottom") + "," +
                    SlidingWindow("Shop", Star("StarShop"), "Left") + "," + pause);
    MenuManager& menus = MenuManager::Instance();
    // Main keeps the default mode. The others differ, so that parts which move with their window
    // and parts which wait for it are both interrupted.
    menus.GetMenu("Map")->animationMode = MenuWindow::MenuAnimationMode::ChildrenSimultaneous;
    menus.GetMenu("Shop")->animationMode =
        MenuWindow::MenuAnimationMode::ChildrenSequentialOnlyEnable;

    // Collected while the stars are active; once the steps below have hidden one, it could not be
    // looked up by name.
    std::map<std::string, Ref<SceneObject>> stars;
    for (const std::string& name : names)
    {
        stars[name] = FindObject("Star" + name);
    }

    // The fixed seed gives the same steps in each run, so a failure can be repeated. The windows
    // are not reset between rounds: a round begins where the last one ended, and the loop stops at
    // the first failure.
    Random random(7);
    for (int round = 0; round < 300 && !HasFailure(); ++round)
    {
        std::string story;
        std::string asked;
        bool isOpenAsked = false;
        for (int step = 0; step < 8; ++step)
        {
            // The upper bound of Int is not included: 0 to 4 picks one of four names, 0 to 3
            // animates two times out of three, and 0 to 6 chooses among six actions.
            const std::string& name = names[static_cast<std::size_t>(random.Int(0, 4))];
            const bool animate = random.Int(0, 3) > 0;
            const int what = random.Int(0, 6);
            // The story reads like "0Map 2Shop! ", which means that Map was opened with animation
            // and Shop then closed without.
            story += std::to_string(what) + name + (animate ? " " : "! ");
            switch (what)
            {
            case 0:
            case 1:
                menus.OpenMenu(name, animate);
                break;
            case 2:
                menus.CloseMenu(name, animate);
                break;
            case 3:
                menus.GoBack(animate);
                break;
            case 4: {
                SceneObject& window = menus.GetMenu(name)->Object();
                window.SetActive(!window.IsActive());
                break;
            }
            default:
                stars[name]->SetActive(!stars[name]->IsActive());
            }
            // Hiding or showing an object is no request and leaves the last one standing. After
            // GoBack no name is expected, because where it leads depends on the windows opened
            // before.
            if (what < 4)
            {
                asked = what < 3 ? name : "";
                isOpenAsked = what < 2;
            }
            // 0 to 8 frames pass, fewer than an animation takes, so requests meet in one frame or
            // interrupt each other.
            scene.Step(random.Int(0, 9));
        }
        for (const std::string& name : names)
        {
            // Hidden objects are shown again, as ExpectInPlace looks up the stars by name and a
            // request must hold for a window that was hidden meanwhile.
            menus.GetMenu(name)->Object().SetActive(true);
            stars[name]->SetActive(true);
        }
        // 30 frames are 0.6 s, longer than a window and its star need one after the other.
        scene.Step(30);

        // Adds the steps of the round to the message of any check that fails below.
        SCOPED_TRACE(story);
        EXPECT_FALSE(DragObserver::BlockTouches());
        for (const std::string& name : names)
        {
            ExpectInPlace(name);
            if (name == asked)
            {
                EXPECT_EQ(IsWindowOpen(name), isOpenAsked);
            }
            if (name != "Pause")
            {
                // Of the windows that replace each other, the open one must be the one the manager
                // calls current. Pause is a pop-up and is kept apart from them.
                EXPECT_EQ(IsWindowOpen(name), menus.CurrentMenu() == menus.GetMenu(name));
            }
        }
    }
}

namespace
{

// Runs inside the window's own event, so the window is opened at once while it is still dealing
// with the end of its parts' animations.
void OpenEndAtOnce()
{
    MenuManager::Instance().GetMenu("End")->OpenImmediate();
}

} // namespace

TEST(Menus, AWindowMayBeOpenedAtOnceAsSoonAsItsPartsHaveArrived)
{
    GameScene scene(SlidingWindow("End", Star("StarEnd")));
    MenuManager& menus = MenuManager::Instance();
    menus.GetMenu("End")->ChildrenAnimationsFinished.Add(&OpenEndAtOnce);
    menus.OpenMenu("End");
    scene.Step(30);
    EXPECT_TRUE(IsWindowOpen("End"));
    ExpectInPlace("End");
}

TEST(Menus, AWindowThatIsDestroyedLeavesNothingBehind)
{
    GameScene scene(SlidingWindow("Main") + "," + SlidingWindow("Main"));
    MenuManager& menus = MenuManager::Instance();
    // Two windows share a name and GetMenu gives one of them. The other is found by comparison,
    // without relying on the order of FindAll.
    const Ref<MenuWindow> second = menus.GetMenu("Main");
    const std::vector<Ref<MenuWindow>> windows = FindAll<MenuWindow>();
    const Ref<MenuWindow> first = windows[0] == second ? windows[1] : windows[0];

    Destroy(first->Object());
    scene.Step();
    // The window that goes away may not take the name with it while another still bears it.
    EXPECT_EQ(menus.GetMenu("Main"), second);
    menus.OpenMenu("Main");
    // Three frames into its opening the window still blocks touches, and its destruction has to
    // release them.
    scene.Step(3);
    Destroy(second->Object());
    scene.Step();
    EXPECT_EQ(menus.GetMenu("Main"), nullptr);
    EXPECT_FALSE(DragObserver::BlockTouches());
}

TEST(Menus, APopupCoversTheOneBelowUntilItIsDestroyed)
{
    GameScene scene(Window("Question", R"(, "windowType": "PopupWindow")") + "," +
                    Window("Warning", R"(, "windowType": "PopupWindow")"));
    MenuManager& menus = MenuManager::Instance();
    menus.OpenMenu("Question");
    menus.OpenMenu("Warning");
    scene.Step(3);
    EXPECT_LT(menus.GetMenu("Warning")->Transform().Position().z,
              menus.GetMenu("Question")->Transform().Position().z)
        << "nearer to the player";
    // Warning is destroyed without being closed. If it stayed among the pop-ups, CloseLastPopup
    // would pick it and leave Question open.
    Destroy(menus.GetMenu("Warning")->Object());
    scene.Step();
    menus.CloseLastPopup();
    scene.Step(3);
    EXPECT_FALSE(IsWindowOpen("Question"));
}
